import type { Paint, Path } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { cutsOffLines } from '#design/text';
import { drawPath } from '#platform/drawing';
import type { DrawContext } from '../core/DrawContext';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { textOutline } from '../text/textOutline';

/** Fills what casts a shadow: a text's letters, or the node's shape grown by `spread`. */
export function drawCaster(context: DrawContext, node: DesignNode, paint: Paint, spread: number): void {
  const { renderer, canvas } = context;
  if (node.type !== 'TEXT') {
    drawNodeShape(renderer, canvas, node, paint, spread);
    return;
  }
  const letters = shownLetters(context, node);
  if (letters) canvas.drawPath(letters, paint);
}

export function clipToCaster(context: DrawContext, node: DesignNode, isOutside = false): void {
  const { renderer, canvas } = context;
  if (node.type !== 'TEXT') {
    clipNodeShape(renderer, canvas, node, isOutside);
    return;
  }
  const { Difference, Intersect } = renderer.drawing.ClipOp;
  const letters = shownLetters(context, node);
  if (letters) canvas.clipPath(letters, isOutside ? Difference : Intersect, true);
}

/** Without the lines that the text's box cuts off. They belong to the renderer. */
function shownLetters(context: DrawContext, node: DesignNode): Path | null {
  const letters = textOutline(context, node);
  if (!letters || !cutsOffLines(node)) return letters;
  const { drawing, textPathCache } = context.renderer;
  const { id, width, height } = node;
  const [shown] = textPathCache.get(`${id} within ${width} ${height}`, letters, () => {
    const box = drawPath(drawing, (path) => path.addRect([0, 0, width, height]));
    const cut = drawing.Path.MakeFromOp(letters, box, drawing.PathOp.Intersect);
    box.delete();
    return [cut ?? letters.copy()];
  });
  return shown;
}
