import { fieldOf } from '#basics';
import type { KeyedKey, KeyedLayer } from '../keyed/KeyedLayer';
import type { PlacedLayer, PlacedLayers } from './PlacedLayer';

/**
 * The versions of a layer as if all had it in the same composition, since places may count from another corner in a group. It lies where a side has
 * moved it, the own one if both did. What that side did to its places comes on top of what the other one did.
 */
export function inSameHome(name: string, placed: readonly PlacedLayers[]): readonly (PlacedLayer | undefined)[] {
  const versions = placed.map((layers) => layers.get(name));
  const [from, own, other] = versions;
  if (!from || !own || !other || own.home === other.home) return versions;
  const isOwnMove = own.home !== from.home;
  const mover = isOwnMove ? own : other;
  const broughtOver = ({ home, layer }: PlacedLayer, layers: PlacedLayers): PlacedLayer => {
    const shift = shiftBetween([from.home, home], [placed[0], layers]);
    const change = (value: number, axis: Axis, key?: string) => {
      const known = [from, mover].map((version) => placeOf(version.layer, axis, key));
      // Keys that one of the two lacks moved like the layer.
      const [before, after] = known.includes(undefined) ? [from.layer[axis], mover.layer[axis]] : (known as number[]);
      const moved = value - shift[axis];
      return Math.abs(moved - before) < rounding ? after : moved + (after - before);
    };
    return { home: mover.home, layer: mapPlaces(layer, change) };
  };
  const start = broughtOver(from, placed[0]);
  return isOwnMove ? [start, own, broughtOver(other, placed[2])] : [start, broughtOver(own, placed[1]), other];
}

const axes = ['x', 'y'] as const;
type Axis = (typeof axes)[number];

const rounding = 1e-6;

/** By how much most layers have another place in the composition into which they were moved. Some may have been changed there. */
function shiftBetween(
  [home, there]: readonly string[],
  [before, after]: readonly PlacedLayers[],
): Record<Axis, number> {
  if (home === there) return { x: 0, y: 0 };
  const pairs = [...after].flatMap(([name, { home: moved, layer }]) => {
    const known = before.get(name);
    return moved === there && known?.home === home ? [[known.layer, layer] as const] : [];
  });
  const shiftOf = (axis: Axis) => mostCommon(pairs.map(([from, to]) => to[axis] - from[axis]));
  return { x: shiftOf('x'), y: shiftOf('y') };
}

function mostCommon(values: readonly number[]): number {
  const counts = values.map((value) => values.filter((each) => Math.abs(each - value) < rounding).length);
  return values[counts.indexOf(Math.max(...counts))];
}

/** The layer with other places, also of its keys, which come with their ids. */
function mapPlaces(layer: KeyedLayer, change: (value: number, axis: Axis, key?: string) => number): KeyedLayer {
  const places = axes.map((axis) => [axis, change(layer[axis], axis)]);
  const tracks = axes.map((axis) => {
    const keys = Object.entries(layer.tracks[axis]);
    return [axis, Object.fromEntries(keys.map(([id, key]) => [id, { ...key, value: change(key.value, axis, id) }]))];
  });
  return { ...layer, ...Object.fromEntries(places), tracks: { ...layer.tracks, ...Object.fromEntries(tracks) } };
}

function placeOf(layer: KeyedLayer, axis: Axis, key?: string): number | undefined {
  if (key === undefined) return layer[axis];
  return (fieldOf(layer.tracks[axis], key) as KeyedKey | undefined)?.value; // keys stand there by their ids
}
