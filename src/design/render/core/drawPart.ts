import type { Canvas, CanvasKit, Surface } from 'canvaskit-wasm';
import type { Bounds, Size } from '#design/scene';

/** How the document lies on the surface, in its pixels. */
export interface SceneView {
  readonly panX: number;
  readonly panY: number;
  readonly scale: number;
  readonly background: readonly [number, number, number];
  /** Changes with anything that makes all pixels wrong. */
  readonly look: unknown;
}

/** Left, top, right and bottom, in pixels of the surface. */
export type PixelRect = readonly [number, number, number, number];

/** Draws a part of the surface anew, background and all, and leaves the rest of it as it is. */
export function drawPart(
  drawing: CanvasKit,
  surface: Surface,
  view: SceneView,
  rect: PixelRect,
  drawScene: (canvas: Canvas) => void,
): void {
  const [left, top, right, bottom] = rect;
  if (!(right > left && bottom > top)) return;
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
