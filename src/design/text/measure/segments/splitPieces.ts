/*
 * Cuts a text into words with Intl.Segmenter and then cuts each of its segments again wherever the
 * class of character changes. The second cut is needed because the segmenter can keep invisible
 * characters inside a word. The pieces cover the text in order and without gaps, which later joins
 * rely on.
 */
import type { SegmentKind, TextSegment, WhiteSpaceRules } from './TextSegment';

/** The words of a text and what stands between them, as Unicode sees them, with each kind of white space apart. */
export function splitPieces(text: string, rules: WhiteSpaceRules): TextSegment[] {
  const pieces: TextSegment[] = [];
  for (const { segment, index, isWordLike = false } of words.segment(text)) {
    const runs = segment.match(
      / +|\t+|\n+|\u00AD+|\u200B+|[\u00A0\u202F\u2060\uFEFF]+|[^ \t\n\u00A0\u00AD\u200B\u202F\u2060\uFEFF]+/g,
    );
    let start = index;
    for (const run of runs ?? []) {
      // Each run holds characters of one class, so the first decides for all of them.
      const kind = kindOf(run[0], rules);
      pieces.push({ text: run, kind, isWordLike: kind === 'text' && isWordLike, start });
      start += run.length;
    }
  }
  return pieces;
}

const words = new Intl.Segmenter(undefined, { granularity: 'word' });

function kindOf(character: string, rules: WhiteSpaceRules): SegmentKind {
  if (character === ' ') return rules.preserveOrdinarySpaces ? 'preserved-space' : 'space';
  // In normal mode prepareText has already turned tabs and newlines into spaces, so this fallback
  // to text is not reached from there.
  if (character === '\t') return rules.preserveOrdinarySpaces ? 'tab' : 'text';
  if (character === '\n') return rules.preserveHardBreaks ? 'hard-break' : 'text';
  return otherKinds[character] ?? 'text';
}

const otherKinds: Readonly<Record<string, SegmentKind>> = {
  '\u00A0': 'glue',
  '\u202F': 'glue',
  '\u2060': 'glue',
  '\uFEFF': 'glue',
  '\u200B': 'zero-width-break',
  '\u00AD': 'soft-hyphen',
};
