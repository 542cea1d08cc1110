/*
 * Follows an effect preset from the room that is left for it, through the frames it spans, to the
 * effects and keys it puts on a layer. Most expectations sit right at a limit, so a rounding or
 * comparison that is off by one shows up here.
 */
import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import { setEffectKeyframe } from '../effects/setEffectKeyframe';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import type { EffectLook, LookValue } from './EffectLook';
import { keyframeBudget } from './keyframeBudget';
import { placeEffectPreset } from './placeEffectPreset';
import { presetFitsBudget } from './presetFitsBudget';
import { presetFrameRange } from './presetFrameRange';
import { scaleEffectPresetParams } from './scaleEffectPresetParams';

const project = createProject();
const blur = createEffect('blur');

/**
 * The same effect object is repeated, ids included, which is enough where effects are only
 * counted.
 */
function layerWith(effects: number, keys = 0): Layer {
  const track = Array.from({ length: keys }, (_, time) => ({ id: `${time}`, time, value: 0, easing: 'hold' as const }));
  return createLayer('star', project, { effects: Array(effects).fill(blur), tracks: { x: track } });
}

test('the budget is what the whole project and the layer leave', () => {
  const [full, empty] = [layerWith(11), layerWith(3)];
  const library = [{ ...project, id: 'a', name: 'a', layers: [...Array(16).fill(full), layerWith(5, 20_100)] }];
  const crowded: AnimationProject = { ...project, compositions: library, layers: [empty, full] };
  // The library holds 16 × 11 + 5 = 181 effects and the root 3 + 11, together 195 of 200. The 5
  // left are fewer than the 9 that the layer itself could take. Keys go below 0 and aren't cut off
  // there.
  expect(keyframeBudget(crowded, empty)).toEqual({ effects: 5, keys: -100 });
  // Here the layer's own limit is the tighter one: 12 - 11 = 1.
  expect(keyframeBudget(crowded, full).effects).toBe(1);
  expect(keyframeBudget(project)).toEqual({ effects: 12, keys: 20_000 });
});

// At 60 frames a second 0.51 s is frame 30.6 and 0.99 s is 59.4, so only 31 to 59 lie inside.
// Between 60.3 and 60.6 there is no frame, and `first` ends up after `last`.
test.each([
  ['a whole composition', { inPoint: 0, outPoint: 3 }, [0, 90, 180]],
  ['a layer with an open end', { inPoint: 0, outPoint: 3, exclusiveEnd: true }, [0, 90, 179]],
  ['points between frames', { inPoint: 0.51, outPoint: 0.99 }, [31, 45, 59]],
  ['a layer between two frames', { inPoint: 1.005, outPoint: 1.01 }, [61, 61, 60]],
])('the frames of %s', (_, points, expected) => {
  const { first, middle, last } = presetFrameRange(points, 60);
  expect([first, middle, last]).toEqual(expected);
});

const look = (radius: LookValue): EffectLook => ({ id: 'soft', label: 'Soft', steps: [['blur', { radius }]] });
const threeSeconds = { first: 0, middle: 90, last: 180, fps: 60 };
/**
 * With one frame a second, frame numbers are seconds too. The middle of 10 and 11 rounds up to 11,
 * the case in which the last key stops half way.
 */
const twoFrames = { first: 10, middle: 11, last: 11, fps: 1 };

test.each<[string, LookValue, typeof threeSeconds, number | undefined, number, string[]]>([
  ['stands still', 20, threeSeconds, 48, 10, []],
  ['is never smaller than a tenth', 20, threeSeconds, 4, 2, []],
  ['never grows', 20, threeSeconds, 500, 20, []],
  ['goes there and back', [6, 20, 6], threeSeconds, undefined, 20, ['0 s: 6', '1.5 s: 20', '3 s: 6']],
  ['goes one way', [0, 60], threeSeconds, undefined, 30, ['0 s: 0', '3 s: 60']],
  ['gets half way in two frames', [0, 60], twoFrames, undefined, 30, ['10 s: 0', '11 s: 30']],
  ['rests half way in one frame', [6, 20, 6], { ...twoFrames, last: 10 }, undefined, 20, []],
])('a value of a look %s', (_, value, range, size, resting, keys) => {
  const layer = size === undefined ? undefined : { width: 500, height: size };
  // A height of 48 halves the 20 because looks are made for 96 pixels; a height of 4 would give
  // 0.04 but is held at 0.1, and 500 is held at 1.
  const [effect] = scaleEffectPresetParams(look(value), range, layer);
  expect(effect.params.radius).toBe(resting);
  const track = effect.tracks.radius ?? [];
  expect(track.map((key) => `${key.time} s: ${key.value}`)).toEqual(keys);
  expect(track.map((key) => key.easing)).toEqual(keys.map((_, k) => (k < keys.length - 1 ? 'ease-in-out' : 'linear')));
  const budget = { effects: 1, keys: keys.length };
  expect(presetFitsBudget(look(value), range, budget)).toBe(true);
  // A value that stands still needs 0 keys and gets a budget of -1 here, so a project already over
  // its limit takes no look at all.
  expect(presetFitsBudget(look(value), range, { effects: 1, keys: keys.length - 1 })).toBe(false);
  expect(presetFitsBudget(look(value), range, { ...budget, effects: 0 })).toBe(false);
});

test('copied effects are placed under new ids, or refused when they do not fit', () => {
  const keyed = setEffectKeyframe(setEffectKeyframe(blur, 'radius', 0, 1), 'radius', 2, 5);
  // Both limits are just met: the last key lies exactly at the end of 2 seconds, and the two keys
  // use up the budget.
  const [copy] = placeEffectPreset([keyed], 2, { effects: 1, keys: 2 });
  expect(copy).toMatchObject({ params: keyed.params, tracks: { radius: [{ value: 1 }, { value: 5 }] } });
  const ids = [copy, ...copy.tracks.radius].map(({ id }) => id);
  for (const { id } of [keyed, ...keyed.tracks.radius]) expect(ids).not.toContain(id);

  const place = (count: number, duration: number, keys: number) => () =>
    placeEffectPreset(Array(count).fill(keyed), duration, { effects: 1, keys });
  // Each call also breaks the key limit, so these messages depend on the order of the checks:
  // number of effects, then the times of a track, then its keys.
  expect(place(2, 2, 0)).toThrow('Недостаточно места для всех эффектов. Удалите лишние эффекты на слое или в проекте.');
  expect(place(1, 1.9, 0)).toThrow('Ключи эффекта выходят за конец композиции. Увеличьте её длительность.');
  expect(place(1, 2, 1)).toThrow('Превышен лимит ключей проекта. Удалите лишние ключи.');
});
