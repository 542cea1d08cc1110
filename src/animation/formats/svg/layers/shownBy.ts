import type { PreservedSvgElement } from '#animation/document';
import type { Affine } from '../../lottie/gradients/affine';
import { joinTransforms, translation } from '../geometry/transforms';
import { parseSvgLength } from '../style/parseSvgLength';
import type { SvgReading } from './SvgReading';

/** What a group or a reference shows, and the transform it stands in. */
export function shownBy(
  { elementNamed }: SvgReading,
  element: PreservedSvgElement,
  transform: Affine,
): { elements: PreservedSvgElement[]; transform: Affine } {
  if (element.tag !== 'use') return { elements: element.children.filter(isElement), transform };
  const target = elementNamed(linkOf(element)?.slice(1) ?? '');
  if (!target) throw new Error('Missing or cyclic local SVG reference.');
  if (!usable.has(target.tag)) throw new Error('SVG use must reference vector geometry.');
  const [x, y] = [parseSvgLength(element.attrs.x), parseSvgLength(element.attrs.y)];
  return { elements: [target], transform: joinTransforms(transform, translation(x, y)) };
}

/** The address that an element refers to. */
export function linkOf({ attrs }: PreservedSvgElement): string | undefined {
  return attrs.href ?? attrs['xlink:href'];
}

function isElement(node: PreservedSvgElement | string): node is PreservedSvgElement {
  return typeof node !== 'string';
}

const usable = new Set(['g', 'path', 'rect', 'circle', 'ellipse', 'line', 'polygon', 'polyline', 'use']);
