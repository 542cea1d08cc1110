import { parseColor, type VectorNetwork } from '#design/scene';
import type { PreservedSvgElement } from '#svg';
import { contoursToVectorNetwork } from '../vectors/pathDataToVectorNetwork';
import { readOpacity } from './SvgPresentation';
import type { ShownElement } from './walkSvg';

/**
 * The areas through which a `clipPath` or a `mask` lets things show, given what stands in it. Many drawing programs write masks that only
 * cut; one that fades what it covers has no areas and isn't applied.
 */
export function clippingAreas(
  definition: PreservedSvgElement,
  shown: readonly ShownElement[],
): readonly VectorNetwork[] {
  const shapes = shown.filter(
    ({ element, elements }) => element.tag !== 'image' && elements.every(({ visible }) => visible),
  );
  const isMask = definition.tag === 'mask';
  const countsColors = definition.attrs['mask-type'] !== 'alpha';
  if (isMask && !shapes.every((shape) => letsAllThrough(shape, countsColors))) return [];
  return shapes.flatMap(({ contours, presentation, transform }) => {
    const windingRule = presentation[isMask ? 'fill-rule' : 'clip-rule'] === 'evenodd' ? 'EVENODD' : 'NONZERO';
    const network = contoursToVectorNetwork(contours, { windingRule, includeOpenRegions: true, transform });
    return network.vertices.length ? [network] : [];
  });
}

function letsAllThrough({ presentation, elements }: ShownElement, countsColors: boolean): boolean {
  const { fill, stroke, 'fill-opacity': opacity } = presentation;
  if (/\(|^none$/.test(fill) || stroke !== 'none' || readOpacity(opacity) < 1) return false;
  const { r, g, b, a } = parseColor(fill);
  return a === 1 && (!countsColors || r + g + b === 3) && elements.every((element) => element.opacity === 1);
}
