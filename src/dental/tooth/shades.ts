/** The hue of a colour such as "#f50057", in degrees. */
export function hueOf(colour: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));
  const most = Math.max(red, green, blue);
  const span = most - Math.min(red, green, blue);
  if (!span) return 0;
  const sixth = most === red ? (green - blue) / span : most === green ? (blue - red) / span + 2 : (red - green) / span + 4;
  return (sixth * 60 + 360) % 360;
}

/** A colour by hue in degrees, saturation and lightness in percent. */
export function colourOf(hue: number, saturation: number, lightness: number): string {
  const light = lightness / 100;
  const reach = (saturation / 100) * Math.min(light, 1 - light);
  const channel = (offset: number) => {
    const at = (offset + hue / 30) % 12;
    const value = light - reach * Math.max(-1, Math.min(at - 3, 9 - at, 1));
    return Math.round(value * 255)
      .toString(16)
      .padStart(2, '0');
  };
  return `#${channel(0)}${channel(8)}${channel(4)}`;
}

/** Ten shades in each row, from dark to light; every row has less colour than the one above. */
export const shadesOf = (hue: number): string[][] =>
  Array.from({ length: 8 }, (_, row) => Array.from({ length: 10 }, (_cell, column) => colourOf(hue, 100 - 12 * row, 10 + 9 * column)));
