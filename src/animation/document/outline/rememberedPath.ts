import type { PathPoint } from '#basics';

/**
 * The path text for these points: what was made lately for an equal `shape`, or what `makePath` makes now.
 * The shape lists all else that the text follows from.
 */
export function rememberedPath(points: readonly PathPoint[], shape: unknown[], makePath: () => string): string {
  const isSame = (path: ShapedPath) => path.shape.every((value, k) => value === shape[k]);
  const recentPath = recent.get(points)?.find(isSame);
  if (recentPath) return recentPath.text;
  const path = earlier.get(points)?.find(isSame) ?? { shape, text: makePath() };
  remember(points, path);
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

let recent = new WeakMap<readonly PathPoint[], ShapedPath[]>();
let earlier = recent;
let letters = 0;

function remember(points: readonly PathPoint[], path: ShapedPath): void {
  letters += path.text.length;
  if (letters > mostLetters) {
    earlier = recent;
    recent = new WeakMap();
    letters = path.text.length;
  }
  recent.set(points, [path, ...(recent.get(points) ?? [])].slice(0, mostPathsOfSamePoints));
}
