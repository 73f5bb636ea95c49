/** Until the font is there, and for one that only phones have, a browser would otherwise take its book type. */
export const fontStack = (name: string) => `${name}, system-ui, sans-serif`;
