/*
 * Runs project texts through parseProjectFile and checks both what comes back and the message of
 * each refusal. Small cases start from an empty project with one star: a helper lays changed
 * fields over it, turns the whole into JSON and parses that, so the reader meets text just as it
 * would from a file. Larger texts are built by hand to reach the limits on size, nesting and
 * number of keys. The helpers at the end compare projects whose identifiers differ after each
 * reading.
 */
import { expect, test } from 'vitest';
import { projectToSvg } from '../drawing/sceneToSvgDocument';
import type { AnimationProject } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { projectWithEverything } from '../testing/projectWithEverything';
import { parseProjectFile } from './parseProjectFile';

type Fields = Record<string, unknown>;
const plain = createProject('Звезда');
const star = createLayer('star', plain);

/** Reads a project of one star, with other values for some fields. */
function read({ layer, ...fields }: Fields & { layer?: Fields } = {}): AnimationProject {
  // Fields given as undefined vanish in JSON, which is how the cases below leave out a title or a
  // width. A `layers` among the other fields replaces the star altogether, since it is spread
  // last.
  return parseProjectFile(JSON.stringify({ ...plain, layers: [{ ...star, ...layer }], ...fields }));
}

const readLayer = (layer: Fields) => read({ layer }).layers[0];
/**
 * The identifier comes from the time, so two keys made for one time share both.
 */
const key = (time: number, more: Fields = {}) => ({ id: `k${time}`, time, value: 1, easing: 'linear', ...more });

test('a project with everything in it comes back as it was, but under identifiers of its own', () => {
  const project = projectWithEverything();
  const text = JSON.stringify(project);
  const first = parseProjectFile(text);
  const second = parseProjectFile(text);
  expect(withoutIdentity(first)).toEqual(withoutIdentity(project));
  expect(projectToSvg(first, 1, { namespace: 'a' })).toBe(projectToSvg(project, 1, { namespace: 'a' }));
  // Neither the source nor a second reading of the same text may share an identifier with the
  // first reading.
  const others = new Set([project, second].flatMap(identifiersIn));
  expect(identifiersIn(first).filter((id) => others.has(id))).toEqual([]);
  // References have to follow the renaming, or the layer would point at a composition that is no
  // longer there.
  expect(first.layers[0].compositionId).toBe(first.compositions?.[1].id);
});

test('values are brought into their stored form', () => {
  // Short colours have each digit doubled: "#AbCd" becomes "#aabbccdd". The two undefined fields
  // are missing from the text, so their defaults show.
  const layer = readLayer({ fill: '#AbCd', stroke: '#ABC', visible: undefined, closed: undefined, note: 'kept' });
  expect(layer).toMatchObject({ fill: '#aabbccdd', stroke: '#aabbcc', visible: true, closed: false, note: 'kept' });
  const { x } = readLayer({ tracks: { x: [key(2), key(1), key(3)] } }).tracks;
  expect(x?.map(({ time }) => time)).toEqual([1, 2, 3]);
});

// The emoji takes two UTF-16 units, so 99 letters and the emoji make 101. Cutting at 100 would
// leave half a character, hence 99. An empty title stays; only a missing one is replaced.
test.each([
  ['a'.repeat(150), 'a'.repeat(100)],
  [`${'a'.repeat(99)}😀`, 'a'.repeat(99)],
  ['', ''],
  [undefined, 'Импортированный проект'],
])('the title %j', (title, stored) => expect(read({ title }).title).toBe(stored));

const notAProject = 'Выберите проект Frestovane (.vux.json) или SVG.';
const unreadable = 'Не удалось прочитать JSON проекта.';
const tooBig = 'Проект слишком большой (лимит 8 МБ).';

// Size is counted in bytes: 4,000,001 Cyrillic letters take two each, which exceeds 8 MB with only
// half as many characters. The spaces aren't valid JSON, yet the message about the size wins over
// the one about unreadable text.
test.each([
  ['of 8,000,001 characters', ' '.repeat(8_000_001), tooBig],
  ['of more bytes than characters', `"${'я'.repeat(4_000_001)}"`, tooBig],
  ['that is cut off', '{"schemaVersion":1,', unreadable],
  ['that is nested without end', '['.repeat(500_000) + ']'.repeat(500_000), unreadable],
  ['of a list', '[]', notAProject],
  ['of nothing', 'null', notAProject],
])('a text %s is refused', (_, text, message) => expect(() => parseProjectFile(text)).toThrow(message));

test('how a file is laid out doesn’t make its project larger', () => {
  // Each word takes 13 bytes with its quotes and comma, so 500,000 of them make about 6.5 MB.
  // Indentation brings the text to over 19 million characters, and still it is read. Twice the
  // words make 13 MB even without any layout, which is refused.
  const names = Array.from({ length: 100 }, () => Array(5000).fill('точка'));
  const text = JSON.stringify({ ...plain, names }, null, 12);
  expect(text.length).toBeGreaterThan(8_000_000);
  expect(parseProjectFile(text)).toMatchObject({ names });
  expect(() => parseProjectFile(JSON.stringify({ ...plain, names: [...names, ...names] }, null, 1))).toThrow(tooBig);
});

const frame = 'Некорректный размер или длительность проекта.';
const outOfRange = 'Параметры слоя выходят за допустимые пределы.';
const badKey = 'Некорректный ключевой кадр.';
const composition = { ...plain, id: 'a', name: 'a' };

// Each row breaks one rule and expects its message. "constructor" and "toString" are names that
// every plain object inherits, so a careless lookup would find them. The equal keys have another
// between them, so comparing neighbours in the order of the file wouldn't be enough.
test.each<[string, Fields & { layer?: Fields }, string]>([
  ['schemaVersion 2', { schemaVersion: 2 }, notAProject],
  ['201 layers', { layers: Array(201).fill(star) }, notAProject],
  ['a width of 15', { width: 15 }, frame],
  ['a height that is no whole number', { height: 20.5 }, frame],
  ['more than a minute', { duration: 60.01 }, frame],
  ['a library that is none', { compositions: {} }, 'Некорректная библиотека композиций.'],
  [
    'a composition without a name',
    { compositions: [{ ...composition, name: 1 }] },
    'Некорректные параметры композиции.',
  ],
  [
    'two compositions of one id',
    { compositions: [composition, composition] },
    'Некорректный или повторяющийся идентификатор композиции.',
  ],
  ['a colour by name', { layer: { fill: 'red' } }, 'Некорректный цвет в проекте.'],
  ['a layer of no known kind', { layer: { kind: 'constructor' } }, 'Некорректные данные слоя.'],
  ['13 effects on a layer', { layer: { effects: Array(13) } }, 'На слое может быть не более 12 эффектов.'],
  ['65 sides', { layer: { sides: 65 } }, outOfRange],
  ['a rotation of 200,000', { layer: { rotation: 200_000 } }, outOfRange],
  ['a width missing', { layer: { width: undefined } }, outOfRange],
  ['an end before the start', { layer: { inPoint: 2, outPoint: 1 } }, outOfRange],
  ['a vertex far away', { layer: { points: [{ x: 0, y: 100_001 }] } }, 'Некорректный контур.'],
  ['a track of the fill', { layer: { tracks: { fill: [] } } }, 'Неизвестная дорожка анимации.'],
  ['a track of an inherited name', { layer: { tracks: { toString: [] } } }, 'Неизвестная дорожка анимации.'],
  ['a key after the end', { layer: { tracks: { x: [key(4)] } } }, badKey],
  ['a key out of range', { layer: { tracks: { opacity: [key(1, { value: 101 })] } } }, badKey],
  ['a key with an impossible curve', { layer: { tracks: { x: [key(1, { bezier: [2, 0, 1, 1] })] } } }, badKey],
  [
    'two keys at one time',
    { layer: { tracks: { x: [key(1), key(2), key(1)] } } },
    'На одной дорожке не может быть двух ключей в один момент времени.',
  ],
])('a project with %s is refused', (_, fields, message) => expect(() => read(fields)).toThrow(message));

test('all keys of the project count together', () => {
  // Times run from 0 to 1 in steps of 0.0001, so no key repeats a time or passes the end, and only
  // the number is wrong.
  const keys = Array.from({ length: 10_001 }, (_, index) => key(index / 10_000));
  expect(() => read({ layer: { tracks: { x: keys, y: keys } } })).toThrow('Слишком много ключевых кадров.');
});

// The second name is the first one with an escaped underscore. JSON decodes it, so searching the
// text for the name would miss it.
test.each(['__proto__', '\\u005f_proto__'])('a field named %s changes no record', (name) => {
  const evil = `"${name}":{"isEvil":true,"visible":false}`;
  const text = JSON.stringify({ ...plain, layers: [{ ...star, tracks: { x: [key(1)] } }] });
  // Puts the field at the start of every object in the text. An empty object is left with a comma
  // before its brace, which the second replacement removes.
  const project = parseProjectFile(text.replaceAll('{', `{${evil},`).replaceAll(',}', '}'));
  expect(project.layers[0].visible).toBe(true);
  expect(Object.getPrototypeOf(project.layers[0])).toBe(Object.prototype);
  expect(JSON.stringify(project)).not.toContain('isEvil');
  expect({}).not.toHaveProperty('isEvil');
});

function identifiersIn(project: AnimationProject): string[] {
  return [...JSON.stringify(project).matchAll(/"id":"([^"]+)"/g)].map(([, id]) => id);
}

/**
 * A reviver that returns undefined drops the field at any depth.
 */
function withoutIdentity(project: AnimationProject): unknown {
  return JSON.parse(JSON.stringify(project), (name, value) =>
    ['id', 'compositionId', 'createdAt', 'updatedAt'].includes(name) ? undefined : value,
  );
}
