import { compositionMatrix, type Layer, type Scene, type SceneNode, sharpBounds } from '#animation/document';
import { type Affine, applyAffine, type Box, checkTime, commonBox } from '#basics';

/**
 * The frames of a work, by their times, at which something comes into view or goes, and then those at which something in view reaches a key: nothing that shows
 * for a single frame lies between these. Belongs into `withinTime`.
 */
export function turningPointsOf({ project, at }: Scene): number[] {
  const { duration, fps, width, height } = project;
  const [coming, changing]: [number[], number[]] = [[], []];
  let before: InView = new Map();
  for (let frame = 0; frame < Math.max(1, Math.round(duration * fps)); frame++) {
    const time = frame / fps;
    const shown: InView = new Map();
    addInView(shown, at(time), { width, height }, '');
    const isSame = shown.size === before.size && [...shown.keys()].every((path) => before.has(path));
    if (!isSame) coming.push(time);
    else if ([...shown].some(([path, node]) => reachesKey(node, before.get(path)))) changing.push(time);
    before = shown;
  }
  return [...coming, ...changing];
}

/** What shows in a frame, by the ids on the way to it: a composition may stand there several times. */
type InView = Map<string, SceneNode>;

/** A composition as it lies in the one around it. */
interface Place {
  width: number;
  height: number;
  around?: { place: Place; toPlace: Affine };
}

function addInView(shown: InView, nodes: readonly SceneNode[], place: Place, path: string): void {
  for (const node of nodes) {
    checkTime();
    const { original, pose, time, source, children = [] } = node;
    if (pose.opacity <= 0) continue;
    const ownPath = `${path}/${original.id}`;
    if (source) {
      const { width, height } = source;
      shown.set(ownPath, node);
      addInView(
        shown,
        children,
        { width, height, around: { place, toPlace: compositionMatrix(pose, source) } },
        ownPath,
      );
    } else if (isInView(sharpBounds(original, time), place)) shown.set(ownPath, node);
  }
}

function isInView(box: Box, { width, height, around }: Place): boolean {
  const shown = commonBox(box, { minX: 0, minY: 0, maxX: width, maxY: height });
  if (!shown || shown.minX === shown.maxX || shown.minY === shown.maxY) return false;
  return !around || isInView(placedBox(shown, around.toPlace), around.place);
}

function placedBox({ minX, minY, maxX, maxY }: Box, toPlace: Affine): Box {
  const corners = [minX, maxX].flatMap((x) => [minY, maxY].map((y) => applyAffine(toPlace, [x, y])));
  const [across, down] = [0, 1].map((axis) => corners.map((corner) => corner[axis]));
  return { minX: Math.min(...across), minY: Math.min(...down), maxX: Math.max(...across), maxY: Math.max(...down) };
}

/** Its composition may play backwards, or begin anew. */
function reachesKey({ original, time }: SceneNode, before?: SceneNode): boolean {
  if (!before || before.time === time) return false;
  const [from, to] = [Math.min(before.time, time), Math.max(before.time, time)];
  return keyTimesOf(original).some((key) => key >= from && key <= to && key !== before.time);
}

function keyTimesOf(layer: Layer): readonly number[] {
  const known = keyTimes.get(layer);
  if (known) return known;
  const tracks = [layer, ...(layer.effects ?? [])].flatMap((each) => Object.values(each.tracks));
  const times = [...new Set(tracks.flatMap((track = []) => track.map(({ time }) => time)))];
  keyTimes.set(layer, times);
  return times;
}

const keyTimes = new WeakMap<Layer, readonly number[]>();
