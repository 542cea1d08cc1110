import { isNumberWithin, isRecord } from '#basics';
import type { Layer } from '../project/AnimationProject';

/** Checks how a layer's time ends and how the time of an instance runs. */
export function validateSourceTime({ exclusiveEnd, sourceTime, compositionId }: Layer): void {
  const endIsValid = exclusiveEnd === undefined || typeof exclusiveEnd === 'boolean';
  const timeIsValid = sourceTime === undefined || (compositionId && isSourceTime(sourceTime));
  if (!endIsValid || !timeIsValid) throw new Error('Некорректное время источника.');
}

function isSourceTime(value: unknown): boolean {
  return (
    isRecord(value) &&
    Object.keys(value).length === 3 &&
    isNumberWithin(value.offset, -3600, 3600) &&
    isNumberWithin(value.rate, -16, 16) &&
    repeats.has(value.repeat)
  );
}

const repeats = new Set<unknown>(['once', 'loop', 'ping-pong']);
