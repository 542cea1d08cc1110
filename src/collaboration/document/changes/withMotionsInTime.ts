import {
  type AnimationProject,
  type CompositionFrame,
  type Layer,
  layerKeys,
  withMotionsAt,
} from '#animation/document';
import { isDeepEqual } from '#basics';
import { rootComposition } from '../CollaborationDocument';
import { framesOf } from './inJoinedTime';

/**
 * What two versions of a project have become together. Where one has trimmed or moved a layer in time to which the other one has given a ready entrance or exit
 * meanwhile, that is at the layer's new ends: beyond them nobody would see it.
 */
export function withMotionsInTime(
  joined: AnimationProject,
  ...versions: readonly [from: AnimationProject, own: AnimationProject, other: AnimationProject]
): AnimationProject {
  const frames = versions.map(framesOf);
  const inTime = <Frame extends CompositionFrame>(frame: Frame, id: string): Frame => {
    const [from, ...sides] = frames.map((each) => new Map(each.get(id)?.layers.map((layer) => [layer.id, layer])));
    const layers = frame.layers.map((layer) => {
      const before = from.get(layer.id);
      if (!before || isInSameTime(before, layer)) return layer;
      return sides.some((side) => isOnlyKeyed(before, side.get(layer.id)))
        ? withMotionsFrom(before, layer, frame.fps)
        : layer;
    });
    return layers.every((layer, k) => layer === frame.layers[k]) ? frame : { ...frame, layers };
  };
  const root = inTime(joined, rootComposition);
  return joined.compositions
    ? { ...root, compositions: joined.compositions.map((each) => inTime(each, each.id)) }
    : root;
}

const timeOf = ({ inPoint, outPoint }: Layer) => ({ inPoint, outPoint });
const isInSameTime = (one: Layer, other: Layer) => isDeepEqual(timeOf(one), timeOf(other));

/** Whether a layer has got keys, and has kept its time. */
function isOnlyKeyed(before: Layer, after: Layer | undefined): boolean {
  if (!after || !isInSameTime(before, after)) return false;
  const known = new Set(layerKeys(before).map(({ id }) => id));
  return layerKeys(after).some(({ id }) => !known.has(id));
}

/** The layer with the motions that are still at the ends which it had before. It gets longer before it gets shorter, or they would be squeezed. */
function withMotionsFrom(before: Layer, layer: Layer, fps: number): Layer {
  const edges = layer.outPoint > before.outPoint ? (['out', 'in'] as const) : (['in', 'out'] as const);
  return edges.reduce<Layer>(
    (moved, edge) => {
      const time = layer[`${edge}Point`];
      return { ...withMotionsAt(moved, edge, time, fps), [`${edge}Point`]: time };
    },
    { ...layer, ...timeOf(before) },
  );
}
