/*
 * Cuts a property's track down to the keys in view and draws them in two layers. `KeyMarks` draws
 * the resting look of them as one path, and a `PropertyKey` is the target for pointer and
 * keyboard, which shows a shape itself only when selected.
 */
import { useMemo } from 'react';
import type { AnyKeyRef, Track } from '#animation/document';
import type { ShownProperty } from '../properties/ShownProperty';
import { firstIndex } from '../rows/timelineLines';
import { KeyMarks } from './KeyMarks';
import { keyReach } from './keyReach';
import { keysApart } from './keysApart';
import { PropertyKey } from './PropertyKey';

interface KeyTrackProps extends Omit<ShownProperty, 'restValue'> {
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
  isActive: boolean;
  /** The selected keys of this property. */
  selectedKeys: readonly AnyKeyRef[];
  /**
   * Can't be told from `selectedKeys`, which has only the keys of this property.
   */
  isManySelected: boolean;
  readOnly: boolean;
  /** How far the target of a key reaches where there is room, in pixels. */
  reach: number;
}

/** The keys of one property that are in view. */
export function KeyTrack({
  layerId,
  layerName,
  isLocked,
  property,
  track = none,
  pixelsPerSecond,
  from,
  to,
  isActive,
  selectedKeys,
  isManySelected,
  readOnly,
  reach,
}: KeyTrackProps) {
  const chosen = new Set(selectedKeys.map(({ id }) => id));
  // Relies on a track sorted by time. Both ends count as in view: with keys at 0, 1, 2 and 3 s,
  // `from` 1 and `to` 2, `first` is 1, `end` is 3 and the slice has the keys at 1 and 2.
  const first = firstIndex(track, ({ time }) => time >= from);
  const end = firstIndex(track, ({ time }) => time > to);
  // The array stays the same while scrolling brings no key in or out, which spares the remembered
  // `KeyMarks` new props.
  const shown = useMemo(() => track.slice(first, end), [track, first, end]);
  // `place` counts in the whole track, as `keyReach` is given the track and not the slice.
  const places = shown.map((key, k) => ({ key, x: key.time * pixelsPerSecond, place: first + k }));
  const keys = keysApart(
    places,
    ({ x }) => [x, 0],
    ({ key }) => chosen.has(key.id),
  ).map(({ key, x, place }) => (
    <PropertyKey
      key={key.id}
      layerId={layerId}
      layerName={layerName}
      isLocked={isLocked}
      property={property}
      shown={key}
      x={x}
      {...keyReach(track, place, pixelsPerSecond, reach)}
      selection={!chosen.has(key.id) ? 'none' : isManySelected ? 'many' : 'one'}
      readOnly={readOnly}
    />
  ));
  return (
    <>
      <KeyMarks keys={shown} pixelsPerSecond={pixelsPerSecond} isActive={isActive} />
      {keys}
    </>
  );
}

/**
 * One shared array: a new `[]` as the default would differ at every draw and defeat the `useMemo`
 * above.
 */
const none: Track = [];
