/*
 * Merges neighbouring text pieces that no line may separate, looking only backwards. Each piece is
 * either added to the segment before it or starts a new one. Beside each segment the loop
 * remembers its last piece and whether it is still a row of one repeated sign, because some rules
 * depend on that piece and not on the whole segment.
 */
import { containsArabic, containsCJK, endsWithClosingQuote, isKinsokuOnly, sticksToPrevious } from './characterTests';
import type { TextSegment } from './TextSegment';

/** Joins punctuation to the words before it, as the rules of each script have it. */
export function attachPieces(pieces: readonly TextSegment[], carryCJKAfterClosingQuote: boolean): TextSegment[] {
  const segments: { segment: TextSegment; last: string; repeats: boolean }[] = [];
  for (const piece of pieces) {
    const previous = segments.at(-1);
    const repeats = isRepeatable(piece);
    if (previous?.segment.kind === 'text' && piece.kind === 'text') {
      // In ' ....' the first dot starts a segment and each further dot continues the row. In
      // 'b....' the row never starts, and the dots join one by one as punctuation that sticks to
      // the word.
      const continuesRun = repeats && previous.repeats && previous.last === piece.text;
      if (continuesRun || belongsTo(previous.segment, previous.last, piece, carryCJKAfterClosingQuote)) {
        previous.segment = joined(previous.segment, piece);
        previous.last = piece.text;
        previous.repeats = continuesRun;
        continue;
      }
    }
    segments.push({ segment: piece, last: piece.text, repeats });
  }
  return segments.map(({ segment }) => segment);
}

function belongsTo(segment: TextSegment, last: string, piece: TextSegment, carriesQuotes: boolean): boolean {
  const { text, isWordLike } = piece;
  const isCJK = containsCJK(segment.text);
  if (isCJK && carriesQuotes && containsCJK(text) && endsWithClosingQuote(last)) return true;
  if (isCJK && isKinsokuOnly(text)) return true;
  if (last.endsWith('\u104F')) return true;
  if (isWordLike && containsArabic(text) && containsArabic(segment.text) && /[:.،؛]$/.test(last)) return true;
  // A hyphen joins only a word before it, so 'well-known' becomes 'well-' and 'known', with a
  // break allowed after the hyphen.
  return !isWordLike && !isCJK && (sticksToPrevious(text) || (text === '-' && segment.isWordLike));
}

/** A row of dots or stars stays together. */
function isRepeatable({ text, kind, isWordLike }: TextSegment): boolean {
  return kind === 'text' && !isWordLike && text.length === 1 && text !== '-' && text !== '—';
}

/**
 * The result keeps the start and kind of the first segment, so the two must be adjacent and in
 * text order.
 */
export function joined(first: TextSegment, second: TextSegment): TextSegment {
  return { ...first, text: first.text + second.text, isWordLike: first.isWordLike || second.isWordLike };
}
