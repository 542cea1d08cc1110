import {
  type AnimationProject,
  compositionMatrix,
  evaluateScene,
  type Layer,
  layerBounds,
  type SceneNode,
} from '#animation/document';
import { type Affine, applyAffine, type Box, boxAround, commonBox, identity, joinAffines, type Vector } from '#basics';
import { isBlank } from '../../lottie/shapes/layerPaints';

/**
 * The shapes that a group cuts off at the edge of the sticker, such as the letters of a name that is too long for it. What only flies in from there is cut
 * for a moment, and groups within the sticker cut what they shall.
 */
export function cutShapes(project: AnimationProject): Layer[] {
  const { width, height, duration } = project;
  const canvas = { minX: 0, minY: 0, maxX: width, maxY: height };
  const scene = evaluateScene(project);
  const moments = new Map<Layer, { shown: number; cut: number }>();

  function look(nodes: readonly SceneNode[], toCanvas: Affine, frame?: Box): void {
    for (const { original, pose, source, children } of nodes) {
      if (pose.opacity <= 0 || isBlank(pose)) continue;
      const box = boxOf(pose, toCanvas);
      const shown = frame ? commonBox(box, frame) : box;
      if (!shown) continue;
      if (source && children) {
        look(children, joinAffines(toCanvas, compositionMatrix(pose, source)), shown);
      } else if (frame && !pose.clips?.length) {
        const counts = moments.get(original) ?? { shown: 0, cut: 0 };
        const isCut = sides.some((side) => Math.abs(frame[side] - canvas[side]) < 1 && isBeyond(side, box, frame));
        moments.set(original, { shown: counts.shown + 1, cut: counts.cut + (isCut ? 1 : 0) });
      }
    }
  }

  for (let k = 0; k < looks; k++) look(scene.at(((k + 0.5) / looks) * duration), identity);
  return [...moments].flatMap(([layer, { shown, cut }]) => (cut > shown / 2 ? [layer] : []));
}

/** Enough to tell what stays cut from what is on its way. */
const looks = 12;

const sides = ['minX', 'minY', 'maxX', 'maxY'] as const;

/** A pixel of a shape is nobody's loss. */
function isBeyond(side: (typeof sides)[number], box: Box, frame: Box): boolean {
  return side.startsWith('min') ? box[side] < frame[side] - 1 : box[side] > frame[side] + 1;
}

function boxOf(pose: Layer, toCanvas: Affine): Box {
  const { minX, minY, maxX, maxY } = layerBounds(pose);
  const corners: Vector[] = [
    [minX, minY],
    [maxX, minY],
    [maxX, maxY],
    [minX, maxY],
  ];
  const points = corners.map((corner) => applyAffine(toCanvas, corner));
  return boxAround(points.map(([x, y]) => ({ minX: x, minY: y, maxX: x, maxY: y })));
}
