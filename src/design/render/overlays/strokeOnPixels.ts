import type { Color, DesignNode } from '#design/scene';
import { drawNodeShape } from '../shapes/NodeShape';
import { type Box, roundBox } from '../shapes/roundedRects';
import { linePixels, type OverlayContext, type StrokeLook, strokeWith } from './OverlayContext';

/**
 * The edges of a box, which may be as thin as a line, moved by less than a pixel: those that run along the pixels of the screen fill whole ones. A thin
 * line between two rows would be twice as broad, and half as strong.
 */
function onPixels({ canvas, viewport }: OverlayContext, [left, top, right, bottom]: Readonly<Box>, width = 1): Box {
  const [a, b, x, c, d, y] = canvas.getTotalMatrix();
  const isUpright = Math.abs(b) + Math.abs(c) < 1e-5 * Math.abs(a);
  const isQuarter = Math.abs(a) + Math.abs(d) < 1e-5 * Math.abs(b);
  if (!isUpright && !isQuarter) return [left, top, right, bottom];
  const middle = (linePixels(viewport, width) % 2) / 2;
  const moved = (place: number, scale: number, start: number) => {
    // A little more, so that all that lies right between two pixels comes to the same one.
    const pixel = Math.round(place * scale + start - middle + 0.01) + middle;
    return (pixel - start) / scale;
  };
  const across = (place: number) => (isUpright ? moved(place, a, x) : moved(place, c, y));
  const down = (place: number) => (isUpright ? moved(place, d, y) : moved(place, b, x));
  return [across(left), down(top), across(right), down(bottom)];
}

interface BoxLook extends StrokeLook {
  /** Of its corners. */
  readonly radius?: number;
}

export function strokeBox(context: OverlayContext, box: Readonly<Box>, color: Color, look: BoxLook = {}): void {
  const { canvas } = context;
  const sharp = onPixels(context, box, look.width);
  const paint = strokeWith(context, color, look);
  if (look.radius) canvas.drawRRect(roundBox(sharp, look.radius), paint);
  else canvas.drawRect4f(...sharp, paint);
}

/** Strokes a line from one point to the other. */
export function strokeLine(context: OverlayContext, line: Readonly<Box>, color: Color, look: StrokeLook = {}): void {
  const [x1, y1, x2, y2] = line;
  const isSlanted = Math.abs(x1 - x2) > 1e-9 && Math.abs(y1 - y2) > 1e-9;
  context.canvas.drawLine(
    ...(isSlanted ? line : onPixels(context, line, look.width)),
    strokeWith(context, color, look),
  );
}

/** Strokes a node's own shape, in its coordinates. */
export function strokeShape(context: OverlayContext, node: DesignNode, color: Color, look: StrokeLook): void {
  const { canvas, renderer } = context;
  const { width, height } = node;
  if (node.type === 'LINE') {
    strokeLine(context, [0, 0, width, height], color, look);
    return;
  }
  const [left, top, right, bottom] = onPixels(context, [0, 0, width, height], look.width);
  canvas.save();
  canvas.translate(left, top);
  canvas.scale(width ? (right - left) / width : 1, height ? (bottom - top) / height : 1);
  drawNodeShape(renderer, canvas, node, strokeWith(context, color, look));
  canvas.restore();
}
