/*
 * Checks which keys `applyLookRecipe` writes, which it leaves alone, what a layer shows after two
 * transitions, and what is refused. `recipeOn` puts one rectangle into an empty project and
 * returns it changed, and `written` turns a track into short strings to compare. Cases about
 * groups, several layers or repeated presses build their projects themselves.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createEffect,
  createLayer,
  createProject,
  effectParamsAt,
  type Keyframe,
  type Layer,
  layerPoseAt,
  parseProjectFile,
  setInMotion,
  type Track,
} from '#animation/document';
import { applyLookRecipe, type RecipeTiming } from './applyLookRecipe';
import { lookRecipes } from './lookRecipes';

/**
 * At ten frames a second a frame lasts 0.1 seconds, so the frame before a start at 1 is 0.9.
 */
const empty = { ...createProject(), fps: 10, duration: 3 };
const card = { width: 200, height: 100, cornerRadius: 8, outPoint: 3 };
/**
 * Strength and stagger are left out, so cases that don't set them run on the defaults.
 */
const timing: RecipeTiming = { start: 1, duration: 0.5 };

/**
 * `layer` overrides the card, so a whole layer can be passed to carry on from an earlier step.
 * Errors reach the caller, which the refusals rely on.
 */
function recipeOn(layer: Partial<Layer>, recipe: string, changes: Partial<RecipeTiming> = {}): Layer {
  const target = createLayer('rectangle', empty, { ...card, ...layer });
  return applyLookRecipe({ ...empty, layers: [target] }, [target.id], recipe, { ...timing, ...changes }).layers[0];
}

/**
 * A bezier is shown in place of the named easing. The unary plus drops trailing zeros, and a
 * missing track gives an empty list.
 */
function written(track: Track = []): string[] {
  return track.map(({ time, value, easing, bezier }) => `${time}: ${+value.toFixed(3)} ${bezier ?? easing}`);
}

test('a transition shapes the values between its two frames and holds them before', () => {
  const { tracks, effects } = recipeOn({ opacity: 80 }, 'blur-in');
  expect(written(tracks.opacity)).toEqual(['0.9: 0 hold', '1: 0 0.16,1,0.3,1', '1.5: 80 linear']);
  // The hold on 0.9 keeps the radius at 0 until the start, where it jumps to 24 instead of growing
  // over the frame before.
  expect(written(effects?.[0].tracks.radius)).toEqual(['0.9: 0 hold', '1: 24 0.16,1,0.3,1', '1.5: 0 linear']);
});

test('keys outside the transition stay, and a key at one of its frames keeps its id', () => {
  const key = (time: number): Keyframe => ({ id: `at ${time}`, time, value: 50, easing: 'ease-in' });
  const { tracks } = recipeOn({ tracks: { opacity: [0.2, 1, 1.2, 1.5, 2].map(key) } }, 'blur-out');
  // 1.2 lies inside the transition and goes; 1 and 1.5 are its own frames, so their keys are
  // rewritten under the old ids.
  expect(tracks.opacity?.map(({ id }) => id)).toEqual(['at 0.2', 'at 1', 'at 1.5', 'at 2']);
  // The value stays 50, as the layer had it there, but the recipe's curve replaces `ease-in`.
  expect(written(tracks.opacity)[1]).toBe('1: 50 0.7,0,0.84,0');
});

test('a second transition leaves the time before it as the first one ended', () => {
  const project = { ...empty, layers: [createLayer('rectangle', empty, { ...card, opacity: 80 })] };
  const ids = project.layers.map(({ id }) => id);
  // A start at 0 has no frame before it, so no hold key is written.
  const once = applyLookRecipe(project, ids, 'blur-in', { ...timing, start: 0 });
  const { tracks, effects } = applyLookRecipe(once, ids, 'blur-in', { ...timing, start: 2 }).layers[0];
  // The hold has 80, where the first transition ended, and not the 0 of a layer that has yet to
  // appear.
  const second = ['1.9: 80 hold', '2: 0 0.16,1,0.3,1', '2.5: 80 linear'];
  expect(written(tracks.opacity)).toEqual(['0: 0 0.16,1,0.3,1', '0.5: 80 linear', ...second]);
  expect(written(effects?.[0].tracks.radius).slice(2)).toEqual(['1.9: 0 hold', '2: 24 0.16,1,0.3,1', '2.5: 0 linear']);
});

test('a blur that the layer already has is used, unless it is switched off', () => {
  const blur = { ...createEffect('blur'), params: { radius: 50 } };
  // The blur that is switched off comes first, so taking simply the first blur would fail here.
  const { effects } = recipeOn({ effects: [{ ...blur, id: 'off', enabled: false }, blur] }, 'blur-out', { start: 0 });
  expect(effects?.map(({ tracks }) => written(tracks.radius))).toEqual([[], ['0: 50 0.7,0,0.84,0', '0.5: 64 linear']]);
});

test.each([
  ['capsule-expand', { width: [104, 200], height: [36, 100], cornerRadius: [18, 8] }],
  ['capsule-collapse', { width: [200, 104], height: [100, 36], cornerRadius: [8, 18] }],
  ['smooth-slide', { y: [170, 100], opacity: [0, 100] }],
  ['zoom-through', { scaleX: [1, 13], scaleY: [20, 100], opacity: [100, 0] }],
  ['light-sweep', {}],
])('%s at its greatest strength', (recipe, expected) => {
  // Starting at 0 leaves two keys per track, its first and last value. The capsule's radius of 18
  // is half its height of 36. `scaleX` grows 13 times; the same factor would take `scaleY` from 20
  // to 260, but 100 is expected.
  const { tracks } = recipeOn({ y: 100, scaleY: 20, compositionId: 'a' }, recipe, { start: 0, strength: 2 });
  const values = Object.entries(tracks).map(([property, track]) => [property, track.map(({ value }) => value)]);
  expect(Object.fromEntries(values)).toEqual(expected);
});

test.each([
  ['smooth-slide', { y: [177, 100] }],
  ['capsule-expand', { width: [156, 300], height: [54, 220], cornerRadius: [27, 0] }],
])('%s goes by what a group shows, whatever room lies around that, also when pressed twice', (recipe, expected) => {
  // The group's middle is at 500, 400. This layer reaches from 400 to 650 across and from 290 to
  // 490 down, at most 150 and 110 from that middle. The box around the middle is therefore 300 by
  // 220, the size at which the capsule ends.
  const inner = createLayer('rectangle', empty, { ...card, x: 525, y: 390, width: 250, height: 200 });
  const { fps, duration } = empty;
  const group = { id: 'a', name: 'Row', width: 1000, height: 800, background: 'none', fps, duration, layers: [inner] };
  const layer = createLayer('rectangle', empty, {
    width: 1000,
    height: 800,
    y: 100,
    cornerRadius: 0,
    outPoint: 3,
    compositionId: 'a',
  });
  const project = { ...empty, compositions: [group], layers: [layer] };
  const press = (view: AnimationProject) => applyLookRecipe(view, [layer.id], recipe, { ...timing, start: 0 });
  const once = press(project);
  // The second press meets a layer that already has the transition's keys; measuring by those
  // would give other numbers.
  for (const { layers } of [once, press(once)]) {
    const values = Object.keys(expected).map((property) => [
      property,
      layers[0].tracks[property as 'y']?.map(({ value }) => +value.toFixed(3)),
    ]);
    expect(Object.fromEntries(values)).toEqual(expected);
  }
});

/**
 * With a start it names a recipe; without one, a motion for `setInMotion`.
 */
type Step = [id: string, start?: number];

// Where both claim the same time, the later step wins: after `blur-in` at 2 and then at 1, the
// layer is there at 2, no longer hidden by the first entrance.
test.each<[first: Step, then: Step, shownAt: Partial<Record<number, 'there' | 'gone'>>]>([
  [['blur-in', 1], ['blur-out', 1], { 0.5: 'there', 2: 'gone', 3: 'gone' }],
  [['blur-out', 1], ['blur-in', 1], { 0.5: 'gone', 2: 'there', 3: 'there' }],
  [['blur-out', 0], ['blur-in', 2], { 0: 'there', 1: 'gone', 2.5: 'there' }],
  [['blur-in', 2], ['blur-in', 1], { 0.5: 'gone', 1.5: 'there', 2: 'there' }],
  [['blur-out', 1], ['zoom-through', 2], { 1.5: 'there', 2: 'there', 2.5: 'gone' }],
  [['blur-out', 0], ['smooth-slide', 0], { 0: 'gone', 1: 'there', 3: 'there' }],
  [['pop-in'], ['blur-out', 2], { 0: 'gone', 1.5: 'there', 2.5: 'gone', 3: 'gone' }],
  [['fade-out'], ['blur-in', 1], { 0.5: 'gone', 1.5: 'there', 3: 'gone' }],
  [['blur-in', 2], ['fade-out'], { 1: 'gone', 2.5: 'there', 3: 'gone' }],
  [['blur-out', 0], ['pop-in'], { 0: 'gone', 1: 'there', 3: 'there' }],
])('with %s and then %s a layer comes and goes', (first, then, shownAt) => {
  // The second step works on the layer that the first one returned, keys and effects included.
  const layer = [first, then].reduce(
    (each, [id, start]) => (start === undefined ? setInMotion(each, id, 3, 0) : recipeOn(each, id, { start })),
    createLayer('rectangle', empty, card),
  );
  const shown = Object.keys(shownAt).map((time) => {
    const { opacity, effects = [] } = layerPoseAt(layer, Number(time));
    const isBlurred = effects.some((effect) => effectParamsAt(effect, Number(time)).params.radius);
    // No row expects `half there`, so partial opacity or a leftover blur fails the test.
    return [time, !opacity ? 'gone' : opacity === 100 && !isBlurred ? 'there' : 'half there'];
  });
  expect(Object.fromEntries(shown)).toEqual(shownAt);
});

test('layers follow one another in the order given, and a capsule cuts a picture to its corners', () => {
  // Stars can't become capsules by themselves, as the refusals below show; the composition they
  // display makes these two eligible.
  const [first, second] = ['a', 'b'].map((id) => createLayer('star', empty, { ...card, id, compositionId: 'c' }));
  const { layers } = applyLookRecipe({ ...empty, layers: [first, second] }, ['b', 'a', 'b'], 'capsule-expand', {
    ...timing,
    stagger: 0.23,
  });
  // `b` comes first and starts at 1; `a` follows at 1.23, which lands on the frame at 1.2. The
  // repeated `b` doesn't move it again. Index 1 skips the hold key before the start.
  expect(layers.map(({ tracks }) => tracks.width?.[1].time)).toEqual([1.2, 1]);
  expect(layers.every(({ clipToRoundedBounds }) => clipToRoundedBounds)).toBe(true);
});

test('every recipe leaves a project that can be read back', () => {
  for (const { id } of lookRecipes) {
    // Extreme on purpose: a slide of 70, as this height gives at strength 2, would begin at
    // 100,060, and the mirrored scale is negative.
    const layer = recipeOn({ y: 99_990, scaleX: -90 }, id, { strength: 2 });
    expect(() => parseProjectFile(JSON.stringify({ ...empty, layers: [layer] }))).not.toThrow();
  }
});

test.each<[string, string, Partial<Layer>, Partial<RecipeTiming>]>([
  ['Неизвестный переход.', 'fade', {}, {}],
  ['Некорректные параметры перехода.', 'blur-in', {}, { strength: 2.1 }],
  ['Некорректные параметры перехода.', 'blur-in', {}, { duration: Number.NaN }],
  ['Выберите хотя бы один незаблокированный слой.', 'blur-in', { locked: true }, {}],
  ['Для перехода капсулы выберите прямоугольник, изображение или композицию.', 'capsule-expand', { kind: 'star' }, {}],
  ['Переход выходит за границы слоя. Уменьшите длительность или задержку.', 'blur-in', { outPoint: 1.4 }, {}],
  ['Переход выходит за границы слоя. Уменьшите длительность или задержку.', 'blur-in', {}, { duration: 0.01 }],
  ['На слое может быть не более 12 эффектов.', 'blur-in', { effects: Array(12).fill(createEffect('glow')) }, {}],
])('refused: %s (%s)', (message, recipe, layer, changes) => {
  expect(() => recipeOn(layer, recipe, changes)).toThrow(message);
});
