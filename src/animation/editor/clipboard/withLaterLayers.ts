import {
  type AnimationProject,
  keysWithin,
  mapLayerTracks,
  snapToNearFrame,
  timeOfLayers,
  withLayerEnd,
} from '#animation/document';

/** The film with all its layers so many seconds later. None begins before the film: they come earlier only as far as all of them have room. */
export function withLaterLayers(film: AnimationProject, seconds: number): AnimationProject {
  const way = Math.max(seconds, -Math.min(...film.layers.map(({ inPoint }) => inPoint)));
  if (Math.abs(way) < 1e-9) return film;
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
