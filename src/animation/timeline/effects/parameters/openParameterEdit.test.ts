/*
 * Checks what `openParameterEdit` sends to `onUpdate` and in which order. Most tests record the
 * calls against a list of effects that never changes, and one runs against a layer that really
 * takes the updates. An undo flag of false marks a passing state, and a missing flag marks the
 * recorded one.
 */
import { expect, test } from 'vitest';
import { createEffect, createLayer, createProject, type LayerEffect, setEffectKeyframe } from '#animation/document';
import { type EditedEffects, editedEffectsOf } from '../EditedEffects';
import { openParameterEdit } from './openParameterEdit';

const still = createEffect('blur');
const keyed = setEffectKeyframe(still, 'radius', 0, 4);

/**
 * Opens an edit of the radius at 1.004 s and then moves the clock to 2 s, so a step that read the
 * time again would land on another frame. The effect under test comes second in the list, at index
 * 1, after a glow.
 */
function edit(effect: LayerEffect) {
  const effects = [createEffect('glow'), effect];
  const updates: Parameters<EditedEffects['onUpdate']>[] = [];
  let now = 1.004;
  const time = { now: () => now, subscribe: () => () => {} };
  const owner = { effects, time, fps: 30, duration: 3, isLocked: false, selectedKeys: [] };
  const step = openParameterEdit({ ...owner, onUpdate: (...update) => updates.push(update) }, effect, 'radius');
  now = 2;
  return { step, updates, effects };
}

// Two updates and the put-back carry false, and the commit carries no flag. The put-back has to be
// the very same list, not an equal copy.
test('an edit leaves one undo step, from what was there before to the last value', () => {
  const { step, updates, effects } = edit(still);
  for (const value of [10, 12]) step('update', value);
  step('commit', 12);
  expect(updates.map(([, recordUndo]) => recordUndo)).toEqual([false, false, false, undefined]);
  expect(updates[2][0]).toBe(effects);
  expect(updates[3][0][1].params.radius).toBe(12);
});

// 1.004 s at 30 fps is frame 30.12, which snaps to frame 30, at 1 s. Nothing was shown before the
// commit, so the first call is already the recorded one.
test('a value with keys changes in the frame in which the edit began, although time goes on', () => {
  const { step, updates } = edit(keyed);
  step('commit', 20);
  expect(updates[0][0][1].tracks.radius.map(({ time, value }) => [time, value])).toEqual([
    [0, 4],
    [1, 20],
  ]);
});

// The layer is read through a function, so the edit meets the glow that was added in between. A
// cancel ignores the 12 it is given and restores the first radius.
test.each([['commit', 12] as const, ['cancel', still.params.radius] as const])(
  'an effect that somebody adds meanwhile stays after a %s',
  (end, radius) => {
    let layer = createLayer('star', createProject(), { effects: [still] });
    const onUpdateEffects = (_: string, effects: readonly LayerEffect[]) => {
      layer = { ...layer, effects };
    };
    const time = { now: () => 0, subscribe: () => () => {} };
    const edited = editedEffectsOf(
      () => layer,
      { fps: 30, duration: 3 },
      { time, readOnly: false, selectedKeys: [], onUpdateEffects },
    );
    const step = openParameterEdit(edited, still, 'radius');
    step('update', 10);
    onUpdateEffects('', [createEffect('glow'), ...edited.effects]);
    step('update', 12);
    step(end, 12);
    expect(layer.effects?.map(({ type }) => type)).toEqual(['glow', 'blur']);
    expect(layer.effects?.[1].params.radius).toBe(radius);
  },
);

// The commit equals the value from before, so the put-back is the last call and no undo step is
// recorded.
test('going back to the first value leaves nothing behind', () => {
  const { step, updates, effects } = edit(still);
  step('update', 10);
  step('commit', Number(still.params.radius));
  expect(updates.at(-1)).toEqual([effects, false]);
});
