import { type CompositionFrame, type Layer, mapCompositionTime, plainSourceTime } from '#animation/document';
import { clamp } from '#basics';

/** Holds the source frame that the instance shows at `time`, or lets it play on from there. */
export function toggleFreeze(layer: Layer, source: CompositionFrame, time: number): Layer {
  const { inPoint, sourceTime = plainSourceTime } = layer;
  const { rate, offset } = sourceTime;
  if (!rate) return { ...layer, sourceTime: { ...sourceTime, rate: 1, offset: offset - (time - inPoint) } };
  const shown = clamp(mapCompositionTime(layer, source, time), 0, source.duration);
  return { ...layer, sourceTime: { offset: shown, rate: 0, repeat: 'once' } };
}
