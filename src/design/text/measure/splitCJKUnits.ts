/*
 * Builds units grapheme by grapheme, adding each to the last unit or starting a new one.
 * Neighbours without CJK characters stay together, so a Latin word inside Chinese text remains one
 * unit.
 */
import { graphemesOf } from './graphemes';
import {
  containsCJK,
  endsWithClosingQuote,
  isLeftSticky,
  isLineStartProhibited,
  isLoneOpening,
} from './segments/characterTests';

/** Each Chinese or Japanese character by itself, with the punctuation that belongs to it. */
export function splitCJKUnits(text: string, carryCJKAfterClosingQuote: boolean): string[] {
  const units: string[] = [];
  // With the quote rule on, '好」再见' gives '好」再' and '见': the flag holds for the one character after
  // the quote, and sticky punctuation in between keeps it set.
  let endsQuoted = false;
  for (const grapheme of graphemesOf(text)) {
    const unit = units.at(-1);
    const isCJK = containsCJK(grapheme);
    const joins: boolean =
      unit !== undefined &&
      (isLoneOpening(unit) ||
        isLineStartProhibited(grapheme) ||
        isLeftSticky(grapheme) ||
        (carryCJKAfterClosingQuote && isCJK && endsQuoted) ||
        (!containsCJK(unit) && !isCJK));
    if (joins) units[units.length - 1] = unit + grapheme;
    else units.push(grapheme);
    endsQuoted = endsWithClosingQuote(grapheme) || (joins && endsQuoted && isLeftSticky(grapheme));
  }
  return units;
}
