/*
 * Turns a `clip-path` reference into contours that a layer can hold. The reference is resolved to
 * its `clipPath`, whose units settle the coordinate space, and a recursive walk gathers the
 * shapes, joining transforms on the way down. The result is dropped if it cuts nothing, otherwise
 * it is moved into the layer's coordinates. Visits and points count towards the same limits as the
 * rest of the import.
 */
import type { ClipShape, Layer, LayerClip } from '#animation/document';
import { type Affine, joinAffines, moveContour } from '#basics';
import { elementNamedBy, isSvgShape, ownTransform, type PreservedSvgElement } from '#svg';
import { parseSvgStyle } from '../style/parseSvgStyle';
import { type SvgStyle, svgPresentationDefaults } from '../style/SvgStyle';
import { cutsNothing } from './cutsNothing';
import { elementBox, fromSharesOf } from './elementBox';
import type { SvgReading } from './SvgReading';
import { shownBy } from './shownBy';

/** The clip that cuts an element, fitted to the box of the layer made from it; none when all that is `drawn` lies within it. */
export function clipOfElement(
  reading: SvgReading,
  clip: string,
  element: PreservedSvgElement,
  transform: Affine,
  layer: Pick<Layer, 'x' | 'y' | 'width' | 'height'>,
  drawn: readonly Layer[],
): LayerClip | undefined {
  const path = elementNamedBy(reading, clip, ['clipPath']);
  if (!path) throw new Error('Clip-path must reference a local SVG clipPath definition.');
  const { width, height } = layer;
  const space = clipSpace(reading, path, element, transform);
  // Without a space the list stays empty. `cutsNothing` finds no enclosing shape in an empty list,
  // so a clip without shapes is still returned and the element is hidden instead of shown uncut.
  const shapes = space
    ? clipShapes(reading, path, joinAffines(space, ownTransform(path)), svgPresentationDefaults, [])
    : [];
  if (cutsNothing(reading, shapes, drawn)) return undefined;
  reading.warnings.add(clipWarning);
  // Up to here the contours are in composition coordinates. Taking off the layer's position makes
  // them relative to its middle: with the layer at x = 50, a clip point at 70 becomes 20.
  return {
    width,
    height,
    shapes: shapes.map(({ contours, fillRule }) => ({
      contours: contours.map((contour) => moveContour(contour, -layer.x, -layer.y)),
      fillRule,
    })),
  };
}

const clipWarning =
  'SVG clipping stays editable. Lottie/TGS export prepares clipped shape outlines; nested composition clips are checked separately.';

/** The transform that the clip's coordinates stand in; none when they are shares of a box without an area, which hides everything. */
function clipSpace(
  reading: SvgReading,
  { attrs }: PreservedSvgElement,
  element: PreservedSvgElement,
  transform: Affine,
): Affine | undefined {
  const units = attrs.clipPathUnits ?? 'userSpaceOnUse';
  if (units === 'userSpaceOnUse') return transform;
  if (units !== 'objectBoundingBox') throw new Error('Unsupported clipPathUnits.');
  const box = elementBox(reading, element);
  // Shares go into the box first and through the element's transform after: in a box from x = 10
  // to 30, the share 0.5 becomes 20 before `transform` applies.
  return box && joinAffines(transform, fromSharesOf(box));
}

function clipShapes(
  reading: SvgReading,
  element: PreservedSvgElement,
  transform: Affine,
  inherited: SvgStyle,
  open: readonly PreservedSvgElement[],
): ClipShape[] {
  reading.visit(element, open);
  const isEmptyText = element.tag === 'text' && !element.children.length;
  if (element.tag === 'title' || element.tag === 'desc' || isEmptyText) return [];
  // The walk starts from the presentation defaults, so the style of the clipped element has no
  // influence on the clip's shapes.
  const style = parseSvgStyle(element, inherited);
  if (style.hidden) return [];
  if (style.clip)
    throw new Error('Nested clipping inside a clipPath is not supported. Convert the clip to a combined vector path.');
  if (isSvgShape(element)) {
    const contours = reading.contoursOf(element, transform);
    return contours.length ? [{ contours, fillRule: style.clipRule }] : [];
  }
  if (!clipGroups.has(element.tag)) throw new Error(`Unsupported clip geometry <${element.tag}>.`);
  const shown = shownBy(reading, element, transform);
  return shown.elements.flatMap((child) =>
    clipShapes(reading, child, joinAffines(shown.transform, ownTransform(child)), style, [...open, element]),
  );
}

const clipGroups = new Set(['clipPath', 'g', 'use']);
