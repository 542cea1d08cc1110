import type { Color, Point } from '#design/scene';
import { roundBox } from '../shapes/roundedRects';
import type { CanvasTextLook } from './CanvasTexts';
import { fillWith, type OverlayContext } from './OverlayContext';

export interface BadgeLook {
  readonly text: CanvasTextLook;
  readonly plate: Color;
  /** On the left and on the right of the text. */
  readonly margin: number;
  readonly height: number;
  readonly radius: number;
}

/** A text on a plate. `x` is the plate's middle, or its left side for one that stands beside something. */
export function drawBadge(
  context: OverlayContext,
  text: string,
  { x, y }: Point,
  { text: look, plate, margin, height, radius }: BadgeLook,
  isBeside = false,
): void {
  const { canvas, texts } = context;
  const size = texts.measure(text, look);
  const width = size.width + 2 * margin;
  const left = isBeside ? x : x - width / 2;
  const box = [left, y - height / 2, left + width, y + height / 2] as const;
  canvas.drawRRect(roundBox(box, radius), fillWith(context, plate));
  texts.draw(canvas, text, { x: left + margin, y: y - size.height / 2 }, look);
}
