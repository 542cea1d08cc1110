import { type CompositionFrame, type Layer, mapCompositionTime, plainSourceTime } from '#animation/document';
import { clamp } from '#basics';

/** Holds the source frame that the instance shows at `time`, or lets it play on from there, at this rate. It keeps how it repeats. */
export function toggleFreeze(layer: Layer, source: CompositionFrame, time: number, playedRate = 1): Layer {
  const { inPoint, sourceTime = plainSourceTime } = layer;
  const { rate, offset } = sourceTime;
  if (!rate)
    return {
      ...layer,
      sourceTime: { ...sourceTime, rate: playedRate, offset: offset - (time - inPoint) * playedRate },
    };
  const shown = clamp(mapCompositionTime(layer, source, time), 0, source.duration);
  return { ...layer, sourceTime: { ...sourceTime, offset: shown, rate: 0 } };
}
