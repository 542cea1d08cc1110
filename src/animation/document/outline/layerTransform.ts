import { markupNumber } from '../drawing/markup';
import type { Layer } from '../project/AnimationProject';

/** Where the layer stands in its composition, as an SVG transform: about its anchor, which lands on its position. */
export function layerTransformAttribute({ x, y, rotation, scaleX, scaleY, anchorX, anchorY }: Layer): string {
  const [X, Y, R, SX, SY, AX, AY] = [x, y, rotation, scaleX, scaleY, -anchorX, -anchorY].map(markupNumber);
  return `translate(${X} ${Y}) rotate(${R}) scale(${SX} ${SY}) translate(${AX} ${AY})`;
}
