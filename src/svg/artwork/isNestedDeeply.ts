/**
 * Whether functions or rules of CSS lie deeper in each other than artwork needs. Browsers take twice as long for every
 * `color-mix(` inside another, and crash on thousands of rules in each other.
 */
export function isNestedDeeply(css: string): boolean {
  if (countOf('(', css) <= mostLevels && countOf('{', css) <= mostLevels) return false;
  let levels = 0;
  let rest = css;
  // Takes away what surely ends where it seems to, from the inside out. What a string, a comment or an escape may hide stays, and counts.
  for (let next = ''; levels <= mostLevels; levels++, rest = next) {
    next = rest.replace(plainPart, '');
    if (next === rest) break;
  }
  return levels + countOf('(', rest) > mostLevels || countOf('{', rest) > mostOpenRules;
}

const mostLevels = 8;

/** Rules that hold an escape or an odd quote count as open, though they aren't. */
const mostOpenRules = 500;

/** A string, a comment or a pair of brackets with nothing in it that could begin or end another of them. */
const plainPart = (() => {
  const text = String.raw`(?:[^(){}"'\\*/]|\*(?!/)|/(?!\*))*`;
  const line = String.raw`(?:[^(){}"'\\*/\n\r\f]|\*(?!/)|/(?!\*))*`;
  return new RegExp(String.raw`"${line}"|'${line}'|/\*${text}\*/|\(${text}\)|\{${text}\}`, 'g');
})();

function countOf(letter: string, text: string): number {
  return text.split(letter).length - 1;
}
