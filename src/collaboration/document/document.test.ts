/*
 * Feeds small broken or borderline values to the checks, the conversion to and from the keyed
 * form, and the changes between two states, and compares exact refusals or object identity. Most
 * projects here are variants of `sharedStar()`, made by copying, so that an untouched layer is
 * still the same object in both and what is remembered about it comes into play. Tables name the
 * expected detail of a refusal, or null where the value must pass. Times are chosen around a
 * timebase of 60,000,000 ticks a second, where one tick is about 1.7e-8 seconds.
 */
import { expect, test } from 'vitest';
import type { AnimationProject, Composition } from '#animation/document';
import { applyChanges, invertChanges } from './changes/applyChanges';
import { diffProjects } from './changes/diffProjects';
import { checkJsonBudget } from './checks/checkJsonBudget';
import { CollaborationConflict } from './checks/refusals';
import { validateCollaborationProject } from './checks/validateCollaborationProject';
import { normaliseCollaborationProject } from './fromCollaborationDocument';
import { fromKeyedTrack } from './keyed/fromCollaborationLayer';
import { key, sharedStar, withLayer } from './testing/sharedStar';

const refusal = (detail: string) => `Некорректная операция совместного проекта: ${detail}`;

function nested(levels: number): unknown {
  return levels ? [nested(levels - 1)] : 0;
}

/**
 * The ring holds itself, while `once` is merely listed twice further down. A check that refused
 * every object it had met before would wrongly refuse the second, so only a value within itself
 * may count as a ring.
 */
const ring: unknown[] = [];
ring.push(ring);
const once = { a: 1 };

// Size is not the length of a string. 4,000,000 letters pass, but as many quotation marks need a
// backslash each in JSON, which makes 8,000,000 characters. 2,000,000 emoji also have a length of
// 4,000,000, yet take four bytes each in UTF-8, again 8,000,000.
test.each([
  ['64 levels', nested(64), null],
  ['65 levels', nested(65), 'превышена сложность JSON'],
  ['4,000,000 quotation marks', '"'.repeat(4_000_000), 'превышен размер JSON'],
  ['4,000,000 letters', 'a'.repeat(4_000_000), null],
  ['more emoji than fit', '🙂'.repeat(2_000_000), 'превышен размер JSON'],
  ['a name that reaches the prototype', JSON.parse('{"__proto__": 1}'), 'запрещённое имя поля'],
  // biome-ignore lint/suspicious/noSparseArray: that is the point
  ['a hole', [1, , 2], 'разреженный массив'],
  ['a ring', ring, 'циклическое значение'],
  ['the same record twice', [once, once], null],
  ['a getter', Object.defineProperty({}, 'a', { get: () => 1, enumerable: true }), 'JSON не может содержать getters'],
  ['no number', Number.NaN, 'нечисловое значение'],
  ['a date', new Date(), 'значение не является JSON'],
])('the budget for %s', (_, value, detail) => {
  // Twice, since what was counted before is remembered.
  for (let k = 0; k < 2; k++)
    if (detail) expect(() => checkJsonBudget(value)).toThrow(refusal(detail));
    else checkJsonBudget(value);
});

// Remembering that a value passed is not enough: its size has to be added at each place where it
// occurs. Two times 3,000,000 letters fit, three times don't, although the list itself was
// accepted on its own before.
test('a value that was counted before still has to fit into what is left', () => {
  const large = ['a'.repeat(3_000_000)];
  checkJsonBudget(large);
  checkJsonBudget([large, large]);
  expect(() => checkJsonBudget([large, large, large])).toThrow(refusal('превышен размер JSON'));
});

// The check has to stop as soon as the budget is spent. Each field takes at least 11 characters,
// as `"field0":0,` does, so 1000 are used up before the hundredth field. `Object.keys` on this
// proxy would already ask for all 5000 descriptors and fail the test.
test('of a record with too many fields no more are looked at than fit', () => {
  let looks = 0;
  const fields = Object.fromEntries(Array.from({ length: 5000 }, (_, k) => [`field${k}`, k]));
  const record = new Proxy(fields, {
    getOwnPropertyDescriptor(target, field) {
      looks++;
      return Reflect.getOwnPropertyDescriptor(target, field);
    },
  });
  expect(() => checkJsonBudget(record, 1000)).toThrow(refusal('превышен размер JSON'));
  expect(looks).toBeLessThan(100);
});

/**
 * Makes a change for the table below that goes to the nested compositions and leaves the main one
 * alone, so the two can be held to different limits: 180 seconds pass for the main one, 61 are too
 * many here.
 */
const inner = (change: Partial<Composition>) => (project: AnimationProject) => ({
  ...project,
  compositions: project.compositions?.map((each) => ({ ...each, ...change })),
});

// The two keys on one tick differ in time: 0.5 seconds is tick 30,000,000, and 1e-9 seconds more
// is only 0.06 of a tick, which rounds to the same one. Comparing times as numbers would miss
// that.
test.each<[string, (project: AnimationProject) => unknown, string | null]>([
  ['as it is', (project) => project, null],
  ['180 seconds long', (project) => ({ ...project, duration: 180 }), null],
  ['with a composition of 61 seconds', inner({ duration: 61 }), 'параметры композиции'],
  ['with a field that nobody knows', (project) => ({ ...project, owner: 1 }), 'неизвестное поле документа'],
  ['without a title', ({ title, ...project }) => project, 'отсутствует обязательное поле'],
  [
    'with a layer twice',
    (project) => ({ ...project, layers: [project.layers[0], project.layers[0]] }),
    'повторяющийся ID слоя',
  ],
  ['with a layer that outlasts it', (project) => withLayer(project, 'box', { outPoint: 4 }), 'параметры слоя'],
  [
    'with two keys on one tick',
    (project) => withLayer(project, 'star', { tracks: { x: [key('a', 0.5), key('b', 0.5 + 1e-9)] } }),
    'повторяющийся ключ или время',
  ],
  [
    'with a key beyond what a property takes',
    (project) => withLayer(project, 'star', { tracks: { opacity: [key('a', 0, 101)] } }),
    'ключ',
  ],
  [
    'with a colour that its file can’t hold',
    (project) => withLayer(project, 'box', { fill: 'NONE' }),
    'параметры слоя',
  ],
  [
    'with an answer that no file holds',
    (project) => withLayer(project, 'box', { clipToRoundedBounds: { a: 1 } as unknown as boolean }),
    'значение поля',
  ],
  ['with a layer of no kind', (project) => withLayer(project, 'box', { kind: 'cube' as 'star' }), 'параметры слоя'],
])('a project %s', (_, change, detail) => {
  const project = change(sharedStar());
  // An `Error` is compared by its whole message, where a plain string need only be contained in
  // it. The short detail for a single bad key would otherwise also match a longer one that begins
  // with the same word.
  if (detail) expect(() => validateCollaborationProject(project)).toThrow(new Error(refusal(detail)));
  else validateCollaborationProject(project);
});

// The layers are the very objects that passed a moment ago, so a result remembered for a layer
// alone, without the duration it was checked against, would let this through.
test('a layer is checked again when its composition becomes shorter', () => {
  const project = sharedStar();
  validateCollaborationProject(project);
  expect(() => validateCollaborationProject({ ...project, duration: 1 })).toThrow(refusal('параметры слоя'));
});

test('whatever is on the grid of ticks stays the very same object, and other keys go to the nearest tick', () => {
  const project = sharedStar();
  expect(normaliseCollaborationProject(project)).toBe(project);

  // 1/3 + 1e-12 seconds is 20,000,000.00006 ticks and comes back as exactly 20,000,000 /
  // 60,000,000. The key at 1.5 is tick 90,000,000 without a remainder, so it stays the same object
  // even though its neighbour in the track is replaced.
  const shifted = withLayer(project, 'star', { tracks: { x: [key('off', 1 / 3 + 1e-12), key('on', 1.5)] } });
  const normalised = normaliseCollaborationProject(shifted);
  expect(normalised.layers[0].tracks.x?.[0].time).toBe(20_000_000 / 60_000_000);
  expect(normalised.layers[0].tracks.x?.[1]).toBe(shifted.layers[0].tracks.x?.[1]);
  expect(normalised.layers[1]).toBe(project.layers[1]);
  expect(normalised.compositions).toEqual(project.compositions);
});

// Both durations differ from 0.25 by 0.006 of a tick, so all three ends round to tick 15,000,000.
// Dividing that back gives 0.25, which for the shorter composition would be beyond its end.
test.each([
  ['a little before a tick', 0.25 - 1e-10],
  ['a little after one', 0.25 + 1e-10],
])('a key at the very end stays there, and others come no later, when the composition ends %s', (_, duration) => {
  const project = sharedStar();
  const [star] = project.layers;
  const atEnd = (end: number) => [key('start', 0), key('end', end, 40)];
  const ending = (end: number): AnimationProject => ({
    ...project,
    duration: end,
    compositions: [],
    layers: [{ ...star, outPoint: end, tracks: { x: atEnd(end) }, effects: [] }],
  });
  expect(normaliseCollaborationProject(ending(duration)).layers[0].tracks.x).toEqual(atEnd(duration));

  // Somebody makes the composition longer or shorter by less than a tick: the key, which is the same one, goes along.
  const changes = diffProjects(ending(0.25), ending(duration));
  // The key has the same tick in both states, so its time can only follow from the duration it is
  // read with. The way back through `invertChanges` has to restore 0.25 exactly.
  expect(applyChanges(ending(0.25), changes).layers[0].tracks.x).toEqual(atEnd(duration));
  expect(applyChanges(ending(duration), invertChanges(changes)).layers[0].tracks.x).toEqual(atEnd(0.25));
});

// Each key is given as its tick and the frame rate it was made for. The first one is at tick 0,
// which is the same moment at any rate, and is still refused because its timebase is 30,000,000
// and not 60,000,000.
test.each([
  ['made for another frame rate', { a: [0, 30] }, 'Изменилась частота кадров или некорректное время ключа.'],
  ['two on one tick', { a: [5, 60], b: [5, 60] }, 'На этом кадре уже существует другой ключ.'],
])('keys that no longer fit are a conflict: %s', (_, keys, message) => {
  const track = Object.fromEntries(
    Object.entries(keys).map(([id, [tick, fps]]) => [
      id,
      { id, tick, timebase: fps * 1_000_000, value: 0, easing: 'linear' },
    ]),
  );
  expect(() => fromKeyedTrack(track, { fps: 60, duration: 3 })).toThrow(new CollaborationConflict([], message));
});
