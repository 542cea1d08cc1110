import { isRecord } from '#basics';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';

/**
 * The frame of the layer's composition on which what it refers to is over. Infinite for a layer that shows no other composition, or one that says its own
 * end, as the studio's do: beyond that it shows here as it did there.
 */
export function endOfSource(scope: LottieScope, { ty, refId, st }: LottieRecord): number {
  const source = ty === 0 && typeof refId === 'string' ? scope.reading.assets.get(refId) : undefined;
  if (!Array.isArray(source?.layers) || source.op !== undefined) return Infinity;
  return lottieNumber(st, 0) + lastFrameOf(source.layers, scope);
}

/** On which frame the last of an asset's layers ends. */
export function lastFrameOf(layers: readonly unknown[], { reading, target }: LottieScope): number {
  const ends = layers.map((layer) =>
    lottieNumber(isRecord(layer) ? layer.op : undefined, target.duration * reading.fps),
  );
  return ends.reduce((last, end) => Math.max(last, end), 0);
}
