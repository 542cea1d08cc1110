import {
  type AnimationProject,
  type Box,
  type Layer,
  layerBoundsAt,
  type PreservedSvg,
  type PreservedSvgElement,
} from '#animation/document';
import { importSvgLayers } from './layers/importSvgLayers';
import type { SvgImportResult } from './SvgImportResult';
import { fittingScale, type Viewport } from './svgViewport';

/** The artwork as editable layers, or nothing where they would show another picture. */
export function importEditableSvg(
  text: string,
  { root, width, height }: PreservedSvg,
  viewBox: Viewport | undefined,
  project: AnimationProject,
  keepViewport: boolean,
): SvgImportResult | undefined {
  const shown = viewBox ?? { x: 0, y: 0, width, height };
  const isStretched = Math.abs(shown.width / shown.height - width / height) > 1e-6;
  if (isStretched || /currentcolor|var\s*\(/i.test(text) || root.children.some(needsItsOwnDrawing)) return undefined;
  try {
    const imported = importSvgLayers(root, project, shown, keepViewport);
    return isWithinViewport(imported, { width, height }, shown, project, keepViewport) ? imported : undefined;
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

function needsItsOwnDrawing(node: PreservedSvgElement | string): boolean {
  return (
    typeof node !== 'string' &&
    (drawingAttributes.some((name) => name in node.attrs) || node.children.some(needsItsOwnDrawing))
  );
}

/** Whether nothing reaches out of the artwork's frame, which would cut it, nor out of the frames of new compositions. */
function isWithinViewport(
  { layers, compositions }: SvgImportResult,
  size: Pick<Viewport, 'width' | 'height'>,
  viewBox: Viewport,
  project: AnimationProject,
  keepViewport: boolean,
): boolean {
  const scale = keepViewport ? 1 : fittingScale(size, project);
  const width = keepViewport ? Math.min(size.width, viewBox.width) : size.width * scale;
  const height = keepViewport ? Math.min(size.height, viewBox.height) : size.height * scale;
  const [minX, minY] = keepViewport ? [0, 0] : [(project.width - width) / 2, (project.height - height) / 2];
  const frame = { minX, minY, maxX: minX + width, maxY: minY + height };
  const canvas = { minX: 0, minY: 0, maxX: project.width, maxY: project.height };

  const whole = { ...project, compositions: [...(project.compositions ?? []), ...compositions] };
  const isWithin = (box: Box) => (layer: Layer) => {
    const bounds = layerBoundsAt(layer, 0, whole);
    return !bounds || contains(box, bounds);
  };
  const isCut = !contains(canvas, frame) && !compositions.every((each) => each.layers.every(isWithin(canvas)));
  return !isCut && layers.every(isWithin(frame));
}

function contains(box: Box, { minX, minY, maxX, maxY }: Box): boolean {
  const tolerance = 0.01;
  return (
    minX >= box.minX - tolerance &&
    minY >= box.minY - tolerance &&
    maxX <= box.maxX + tolerance &&
    maxY <= box.maxY + tolerance
  );
}
