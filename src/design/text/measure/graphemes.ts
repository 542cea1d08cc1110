/** What readers see as one character each, however many code units it takes. */
export function graphemesOf(text: string): string[] {
  return Array.from(segmenter.segment(text), ({ segment }) => segment);
}

/** Where a character ends that begins at or holds `offset`, or where the one before it begins. */
export function graphemeBoundary(text: string, offset: number, direction: -1 | 1): number {
  const segments = segmenter.segment(text);
  if (direction > 0) {
    const character = segments.containing(offset);
    return character ? character.index + character.segment.length : text.length;
  }
  return segments.containing(offset - 1)?.index ?? 0;
}

/** Where the sign begins that was written last before `offset`: vowels and tones that stand on a letter are taken back alone, emojis as a whole. */
export function lastSignBefore(text: string, offset: number): number {
  const start = graphemeBoundary(text, offset, -1);
  const character = text.slice(start, offset);
  return oneSign.test(character) ? start : offset - (Array.from(character).at(-1)?.length ?? 0);
}

const oneSign = /\p{Extended_Pictographic}|\p{Regional_Indicator}|\p{Variation_Selector}|\u20e3/u;
const segmenter = new Intl.Segmenter(undefined, { granularity: 'grapheme' });
