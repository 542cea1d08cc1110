import {
  type DesignNode,
  insertIntoStyleRuns,
  type NodeChanges,
  remapParagraphs,
  removeFromStyleRuns,
} from '#design/scene';

/** What a text becomes that was written anew. All that it still has in common with the old one keeps its styles; the rest looks like what it replaces. */
export function rewriteText({ text: old, styleRuns, textParagraphs }: DesignNode, text: string): NodeChanges {
  const shorter = Math.min(old.length, text.length);
  let start = 0;
  while (start < shorter && old[start] === text[start]) start++;
  let after = 0;
  while (after < shorter - start && old.at(-1 - after) === text.at(-1 - after)) after++;
  // Signs beyond the first 65,536 are pairs, of which one half may be the same.
  if (start && /[\uD800-\uDBFF]/.test(old[start - 1])) start--;
  if (after && /[\uDC00-\uDFFF]/.test(old[old.length - after])) after--;

  const replaced = old.length - after - start;
  const inserted = text.length - after - start;
  // Within the replaced letters new ones take their style, which they wouldn't at the edge.
  const inside = Math.min(1, replaced);
  const grown = insertIntoStyleRuns(styleRuns, start + inside, inserted);
  const shrunk = removeFromStyleRuns(grown, start + inside + inserted, replaced - inside);
  return {
    text,
    styleRuns: removeFromStyleRuns(shrunk, start, inside),
    textParagraphs: remapParagraphs(textParagraphs, old, text),
  };
}
