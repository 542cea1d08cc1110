import { layerBounds, pathLayerFromContours } from '#animation/document';
import { type Affine, type Box, identity, joinAffines, type Subpath } from '#basics';
import { isSvgShape, ownTransform, type PreservedSvgElement } from '#svg';
import { drawsNothing } from './drawsNothing';
import type { SvgReading } from './SvgReading';
import { shownBy } from './shownBy';

/** The box of an element's geometry in its own coordinates, for values that are shares of it; none when it has no area. */
export function elementBox(reading: SvgReading, element: PreservedSvgElement): Box | undefined {
  const contours = contoursWithin(reading, element, identity, []);
  if (!contours.length) return undefined;
  const box = layerBounds(pathLayerFromContours(contours, reading.project, { stroke: 'none' }));
  return box.maxX > box.minX && box.maxY > box.minY ? box : undefined;
}

/** The transform from shares of a box to its coordinates. */
export function fromSharesOf({ minX, minY, maxX, maxY }: Box): Affine {
  return [maxX - minX, 0, 0, maxY - minY, minX, minY];
}

function contoursWithin(
  reading: SvgReading,
  element: PreservedSvgElement,
  transform: Affine,
  open: readonly PreservedSvgElement[],
): Subpath[] {
  reading.visit(element, open);
  if (drawsNothing.has(element.tag)) return [];
  if (isSvgShape(element)) return reading.contoursOf(element, transform);
  const shown = shownBy(reading, element, transform);
  return shown.elements.flatMap((child) =>
    contoursWithin(reading, child, joinAffines(shown.transform, ownTransform(child)), [...open, element]),
  );
}
