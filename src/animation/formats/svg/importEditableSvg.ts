import {
  type AnimationProject,
  contourBounds,
  type Layer,
  type LayerClip,
  layerBoundsAt,
  scaledContour,
} from '#animation/document';
import { type Box, boxAround } from '#basics';
import { childElements, type PreservedSvgElement } from '#svg';
import { contains } from './contains';
import type { SvgArtwork } from './document/SvgArtwork';
import { importSvgLayers } from './layers/importSvgLayers';
import { placeOnCanvas } from './placeOnCanvas';
import type { SvgImportResult } from './SvgImportResult';

/** The artwork as editable layers, or nothing where they would show another picture. */
export function importEditableSvg(
  artwork: SvgArtwork,
  project: AnimationProject,
  preserveViewport: boolean,
): SvgImportResult | undefined {
  const { svg, viewBox, dependsOnPage } = artwork;
  const isStretched = Math.abs(viewBox.width / viewBox.height - svg.width / svg.height) > 1e-6;
  if (isStretched || dependsOnPage || childElements(svg.root).some(needsItsOwnDrawing)) return undefined;
  try {
    const imported = importSvgLayers(artwork, project, preserveViewport);
    return isWithinViewport(imported, artwork, project, preserveViewport) ? imported : undefined;
  } catch {
    return undefined; // The layers can't show it, so the artwork stays whole.
  }
}

/** Attributes that layers have no counterpart for, whatever their value. */
const drawingAttributes = [
  'paint-order',
  'vector-effect',
  'transform-origin',
  'transform-box',
  'visibility',
  'overflow',
];

/** A drawing in the drawing has coordinates and edges of its own. */
function needsItsOwnDrawing(element: PreservedSvgElement): boolean {
  return (
    element.tag === 'svg' ||
    drawingAttributes.some((name) => name in element.attrs) ||
    childElements(element).some(needsItsOwnDrawing)
  );
}

/** Whether nothing reaches out of the artwork's frame, which would cut it, nor out of the frames of new compositions. */
function isWithinViewport(
  { layers, compositions }: SvgImportResult,
  { svg, viewBox }: SvgArtwork,
  project: AnimationProject,
  preserveViewport: boolean,
): boolean {
  const { x, y, scale } = placeOnCanvas(viewBox, project, preserveViewport);
  // Shapes that keep their size are as large as the view box says, and the artwork may be smaller.
  const shown = preserveViewport ? svg : viewBox;
  const width = Math.min(shown.width, viewBox.width) * scale;
  const height = Math.min(shown.height, viewBox.height) * scale;
  const frame = { minX: x, minY: y, maxX: x + width, maxY: y + height };
  const canvas = { minX: 0, minY: 0, maxX: project.width, maxY: project.height };

  const whole = { ...project, compositions: [...(project.compositions ?? []), ...compositions] };
  const isWithin = (box: Box) => (layer: Layer) => {
    const bounds = layerBoundsAt(layer, 0, whole);
    return !bounds || contains(box, bounds) || layer.clips?.some((clip) => contains(box, clipBounds(layer, clip)));
  };
  const isCut = !contains(canvas, frame) && !compositions.every((each) => each.layers.every(isWithin(canvas)));
  return !isCut && layers.every(isWithin(frame));
}

/** The box outside of which the clip of a new layer, which has its size, lets nothing show. */
function clipBounds(layer: Layer, { shapes }: LayerClip): Box {
  const contours = shapes.flatMap((shape) => shape.contours);
  return boxAround(
    contours.map((contour) => contourBounds({ ...layer, strokeWidth: 0 }, scaledContour(contour, [1, 1]))),
  );
}
