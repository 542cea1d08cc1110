/*
 * Checks that trying out values on an effect and coming back leaves no trace in the keys that a
 * look recipe has made.
 */
import { expect, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { applyLookRecipe } from '../looks/applyLookRecipe';
import { editedEffectsOf, withValueNow } from './EditedEffects';

test('a transition’s effect is as it was once arrow keys have led its number there and back', () => {
  const film = createProject('Film');
  const layers = [createLayer('star', film, { id: 'star' })];
  const timing = { start: 0, duration: 1 };
  const [star] = applyLookRecipe({ ...film, layers }, ['star'], 'blur-in', timing).layers;
  // The playhead stands at 2 s, after the transition's single second.
  const time = { now: () => 2, subscribe: () => () => {} };
  const edited = editedEffectsOf(() => star, film, { time, readOnly: false, selectedKeys: [] });
  const [blur] = edited.effects;
  // Each step starts from the effect the last one returned, as repeated key presses do.
  const led = [1, 2, 1, 0].reduce((effect, radius) => withValueNow(edited, effect, 'radius', radius), blur);
  const values = ({ tracks }: typeof blur) => tracks.radius.slice(0, 2).map(({ value }) => value);
  expect(values(led)).toEqual(values(blur));
  // Keeps the comparison above from passing on a blur that starts at zero.
  expect(values(blur)[0]).toBeGreaterThan(0);
});
