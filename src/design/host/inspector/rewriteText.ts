import { type DesignNode, type NodeChanges, remapParagraphs, replaceInStyleRuns } from '#design/scene';
import { incomingText } from '#design/text';

/** What a text becomes that was written anew. All that it still has in common with the old one keeps its styles; the rest looks like what it replaces. */
export function rewriteText({ text: old, styleRuns, textParagraphs }: DesignNode, written: string): NodeChanges {
  const text = incomingText(written);
  const shorter = Math.min(old.length, text.length);
  let start = 0;
  while (start < shorter && old[start] === text[start]) start++;
  let after = 0;
  while (after < shorter - start && old.at(-1 - after) === text.at(-1 - after)) after++;
  // Signs beyond the first 65,536 are pairs, of which one half may be the same.
  if (start && /[\uD800-\uDBFF]/.test(old[start - 1])) start--;
  if (after && /[\uDC00-\uDFFF]/.test(old[old.length - after])) after--;

  return {
    text,
    styleRuns: replaceInStyleRuns(styleRuns, start, old.length - after - start, text.length - after - start),
    textParagraphs: remapParagraphs(textParagraphs, old, text),
  };
}
