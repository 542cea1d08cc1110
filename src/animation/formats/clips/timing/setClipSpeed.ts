import { type CompositionFrame, type Layer, plainSourceTime } from '#animation/document';

/**
 * The instance at another speed, in the direction that it has. Played once, it shows the same stretch of its source in more or less time; one that lasts
 * to the end of the composition, which may have cut it off, shows all that the source still has.
 */
export function setClipSpeed(
  layer: Layer,
  speed: number,
  { duration, fps }: CompositionFrame,
  source: CompositionFrame,
): Layer {
  const { inPoint, outPoint, sourceTime = plainSourceTime } = layer;
  const { rate, repeat, offset } = sourceTime;
  if (Math.abs(rate) === speed) return layer;
  const next = rate < 0 ? -speed : speed;
  if (repeat !== 'once' || !rate) return { ...layer, sourceTime: { ...sourceTime, rate: next } };
  const shown = (outPoint - inPoint) * Math.abs(rate);
  const left = rate < 0 ? offset - rate / fps : source.duration - offset;
  const length = (outPoint === duration ? Math.max(shown, left) : shown) / speed;
  return {
    ...layer,
    outPoint: Math.min(duration, inPoint + Math.max(1 / fps, length)),
    // Played backwards, the clip still ends on the same frame.
    sourceTime: { ...sourceTime, rate: next, offset: rate < 0 ? offset + (next - rate) / fps : offset },
  };
}
