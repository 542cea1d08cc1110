import { isNestedDeeply, withoutReferences } from '#svg';

/** Whether a value of an attribute or a property reaches for nothing outside the artwork and can be read in no time. */
export function isSafeCssValue(value: string): boolean {
  return (
    plainWords.test(value) ||
    (!disguise.test(value) && !outsideResource.test(withoutReferences(value)) && !isNestedDeeply(value))
  );
}

/** Most values, and quickly told. */
const plainWords = /^[\w #.,%+-]*$/;

/** With escapes, comments and control characters (but for tabs and line ends) a word can be written so that a search misses it. */
const disguise = /\\|\/\*|\*\/|[^\P{Cc}\t\n\r\x7f-\x9f]/u;

/** `image-set("…")` and its like load an address without any `url()`. */
const outsideResource =
  /url\s*\(|(?:image|image-set|src)\(|expression\s*\(|(?:https?|file|data|javascript|vbscript):|@import/i;
