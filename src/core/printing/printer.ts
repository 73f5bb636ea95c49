import { multiGet, multiRemove, multiSet } from '#/core/device/keyValue';

export type Printer = { name: string; address: string };

/** One that couldn't be remembered is chosen anew the next time: no reason to call a printout failed. */
const unimportant = (error: unknown) => console.log('remembered printer:', String(error));

export const rememberPrinter = ({ name, address }: Printer): Promise<void> =>
  multiSet([
    ['print_address', address],
    ['print_name', name],
  ]).catch(unimportant);

export const forgetPrinter = (): Promise<void> => multiRemove(['print_address', 'print_name']).catch(unimportant);

/** The printer that was connected last, on whichever screen. */
export async function rememberedPrinter(): Promise<Printer | undefined> {
  const [address, name] = (await multiGet(['print_address', 'print_name'])).map(([, text]) => text);
  return address ? { address, name: name || address } : undefined;
}
