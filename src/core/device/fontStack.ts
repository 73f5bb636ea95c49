/** A font's name as a style takes it. */
export const fontStack = (name: string) => name;
