/** Stands in for `#/core/hooks/shared`: a closed app has forgotten what it held there, but its modules stay loaded here. */

const { shared: real } = jest.requireActual<typeof import('#/core/hooks/shared')>('#/core/hooks/shared');
const all: (() => void)[] = [];

export const shared: typeof real = (first) => {
  const made = real(first);
  all.push(() => made.set(first));
  return made;
};
export const forget = () => all.forEach((reset) => reset());
