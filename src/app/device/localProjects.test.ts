/*
 * Runs the device's project store on an IndexedDB in memory, from plain saves to server copies,
 * upload answers, edits left by an ended page, deletion and failures. Most tests put a record in
 * place, let something happen to it and read the result through the store's own functions. The
 * tests share one database, so each gets a new account scope. Where a test needs a new page, it
 * resets the modules and imports the store again: what the modules remembered is gone, and what
 * was stored stays.
 */
import 'fake-indexeddb/auto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { createSmallStorage, leftWorkCases } from '#platform/testing';
import { accountScope, type LocalProjectRecord, projectKey } from './LocalProjectRecord';
import {
  acknowledgeLocalProject,
  deleteLocalProject,
  inheritProject,
  listLocalProjectDocuments,
  listLocalProjects,
  readLocalProject,
  saveLocalProject,
  storeRemoteProject,
  updateLocalProject,
} from './localProjects';
import { openProjectDatabase } from './projectDatabase';
import { stateName } from './stateName';
import { keepUnsavedProject } from './unsavedProjects';

/**
 * Star, sun and moon share one id, so they are three states of one project, and saving one in a
 * scope replaces another there. Sun even has star's date and differs by its title alone.
 */
const star = createProject('Звезда');
const sun = { ...star, title: 'Солнце' };
const moon = { ...star, title: 'Луна', updatedAt: '2031-01-01T00:00:00.000Z' };
let scope: string;

beforeEach(() => {
  scope = accountScope('http://localhost:4600', crypto.randomUUID());
});
// This undoes spies but not stubbed globals, so tests that stub those call unstubAllGlobals
// themselves.
afterEach(() => vi.restoreAllMocks());

/**
 * Writes a record directly, whatever was stored before, so a test can begin from a state that
 * would take several events to reach. The given fields come last and may replace the project too.
 */
function keepStar(state: Partial<LocalProjectRecord>): Promise<void> {
  return updateLocalProject(scope, star.id, () => ({
    key: projectKey(scope, star.id),
    scope,
    project: star,
    dirty: false,
    ...state,
  }));
}

test('an account finds its projects by its server and its id', () => {
  // The origin is encoded, so its own colons can't be taken for those between the parts: ":81"
  // becomes "%3A81".
  expect(accountScope('https://a.example:81', 'u1')).toBe('account:https%3A%2F%2Fa.example%3A81:u1');
  expect(accountScope('https://a.example:81')).toBe('guest');
});

test('projects are listed newest first, each scope for itself', async () => {
  const comet = { ...createProject('Комета'), updatedAt: '2030-01-01T00:00:00.000Z' };
  // Moon needs another id here, or it would replace star.
  for (const project of [star, comet, { ...moon, id: 'moon' }]) await saveLocalProject(project, scope);
  // This scope begins with the whole of the other one. Its keys do so too, and a search for keys
  // that start with the scope and a colon must not mix them up.
  await saveLocalProject(sun, `${scope}:2`);
  await saveLocalProject(sun);
  expect((await listLocalProjectDocuments(scope)).map(({ title }) => title)).toEqual(['Луна', 'Комета', 'Звезда']);
  expect(await listLocalProjectDocuments()).toEqual([sun]);
});

/**
 * Save is an edit on this device, receive brings a copy from the server, and confirm is the
 * server's answer to an upload. The project given to confirm is the one that was uploaded, which
 * may differ from the one stored by then.
 */
const save = (project = star) => saveLocalProject(project, scope);
const receive = (version: number, project = moon) => storeRemoteProject({ id: star.id, project, version }, scope);
const confirm = (version: number, project = star) => acknowledgeLocalProject(project, scope, version);
const clean = (baseVersion: number) => ({ dirty: false, baseVersion });
const dirty = (baseVersion: number) => ({ dirty: true, baseVersion });

// A row holds its name, the record before, the event and the fields expected after. In "edited
// during its upload" star is stored as dirty on version 3, and the server confirms sun as version
// 4: the base moves to 4, but star stays dirty because the server has yet to get it. A late answer
// for version 4 changes nothing in a record that is already at 5.
test.each<[string, Partial<LocalProjectRecord>, () => Promise<void>, Partial<LocalProjectRecord>]>([
  ['saved as it was', clean(3), () => save(), clean(3)],
  ['renamed', clean(3), () => save(sun), { ...dirty(3), project: sun }],
  ['changed in a conflict', { ...dirty(3), conflict: true }, () => save(moon), { ...dirty(3), conflict: true }],
  ['replaced by a newer server copy', clean(7), () => receive(8), { ...clean(8), project: moon }],
  ['ahead of an old server list', clean(7), () => receive(5), { ...clean(7), project: star }],
  ['changed here and there', dirty(7), () => receive(8), { ...dirty(7), conflict: true, project: star }],
  ['changed only here', dirty(7), () => receive(7), { ...dirty(7), conflict: false, project: star }],
  ['uploaded, but never heard of it', dirty(7), () => receive(8, star), { ...clean(8), conflict: false }],
  [
    'uploaded without an answer and then edited',
    dirty(7),
    () => save(sun).then(() => receive(8, star)),
    { ...dirty(8), conflict: false, project: sun },
  ],
  ['never uploaded and yet on the server', { dirty: true }, () => receive(1), { dirty: true, conflict: true }],
  ['uploaded', { ...dirty(3), conflict: true }, () => confirm(4), { ...clean(4), conflict: false }],
  ['edited during its upload', dirty(3), () => confirm(4, sun), dirty(4)],
  ['already past a late answer', clean(5), () => confirm(4, sun), clean(5)],
])('a project that is %s', async (_, before, event, after) => {
  await keepStar(before);
  await event();
  // Compares just the fields that a row names, so the project is checked only in rows that give
  // one.
  expect(await readLocalProject(star.id, scope)).toMatchObject(after);
});

test('a record from before changes were counted holds changes', async () => {
  // Taking dirty out leaves a record without that field, as old ones are.
  const { dirty, ...old } = { key: projectKey(scope, star.id), scope, project: star, dirty: true };
  await (await openProjectDatabase()).put('projects', old as LocalProjectRecord);
  expect(await listLocalProjects(scope)).toEqual([{ ...old, dirty }]);
  // With no base version and changes assumed, the server's copy can't replace star, so both sides
  // are in conflict.
  await receive(8);
  expect(await readLocalProject(star.id, scope)).toMatchObject({ project: star, dirty: true, conflict: true });
});

test('changes made at once by several windows all count', async () => {
  await keepStar(clean(0));
  const raise = (stored?: LocalProjectRecord) => stored && { ...stored, baseVersion: (stored.baseVersion ?? 0) + 1 };
  // Each update has to read and write as one step. If two read the same number, one increase would
  // be lost and the count would end below 9. The save among them must keep the count and add its
  // own project.
  await Promise.all([...Array.from({ length: 9 }, () => updateLocalProject(scope, star.id, raise)), save(sun)]);
  expect(await readLocalProject(star.id, scope)).toMatchObject({ ...dirty(9), project: sun });
});

/** An edit by a device whose clock is late. */
const comet = { ...star, title: 'Комета', updatedAt: '2020-01-01T00:00:00.000Z' };

test('where databases don’t listen to a page that ends, the next page still finds its last edit, also of a project with large pictures', async () => {
  vi.stubGlobal('navigator', { vendor: 'Apple Computer, Inc.' });
  // The picture's source alone has over 20,000 characters, twice the number given to this storage,
  // so the edit has to be kept without a full copy of it.
  const texts = createSmallStorage(10_000);
  vi.stubGlobal('localStorage', texts);
  const image = { source: `data:image/png;base64,${'A'.repeat(20_000)}`, width: 1, height: 1 };
  const layers = [createLayer('rectangle', moon, { image })];
  const saved = { ...moon, layers };
  const edited = { ...comet, layers };
  await save(saved);
  // Not awaited on purpose: a page that ends can't wait, so the entry has to be in the storage as
  // soon as the call returns, which the next line checks.
  keepUnsavedProject(edited, scope, [saved]);
  expect(Object.keys(texts)).toHaveLength(1);
  vi.resetModules();
  const nextPage = await import('./localProjects');
  // The edit wins although its date is 2020 and the saved state's is 2031: what counts is that it
  // was made from that state.
  expect(await nextPage.listLocalProjectDocuments(scope)).toEqual([edited]);
  expect(Object.keys(texts).filter((key) => key.includes('left'))).toEqual([]);
  vi.unstubAllGlobals();
});

test('a large picture that another window has deleted meanwhile comes along with the last edit', async () => {
  const texts = createSmallStorage(10_000);
  vi.stubGlobal('localStorage', texts);
  const image = { source: `data:image/png;base64,${'A'.repeat(20_000)}`, width: 1, height: 1 };
  const layers = [createLayer('rectangle', moon, { image })];
  const saved = { ...moon, layers };
  await save(saved);
  await keepUnsavedProject({ ...comet, layers }, scope, [saved]);
  // Sun has no layers, so the stored project no longer holds the picture that the edit needs.
  await save(sun);
  vi.resetModules();
  const nextPage = await import('./localProjects');
  const found = await nextPage.listLocalProjectDocuments(scope);
  // Sun isn't a state that the edit was made from, so neither may replace the other and the edit
  // becomes a copy.
  expect(found.map(({ title }) => title).sort()).toEqual(['Комета · копия', 'Солнце']);
  expect(found.flatMap((project) => project.layers.map((layer) => layer.image))).toEqual([image]);
  expect(Object.keys(texts).filter((key) => key.includes('left'))).toEqual([]);
  vi.unstubAllGlobals();
});

// Each case gives the events before the page ended and the names of the layers that must be found
// afterwards, in sorted order. No names means that the project must be gone.
test.each(leftWorkCases)(
  'the last edits of a page, by a clock that was set back, meet %s',
  async (_, before, edits) => {
    const named = (name: string) => createLayer('rectangle', star, { id: name, name });
    // The minute orders the states: 10 is an old one, 30 the one that the page opened, 31 its own
    // save and 35 an edit elsewhere.
    const stateAt = (minute: number, ...names: string[]) => ({
      ...star,
      updatedAt: `2030-01-01T00:${minute}:00.000Z`,
      layers: names.map(named),
    });
    const open = stateAt(30, 'first');
    for (const project of [stateAt(10), open]) await save(project);
    // The states that the page's last edit builds on; a save by the page itself adds one.
    const bases = [open];
    for (const event of before) {
      if (event === 'save') {
        bases.push({ ...open, updatedAt: stateAt(31).updatedAt, layers: [...open.layers, named('own')] });
        await save(bases[1]);
      } else if (event === 'edit elsewhere') {
        // The other window goes on from the page's latest state, so its project has all of those
        // layers and one more.
        const { layers } = bases[bases.length - 1];
        await save({ ...stateAt(35), layers: [...layers, named('other')] });
      } else if (event === 'backup') await save(stateAt(10));
      else await deleteLocalProject(star.id, scope);
    }
    // The last edit moves "own" to 50 and is dated 2020, before all the saved states, so dates
    // can't decide which is newer.
    await keepUnsavedProject({ ...comet, layers: [...open.layers, { ...named('own'), x: 50 }] }, scope, bases);
    const openPage = () => {
      vi.resetModules();
      return import('./localProjects');
    };
    // Two pages find the same left edit at once. Resetting before each import gives each its own
    // modules, and neither may lose the edit or add it a second time.
    const pages = [await openPage(), await openPage()];
    for (const projects of await Promise.all(pages.map((page) => page.listLocalProjectDocuments(scope)))) {
      expect(projects.map(({ title }) => title)).toEqual(edits.length ? ['Комета'] : []);
      const layers = projects.flatMap((project) => project.layers);
      expect(layers.map(({ name }) => name).sort()).toEqual(edits);
      // Position 50 proves that the layer comes from the last edit, not from the save before it.
      if (layers.length) expect(layers.find(({ name }) => name === 'own')?.x).toBe(50);
    }
  },
);

test.each([
  ['takes the place of the state that it was made from', star, ['Комета']],
  ['stands as a copy beside what another window has made of that', moon, ['Комета · копия', 'Луна']],
])('what a page of an earlier studio has left %s', async (_, saved, titles) => {
  vi.stubGlobal('localStorage', createSmallStorage(10_000));
  await save(saved);
  // Names star as the state it came from: with star stored it takes that place, and with moon
  // stored it becomes a copy.
  const left = { key: 'left', scope, project: comet, dirty: true, earlierStates: [stateName(star)] };
  localStorage.setItem('frestovane-unsaved:left', JSON.stringify(left));
  vi.resetModules();
  const nextPage = await import('./localProjects');
  const found = await nextPage.listLocalProjectDocuments(scope);
  expect(found.map(({ title }) => title).sort()).toEqual(titles);
  expect(Object.keys(localStorage)).toEqual([]);
  vi.unstubAllGlobals();
});

test('a browser is asked to keep the work of guests, who have no other copy, once there is some', async () => {
  const persist = vi.fn(async () => true);
  vi.stubGlobal('navigator', { storage: { persist } });
  vi.resetModules();
  const { saveEditedProject } = await import('./localProjects');
  // The guest scope is the same for all tests, so a new id keeps this project apart from theirs.
  const drawn = { ...star, id: crypto.randomUUID() };
  const edits = [drawn, drawn, { ...drawn, title: 'Солнце' }, { ...drawn, title: 'Луна' }];
  const asked: number[] = [];
  for (const own of [scope, 'guest'])
    for (const [k, project] of edits.entries()) {
      // The last argument names the state that the edit began from; the first save has none.
      await saveEditedProject(project, own, k ? stateName(edits[k - 1]) : undefined);
      asked.push(persist.mock.calls.length);
    }
  // The numbers are running totals. The account's four saves ask nothing, nor do the guest's first
  // save and its unchanged repeat. The guest's first real change asks once, and the next one
  // doesn't ask again.
  expect(asked).toEqual([0, 0, 0, 0, 0, 0, 1, 1]);
  vi.unstubAllGlobals();
});

test('a project is deleted only as the user saw it', async () => {
  await save();
  const seen = await readLocalProject(star.id, scope);
  await save(sun);
  // The record seen before holds star, but sun is stored by now, so nothing may be deleted.
  await expect(deleteLocalProject(star.id, scope, seen)).rejects.toThrow('Проект изменился. Откройте его ещё раз.');
  expect(await listLocalProjectDocuments(scope)).toEqual([sun]);
  await deleteLocalProject(star.id, scope, await readLocalProject(star.id, scope));
  // Once the project is gone, even an outdated record is no reason to fail.
  await deleteLocalProject(star.id, scope, seen);
  // A late answer to an upload must not bring the deleted project back.
  await confirm(1);
  expect(await listLocalProjects(scope)).toEqual([]);
});

test('a save that the browser breaks off fails with words that are shown, and keeps what was', async () => {
  await save();
  // Breaks just the first put. It has to be a plain function, since it needs the store as its
  // "this" to make a real request and then abort the transaction around it.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (this: IDBObjectStore) {
    const request = this.add({ key: '' });
    this.transaction.abort();
    return request;
  });
  // The name shows that the caller gets an ordinary error with words for the user, not the
  // browser's own abort error.
  await expect(save(sun)).rejects.toMatchObject({ name: 'Error', message: 'Сохранение на устройстве прервано.' });
  expect(await listLocalProjectDocuments(scope)).toEqual([star]);
});

test('a newer studio in another window gets the database, and older windows say so until they can save again', async () => {
  await save();
  const newer = await new Promise<IDBDatabase>((resolve) => {
    // Version 2 can open only after the connections to version 1 have closed, so this also needs
    // the store to give way.
    const request = indexedDB.open('frestovane-projects', 2);
    request.onsuccess = () => resolve(request.result);
  });
  await expect(save(sun)).rejects.toThrow('В другом окне открыта новая версия студии.');
  // An open connection would hold up the deletion. That isn't awaited, because IndexedDB handles
  // requests for one database in order and the save's opening comes after it.
  newer.close();
  indexedDB.deleteDatabase('frestovane-projects');
  await save(sun);
  expect(await listLocalProjectDocuments(scope)).toEqual([sun]);
});

// A row gives what the next account already has, what the lost one left, whether the move succeeds
// and which project the next account ends with.
test.each<[string, Partial<LocalProjectRecord> | undefined, Partial<LocalProjectRecord>, boolean, AnimationProject]>([
  ['takes its place', undefined, clean(7), true, star],
  ['gives way to what comes from it', { project: sun, dirty: true, earlierStates: [stateName(star)] }, {}, true, sun],
  ['replaces what it comes from', { project: sun, dirty: true }, { earlierStates: [stateName(sun)] }, true, star],
  ['is compared with what lies in the cloud as well', { project: sun, ...clean(1) }, dirty(7), true, star],
  ['stays apart from edits that it lacks', { project: sun, dirty: true }, dirty(7), false, sun],
])('a project of a lost account %s in the next one', async (_, known, left, isKept, project) => {
  // The next scope begins with the old one, so the count at the end also shows that the two are
  // listed apart.
  const next = `${scope}:next`;
  await keepStar(left);
  const key = projectKey(next, star.id);
  if (known)
    await updateLocalProject(next, star.id, () => ({ key, scope: next, project: sun, dirty: false, ...known }));
  expect(await inheritProject(star.id, scope, next)).toBe(isKept);
  // When the left project wins, its record's other fields must come along, such as version 7 and
  // its dirty mark.
  expect(await listLocalProjects(next)).toMatchObject([{ project, ...(project === star && left) }]);
  // The old record goes also when the next account's project already contains it, as sun does with
  // star among its earlier states. It stays only if the two had to be kept apart.
  expect(await listLocalProjects(scope)).toHaveLength(isKept ? 0 : 1);
});
