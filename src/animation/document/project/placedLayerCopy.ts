/*
 * Gives a layer new identifiers, changes the times of its keys and its start, shifts its place,
 * and sets its end last, on the layer already placed.
 */
import { withLayerEnd } from '../compositions/withLayerEnd';
import type { Track } from '../keyframes/Keyframe';
import { mapLayerTracks } from '../keyframes/mapLayerTracks';
import type { CompositionFrame, Layer } from './AnimationProject';
import { layerWithNewIds } from './layerWithNewIds';

/** A copy for another composition: with identifiers of its own, moved there with its animation, and all its times changed by `timed`. */
export function placedLayerCopy(
  layer: Layer,
  composition: Pick<CompositionFrame, 'duration'>,
  byX: number,
  byY: number,
  timed: (time: number) => number,
): Layer {
  // Later times land on the end: in 3 seconds, with `timed` adding 1, a key at 2.5 goes to 3.
  const within = (time: number) => Math.min(composition.duration, timed(time));
  const copy = mapLayerTracks(layerWithNewIds(layer), (track) =>
    track.map((key) => ({ ...key, time: within(key.time) })),
  );
  // Taken out of the rest, which would otherwise put the unmoved tracks over the shifted ones.
  const { x, y, ...tracks } = copy.tracks;
  const placed = {
    ...copy,
    x: layer.x + byX,
    y: layer.y + byY,
    inPoint: within(layer.inPoint),
    tracks: { ...(x && { x: shifted(x, byX) }), ...(y && { y: shifted(y, byY) }), ...tracks },
  };
  return withLayerEnd(placed, within(layer.outPoint), composition);
}

function shifted(track: Track, by: number): Track {
  return track.map((key) => ({ ...key, value: key.value + by }));
}
