import type { Track } from '../keyframes/Keyframe';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { Layer } from './AnimationProject';
import { layerWithNewIds } from './layerWithNewIds';

/** A copy for another composition: with identifiers of its own, moved there with its animation, and all its times changed by `timed`. */
export function placedLayerCopy(layer: Layer, byX: number, byY: number, timed: (time: number) => number): Layer {
  const copy = mapLayerTracks(layerWithNewIds(layer), (track) =>
    track.map((key) => ({ ...key, time: timed(key.time) })),
  );
  const { x, y, ...tracks } = copy.tracks;
  return {
    ...copy,
    x: layer.x + byX,
    y: layer.y + byY,
    inPoint: timed(layer.inPoint),
    outPoint: timed(layer.outPoint),
    tracks: { ...(x && { x: shifted(x, byX) }), ...(y && { y: shifted(y, byY) }), ...tracks },
  };
}

function shifted(track: Track, by: number): Track {
  return track.map((key) => ({ ...key, value: key.value + by }));
}
