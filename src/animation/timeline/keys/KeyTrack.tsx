import type { AnimatableProperty, Keyframe, KeyRef, Layer, Track } from '#animation/document';
import { useAtTime } from '../panel/useTimeline';
import { firstIndex } from '../rows/timelineLines';
import { keyNear } from './keyNear';
import { PropertyKey } from './PropertyKey';

interface KeyTrackProps {
  layer: Layer;
  property: AnimatableProperty;
  fps: number;
  pixelsPerSecond: number;
  /** Seconds; keys outside stay out of the page. */
  from: number;
  to: number;
  isActive: boolean;
  /** Of this property. */
  selectedKeys: readonly KeyRef[];
  isManySelected: boolean;
  readOnly: boolean;
  /** How far the target of a key reaches where there is room, in pixels. */
  reach: number;
}

/** The keys of one property that are in view. */
export function KeyTrack({
  layer,
  property,
  fps,
  pixelsPerSecond,
  from,
  to,
  isActive,
  selectedKeys,
  isManySelected,
  readOnly,
  reach,
}: KeyTrackProps) {
  const track = layer.tracks[property] ?? [];
  const keyHere = useAtTime((time) => (isActive ? keyNear(track, time, fps)?.id : undefined));
  const chosen = new Set(selectedKeys.map(({ id }) => id));
  /** Neighbours share the room between them. */
  const reachTo = (key: Keyframe, other: Keyframe | undefined) =>
    other ? Math.min(reach, Math.max(2, (Math.abs(other.time - key.time) * pixelsPerSecond) / 2)) : reach;

  return keysBetween(track, from, to).map(([key, k]) => (
    <PropertyKey
      key={key.id}
      layerId={layer.id}
      layerName={layer.name}
      isLocked={layer.locked}
      property={property}
      shown={key}
      x={key.time * pixelsPerSecond}
      before={reachTo(key, track[k - 1])}
      after={reachTo(key, track[k + 1])}
      isActive={isActive}
      isAtPlayhead={key.id === keyHere}
      selection={!chosen.has(key.id) ? 'none' : isManySelected ? 'many' : 'one'}
      readOnly={readOnly}
    />
  ));
}

/** The keys between two times with their places in the track, which is sorted. */
function keysBetween(track: Track, from: number, to: number): [Keyframe, number][] {
  const first = firstIndex(track, ({ time }) => time >= from);
  const end = firstIndex(track, ({ time }) => time > to);
  return track.slice(first, end).map((key, k) => [key, first + k]);
}
