import { keyMaker } from '../keyframes/keyMaker';
import { mapTracks } from '../keyframes/mapTracks';
import type { Span } from '../keyframes/placeBetween';
import type { Layer } from '../project/AnimationProject';
import { isTransition, motionKind } from './motionKind';
import type { MotionPreset } from './motionPresets';

/**
 * A layer that has got a new entrance or exit, without what is left of transitions whose place that has taken in its opacity: a blur, say, would stay for
 * good. Those of the same kind that go on at the same time stay beside it.
 */
export function withoutRemains(layer: Layer, before: Layer, kind: MotionPreset['category'], [start, end]: Span): Layer {
  const kept = new Set(layer.tracks.opacity?.map(keyMaker));
  const former = before.tracks.opacity?.filter((key) => isTransition(keyMaker(key)) && !kept.has(keyMaker(key))) ?? [];
  const isBeside = (maker?: string) => {
    const keys = former.filter((key) => keyMaker(key) === maker && motionKind(key) === kind);
    return keys.some(({ time }) => time < end) && keys.some(({ time }) => time > start);
  };
  const replaced = new Set(former.map(keyMaker).filter((maker) => !isBeside(maker)));
  if (kind === 'motion' || !replaced.size) return layer;
  const without = <Tracks extends Layer['tracks']>(tracks: Tracks) => {
    const left = mapTracks(tracks, (track) => track.filter((key) => !replaced.has(keyMaker(key))));
    return Object.fromEntries(Object.entries(left).filter(([, track]) => track?.length)) as Tracks; // some of the same names
  };
  const effects = layer.effects?.map((effect) => ({ ...effect, tracks: without(effect.tracks) }));
  return { ...layer, tracks: without(layer.tracks), ...(effects && { effects }) };
}
