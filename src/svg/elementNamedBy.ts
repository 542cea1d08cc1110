import { referencesInCss } from './artwork/localReferences';
import type { PreservedSvgElement } from './artwork/PreservedSvgElement';

/** The elements of a document by their ids. */
export interface NamedElements {
  elementNamed(id: string): PreservedSvgElement | undefined;
}

/** The element that a value of the form "url(#id)" names, if it is of one of these kinds. */
export function elementNamedBy(
  { elementNamed }: NamedElements,
  value: string,
  tags: readonly string[],
): PreservedSvgElement | undefined {
  const isPlain = /^url\([^()]*\)$/.test(value.trim());
  const element = isPlain ? elementNamed(referencesInCss(value)[0] ?? '') : undefined;
  return element && tags.includes(element.tag) ? element : undefined;
}

/** The element that another one's link names. */
export function linkedElement(
  { elementNamed }: NamedElements,
  { attrs }: PreservedSvgElement,
): PreservedSvgElement | undefined {
  return elementNamed((attrs.href ?? attrs['xlink:href'] ?? '').slice(1));
}
