/**
 * What has changed in a text. Where letters repeat, the caret tells which of them are new: they stand right before it. Signs beyond the first 65,536
 * are pairs, which stay whole.
 */
export function changedPart(
  old: string,
  text: string,
  caret = text.length,
): { readonly range: readonly [start: number, end: number]; readonly inserted: string } {
  const shorter = Math.min(old.length, text.length);
  let start = 0;
  let after = 0;
  const followSame = (most: number) => {
    while (after < most && old.at(-1 - after) === text.at(-1 - after)) after++;
  };
  followSame(Math.min(shorter, text.length - caret));
  while (start < shorter - after && old[start] === text[start]) start++;
  followSame(shorter - start);
  if (start && /[\uD800-\uDBFF]/.test(old[start - 1])) start--;
  if (after && /[\uDC00-\uDFFF]/.test(old[old.length - after])) after--;
  return { range: [start, old.length - after], inserted: text.slice(start, text.length - after) };
}
