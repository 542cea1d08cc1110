import { type Matrix, Matrix2D } from '#basics';
import { fieldsWith } from '../fields/nodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import type { Point } from './Point';
import type { Rect, Size } from './Rect';

/** What places a node in its parent. */
export const TRANSFORM_FIELDS = fieldsWith('layout', 'place');

type Placement = Pick<DesignNode, 'type' | (typeof TRANSFORM_FIELDS)[number] | keyof Size>;

/** From the node's own box to its parent: turned first, then mirrored about the centre, then moved to `position`. */
export function getLocalMatrix(node: Placement, position: Point = node): Matrix {
  const { rotation, flipX, flipY, width, height } = node;
  const { x, y } = position;
  if (!rotation && !flipX && !flipY) return Matrix2D.translated(x, y);
  const matrices = [Matrix2D.translated(x, y)];
  if (flipX || flipY) matrices.push(Matrix2D.scaled(flipX ? -1 : 1, flipY ? -1 : 1, width / 2, height / 2));
  if (rotation) {
    const origin = getRotationOrigin(node);
    matrices.push(Matrix2D.rotated((rotation * Math.PI) / 180, origin.x, origin.y));
  }
  return Matrix2D.multiply(...matrices);
}

/** Where a layer lies once it has another box, which is given in its own space as that was. It turns about its new middle then. */
export function placeOfOwnBox(type: DesignNode['type'], before: Matrix, box: Rect): Point {
  const origin = getRotationOrigin({ type, ...box });
  const fixed = Matrix2D.mapPoint(before, { x: box.x + origin.x, y: box.y + origin.y });
  return { x: fixed.x - origin.x, y: fixed.y - origin.y };
}

/** A line turns about its start, everything else about its centre. */
export function getRotationOrigin({ type, width, height }: Pick<DesignNode, 'type' | keyof Size>): Point {
  return type === 'LINE' ? { x: 0, y: 0 } : { x: width / 2, y: height / 2 };
}

/** What turns a node upside down. A line without height is turned the other way instead, as files know it: mirrored, it would begin elsewhere. */
export function turnUpsideDown(node: Placement): Partial<Pick<DesignNode, 'rotation' | 'flipY'>> {
  return isFlatLine(node) && !node.flipY ? { rotation: (360 - node.rotation) % 360 } : { flipY: !node.flipY };
}

export function isFlatLine({ type, height }: Pick<DesignNode, 'type' | 'height'>): boolean {
  return type === 'LINE' && height === 0;
}

export function isTurned({ rotation, flipX, flipY }: Pick<DesignNode, 'rotation' | 'flipX' | 'flipY'>): boolean {
  return rotation !== 0 || flipX || flipY;
}

export function isTranslationOnly([a, b, , c, d]: Matrix): boolean {
  return a === 1 && b === 0 && c === 0 && d === 1;
}
