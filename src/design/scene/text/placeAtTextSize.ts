import { Matrix2D } from '#basics';
import { getLocalMatrix } from '../geometry/localMatrix';
import type { Point } from '../geometry/Point';
import type { Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';

/** How much of the free room in a line lies left of its letters. */
export const textAlignmentShares = { LEFT: 0, JUSTIFIED: 0, CENTER: 0.5, RIGHT: 1 } as const;

/** How much of the free height of a box lies above its text. */
export const heightShares = { TOP: 0, CENTER: 0.5, BOTTOM: 1 } as const;

/**
 * What changes of a text's place once its letters have made it larger or smaller: the middle or the edge that its alignment names stays where
 * it was. `shares` of its width and height name another point that stays.
 */
export function placeAtTextSize(
  text: DesignNode,
  size: Partial<Size>,
  shares: Point = { x: textAlignmentShares[text.textAlignHorizontal], y: 0 },
): Partial<Point> {
  const fixed = (box: DesignNode) =>
    Matrix2D.mapPoint(getLocalMatrix(box), { x: box.width * shares.x, y: box.height * shares.y });
  const [before, after] = [fixed(text), fixed(Object.assign({ ...text }, size))];
  const [x, y] = [text.x + before.x - after.x, text.y + before.y - after.y];
  return { ...(x !== text.x && { x }), ...(y !== text.y && { y }) };
}
