import { type Alignment, right } from '#/core/printing/commands';

/** Breaks at blanks; a word that is longer than the width is cut, leaving a blank before the next column. */
function wrap(text: string, width: number): string[] {
  if (text.length <= width) return [text];
  const lines: string[] = [];
  let line = '';
  for (let word of text.split(/\s+/).filter(Boolean)) {
    if (line && line.length + 1 + word.length <= width) {
      line += ` ${word}`;
      continue;
    }
    if (line) lines.push(line);
    for (; word.length > width; word = word.slice(width - 1)) lines.push(word.slice(0, width - 1));
    line = word;
  }
  return [...lines, line];
}

const place = (text: string, width: number, alignment: Alignment) => {
  const free = width - text.length;
  const before = alignment === right ? free : alignment ? Math.floor(free / 2) : 0;
  return ' '.repeat(before) + text + ' '.repeat(free - before);
};

/**
 * The lines of a row of columns. Long texts go on below, within their column. Only an amount is never broken, which
 * would make it a wrong one: it reaches to the left of its column, on the first line that has room there.
 */
export function layoutColumns(widths: number[], alignments: Alignment[], texts: string[]): string[] {
  const lines: string[] = [];
  const lineAt = (index: number) => lines[index] ?? ' '.repeat(widths.reduce((sum, width) => sum + width, 0));
  const write = (index: number, at: number, text: string) => {
    const line = lineAt(index);
    for (let i = lines.length; i < index; i++) lines.push(lineAt(i));
    lines[index] = line.slice(0, at) + text + line.slice(at + text.length);
  };

  let start = 0;
  widths.forEach((width, column) => {
    const text = texts[column] ?? '';
    const alignment = alignments[column] ?? 0;
    const end = start + width;
    if (alignment === right && /^-?[\d.,]+$/.test(text) && text.length > width && text.length <= end) {
      let index = 0;
      while (
        lineAt(index)
          .slice(Math.max(0, end - text.length - 1), end)
          .trim()
      )
        index++;
      write(index, end - text.length, text);
    } else wrap(text, width).forEach((part, index) => write(index, start, place(part, width, alignment)));
    start = end;
  });
  return lines;
}
