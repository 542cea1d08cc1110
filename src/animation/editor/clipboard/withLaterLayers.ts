import {
  type AnimationProject,
  keysWithin,
  mapLayerTracks,
  snapToNearFrame,
  timeOfLayers,
  withLayerEnd,
  withStillLayersLasting,
} from '#animation/document';

/**
 * Copied layers so many seconds later, for the view. None begins before that: they come earlier only as far as all of them have room. What stands still
 * ends with the view.
 */
export function withLaterLayers(copied: AnimationProject, seconds: number, view: AnimationProject): AnimationProject {
  const way = Math.max(seconds, -Math.min(...copied.layers.map(({ inPoint }) => inPoint)));
  if (Math.abs(way) < 1e-9) return copied;
  const film = withStillLayersLasting(copied, { duration: view.duration - way }, true);
  const later = (time: number) => snapToNearFrame(time + way, film.fps);
  const layers = film.layers.map((layer) => {
    const moved = mapLayerTracks(layer, (track) =>
      keysWithin(
        track.map((key) => ({ ...key, time: later(key.time) })),
        Number.POSITIVE_INFINITY,
      ),
    );
    const end = later(layer.outPoint);
    // What lasted to the end of its composition still says so.
    const duration = layer.exclusiveEnd ? Number.POSITIVE_INFINITY : end;
    return withLayerEnd({ ...moved, inPoint: later(layer.inPoint) }, end, { duration });
  });
  return { ...film, duration: timeOfLayers(layers), layers };
}
