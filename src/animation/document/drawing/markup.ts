/** Text made safe for markup, inside an element and inside a quoted attribute. What XML can't hold, like half a character, becomes "\uFFFD". */
export function escapeMarkup(value: unknown): string {
  return String(value).replace(unsafeCharacters, (character) => entities[character] ?? '\uFFFD');
}

/** A number as the shortest text that reads back the same; 0 for whatever is no finite number, so that nothing else gets into markup. */
export function markupNumber(value: unknown): string {
  return typeof value === 'number' && Number.isFinite(value) ? String(value === 0 ? 0 : value) : '0';
}

/** The same, rounded to so many decimals, an exact half away from zero. */
export function roundedMarkupNumber(value: number, decimals: number): string {
  const shift = powersOfTen[decimals];
  const nearest = Math.round(value * shift);
  // As exact as `toFixed` and twice as fast, as long as the product is clearly nearer to one whole number than to the next.
  const isClear = Math.abs(value * shift - nearest) < 0.499 && Math.abs(nearest) < 1e12;
  return markupNumber(isClear ? nearest / shift : Number(value.toFixed(decimals)));
}

/** The colour itself when it is one that paints, otherwise "none". */
export function safePaintColor(value: unknown): string {
  return typeof value === 'string' && paintColor.test(value) ? value : 'none';
}

const powersOfTen = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8];

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&apos;' };

const unsafeCharacters = /[&<>"']|[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu;

const paintColor = /^(?:#[\da-f]{3,8}|(?:rgb|hsl)a?\([\d.,%\s]+\)|[a-z]+)$/i;
