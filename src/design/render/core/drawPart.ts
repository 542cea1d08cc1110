import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import type { Bounds, Size } from '#design/scene';
import { copyPixels } from './copyPixels';

/** How the document lies on the surface, in its pixels. */
export interface SceneView {
  readonly panX: number;
  readonly panY: number;
  readonly scale: number;
  readonly background: readonly [number, number, number];
  /** Changes with anything that makes all pixels wrong. */
  readonly look: unknown;
  /** From how far away, in units of the canvas, something may shine through to another place: from further than none where glass blurs it. */
  readonly reach: number;
}

/** Left, top, right and bottom, in pixels of the surface. */
export type PixelRect = readonly [number, number, number, number];

/** Draws a part of the surface anew, background and all, and leaves the rest of it as it is. What is lasting looks as if drawn in one whole. */
export function drawPart(
  drawing: CanvasKit,
  surface: Surface,
  view: SceneView,
  rect: PixelRect,
  drawScene: (canvas: Canvas) => void,
  isLasting = false,
): void {
  const [left, top, right, bottom] = rect;
  if (!(right > left && bottom > top)) return;
  const seam = isLasting ? seamWidth(surface) : 0;
  const margin = Math.max(seam, Math.ceil(view.reach * view.scale));
  const [width, height] = [right - left + 2 * margin, bottom - top + 2 * margin];
  const beside = margin ? makeSurfaceBeside(drawing, surface, { width, height }) : null;
  if (!beside) {
    drawInto(drawing, surface, view, rect, drawScene);
    return;
  }
  // What is blurred needs its surroundings, too, as they were before anything lay on them.
  try {
    const moved = { ...view, panX: view.panX - left + margin, panY: view.panY - top + margin };
    drawInto(drawing, beside, moved, [0, 0, width, height], drawScene);
    copyPixels(drawing, beside, surface, left, top, [margin, margin, width - margin, height - margin]);
  } finally {
    beside.delete();
  }
}

/**
 * So many pixels around a piece are drawn with it and left out. The smooth edge of a letter gets lost where the letter itself lies beside what is
 * drawn; and without a graphics card, whole outlines that cross the edge come out a little differently.
 */
function seamWidth(surface: Surface): number {
  return surface.reportBackendTypeIsGPU() ? 4 : 32;
}

function drawInto(
  drawing: CanvasKit,
  surface: Surface,
  view: SceneView,
  rect: PixelRect,
  drawScene: (canvas: Canvas) => void,
): void {
  const canvas = surface.getCanvas();
  const depth = canvas.save();
  canvas.clipRect([...rect], drawing.ClipOp.Intersect, false);
  canvas.clear([...view.background, 1]);
  canvas.translate(view.panX, view.panY);
  canvas.scale(view.scale, view.scale);
  try {
    drawScene(canvas);
  } finally {
    canvas.restoreToCount(depth);
  }
}

/** Another surface of the same device, for what is kept; null where there is no room for it. */
export function makeSurfaceBeside(
  drawing: CanvasKit,
  target: Surface,
  { width, height }: Size = { width: target.width(), height: target.height() },
): Surface | null {
  // Without a graphics card, colours that aren't multiplied by their alpha take twenty times as long to blend.
  const info = { ...target.imageInfo(), alphaType: drawing.AlphaType.Premul, width, height };
  try {
    return target.makeSurface(info);
  } catch {
    return null;
  }
}

/** What the view shows of the canvas on a surface of this size. */
export function boundsOfView({ panX, panY, scale }: SceneView, { width, height }: Size): Bounds {
  const [minX, minY] = [-panX / scale, -panY / scale];
  return { minX, minY, maxX: minX + width / scale, maxY: minY + height / scale };
}

/** The pixels that a part of the canvas touches, and one more on each side, as far as the surface reaches. */
export function pixelsOf(
  { minX, minY, maxX, maxY }: Bounds,
  { panX, panY, scale }: SceneView,
  surface: Surface,
): PixelRect {
  return [
    Math.max(0, Math.floor(minX * scale + panX) - 1),
    Math.max(0, Math.floor(minY * scale + panY) - 1),
    Math.min(surface.width(), Math.ceil(maxX * scale + panX) + 1),
    Math.min(surface.height(), Math.ceil(maxY * scale + panY) + 1),
  ];
}
