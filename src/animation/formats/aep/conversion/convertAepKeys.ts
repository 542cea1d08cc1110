import { isValidBezier, type KeyBezier, type Keyframe, projectLimits } from '#animation/document';
import { generateId } from '#basics';
import type { AepKeyframe, AepProperty } from '../project/AepProjectData';
import { isNearZero } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';
import { timeWithin } from './timeWithin';

/** The keys of one component of a property's value; none when they can't all come over. */
export function convertAepKeys(property: AepProperty, component: number, scope: LayerScope): Keyframe[] {
  const { keys, matchName, spatial } = property;
  const { totals, composition } = scope;
  const note = (code: Parameters<typeof noteIssue>[1]) => noteIssue(scope, code, { property: matchName });
  if (keys.some(isCurvedInSpace)) {
    note('spatial-keys');
    return [];
  }
  const times = keys.map(({ time }) => timeWithin(time, composition.duration));
  const isWhole = ({ value }: AepKeyframe, k: number) =>
    times[k] !== undefined && times[k] !== times[k - 1] && component < value.length && value.every(Number.isFinite);
  if (!keys.every(isWhole)) {
    note('keyframe-range');
    return [];
  }
  totals.keys += keys.length;
  if (totals.keys > projectLimits.keys) {
    note('keyframe-budget');
    return [];
  }
  return keys.map((key, k) => {
    const next = keys[k + 1];
    const bezier = next && bezierBetween(key, next, component, spatial, note);
    return {
      id: generateId(),
      time: times[k] ?? 0,
      value: key.value[component],
      easing: key.outInterpolation === 'hold' ? 'hold' : 'linear',
      ...(bezier && { bezier }),
    };
  });
}

function isCurvedInSpace({ roving, spatialIn = [], spatialOut = [] }: AepKeyframe): boolean {
  return roving || ![...spatialIn, ...spatialOut].every(isNearZero);
}

/** After Effects tells speeds and influences, the studio the curve that follows from them. */
function bezierBetween(
  key: AepKeyframe,
  next: AepKeyframe,
  component: number,
  spatial: boolean,
  note: (code: 'equal-value-curve' | 'temporal-curve') => void,
): KeyBezier | undefined {
  const leaves = key.outInterpolation === 'bezier';
  const arrives = next.inInterpolation === 'bezier';
  if (key.outInterpolation === 'hold' || !(leaves || arrives)) return undefined;
  const change = next.value[component] - key.value[component];
  const distance = Math.hypot(...next.value.map((value, k) => value - key.value[k]));
  const along = (speed = Number.NaN) => {
    if (!spatial) return speed;
    return distance ? (speed * change) / distance : 0;
  };
  const out = key.outEase[component] ?? key.outEase[0];
  const into = next.inEase[component] ?? next.inEase[0];
  const outSpeed = along(out?.speed);
  const inSpeed = along(into?.speed);
  if (isNearZero(change)) {
    if ((leaves && !isNearZero(outSpeed)) || (arrives && !isNearZero(inSpeed))) note('equal-value-curve');
    return undefined;
  }
  const evenSpeed = change / (next.time - key.time);
  const x1 = leaves ? (out?.influence ?? Number.NaN) : 1 / 3;
  const x2 = arrives ? 1 - (into?.influence ?? Number.NaN) : 2 / 3;
  const y1 = leaves ? (x1 * outSpeed) / evenSpeed : 1 / 3;
  const y2 = arrives ? 1 - ((1 - x2) * inSpeed) / evenSpeed : 2 / 3;
  const bezier: KeyBezier = [x1, y1, x2, y2];
  if (isValidBezier(bezier)) return bezier;
  note('temporal-curve');
  return undefined;
}
