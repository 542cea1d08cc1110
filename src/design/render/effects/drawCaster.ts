import type { Paint } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { cutsOffLines } from '#design/text';
import type { DrawContext } from '../core/DrawContext';
import { recordPicture } from '../core/recordPicture';
import { clipNodeShape, drawNodeShape } from '../shapes/NodeShape';
import { textOutline } from '../text/textOutline';

/** Fills what casts a shadow: a text's letters, or the node's shape grown by `spread`. */
export function drawCaster(context: DrawContext, node: DesignNode, paint: Paint, spread: number): void {
  const { renderer, canvas } = context;
  if (node.type !== 'TEXT') {
    drawNodeShape(renderer, canvas, node, paint, spread);
    return;
  }
  const letters = textOutline(context, node);
  if (!letters) return;
  canvas.save();
  clipToShownLines(context, node);
  canvas.drawPath(letters, paint);
  canvas.restore();
}

/** Left, top, right and bottom of what casts a shadow, and `reach` beyond them. */
export function casterBounds(context: DrawContext, node: DesignNode, reach = 0): number[] {
  const { drawing, paints } = context.renderer;
  const picture = recordPicture(drawing, (canvas) => drawCaster({ ...context, canvas }, node, paints.auxFill, 0));
  const [left, top, right, bottom] = picture.cullRect();
  picture.delete();
  return [left - reach, top - reach, right + reach, bottom + reach];
}

export function clipToCaster(context: DrawContext, node: DesignNode, isOutside = false): void {
  const { renderer, canvas } = context;
  if (node.type !== 'TEXT') {
    clipNodeShape(renderer, canvas, node, isOutside);
    return;
  }
  const { Difference, Intersect } = renderer.drawing.ClipOp;
  const letters = textOutline(context, node);
  if (letters) canvas.clipPath(letters, isOutside ? Difference : Intersect, true);
  if (!isOutside) clipToShownLines(context, node);
}

/** The canvas does it at once; cutting the outlines of a long text takes half a minute. */
function clipToShownLines({ renderer, canvas }: DrawContext, node: DesignNode): void {
  if (cutsOffLines(node)) canvas.clipRect([0, 0, node.width, node.height], renderer.drawing.ClipOp.Intersect, true);
}
