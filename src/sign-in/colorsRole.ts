/** The palette of the sign-in screens. */
export const colorsRole = {
  background1: '#d9f0ff',
  background3: '#1a1917',
};
