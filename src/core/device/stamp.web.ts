import type { Picture } from './pictures';
import { type StampOptions, stampStyle } from './stampStyle';

/** Writes texts on pictures. `view` must be on the screen that uses it; a browser draws without one. */
export const useStamp = () => ({ view: null, stamp });

async function stamp(picture: Pick<Picture, 'uri' | 'type'>, options: StampOptions): Promise<string> {
  const style = stampStyle(options);
  const image = new Image();
  image.src = picture.uri;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = image.naturalWidth * style.scale;
  canvas.height = image.naturalHeight * style.scale;
  const pen = canvas.getContext('2d')!;
  pen.drawImage(image, 0, 0, canvas.width, canvas.height);

  const { x, y, color, wide } = style.stripe;
  pen.font = `${style.slant} ${style.weight} ${style.size}px ${style.family}, sans-serif`;
  const lines = wrap(style.text, canvas.width - 2 * x, (text) => pen.measureText(text).width);
  const lineHeight = style.size * 1.25;
  const boxWidth = wide ? canvas.width : Math.max(...lines.map((line) => pen.measureText(line).width)) + 2 * x;
  const boxHeight = lines.length * lineHeight + 2 * y;
  const left = (canvas.width - boxWidth) * style.horizontal;
  const top = (canvas.height - boxHeight) * style.vertical;
  pen.fillStyle = color;
  pen.fillRect(left, top, boxWidth, boxHeight);
  pen.fillStyle = style.color;
  pen.textBaseline = 'middle';
  lines.forEach((line, at) => {
    const free = boxWidth - 2 * x - pen.measureText(line).width;
    pen.fillText(line, left + x + free * style.horizontal, top + y + (at + 0.5) * lineHeight);
  });
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, picture.type, style.quality));
  if (!blob) throw new Error('the picture could not be drawn');
  return URL.createObjectURL(blob);
}

function wrap(text: string, width: number, measure: (text: string) => number): string[] {
  return text.split('\n').flatMap((paragraph) =>
    paragraph.split(' ').reduce<string[]>((lines, word) => {
      const longer = lines.length ? `${lines.at(-1)} ${word}` : word;
      if (lines.length && measure(longer) > width) return [...lines, word];
      return [...lines.slice(0, -1), longer];
    }, []),
  );
}
