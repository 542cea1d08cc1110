import { keysWithin, type Layer, layerKeys, mapLayerTracks, sameKeyTime } from '#animation/document';

/** The layer within a shorter composition: at least one frame of it stays. A locked layer stays as it is. */
export function trimLayerToDuration(layer: Layer, duration: number, fps: number): Layer {
  if (layer.locked) return layer;
  const outPoint = Math.min(layer.outPoint, duration);
  const frame = Math.min(duration, 1 / Math.max(1, fps));
  const inPoint = Math.min(layer.inPoint, Math.max(0, outPoint - frame));
  return { ...mapLayerTracks(layer, (track) => keysWithin(track, duration)), inPoint, outPoint };
}

/** Whether a layer that may not be changed would be cut. */
export function outlasts(layer: Layer, duration: number): boolean {
  const end = duration + sameKeyTime;
  return layer.outPoint > end || layerKeys(layer).some(({ time }) => time > end);
}
