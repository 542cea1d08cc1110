/*
 * Writes an artwork's element tree out as markup, recursively, and percent-encodes it into a data
 * address.
 */
import type { PreservedSvgElement } from '#svg';
import { validatePreservedSvg } from '../artwork/validatePreservedSvg';
import type { PreservedSvg } from '../project/AnimationProject';
import { escapeMarkup } from './markup';

/** The artwork as a picture's address, made once for each record; the check freezes it. */
export function preservedSvgDataUrl(svg: PreservedSvg): string {
  const known = dataUrls.get(svg);
  if (known) return known;
  // If the check throws, nothing is stored, so the next call checks the record again.
  validatePreservedSvg(svg);
  const url = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(elementMarkup(svg.root))}`;
  dataUrls.set(svg, url);
  return url;
}

/**
 * Keyed by the object itself: an equal copy is encoded anew, and an entry doesn't keep its record
 * alive.
 */
const dataUrls = new WeakMap<PreservedSvg, string>();

function elementMarkup({ tag, attrs, children }: PreservedSvgElement): string {
  const attributes = Object.entries(attrs).map(([name, value]) => ` ${name}="${escapeMarkup(value)}"`);
  const content = children.map((child) => (typeof child === 'string' ? escapeMarkup(child) : elementMarkup(child)));
  return `<${tag}${attributes.join('')}>${content.join('')}</${tag}>`;
}
