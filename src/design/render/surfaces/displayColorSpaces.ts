/*
 * Settles which colour space a WebGL canvas's buffer gets by asking for it and reading back what
 * the context took. The wide path comes first and needs a Display P3 document, a fitting screen
 * and card, and 16-bit float storage; a step that is refused there falls through to 8-bit sRGB.
 * The probe's answer about the screen is kept for the module's lifetime, while each canvas's own
 * context is checked anew.
 */
import type { ColorSpace } from '#design/scene';
import { drawsWithCard } from '#platform';

/** A context whose buffer can have another format and colour space, which not every browser offers. */
type Context = (WebGL2RenderingContext | WebGLRenderingContext) & {
  readonly RGBA16F?: number;
  readonly drawingBufferFormat?: number;
  drawingBufferStorage?(format: number, width: number, height: number): void;
};

/** The space in which the canvas can show the document; null when its buffer takes neither. */
export function chooseDrawingBufferColorSpace(
  context: Context,
  documentColorSpace: ColorSpace,
  width: number,
  height: number,
): ColorSpace | null {
  // Such a context can't be told a space, so it counts as sRGB and its storage is left alone.
  if (!('drawingBufferColorSpace' in context)) return 'srgb';
  try {
    const isWide = documentColorSpace === 'display-p3' && isWideGamutDisplay() && supportsFloat16DrawingBuffer(context);
    if (isWide && setDrawingBufferStorage(context, context.RGBA16F, width, height)) {
      if (setColorSpace(context, 'display-p3')) return 'display-p3';
    }
    const { drawingBufferFormat: format } = context;
    // This also brings a buffer back to 8 bits when the wide storage was granted but the P3 space
    // was not.
    if (format !== undefined && !setDrawingBufferStorage(context, RGBA8, width, height)) return null;
    return setColorSpace(context, 'srgb') ? 'srgb' : null;
  } catch {
    return null;
  }
}

const RGBA8 = 0x8058;

function setColorSpace(context: Context, space: ColorSpace): boolean {
  if (context.drawingBufferColorSpace !== space) context.drawingBufferColorSpace = space;
  // Browsers ignore a value they don't know without throwing, so only reading it back tells
  // whether it was taken.
  return context.drawingBufferColorSpace === space;
}

function setDrawingBufferStorage(context: Context, format: number | undefined, width: number, height: number): boolean {
  if (format === undefined) return false;
  const { drawingBufferFormat, drawingBufferWidth, drawingBufferHeight } = context;
  if (drawingBufferFormat === format && drawingBufferWidth === width && drawingBufferHeight === height) return true;
  context.drawingBufferStorage?.(format, width, height);
  return context.drawingBufferFormat === format;
}

function supportsFloat16DrawingBuffer(context: Context): boolean {
  const extensions = ['EXT_color_buffer_float', 'EXT_float_blend'];
  // Asking for an extension also turns it on, so this check has to run on the very context that
  // will draw.
  return (
    'drawingBufferStorage' in context && 'RGBA16F' in context && extensions.every((name) => context.getExtension(name))
  );
}

/** Whether the screen shows more colours than sRGB has, with a graphics card that can draw them. */
function isWideGamutDisplay(): boolean {
  isWideGamut ??= probeWideGamut();
  return isWideGamut;
}

let isWideGamut: boolean | undefined;

function probeWideGamut(): boolean {
  if (!globalThis.matchMedia?.('(color-gamut: p3)').matches) return false;
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width: 1, height: 1 });
  const context: Context | null = canvas.getContext('webgl2') ?? canvas.getContext('webgl');
  if (!context) return false;
  const answer = drawsWithCard(context) === true && supportsFloat16DrawingBuffer(context);
  // Browsers allow only so many live contexts, so the probe's is given up at once.
  context.getExtension('WEBGL_lose_context')?.loseContext();
  return answer;
}
