import type { PreservedSvgElement } from './artwork/PreservedSvgElement';

/** What stands in the element, without its text. */
export function childElements({ children }: PreservedSvgElement): PreservedSvgElement[] {
  return children.filter((child) => typeof child !== 'string');
}
