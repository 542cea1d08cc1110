/*
 * Loads the drawing library and puts a renderer on a surface of one pixel, or throws when none
 * comes.
 */
import { CanvasRenderer } from '#design/render';
import { loadDrawingLibrary } from '#platform/drawing';

/** A renderer without a screen. */
export async function createTestRenderer(): Promise<CanvasRenderer> {
  const drawing = await loadDrawingLibrary();
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  return new CanvasRenderer(drawing, surface);
}
