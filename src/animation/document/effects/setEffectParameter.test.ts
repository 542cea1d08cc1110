/*
 * Covers edits that go by the playhead: times are first snapped to a frame, and a key counts as
 * hit when it belongs to that frame, even if it lies slightly off it. At ten frames a second the
 * frames are 0.1 s apart. A missing key is added exactly on the frame, while one that is found
 * keeps its own time unless it is moved. Edits that change nothing must return the same object.
 */
import { expect, test } from 'vitest';
import { scaleEffectPresetParams } from '../presets/scaleEffectPresetParams';
import type { LayerEffect } from '../project/AnimationProject';
import { createEffect } from './createEffect';
import { moveEffectKeyframe } from './moveEffectKeyframe';
import { removeEffectKeyframe } from './removeEffectKeyframe';
import { setEffectKeyframe } from './setEffectKeyframe';
import { setEffectParameter } from './setEffectParameter';
import { snapEffectTime } from './snapEffectTime';
import { toggleEffectKeyframe } from './toggleEffectKeyframe';

const fps = 10;
const still = createEffect('blur');
/**
 * `setEffectKeyframe` doesn't snap, so this key stays at 1.27, between two frames. The nearest
 * frame is 1.3, which is where 1.26 snaps as well.
 */
const keyed = setEffectKeyframe(setEffectKeyframe(still, 'radius', 0, 0), 'radius', 1.27, 12.7, 'ease-in');
const keys = (effect: LayerEffect) => effect.tracks.radius.map(({ time, value }) => [time, value]);

test('a value without keys is stored within its range', () => {
  expect(setEffectParameter(still, 'radius', 900, 0, fps)).toEqual({
    ...still,
    params: { ...still.params, radius: 64 },
  });
  expect(setEffectParameter(still, 'radius', 8, 0, fps)).toBe(still);
  const tint = createEffect('tint');
  expect(setEffectParameter(tint, 'color', '#ABCDEF', 0, fps).params.color).toBe('#ABCDEF');
});

test('a keyed value goes to the key of the frame, or to a new one', () => {
  const changed = setEffectParameter(keyed, 'radius', 5, 1.26, fps);
  // Only the value changes; the key keeps its id, its easing and its time of 1.27.
  expect(changed.tracks.radius[1]).toEqual({ ...keyed.tracks.radius[1], value: 5 });
  expect(keys(setEffectParameter(keyed, 'radius', 5, 0.52, fps))).toEqual([
    [0, 0],
    [0.5, 5],
    [1.27, 12.7],
  ]);
  expect(setEffectParameter(keyed, 'radius', 12.7, 1.26, fps)).toBe(keyed);
});

test('a value of a style is for all of its motion, unless its key is chosen or hides it', () => {
  const look = { id: 'neon', label: 'Neon', steps: [['glow', { strength: [90, 240, 0], radius: 20 }]] } as const;
  const [glow] = scaleEffectPresetParams(look, { first: 0, middle: 10, last: 20, fps });
  // Shows the stored strength beside the values of its keys, since a change to the whole motion
  // must reach both.
  const strengths = ({ params, tracks }: LayerEffect) => [params.strength, tracks.strength?.map(({ value }) => value)];
  const weaker = setEffectParameter(glow, 'strength', 120, 1, fps);
  // Frame 10 is at 1 s, where the style shows 240. Going to 120 halves everything: 90 becomes 45,
  // 0 stays 0, and the stored 240 becomes 120.
  expect(strengths(weaker)).toEqual([120, [45, 120, 0]]);
  // At 2 s the strength is 0, and scaling can't turn that into 60, so the last key alone is
  // changed.
  expect(strengths(setEffectParameter(weaker, 'strength', 60, 2, fps))).toEqual([120, [45, 120, 60]]);
  const chosen = [{ id: glow.tracks.strength[1].id }];
  // With the middle key chosen, its neighbours and the stored value stay as they are.
  expect(strengths(setEffectParameter(glow, 'strength', 120, 1, fps, 2, chosen))).toEqual([240, [90, 120, 0]]);
  const plain = glow.tracks.strength.reduce((rest, { id }) => removeEffectKeyframe(rest, 'strength', id, 2), glow);
  // The stored 240 is what remains after the style's keys are gone, although the last of them held
  // 0.
  expect(strengths(plain)).toEqual([240, undefined]);
});

test('the key button removes the key of the frame or adds one that changes nothing', () => {
  expect(keys(toggleEffectKeyframe(keyed, 'radius', 1.26, fps))).toEqual([[0, 0]]);
  const only = setEffectKeyframe(still, 'radius', 0.5, 30);
  expect(toggleEffectKeyframe(only, 'radius', 0.52, fps)).toEqual({
    ...still,
    params: { ...still.params, radius: 30 },
    tracks: {},
  });
  // The added key is at 0.5 and holds the default 8, which the effect already showed.
  expect(keys(toggleEffectKeyframe(still, 'radius', 0.52, fps))).toEqual([[0.5, 8]]);
});

test('a moved key takes the place of the one on its new frame', () => {
  const [first, second] = keyed.tracks.radius;
  // The first key lands on 1.3, the frame of the key at 1.27, which gives way; one key is left.
  expect(moveEffectKeyframe(keyed, 'radius', first.id, 1.26, fps).tracks.radius).toEqual([{ ...first, time: 1.3 }]);
  // The duration wins over the grid: 5 is cut to 3.33, which is no whole frame.
  expect(moveEffectKeyframe(keyed, 'radius', second.id, 5, fps, 3.33).tracks.radius[1].time).toBe(3.33);
  // 0.01 snaps back to 0, where the key already is.
  expect(moveEffectKeyframe(keyed, 'radius', first.id, 0.01, fps)).toBe(keyed);
  expect(moveEffectKeyframe(keyed, 'radius', 'other', 1, fps)).toBe(keyed);
});

test.each<[string, () => unknown, string]>([
  ['parameter', () => setEffectParameter(still, 'size', 1, 0, fps), 'Неизвестный параметр эффекта.'],
  ['colour', () => setEffectParameter(createEffect('tint'), 'color', '#fff', 0, fps), 'Некорректный цвет эффекта.'],
  ['value', () => setEffectParameter(still, 'radius', '5', 0, fps), 'Некорректное значение эффекта.'],
  ['time', () => snapEffectTime(-0.1, fps), 'Некорректное время эффекта.'],
  ['frame rate', () => snapEffectTime(0, 0), 'Некорректное время эффекта.'],
  ['duration', () => snapEffectTime(0, fps, Number.POSITIVE_INFINITY), 'Некорректная длительность эффекта.'],
])('a wrong %s is refused', (_, edit, message) => expect(edit).toThrow(message));
