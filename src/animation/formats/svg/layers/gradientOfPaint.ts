/*
 * Converts a `url(...)` paint into a gradient in the coordinates of the layer made from the
 * element. The definition is read first, then its matrix is joined from the gradient's own
 * transform, the element's box where coordinates are shares of it, the element's transform and the
 * shift to the layer's middle. A reference that names no gradient throws.
 */
import type { Layer, LayerGradient } from '#animation/document';
import { type Affine, joinAffines, translation } from '#basics';
import { elementNamedBy, type PreservedSvgElement, readSvgGradient } from '#svg';
import { parseSvgColor } from '../style/parseSvgColor';
import { elementBox, fromSharesOf } from './elementBox';
import type { SvgReading } from './SvgReading';

/** The gradient that a paint names, fitted to the layer made from the element; none for a plain colour. */
export function gradientOfPaint(
  reading: SvgReading,
  { paint, opacity }: { paint: string; opacity: number },
  element: PreservedSvgElement,
  transform: Affine,
  layer: Layer,
): LayerGradient | undefined {
  if (!paint.startsWith('url(')) return undefined;
  const gradient = elementNamedBy(reading, paint, ['linearGradient', 'radialGradient']);
  if (!gradient) throw new Error('SVG paint server requires preserved artwork.');
  const {
    type,
    isOfBox,
    coordinates,
    transform: own,
    spread,
    stops,
  } = readSvgGradient(reading, gradient, reading.viewBox);
  const box = isOfBox ? elementBox(reading, element) : undefined;
  if (isOfBox && !box) throw new Error('SVG gradient has no geometry.');
  const toLayer = joinAffines(translation(-layer.x, -layer.y), transform);
  // The right-hand transform applies first, so shares become element coordinates before they are
  // carried to the layer.
  const ofElement = box ? joinAffines(toLayer, fromSharesOf(box)) : toLayer;
  return {
    type,
    coordinates,
    matrix: [...joinAffines(ofElement, own)],
    width: layer.width,
    height: layer.height,
    spread,
    stops: stops.map((stop) => {
      const color = parseSvgColor(stop.color);
      // Opacities multiply: a stop at 0.5 under a paint at 0.5 ends at 0.25.
      return {
        offset: stop.offset,
        color: color === 'transparent' ? '#00000000' : color,
        opacity: stop.opacity * opacity,
      };
    }),
  };
}
