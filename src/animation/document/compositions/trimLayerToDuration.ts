import { timeTolerance } from '../keyframes/frameGrid';
import { keysWithin } from '../keyframes/keysWithin';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { Layer } from '../project/AnimationProject';
import { withLayerEnd } from './withLayerEnd';

/** The layer within a shorter composition. One that began behind the new end keeps a frame there, and is hidden: the last picture isn't its own. */
export function trimLayerToDuration(layer: Layer, duration: number, fps: number): Layer {
  const trimmed = mapLayerTracks(layer, (track) => keysWithin(track, duration));
  if (layer.outPoint < duration) return trimmed;
  const lastFrame = Math.max(0, duration - 1 / Math.max(1, fps));
  const isBehind = layer.inPoint > lastFrame + timeTolerance;
  return withLayerEnd({ ...trimmed, ...(isBehind && { inPoint: lastFrame, visible: false }) }, duration, { duration });
}
