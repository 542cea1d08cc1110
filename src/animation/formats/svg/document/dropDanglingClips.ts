/*
 * Collects the ids in the tree, then removes clip-path attributes and style declarations that
 * refer to any other.
 */
import { referencesInCss } from '#svg';

/** Takes away clips that the document doesn't have. Browsers show such elements uncut. */
export function dropDanglingClips(root: Element): void {
  const ids = new Set(Array.from(root.querySelectorAll('[id]'), ({ id }) => id));
  const isDangling = (value: string) => referencesInCss(value).some((id) => !ids.has(id));
  for (const element of root.querySelectorAll('[clip-path], [style*="clip-path"]')) {
    if (isDangling(element.getAttribute('clip-path') ?? '')) element.removeAttribute('clip-path');
    const style = element.getAttribute('style');
    if (!style?.includes('clip-path')) continue;
    // Other declarations stay even if their references dangle, and joining with the same semicolon
    // leaves them as they were.
    const kept = style.split(';').filter((each) => !/^\s*clip-path\s*:/.test(each) || !isDangling(each));
    element.setAttribute('style', kept.join(';'));
  }
}
