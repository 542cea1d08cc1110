import {
  type AnimationProject,
  type CompositionFrame,
  type Layer,
  layerKeys,
  listAllLayers,
  stretchedFrame,
  withMovedEnd,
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
  const changes: { id: string; duration: number; growth: number; proof: number }[] = [];
  for (const [id, before] of from) {
    const [mine, theirs] = [own.get(id) ?? before, other.get(id) ?? before];
    rates.set(id, (mine.fps === before.fps ? theirs : mine).fps);
    const [after, layers] = mine.duration === before.duration ? [theirs, otherLayers] : [mine, ownLayers];
    const { duration } = after;
    const growth = duration / before.duration;
    if (growth !== 1) changes.push({ id, duration, growth, proof: proofOfStretching(before, after, layers) });
  }
  const isStretched = ({ growth, proof }: (typeof changes)[number]) => {
    const alike = changes.filter((each) => isSameNumber(each.growth, growth));
    const tells = proof || alike.reduce((sum, each) => sum + each.proof, 0);
    // Where nothing tells, a group goes with the film. One that alone got longer has only got room.
    return tells ? tells > 0 : growth < 1 || alike.some(({ id }) => id === rootComposition);
  };
  const durationsOf = (some: typeof changes) => new Map(some.map(({ id, duration }) => [id, duration]));
  const lengths = durationsOf(changes);
  const durations = durationsOf(changes.filter(isStretched));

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
      if (growth === 1) return withNewLayersLasting(timed, lengths.get(id) ?? duration, from.get(id));
      const inStep = new Set([...frames.keys()].filter((each) => growthOf(each) === growth));
      return stretchedFrame(timed, durations.get(id) ?? duration, inStep, project.compositions);
    };
    const compositions = project.compositions?.map((each) => inTime(each, each.id));
    return { ...inTime(project, rootComposition), ...(compositions && { compositions }) };
  });
}

/** What came into a composition that has got more room meanwhile, and lasted to its end, still does. */
function withNewLayersLasting<Frame extends CompositionFrame>(
  frame: Frame,
  duration: number,
  before: CompositionFrame | undefined,
): Frame {
  if (!before || duration <= frame.duration) return frame;
  const known = new Set(before.layers.map(({ id }) => id));
  const isLasting = ({ id, outPoint }: Layer) => !known.has(id) && outPoint === frame.duration;
  const longer = { ...frame, duration };
  return {
    ...frame,
    layers: frame.layers.map((layer) => (isLasting(layer) ? withMovedEnd(layer, duration, longer) : layer)),
  };
}

/** All compositions by id, the project's own one among them. */
export function framesOf(project: AnimationProject): ReadonlyMap<string, CompositionFrame> {
  const nested = (project.compositions ?? []).map((each): [string, CompositionFrame] => [each.id, each]);
  return new Map([[rootComposition, project], ...nested]);
}

/**
 * How much more of a composition has kept its place in proportion to the duration than has stayed where it is, as when something longer is pasted, or when
 * somebody only makes more or less room. Layers that last to the end tell nothing: they do so in either case.
 */
function proofOfStretching(before: CompositionFrame, after: CompositionFrame, layersAfter: ReadonlyMap<string, Layer>) {
  const growth = after.duration / before.duration;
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
  return stretched - countOf((from, to) => isSameNumber(to, from) || isSameNumber(to, from + toEnd));
}
