import {
  type CompositionFrame,
  keysWithin,
  type Layer,
  mapLayerTracks,
  placeBetween,
  plainSourceTime,
  snapToNearFrame,
  withLayerEnd,
  withSpeed,
} from '#animation/document';

/**
 * The instance at another speed, in the direction that it has. Played once, it shows the same stretch of its source in more or less time; one that lasts
 * to the end of the composition, which may have cut it off, shows all that the source still has. Its own keys stay as far from its start or its end as
 * they were.
 */
export function setClipSpeed(layer: Layer, speed: number, frame: CompositionFrame, source: CompositionFrame): Layer {
  const { duration, fps } = frame;
  const { inPoint, outPoint, sourceTime = plainSourceTime } = layer;
  const { rate, repeat, offset } = sourceTime;
  if (Math.abs(rate) === speed) return layer;
  const next = rate < 0 ? -speed : speed;
  if (repeat !== 'once' || !rate) return { ...layer, sourceTime: { ...sourceTime, rate: next } };
  const shown = (outPoint - inPoint) * Math.abs(rate);
  const left = rate < 0 ? offset - rate / fps : source.duration - offset;
  const length = (outPoint === duration ? Math.max(shown, left) : shown) / speed;
  const end = Math.min(duration, inPoint + Math.max(1 / fps, length));
  const placed = placeBetween([inPoint, outPoint], [inPoint, end]);
  const moved = mapLayerTracks(layer, (track) =>
    keysWithin(
      track.map((key) => ({ ...key, time: snapToNearFrame(placed(key.time), fps) })),
      duration,
    ),
  );
  return withLayerEnd({ ...moved, sourceTime: withSpeed(sourceTime, next, fps) }, end, frame);
}
