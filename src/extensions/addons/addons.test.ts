/*
 * Follows packs from a layer to JSON, back into a composition, and through the library on the
 * device. One star layer, the pack made of it and its shape are built once and shared, so tests
 * spread them into copies instead of changing them. Storage and `window` are replaced before each
 * test, so nothing stored by one reaches the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEffect, createLayer, createProject, type Keyframe, parseProjectSchema } from '#animation/document';
import {
  addonCatalog,
  disableAddonPack,
  installAddonPack,
  installedAddonPacks,
  removeAddonPack,
  setAddonSaved,
} from './AddonLibrary';
import { parseAddonPack } from './AddonPack';
import { addonShapeLayer, createUserAddon } from './addonShapeLayer';
import { builtInAddonPacks } from './builtInAddonPacks';

const stored = new Map<string, string>();
beforeEach(() => {
  stored.clear();
  // The library fires its change event here, for which a bare `EventTarget` is enough.
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('localStorage', {
    // Like real storage, this gives null for a key that was never set, and loading counts on that.
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});
afterEach(() => void vi.unstubAllGlobals());

const key = (id: string, time: number, value = 0): Keyframe => ({ id, time, value, easing: 'linear' });
const scene = createProject('Сцена');
/**
 * The star has a key at 2 seconds and an effect key at 1, so that stretching shows in both, and an
 * `exclusiveEnd` that packing has to drop.
 */
const star = createLayer('star', scene, {
  name: 'Звезда',
  x: 100,
  exclusiveEnd: true,
  tracks: { x: [key('a', 0, 100), key('b', 2, 200)] },
  effects: [{ ...createEffect('glow'), tracks: { radius: [key('c', 1, 9)] } }],
});
const pack = createUserAddon(star, scene);
const [shape] = pack.shapes;

test('a layer becomes a pack, and the same layer again in a composition of another size and length', () => {
  expect(pack).toMatchObject({
    metadata: { name: 'Звезда', description: 'Фигура «Звезда» с редактируемыми параметрами и анимацией.' },
    effectPresets: [{ name: 'Звезда · эффекты' }],
  });
  // Comparing texts instead of objects also checks the order of the fields.
  expect(JSON.stringify(parseAddonPack(JSON.stringify(pack)))).toBe(JSON.stringify(pack));
  // The middle is at 500 and the star at 100, so everything moves by 400: keys at 100 and 200 land
  // on 500 and 600. Times double, as the scene's 3 seconds become 6, which takes the key at 2 to
  // 4.
  const layer = addonShapeLayer(shape, { ...scene, width: 1000, duration: 6 });
  expect(layer).toMatchObject({
    x: 500,
    outPoint: 6,
    tracks: {
      x: [
        { time: 0, value: 500 },
        { time: 4, value: 600 },
      ],
    },
  });
  // Keys of effects are stretched by the same factor, from 1 to 2.
  expect(layer.effects?.[0].tracks.radius).toMatchObject([{ time: 2, value: 9 }]);
  expect(layer.exclusiveEnd).toBeUndefined();
});

test('what a pack can’t hold is refused, not left out', () => {
  const refusal = 'Некорректный пакет .vuxplugin.json.';
  expect(() => createUserAddon({ ...star, compositionId: 'other' }, scene)).toThrow(refusal);
  // A pack's shape may last 60 seconds at most, so a composition of 90 can't be packed.
  expect(() => createUserAddon(star, { duration: 90 })).toThrow(refusal);
});

test('a shape brings nothing into a project that projects don’t know', () => {
  const junk = { junk: 'a' };
  const points = [{ x: 0, y: 0, inX: 1, ...junk }];
  // Unknown fields are put at several depths: in points, subpaths, the shapes of clips and keys. A
  // check of the layer's own fields alone would not find them.
  const layer = {
    ...shape.layer,
    kind: 'path',
    points,
    subpaths: [{ points, closed: true, ...junk }],
    clips: [{ width: 1, height: 1, shapes: [{ contours: [{ points, closed: true }], fillRule: 'nonzero', ...junk }] }],
    tracks: { x: [{ ...key('"><script>', 0), ...junk }] },
  };
  const read = parseAddonPack(JSON.stringify({ ...pack, shapes: [{ ...shape, layer }] }));
  const placed = addonShapeLayer(read.shapes[0], scene);
  expect(placed.points).toEqual([{ x: 0, y: 0, inX: 1 }]);
  // The project parser must return the very layer it was given, which shows that nothing in it is
  // foreign to projects.
  expect(parseProjectSchema({ ...scene, layers: [placed] }).layers).toEqual([placed]);
  // An unknown field on a layer from the editor is dropped while packing, unlike the
  // `compositionId` above, which is refused.
  expect(createUserAddon({ ...star, ...junk }, scene).shapes).toEqual(pack.shapes);
});

test('how a file is laid out doesn’t make its pack larger', () => {
  // Written compactly, these points take about 205,000 characters. One copy fits the limit of a
  // million, while six come to about 1.2 million.
  const points = Array.from({ length: 12_000 }, (_, k) => ({ x: k, y: 1 }));
  const drawn = (times: number) => {
    const subpaths = Array.from({ length: times }, () => ({ points, closed: true }));
    return { ...pack, shapes: [{ ...shape, layer: { ...shape.layer, kind: 'path', points: [], subpaths } }] };
  };
  // Eight spaces per level push the text over a million characters, though its content stays far
  // below.
  const text = JSON.stringify(drawn(1), null, 8);
  expect(text.length).toBeGreaterThan(1_000_000);
  expect(parseAddonPack(text).shapes).toHaveLength(1);
  // Six copies are still under the four million allowed for a file, so it is the measure of the
  // content that refuses them.
  expect(() => parseAddonPack(JSON.stringify(drawn(6)))).toThrow('Дополнение больше 1 МБ.');
});

test('a pack that nests without end is refused with a sentence', () => {
  // Together these are 600,000 characters, below the limit, so the refusal speaks of unreadable
  // JSON and not of size.
  const endless = `${'['.repeat(300_000)}${']'.repeat(300_000)}`;
  const text = JSON.stringify({ ...pack, shapes: [{ ...shape, layer: { ...shape.layer, name: '?' } }] });
  // The brackets are put into the finished text, because `JSON.stringify` could not write a value
  // nested so deeply.
  expect(() => parseAddonPack(text.replace('"?"', endless))).toThrow('Не удалось прочитать JSON дополнения.');
});

const wrong = 'Некорректный пакет .vuxplugin.json. Поддерживаются только фигуры и пресеты Frestovane.';
const metadata = { id: 'a', name: 'A', description: 'A', author: 'A', version: '1.2.3-beta.1' };
const library = { id: 'main', name: 'Main', shapeId: 'star' };

// The columns are the pack's description, what differs from a good pack, the expected message or
// null for success, and the expected `cause`. Where the last is left out, the place isn't
// compared.
test.each<[string, object, string | null, string?]>([
  ['as it should be', {}, null],
  [
    'with a shape and an effect preset of one id',
    { effectPresets: [{ id: 'main', name: 'M', effects: star.effects }] },
    null,
  ],
  ['with two shapes of one id', { shapes: [library, library] }, wrong, 'shapes.1.id'],
  ['with code', { code: 'alert(1)' }, wrong, 'code'],
  ['of version 1.0', { metadata: { ...metadata, version: '1.0' } }, wrong, 'metadata.version'],
  ['with a shape that nobody knows', { shapes: [{ ...library, shapeId: 'toString' }] }, wrong, 'shapes.0.shapeId'],
  ['with a shape and a layer in one', { shapes: [{ ...library, layer: shape.layer }] }, wrong],
  ['with a motion twice', { motionPresets: ['pulse', 'pulse'] }, wrong, 'motionPresets.1'],
  ['with nothing', { shapes: [] }, 'Дополнение не содержит фигур или пресетов.'],
])('a pack %s', (_, change, message, place) => {
  const lists = { shapes: [library], effectPresets: [], motionPresets: [] };
  // `change` comes last, so it replaces whole lists or metadata and can also add a field that
  // packs don't have.
  const text = JSON.stringify({ schemaVersion: 1, metadata, ...lists, ...change });
  if (message)
    expect(() => parseAddonPack(text)).toThrow(expect.objectContaining({ message, ...(place && { cause: place }) }));
  else expect(parseAddonPack(text).metadata).toEqual(metadata);
});

test('a key after the end of a packed animation is refused with the reason that project files get', () => {
  // The star's last key is at 2 seconds, past this duration of 1.
  const late = { ...shape, duration: 1 };
  // An error with another message passes this line, and so would none at all. The next line makes
  // sure that there is one.
  expect(() => parseAddonPack(JSON.stringify({ ...pack, shapes: [late] }))).not.toThrow(wrong);
  expect(() => parseAddonPack(JSON.stringify({ ...pack, shapes: [late] }))).toThrow();
});

test('a library keeps packs once, and the built-in ones as they are', () => {
  const [builtIn] = builtInAddonPacks;
  installAddonPack(pack);
  installAddonPack(pack);
  installAddonPack(builtIn);
  setAddonSaved(pack.metadata.id, true);
  // The built-in pack comes first although it was installed last, and the pack installed twice
  // appears once.
  expect(installedAddonPacks()).toEqual([builtIn, pack]);
  // Only the id is taken from the built-in pack here. With its own contents, as above, that pack
  // can be installed.
  expect(() => installAddonPack({ ...pack, metadata: builtIn.metadata })).toThrow(
    'Этот идентификатор занят встроенным дополнением.',
  );
  disableAddonPack(builtIn.metadata.id);
  removeAddonPack(pack.metadata.id);
  expect(addonCatalog()).toEqual({ packs: builtInAddonPacks, installed: [], saved: [] });
  // A removed pack is no longer known, so it can't be marked as saved either.
  expect(() => setAddonSaved(pack.metadata.id, true)).toThrow('Дополнение не найдено.');
});

test('there is room for 24 packs', () => {
  const named = (k: number) => ({ ...pack, metadata: { ...pack.metadata, id: `pack-${k}` } });
  for (let k = 0; k < 24; k++) installAddonPack(named(k));
  // With 24 packs the library is full, yet one that it already has can be installed again, as it
  // takes no new place.
  installAddonPack(named(3));
  expect(() => installAddonPack(named(24))).toThrow('Можно импортировать не более 24 дополнений.');
});
