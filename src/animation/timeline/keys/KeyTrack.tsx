import { useMemo } from 'react';
import type { Keyframe, KeyRef, Track } from '#animation/document';
import { clamp } from '#basics';
import type { ShownProperty } from '../properties/ShownProperty';
import { firstIndex } from '../rows/timelineLines';
import { KeyMarks } from './KeyMarks';
import { keysApart } from './keysApart';
import { PropertyKey } from './PropertyKey';

interface KeyTrackProps extends Omit<ShownProperty, 'restValue'> {
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
  isActive: boolean;
  /** The selected keys of this property. */
  selectedKeys: readonly KeyRef[];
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
  /** Neighbours share the room between them. */
  const reachTo = (key: Keyframe, other: Keyframe | undefined) =>
    other ? clamp((Math.abs(other.time - key.time) * pixelsPerSecond) / 2, 2, reach) : reach;

  const first = firstIndex(track, ({ time }) => time >= from);
  const end = firstIndex(track, ({ time }) => time > to);
  const shown = useMemo(() => track.slice(first, end), [track, first, end]);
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
      before={reachTo(key, track[place - 1])}
      after={reachTo(key, track[place + 1])}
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

const none: Track = [];
