import { clamp } from '#basics';
import type { SourceTime } from '../project/AnimationProject';

/** The time of an instance at another rate. Played backwards, it still ends on the same frame of `fps` a second. */
export function withSpeed(sourceTime: SourceTime, rate: number, fps: number): SourceTime {
  const next = clamp(rate, -fastest, fastest);
  const offset = sourceTime.rate < 0 ? sourceTime.offset + (next - sourceTime.rate) / fps : sourceTime.offset;
  return { ...sourceTime, rate: exact(next), offset: exact(offset) };
}

/** The highest rate that a project may have. */
const fastest = 16;

/** Takes back what arithmetic added, so that a change and its opposite leave a rate of 1 as it was. */
function exact(value: number): number {
  const short = Number(value.toFixed(6));
  return Math.abs(value - short) < 1e-9 ? short : value;
}
