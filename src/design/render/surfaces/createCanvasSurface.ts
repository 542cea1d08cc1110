/*
 * Makes the surface a canvas is drawn on, with WebGL where a context can be had and in software
 * otherwise. The graphics context can be handed in again for the next surface, and the caller who
 * gets it back in the result frees it with `releaseGpuContext`.
 */
import type { CanvasKit, GrDirectContext, Surface, WebGLContextHandle } from 'canvaskit-wasm';
import { type ColorSpace, designLimits } from '#design/scene';
import { chooseDrawingBufferColorSpace } from './displayColorSpaces';

/** What the graphics card draws a canvas with. It outlives the surfaces, one of which is made for each size. */
export interface GpuContext {
  readonly handle: WebGLContextHandle;
  readonly context: GrDirectContext;
}

export interface CanvasSurface {
  readonly surface: Surface;
  readonly colorSpace: ColorSpace;
  /** null for a canvas that is drawn without a graphics card. */
  readonly gpu: GpuContext | null;
}

/** A surface as large as the canvas's own pixels; null when there can be none. */
export function createCanvasSurface(
  drawing: CanvasKit,
  canvas: HTMLCanvasElement,
  documentColorSpace: ColorSpace,
  known: GpuContext | null,
  preserveDrawingBuffer = false,
): CanvasSurface | null {
  const gpu = known ?? createGpuContext(drawing, canvas, preserveDrawingBuffer);
  if (!gpu) {
    const surface = createSoftwareSurface(drawing, canvas);
    return surface && { surface, colorSpace: 'srgb', gpu: null };
  }
  const { width, height } = canvas;
  // The canvas already has its WebGL context by now, and asking again returns the same one; a kind
  // it does not have gives null.
  const context = canvas.getContext('webgl2') ?? canvas.getContext('webgl');
  const colorSpace = context && chooseDrawingBufferColorSpace(context, documentColorSpace, width, height);
  const { SRGB, DISPLAY_P3 } = drawing.ColorSpace;
  const space = colorSpace === 'display-p3' ? DISPLAY_P3 : SRGB;
  const surface = colorSpace && drawing.MakeOnScreenGLSurface(gpu.context, width, height, space);
  if (surface) return { surface, colorSpace, gpu };
  // Only a context made in this call is freed on failure, as a known one is still the caller's.
  if (!known) releaseGpuContext(drawing, gpu);
  return null;
}

function createGpuContext(
  drawing: CanvasKit,
  canvas: HTMLCanvasElement,
  preserveDrawingBuffer: boolean,
): GpuContext | null {
  const handle = drawing.GetWebGLContext(canvas, { preserveDrawingBuffer: Number(preserveDrawingBuffer) });
  const context = handle ? drawing.MakeWebGLContext(handle) : null;
  if (context) return { handle, context };
  // The handle already exists at this point and would be left over.
  if (handle) drawing.deleteContext(handle);
  return null;
}

export function releaseGpuContext(drawing: CanvasKit, { handle, context }: GpuContext): void {
  // The drawing context goes first, as it works through the WebGL context behind the handle.
  context.delete();
  drawing.deleteContext(handle);
}

function createSoftwareSurface(drawing: CanvasKit, canvas: HTMLCanvasElement): Surface | null {
  const { width, height } = canvas;
  const { pictureSide, picturePixels } = designLimits;
  const isPossible =
    width > 0 && height > 0 && Math.max(width, height) <= pictureSide && width * height <= picturePixels;
  // The size is tested first, because asking for a 2d context ties the canvas to that kind for
  // good.
  return isPossible && canvas.getContext('2d') ? drawing.MakeSWCanvasSurface(canvas) : null;
}
