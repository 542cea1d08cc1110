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

const segmenter = new Intl.Segmenter(undefined, { granularity: 'grapheme' });
