import { isRecord } from '#basics';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';
import type { LottieScope } from '../LottieReading';

/** The frame of the layer's composition on which what it refers to is over; infinite for a layer that shows no other composition. */
export function endOfSource(scope: LottieScope, { ty, refId, st }: LottieRecord): number {
  const source = ty === 0 && typeof refId === 'string' ? scope.reading.assets.get(refId)?.layers : undefined;
  return Array.isArray(source) ? lottieNumber(st, 0) + lastFrameOf(source, scope) : Infinity;
}

/** On which frame the last of an asset's layers ends. */
export function lastFrameOf(layers: readonly unknown[], { reading, target }: LottieScope): number {
  const ends = layers.map((layer) =>
    lottieNumber(isRecord(layer) ? layer.op : undefined, target.duration * reading.fps),
  );
  return ends.reduce((last, end) => Math.max(last, end), 0);
}
