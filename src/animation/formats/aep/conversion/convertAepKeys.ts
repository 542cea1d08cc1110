/*
 * Converts the keyframes of one component of an After Effects property into a studio track. The
 * checks come first, and if one fails the whole track is empty, since a part of the keys would
 * show a different movement. Each remaining key is then paired with the one after it to work out
 * the curve between them, and the finished track is cut to the composition's duration.
 */
import {
  isValidBezier,
  type KeyBezier,
  type Keyframe,
  keysWithin,
  projectLimits,
  type Track,
} from '#animation/document';
import { generateId } from '#basics';
import { bendsAside } from '../../paths/bendsAside';
import type { AepKeyframe, AepProperty } from '../project/AepProjectData';
import { isNearZero } from './aepProperties';
import { type LayerScope, noteIssue } from './ConversionScope';

/** The keys of one component of a property's value, cut to the composition's time; none when they can't all come over. */
export function convertAepKeys(property: AepProperty, component: number, scope: LayerScope): Track {
  const { keys, matchName, spatial } = property;
  const { totals, composition } = scope;
  const note = (code: Parameters<typeof noteIssue>[1]) => noteIssue(scope, code, { property: matchName });
  // The reader has told of keys that it couldn't read.
  if (keys.some(({ value }) => component >= value.length)) return [];
  if (keys.some((key, k) => isCurvedInSpace(key, keys[k + 1]))) {
    note('spatial-keys');
    return [];
  }
  // The sum isn't taken back when it passes the limit, so later tracks with keys meet the same
  // issue.
  totals.keys += keys.length;
  if (totals.keys > projectLimits.keys) {
    note('keyframe-budget');
    return [];
  }
  const track = keys.map((key, k): Keyframe => {
    const next = keys[k + 1];
    const bezier = next && bezierBetween(key, next, component, spatial, note);
    return {
      id: generateId(),
      time: key.time,
      value: key.value[component],
      easing: key.outInterpolation === 'hold' ? 'hold' : 'linear',
      ...(bezier && { bezier }),
    };
  });
  // Cutting comes last, so that a curve is worked out from its real neighbour even when that one
  // lies beyond the end.
  return keysWithin(track, composition.duration);
}

function isCurvedInSpace(key: AepKeyframe, next: AepKeyframe | undefined): boolean {
  if (key.roving) return true;
  // A held value jumps to the next one, so its path in space doesn't matter; the last key has no
  // path to follow.
  if (!next || key.outInterpolation === 'hold') return false;
  return bendsAside(key.value, next.value, key.spatialOut ?? [], next.spatialIn ?? []);
}

/** How far the handle of a plain side reaches where the other one is eased. */
const plainHandle = 1 / 6;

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
    // A spatial property has one speed along its path, and each component gets its share. From [0,
    // 0] to [30, 40] the distance is 50, so a speed of 100 becomes 60 for the first component and
    // 80 for the second.
    return distance ? (speed * change) / distance : 0;
  };
  // Where a component has no ease of its own, the first one serves for it.
  const out = key.outEase[component] ?? key.outEase[0];
  const into = next.inEase[component] ?? next.inEase[0];
  const outSpeed = along(out?.speed);
  const inSpeed = along(into?.speed);
  // Handles are measured as shares of the change, and without a change the division by `evenSpeed`
  // below would be by zero. A curve that leaves the value and comes back to it can't be told that
  // way, so it is reported.
  if (isNearZero(change)) {
    if ((leaves && !isNearZero(outSpeed)) || (arrives && !isNearZero(inSpeed))) note('equal-value-curve');
    return undefined;
  }
  const evenSpeed = change / (next.time - key.time);
  const x1 = leaves ? (out?.influence ?? Number.NaN) : plainHandle;
  const x2 = 1 - (arrives ? (into?.influence ?? Number.NaN) : plainHandle);
  // From 0 to 100 in 2 seconds the even speed is 50. Leaving with a speed of 25 and an influence
  // of 0.4 gives x1 = 0.4 and y1 = 0.4 × 25 / 50 = 0.2.
  const y1 = leaves ? (x1 * outSpeed) / evenSpeed : plainHandle;
  const y2 = 1 - (arrives ? ((1 - x2) * inSpeed) / evenSpeed : plainHandle);
  const bezier: KeyBezier = [x1, y1, x2, y2];
  if (isValidBezier(bezier)) return bezier;
  note('temporal-curve');
  return undefined;
}
