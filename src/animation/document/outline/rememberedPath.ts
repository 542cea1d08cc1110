import type { Layer, PathPoint } from '../project/AnimationProject';
import { cornerRoundingForced, isCornerRoundable } from './roundedLayerContours';

/** The path text of a layer's outline: what was made lately for the same points, size and corners, or what `makePath` makes now. */
export function rememberedPath(pose: Layer, makePath: () => string): string {
  const shape = shapeOf(pose);
  const isSame = (path: ShapedPath) => path.shape.every((value, k) => value === shape[k]);
  const recentPath = recent.get(pose.points)?.find(isSame);
  if (recentPath) return recentPath.text;
  const path = earlier.get(pose.points)?.find(isSame) ?? { shape, text: makePath() };
  remember(pose.points, path);
  return path.text;
}

interface ShapedPath {
  shape: unknown[];
  text: string;
}

/** So many letters make a full memory: what was used since becomes the earlier paths, and those before it are forgotten. */
const mostLetters = 10_000_000;

/** Copies of a layer share their points, and may differ in size. */
const mostPathsOfSamePoints = 8;

let recent = new WeakMap<PathPoint[], ShapedPath[]>();
let earlier = recent;
let letters = 0;

/** All that an outline follows from, beside its points. */
function shapeOf(pose: Layer): unknown[] {
  const { kind, subpaths, closed, sides, width, height, cornerRadius, compositionId } = pose;
  const corners = [cornerRadius, isCornerRoundable(pose), cornerRoundingForced(pose)];
  return [kind, subpaths, closed, sides, width, height, !compositionId, ...corners];
}

function remember(points: PathPoint[], path: ShapedPath): void {
  letters += path.text.length;
  if (letters > mostLetters) {
    earlier = recent;
    recent = new WeakMap();
    letters = path.text.length;
  }
  recent.set(points, [path, ...(recent.get(points) ?? [])].slice(0, mostPathsOfSamePoints));
}
