import { type Layer, layerKeys, mapTracks } from '#animation/document';
import { clipKeysToDuration, endTolerance } from './planKeys';

/** The layer within a shorter composition: at least one frame of it stays. A locked layer stays as it is. */
export function trimLayerToDuration(layer: Layer, duration: number, fps: number): Layer {
  if (layer.locked) return layer;
  const outPoint = Math.min(layer.outPoint, duration);
  const frame = Math.min(duration, 1 / Math.max(1, fps));
  const inPoint = Math.min(layer.inPoint, Math.max(0, outPoint - frame));
  const clipped = <Tracks extends Layer['tracks']>(tracks: Tracks) =>
    Object.fromEntries(
      Object.entries(mapTracks(tracks, (track) => clipKeysToDuration(track, duration))).filter(
        ([, keys]) => keys.length,
      ),
    );
  const effects = layer.effects?.map((effect) => ({ ...effect, tracks: clipped(effect.tracks) }));
  return { ...layer, inPoint, outPoint, tracks: clipped(layer.tracks), ...(effects && { effects }) };
}

/** Whether a layer that may not be changed would be cut. */
export function outlasts(layer: Layer, duration: number): boolean {
  const end = duration + endTolerance;
  return layer.outPoint > end || layerKeys(layer).some(({ time }) => time > end);
}
