import type { CanvasKit, Path } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { TextScene } from '../core/DrawContext';
import { textOutline } from './textOutline';

/**
 * The edge of what a text covers. Many fonts draw a letter in parts that overlap, or as one line over itself, and a stroke along that would
 * show it. It belongs to the renderer; null for a text without fonts.
 */
export function coveredOutline(context: TextScene, node: DesignNode): Path | null {
  const { drawing, textPathCache } = context.renderer;
  const outline = textOutline(context, node);
  if (!outline || node.text.length > longText) return outline;
  const [covered] = textPathCache.get(`${node.id} covered`, outline, () => [merge(drawing, outline) ?? outline.copy()]);
  return covered;
}

/** In a longer one nobody looks at single letters, and the work would take seconds. */
const longText = 500;

function merge(drawing: CanvasKit, outline: Path): Path | null {
  return releasing((own) => {
    const nothing = own(drawPath(drawing, () => {}));
    const merged: Path | null = drawing.Path.MakeFromOp(outline, nothing, drawing.PathOp.Union);
    // Whoever takes the path as text doesn't learn by which rule it is filled.
    const turned = merged && own(merged).makeAsWinding();
    // Now and then that fills a hole.
    const difference = turned && drawing.Path.MakeFromOp(own(turned), merged, drawing.PathOp.XOR);
    return difference && own(difference).isEmpty() ? turned.copy() : null;
  });
}
