/** A text on a picture, as pages describe it. What they leave out has a default. */
export type StampOptions = {
  text?: string;
  /** topLeft, topCenter, topRight, center, bottomLeft, bottomCenter, bottomRight */
  position?: string;
  color?: string;
  fontName?: string;
  fontSize?: number;
  /** `stretchX` makes a strip as wide as the picture. */
  textBackgroundStyle?: { type?: string; paddingX?: number; paddingY?: number; color?: string };
  scale?: number;
  /** 0 to 100. */
  quality?: number;
  filename?: string;
};

const defaults = {
  text: 'ravika',
  position: 'bottomLeft',
  color: '#FFFFFF',
  fontName: 'Arial-BoldItalicMT',
  fontSize: 20,
  textBackgroundStyle: { type: 'stretchX', paddingX: 10, paddingY: 10, color: '#33333333' },
  scale: 1,
  quality: 100,
};

/** The options in the terms of whoever draws them; lengths are pixels of the picture. */
export function stampStyle(options: StampOptions) {
  const { textBackgroundStyle: strip, ...text } = { ...defaults, filename: `marker${Date.now()}`, ...options };
  const place = String(text.position);
  return {
    text: String(text.text),
    color: text.color,
    size: Number(text.fontSize),
    family: text.fontName.replace(/(MT|PS)*(-.*)?$/, ''),
    weight: /bold/i.test(text.fontName) ? ('bold' as const) : ('normal' as const),
    slant: /italic|oblique/i.test(text.fontName) ? ('italic' as const) : ('normal' as const),
    vertical: /^top/.test(place) ? 0 : /^bottom/.test(place) ? 1 : 0.5,
    horizontal: /Left$/.test(place) ? 0 : /Right$/.test(place) ? 1 : 0.5,
    stripe: {
      wide: strip.type === 'stretchX',
      x: Number(strip.paddingX ?? 0),
      y: Number(strip.paddingY ?? 0),
      color: strip.color ?? 'transparent',
    },
    scale: Number(text.scale),
    quality: Number(text.quality) / 100,
    fileName: String(text.filename).replace(/^.*[/\\]/, '') || 'marker',
  };
}
