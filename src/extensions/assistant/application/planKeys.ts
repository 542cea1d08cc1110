import { type Keyframe, sortedByTime, type Track } from '#animation/document';
import { generateId } from '#basics';
import type { AiPlanKey } from '../plan/AiPlan';

const tolerance = 0.0001;

/** Models round: what lies a hair outside the duration is at its end. All times are in seconds. */
function clampAiKeyTime(time: number, plannedDuration: number): number {
  if (time < 0 && time >= -tolerance) return 0;
  return time > plannedDuration && time <= plannedDuration + tolerance ? plannedDuration : time;
}

/** The track with the plan's keys; none of them means that the track goes. A key at the time of another takes its place and its id. */
export function mergeAiKeys(
  existing: Track,
  planned: readonly AiPlanKey[],
  mode: 'merge' | 'replace',
  plannedDuration: number,
): Track {
  if (!planned.length) return [];
  const times = planned.map(({ time }) => clampAiKeyTime(time, plannedDuration));
  if (new Set(times).size < times.length) throw new Error('Ключи ИИ повторяются в одном моменте времени.');
  const keys = new Map<number, Keyframe>(mode === 'merge' ? existing.map((key) => [key.time, key]) : []);
  for (const [k, { value, easing, bezier }] of planned.entries()) {
    const id = existing.find(({ time }) => time === times[k])?.id ?? generateId();
    keys.set(times[k], { id, time: times[k], value, easing, ...(bezier && { bezier }) });
  }
  return sortedByTime([...keys.values()]);
}
