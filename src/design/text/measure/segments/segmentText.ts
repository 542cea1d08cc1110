/*
 * Runs the whole way from a string to breakable segments. The text is cut into words and white
 * space, punctuation is attached backwards, and a fixed chain of passes then refines the list,
 * each working on the result of the one before.
 */
import { attachPieces } from './attachPieces';
import {
  carryOpeningPunctuation,
  joinAddresses,
  joinGlue,
  joinNumbers,
  joinOpeningPunctuation,
  joinPunctuatedWords,
} from './joinSegments';
import { splitPieces } from './splitPieces';
import type { TextSegment, WhiteSpaceRules } from './TextSegment';

/** Cuts a text into segments, between any two of which a line may break. */
export function segmentText(
  text: string,
  whiteSpace: WhiteSpaceRules,
  { carryCJKAfterClosingQuote }: { readonly carryCJKAfterClosingQuote: boolean },
): TextSegment[] {
  const attached = attachPieces(splitPieces(text, whiteSpace), carryCJKAfterClosingQuote);
  const joins = [
    joinOpeningPunctuation,
    joinGlue,
    joinAddresses,
    joinNumbers,
    joinPunctuatedWords,
    carryOpeningPunctuation,
  ];
  return joins.reduce<TextSegment[]>((segments, join) => join(segments), attached);
}
