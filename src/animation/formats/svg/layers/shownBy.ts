/*
 * Opens one level of an SVG tree. A container gives its children with the transform unchanged; a
 * `use` gives its target as the single element, with the shift by its `x` and `y` joined to the
 * transform.
 */
import { type Affine, joinAffines, translation } from '#basics';
import { childElements, linkedElement, type PreservedSvgElement, parseSvgLength } from '#svg';
import type { SvgReading } from './SvgReading';

/** What a group or a reference shows, and the transform it stands in. */
export function shownBy(
  reading: SvgReading,
  element: PreservedSvgElement,
  transform: Affine,
): { elements: PreservedSvgElement[]; transform: Affine } {
  if (element.tag !== 'use') return { elements: childElements(element), transform };
  const target = linkedElement(reading, element);
  if (!target) throw new Error('Missing or cyclic local SVG reference.');
  // `use` is allowed as a target, so a reference can lead to another one, which is returned
  // unopened.
  if (!usable.has(target.tag)) throw new Error('SVG use must reference vector geometry.');
  const [x, y] = [parseSvgLength(element.attrs.x), parseSvgLength(element.attrs.y)];
  return { elements: [target], transform: joinAffines(transform, translation(x, y)) };
}

const usable = new Set(['g', 'path', 'rect', 'circle', 'ellipse', 'line', 'polygon', 'polyline', 'use']);
