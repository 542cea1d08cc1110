import { type AnimationProject, type Layer, listAllLayers, withEachLayer } from '#animation/document';
import { isDeepEqual } from '#basics';
import { CollaborationConflict } from '../checks/refusals';

type Versions = readonly [from: AnimationProject, own: AnimationProject, other: AnimationProject];

/** Refuses to join a new colour with a gradient that somebody else has laid over the former one: nobody would see the colour any more. */
export function checkPaints(...versions: Versions): void {
  if (paintedTwice(versions).size) throw new CollaborationConflict();
}

/** The other version with the user's own paint wherever one of both would hide the other. */
export function withOwnPaints(...versions: Versions): AnimationProject {
  const own = paintedTwice(versions);
  return withEachLayer(versions[2], (layer) => {
    const painted = own.get(layer.id);
    if (!painted) return layer;
    const { fillGradient: _, ...rest } = layer;
    const { fill, fillGradient } = painted;
    return { ...rest, fill, ...(fillGradient && { fillGradient }) };
  });
}

/** The user's own layers whose colour one side has changed, and the other one has covered. */
function paintedTwice([from, ...sides]: Versions): ReadonlyMap<string, Layer> {
  const [own, other] = sides.map((side) => new Map(listAllLayers(side).map((layer) => [layer.id, layer])));
  const layers = listAllLayers(from).flatMap((before): [string, Layer][] => {
    const [mine, theirs] = [own.get(before.id), other.get(before.id)];
    const isTwice = mine && theirs && (isCovered(before, mine, theirs) || isCovered(before, theirs, mine));
    return isTwice ? [[before.id, mine]] : [];
  });
  return new Map(layers);
}

const isCovered = (before: Layer, painted: Layer, covering: Layer) =>
  painted.fill !== before.fill &&
  covering.fill === before.fill &&
  covering.fillGradient !== undefined &&
  !isDeepEqual(covering.fillGradient, before.fillGradient);
