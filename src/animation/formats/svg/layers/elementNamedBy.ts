import { type PreservedSvgElement, referencesInCss } from '#animation/document';
import type { SvgReading } from './SvgReading';

/** The element that a value of the form "url(#id)" names, if it is of one of these kinds. */
export function elementNamedBy(
  { elementNamed }: SvgReading,
  value: string,
  tags: readonly string[],
): PreservedSvgElement | undefined {
  const isPlain = /^url\([^()]*\)$/.test(value.trim());
  const element = isPlain ? elementNamed(referencesInCss(value)[0] ?? '') : undefined;
  return element && tags.includes(element.tag) ? element : undefined;
}

/** The element that another one's link names. */
export function linkedElement(
  { elementNamed }: SvgReading,
  { attrs }: PreservedSvgElement,
): PreservedSvgElement | undefined {
  return elementNamed((attrs.href ?? attrs['xlink:href'] ?? '').slice(1));
}
