import { fieldOf, isSameNumber } from '#basics';
import type { KeyedKey, KeyedLayer } from '../keyed/KeyedLayer';
import type { Sides } from './joinLayers';
import type { PlacedLayer } from './PlacedLayer';
import { type Axis, axes, type Shift, shiftBetween } from './shiftBetween';

/**
 * The versions of a layer as if all had it in the same composition, since places may count from another corner in a group. It lies where a side has
 * moved it, the own one if both did. What that side did to its places comes on top of what the other one did.
 */
export function inSameHome(
  versions: readonly (PlacedLayer | undefined)[],
  sides: Sides,
): readonly (PlacedLayer | undefined)[] {
  const [from, own, other] = versions;
  if (!from || !own || !other || own.home === other.home) return versions;
  const isOwnMove = own.home !== from.home;
  const mover = isOwnMove ? own : other;
  const [none, ownShift, otherShift] = [from, own, other].map(({ home }, k) =>
    shiftBetween([sides[0], from.home], [sides[k], home]),
  );
  const shiftOfMover = isOwnMove ? ownShift : otherShift;
  const broughtOver = (layer: KeyedLayer, shift: Shift): PlacedLayer => {
    const change = (value: number, axis: Axis, key?: string) => {
      const moved = value - shift[axis];
      const [before, after] = [from, mover].map((version) => placeOf(version.layer, axis, key));
      if (before === undefined || after === undefined) return moved + shiftOfMover[axis];
      return isSameNumber(moved, before) ? after : moved + (after - before);
    };
    return { home: mover.home, layer: mapPlaces(layer, change) };
  };
  const start = broughtOver(from.layer, none);
  return isOwnMove
    ? [start, own, broughtOver(other.layer, otherShift)]
    : [start, broughtOver(own.layer, ownShift), other];
}

/** The layer with other places, also of its keys, which come with their ids. */
export function mapPlaces(layer: KeyedLayer, change: (value: number, axis: Axis, key?: string) => number): KeyedLayer {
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
