import {
  type AnimationProject,
  type CompositionFrame,
  type Layer,
  layerKeys,
  listAllLayers,
  stretchedFrame,
} from '#animation/document';
import { isSameNumber } from '#basics';
import { rootComposition } from '../CollaborationDocument';

/**
 * A project and two that were made from it, each with the frame rates and durations that they come to have together. Times of keys are only the same where
 * all count them in frames of one rate, and what one has made in the former duration belongs where a new one has stretched the rest.
 */
export function inJoinedTime(...versions: readonly [AnimationProject, AnimationProject, AnimationProject]) {
  const [from, own, other] = versions.map(framesOf);
  const [, ownLayers, otherLayers] = versions.map(
    (version) => new Map(listAllLayers(version).map((layer) => [layer.id, layer])),
  );
  const rates = new Map<string, number>();
  const durations = new Map<string, number>();
  for (const [id, before] of from) {
    const [mine, theirs] = [own.get(id) ?? before, other.get(id) ?? before];
    rates.set(id, (mine.fps === before.fps ? theirs : mine).fps);
    const [after, layers] = mine.duration === before.duration ? [theirs, otherLayers] : [mine, ownLayers];
    if (isStretched(before, after, layers)) durations.set(id, after.duration);
  }

  return versions.map((project): AnimationProject => {
    const frames = framesOf(project);
    const growthOf = (id: string) => {
      const { duration = 1 } = frames.get(id) ?? {};
      return (durations.get(id) ?? duration) / duration;
    };
    const inTime = <Frame extends CompositionFrame>(frame: Frame, id: string): Frame => {
      const { fps, duration } = frame;
      const timed = { ...frame, fps: rates.get(id) ?? fps };
      const growth = growthOf(id);
      if (growth === 1) return timed;
      const inStep = new Set([...frames.keys()].filter((each) => growthOf(each) === growth));
      return stretchedFrame(timed, durations.get(id) ?? duration, inStep, project.compositions);
    };
    const compositions = project.compositions?.map((each) => inTime(each, each.id));
    return { ...inTime(project, rootComposition), ...(compositions && { compositions }) };
  });
}

/** All compositions by id, the project's own one among them. */
export function framesOf(project: AnimationProject): ReadonlyMap<string, CompositionFrame> {
  const nested = (project.compositions ?? []).map((each): [string, CompositionFrame] => [each.id, each]);
  return new Map([[rootComposition, project], ...nested]);
}

/**
 * Whether most of a composition has kept its place in proportion to the duration. It stays where it is when something longer is pasted, or when somebody
 * only makes more or less room. Layers that last to the end tell nothing: they do so in either case.
 */
function isStretched(before: CompositionFrame, after: CompositionFrame, layersAfter: ReadonlyMap<string, Layer>) {
  const growth = after.duration / before.duration;
  if (growth === 1) return false;
  const moves = before.layers.flatMap((layer) => {
    const now = layersAfter.get(layer.id);
    if (!now) return [];
    const keys = new Map(layerKeys(now).map(({ id, time }) => [id, time]));
    const moved = layerKeys(layer).map(({ id, time }) => [time, keys.get(id) ?? 0]);
    return layer.outPoint === before.duration ? moved : [[layer.outPoint, now.outPoint], ...moved];
  });
  const countOf = (isThere: (from: number, to: number) => boolean) =>
    moves.filter(([from, to]) => from > 0 && isThere(from, to)).length;
  const toEnd = after.duration - before.duration;
  const stretched = countOf((from, to) => isSameNumber(to, from * growth));
  // Ready exits stay as far from the end.
  return stretched >= countOf((from, to) => isSameNumber(to, from) || isSameNumber(to, from + toEnd));
}
