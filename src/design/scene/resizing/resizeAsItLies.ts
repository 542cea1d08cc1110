import { Matrix2D } from '#basics';
import { getLocalMatrix, isFlatLine } from '../geometry/localMatrix';
import type { Point } from '../geometry/Point';
import type { Rect, Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';

type TurnedNode = Pick<DesignNode, 'type' | 'rotation' | 'flipX' | 'flipY'>;

/**
 * Constraints hold for the room that a layer takes in its parent. So a slanted line keeps its ends in the corners of that, and what lies on its side gets
 * longer where it gets higher. Other turned layers follow as if they weren't.
 */
export function resizeAsItLies(
  node: TurnedNode,
  box: Rect,
  ratio: number | null,
  resize: (box: Rect, ratio: number | null) => Rect,
): Rect & Partial<Pick<DesignNode, 'rotation'>> {
  const isLine = isFlatLine({ type: node.type, height: box.height }) && !node.flipX && !node.flipY;
  if (!node.rotation || !(isLine || isOnItsSide(node))) return resize(box, ratio);
  const room = roomOf(node, box);
  const resized = resize(room, ratio && 1 / ratio);
  const turned = isLine
    ? stretchedLine(node, box, { width: share(resized.width, room.width), height: share(resized.height, room.height) })
    : { rotation: node.rotation, width: resized.height, height: resized.width };
  return { ...turned, ...placeInRoom({ ...node, ...turned }, resized) };
}

/** Whether its width is its height in the parent. */
export function isOnItsSide({ rotation }: Pick<DesignNode, 'rotation'>): boolean {
  return Math.abs((Math.abs(rotation) % 180) - 90) < 0.01;
}

/** Where a layer lies that covers this room of its parent. */
export function placeInRoom(node: TurnedNode & Size, { x, y }: Point): Point {
  const corner = roomOf(node, { x: 0, y: 0, width: node.width, height: node.height });
  return { x: x - corner.x, y: y - corner.y };
}

function stretchedLine({ rotation }: TurnedNode, { width, height }: Size, scale: Size) {
  const angle = (rotation * Math.PI) / 180;
  const way = { x: Math.cos(angle) * width * scale.width, y: Math.sin(angle) * width * scale.height };
  const turn = ((Math.atan2(way.y, way.x) - angle) * 180) / Math.PI;
  // The same angle can be said in several ways.
  const change = turn - Math.round(turn / 360) * 360;
  return { rotation: Math.abs(change) < 1e-9 ? rotation : rotation + change, width: Math.hypot(way.x, way.y), height };
}

function share(after: number, before: number): number {
  return before > 1e-6 ? after / before : 1;
}

/** What a layer with this box covers in its parent. */
export function roomOf(node: TurnedNode, box: Rect): Rect {
  const { width, height } = box;
  const matrix = getLocalMatrix({ ...node, ...box });
  const corners = [0, width].flatMap((x) => [0, height].map((y) => Matrix2D.mapPoint(matrix, { x, y })));
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y };
}
