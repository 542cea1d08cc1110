/*
 * Checks the way of a kit from its file to the canvas: what the parser refuses, where inserted
 * components land, what the library on the device keeps, and when a downloaded design is accepted.
 * The first import puts an in-memory IndexedDB among the globals, so the library runs here without
 * a browser. The cases start from one sample kit and change just the part that they are about.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createComposition, createLayer, createProject } from '#animation/document';
import { sha256Hex } from '#platform';
import { sampleKit } from '../testing/sampleKit';
import { insertUiKitComponents } from './insertUiKitComponents';
import { downloadUiKitDesign } from './kitRequests';
import { parseUiKit } from './parseUiKit';
import { deleteLocalUiKit, listLocalUiKits, readLocalUiKit, saveUiKit, setUiKitBookmark } from './uiKitLibrary';

const kit = sampleKit();
const [component] = kit.components;
const [layer] = component.project.layers;
/**
 * Gives back a function, since `toThrow` has to make the call itself. The change replaces whole
 * top-level fields, and a field set to undefined is missing from the JSON.
 */
const read = (change: object) => () => parseUiKit(JSON.stringify({ ...kit, ...change }));
/**
 * Repeats the sample layer `count` times, each with the same change, to pass the limits on totals:
 * 5 layers of 10,001 points make 50,005, more than the 50,000 allowed.
 */
const withLayer = (change: object, count = 1) => {
  const layers = Array.from({ length: count }, () => ({ ...layer, ...change }));
  return { components: [{ ...component, project: { ...component.project, layers } }] };
};
const notAKit = 'Некорректный UI Kit (.vuxkit.json). Нужны только векторные проекты Frestovane.';

test('a kit’s texts come without the space around them, and its components as projects of their own', () => {
  const { metadata, components } = read({})();
  expect(metadata).toEqual({ ...kit.metadata, name: 'Кнопки' });
  expect(components).toMatchObject([{ id: 'main', project: { width: 100, duration: 2 } }]);
  // Parsing gives a component's project a new id, so it is not taken for the project it was made
  // from.
  expect(components[0].project.id).not.toBe(component.project.id);
  // It is published and downloaded as it was read.
  expect(() => parseUiKit(JSON.stringify({ ...kit, components }))).not.toThrow();
});

// The size case counts bytes, not characters: 2,000,000 Cyrillic letters take two bytes each in
// UTF-8, which fills 4,000,000 before the rest of the kit is added.
test.each<[string, object, string]>([
  ['without a description', { metadata: { ...kit.metadata, description: undefined } }, notAKit],
  ['whose id begins with a hyphen', { metadata: { ...kit.metadata, id: '-buttons' } }, notAKit],
  ['of version 1.2', { metadata: { ...kit.metadata, version: '1.2' } }, notAKit],
  ['with a component twice', { components: [component, component] }, notAKit],
  ['without components', { components: [] }, 'В UI Kit должно быть от 1 до 64 компонентов.'],
  [
    'with compositions',
    { components: [{ ...component, project: { ...component.project, compositions: [] } }] },
    notAKit,
  ],
  ['with a picture', withLayer({ image: { source: '', width: 1, height: 1 } }), notAKit],
  ['with 501 layers', withLayer({}, 501), 'В UI Kit может быть не более 500 слоёв суммарно.'],
  [
    'with 50,001 points',
    withLayer({ points: Array.from({ length: 10_001 }, () => ({ x: 0, y: 0 })) }, 5),
    'В UI Kit может быть не более 50 000 узлов суммарно.',
  ],
  ['that is too large', { name: 'я'.repeat(2_000_000) }, 'UI Kit превышает 4 МБ. Разделите его на несколько наборов.'],
])('a kit %s is refused', (_, change, reason) => expect(read(change)).toThrow(reason));

test('a component comes into the middle of the canvas, its animation as long as what is left', () => {
  const project = { ...createProject(), width: 300, height: 150, duration: 4 };
  const inserted = insertUiKitComponents(project, read({})(), ['main'], 1);
  // Centred on 300, a component 100 wide begins at x = 100. It comes in at second 1 of 4, so its 2
  // seconds are fitted to the 3 that are left, and its last key lands on 4.
  expect(inserted.layers.slice(project.layers.length)).toMatchObject([
    { x: 110, y: 70, inPoint: 1, outPoint: 4, tracks: { x: [{ time: 4, value: 130 }] } },
  ]);
  const insert = (ids: string[], time: number) => () => insertUiKitComponents(project, read({})(), ids, time);
  // Time 4 is the very end of the project, where nothing is left for the component to play in.
  expect(insert(['main'], 4)).toThrow('Для вставки выберите время до конца композиции.');
  for (const ids of [[], ['main', 'main'], ['other']])
    expect(insert(ids, 0)).toThrow('Выберите существующие компоненты UI Kit без повторов.');
});

test('groups that nothing shows any more leave room for a component', () => {
  const project = createProject();
  const layers = Array.from({ length: 200 }, () => createLayer('star', project));
  // No layer of the project refers to this composition, so its 200 layers must not count against
  // the room for new ones.
  const compositions = [{ ...createComposition(project, 'Группа 1'), layers }];
  expect(insertUiKitComponents({ ...project, compositions }, read({})(), ['main'], 0).layers).toHaveLength(1);
});

test('a kit that comes again keeps its bookmark, and the last changed kit stands first', async () => {
  const save = (id: string) => saveUiKit(JSON.stringify({ ...kit, metadata: { ...kit.metadata, id } }));
  // Only the date is faked. Timers stay real, because the database's asynchronous work would
  // otherwise wait for a clock that nobody moves.
  vi.useFakeTimers({ toFake: ['Date'] });
  const later = () => vi.setSystemTime(Date.now() + 1000);
  await save('a');
  later();
  await save('b');
  later();
  // The bookmark is the third change, a second after "b" was saved, so "a" moves back to the
  // front.
  await setUiKitBookmark('a', true);
  expect((await listLocalUiKits()).map(({ metadata }) => metadata.id)).toEqual(['a', 'b']);
  expect(await save('a')).toMatchObject({ bookmarked: true, componentCount: 1, layerCount: 1 });
  expect((await readLocalUiKit('a'))?.components).toMatchObject([{ id: 'main' }]);
  await deleteLocalUiKit('a');
  // The reason thrown inside the transaction must reach the caller, and not the general text about
  // a bookmark that could not be saved.
  await expect(setUiKitBookmark('a', true)).rejects.toThrow('UI Kit не найден в библиотеке.');
  expect(await listLocalUiKits()).toMatchObject([{ metadata: { id: 'b' } }]);
  vi.useRealTimers();
});

const bytes = new TextEncoder().encode('fig-kiwi, and more');
/**
 * The description holds the true length and hash, which the bodies below are held against.
 */
const file = { filename: 'Кнопки.fig', byteLength: bytes.length, sha256: sha256Hex(bytes) };
const damaged = 'Файл дизайна UI Kit повреждён. Повторите загрузку.';

test.each<[string, Uint8Array<ArrayBuffer>, ResponseInit, string?]>([
  ['as it was described', bytes, {}],
  ['with one byte changed', bytes.with(12, 0) as typeof bytes, {}, damaged],
  ['cut short', bytes.slice(0, -1), {}, damaged],
  ['with more than expected', new Uint8Array([...bytes, 0]), {}, damaged],
  ['of another length by its own words', bytes, { headers: { 'Content-Length': '5' } }, damaged],
  ['as a page', bytes, { headers: { 'Content-Type': 'text/html' } }, damaged],
  ['as a refusal', bytes, { status: 404 }, 'Файл дизайна недоступен. Обновите комьюнити.'],
])('a kit’s design that comes %s', async (_, body, { status = 200, headers }, reason) => {
  // A case's own headers come last and so replace the usual type, as the one with `text/html` does
  // although its bytes are right.
  const answer = new Response(body, { status, headers: { 'Content-Type': 'application/octet-stream', ...headers } });
  vi.stubGlobal('fetch', async () => answer);
  const loaded = downloadUiKitDesign('kit', file);
  if (reason) await expect(loaded).rejects.toThrow(reason);
  else expect(await loaded).toEqual(bytes);
  vi.unstubAllGlobals();
});
