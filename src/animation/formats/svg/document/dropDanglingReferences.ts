import { referencesInCss, withoutReferences } from '#svg';

/**
 * Takes away references to elements that the document doesn't have, as browsers ignore them: a paint becomes the colour beside it or none,
 * and shapes are neither cut nor changed.
 */
export function dropDanglingReferences(root: Element): void {
  const ids = new Set(Array.from(root.querySelectorAll('[id]'), ({ id }) => id));
  const shown = (value: string) =>
    referencesInCss(value).every((id) => ids.has(id)) ? value : withoutReferences(value).trim() || 'none';

  for (const element of root.querySelectorAll('*'))
    for (const name of element.getAttributeNames()) {
      const value = element.getAttribute(name) ?? '';
      if (/(?:^|:)href$/.test(name)) {
        if (!value.startsWith('#') || ids.has(value.slice(1))) continue;
        if (element.localName === 'use') element.remove();
        else element.removeAttribute(name);
      } else if (value.includes('url(')) {
        const parts = name === 'style' ? value.split(/([:;])/) : [value];
        element.setAttribute(name, parts.map(shown).join(''));
      }
    }
}
