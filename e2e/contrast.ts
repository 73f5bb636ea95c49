/**
 * The texts in sight that are hard to read: they need a contrast of 4.5 to their ground, or 3 from 20 bold on. Runs in the
 * page. What can't be used, what blinks, and the bold white of a chosen chip may be fainter.
 */
export function faintTexts(): string[] {
  type Colour = [red: number, green: number, blue: number, opacity: number];
  const read = (css: string) => [...(css.match(/[\d.]+/g) ?? []).map(Number), 1].slice(0, 4) as Colour;
  const over = (top: Colour, below: Colour) => top.map((part, at) => (at < 3 ? part * top[3] + below[at]! * (1 - top[3]) : 1)) as Colour;
  const light = (colour: Colour) => {
    const [red, green, blue] = colour.map((part) => (part > 10 ? ((part / 255 + 0.055) / 1.055) ** 2.4 : part / 3294));
    return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05;
  };
  /** What lies behind it, as far as it is in sight; else what holds it. */
  const groundOf = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const layers = document.elementsFromPoint(left + width / 2, top + height / 2);
    const place = layers.indexOf(element);
    const behind = place < 0 ? [] : layers.slice(place);
    if (place < 0) for (let holder: Element | null = element; holder; holder = holder.parentElement) behind.push(holder);
    return behind.reduceRight((ground: Colour, layer) => over(read(getComputedStyle(layer).backgroundColor), ground), [255, 255, 255, 1]);
  };
  return [...document.querySelectorAll('*')].flatMap((element) => {
    const own = [...element.childNodes].map((node) => (node.nodeType === Node.TEXT_NODE ? node.textContent : '')).join('');
    const hint = element instanceof HTMLInputElement && !element.value ? element.placeholder : '';
    const text = own || hint;
    // the letters of icon fonts are no text
    if (
      !/[^\p{Co}\s]/u.test(text) ||
      element.closest(
        '[aria-hidden="true"], [aria-disabled="true"], :disabled, [data-testid="blinks"], [role="radio"][aria-checked="true"]',
      )
    )
      return [];
    if (!element.checkVisibility({ visibilityProperty: true }) || element.matches('script, style, noscript, title')) return [];
    const { fontFamily, fontSize, fontWeight } = getComputedStyle(element);
    const ground = groundOf(element);
    const [bright, dark] = [light(over(read(getComputedStyle(element, hint ? '::placeholder' : null).color), ground)), light(ground)].sort(
      (one, other) => other - one,
    );
    const bold = Number(fontWeight) >= 600 || /Bold/.test(fontFamily);
    const needed = bold && parseFloat(fontSize) >= 20 ? 3 : 4.5;
    return bright! / dark! < needed - 0.05 ? [`${text}: ${(bright! / dark!).toFixed(1)}`] : [];
  });
}
