/*
 * Runs the design store and its neighbours against an in-memory IndexedDB, which this import has
 * to install before the store opens a database. Most tests write a record in a chosen state, let
 * one event happen (a save, an upload's confirmation, a look at the server's list, a move to
 * another scope) and read the result back through the public functions. The server is played by
 * small callbacks, so its answers are fixed and can even change the store while they are awaited.
 * The database lasts for the whole run, and a new scope for each test keeps their records apart.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import { validateDesignDocument } from './checkDesign';
import { type DesignDocument, type DesignState, designSummaryOf } from './DesignDocument';
import { openDesignDatabase, updateDesignRecord } from './designDatabase';
import { getDesignPicture, keepDesignPicture, saveWithPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';
import {
  acknowledgeDesign,
  getDesign,
  getOriginalDesign,
  listDesigns,
  mergeRemoteDesign,
  removeDesign,
  saveDesign,
  saveEditedDesign,
  saveImportedDesign,
} from './designStore';
import { giveUpDesign } from './giveUpDesign';
import { inheritDesign } from './inheritDesign';
import { letOthersGiveWay } from './letOthersGiveWay';
import { mergeDesignLibrary } from './mergeDesignLibrary';
import { moveDesign } from './moveDesign';
import { keepUnsavedDesign } from './unsavedDesigns';

/**
 * The prefix alone makes 8 bytes, so `fileOf('abc')` has 11 and falls just short of the 12 that
 * the checks further down accept, while `fileOf('first')` has 13 and passes.
 */
const fileOf = (text: string) => new TextEncoder().encode(`fig-kiwi${text}`);
const logo: DesignDocument = {
  id: 'logo_1',
  title: 'Логотип',
  createdAt: '2026-01-01T10:00:00.000Z',
  updatedAt: '2026-01-02T10:00:00Z',
  bytes: fileOf('first'),
};
/**
 * Shares its id with `logo` and `repainted`: the three are states of one design, a day apart. The
 * rules tell states from each other by `updatedAt`, and the differing bytes show which file has
 * really been kept.
 */
const redrawn = { ...logo, updatedAt: '2026-01-03T10:00:00Z', bytes: fileOf('other') };
const repainted = { ...logo, updatedAt: '2026-01-04T10:00:00Z', bytes: fileOf('third') };
let scope: string;

beforeEach(() => {
  scope = crypto.randomUUID();
});

/**
 * Writes the record outright, past the rules that `saveDesign` applies. The callback ignores what
 * is stored, so a second call for the same id replaces the state instead of building on it.
 * Whatever `state` names wins over the defaults.
 */
const keep = (state: Partial<DesignState>, document = logo) =>
  updateDesignRecord(document.id, scope, () => ({ document, scope, dirty: false, ...state }));
/**
 * Spread into the state before as well as into the expected one. `baseVersion` is the server's
 * version that the local state builds on, and `dirty` says that there is something which the
 * server hasn't confirmed.
 */
const clean = (baseVersion: number) => ({ dirty: false, baseVersion });
const dirty = (baseVersion: number) => ({ dirty: true, baseVersion });

// Each row gives the state before, the event and the fields expected after it. An edit of clean 3
// becomes dirty but stays at base 3, with the date of `logo` added to `earlierStates`. That
// history decides later: when version 4 arrives with the date of `redrawn`, a dirty design that
// lists this date merely moves to base 4, while one that doesn't list it is in conflict. In both
// cases the local document stays.
test.each<[string, Partial<DesignState>, () => Promise<void>, object]>([
  ['saved as it was', clean(3), () => saveDesign(logo, scope), clean(3)],
  [
    'edited',
    clean(3),
    () => saveDesign(redrawn, scope),
    { ...dirty(3), document: redrawn, earlierStates: [logo.updatedAt] },
  ],
  [
    'opened in a newer version',
    clean(3),
    () => mergeRemoteDesign(redrawn, scope, 5),
    { ...clean(5), document: redrawn, earlierStates: [logo.updatedAt] },
  ],
  ['ahead of a late download', clean(7), () => mergeRemoteDesign(redrawn, scope, 5), { ...clean(7), document: logo }],
  [
    'edited here and there',
    dirty(3),
    () => mergeRemoteDesign(redrawn, scope, 4),
    { ...dirty(3), conflict: true, document: logo },
  ],
  [
    'edited after an upload of which it never heard',
    { ...dirty(3), earlierStates: [redrawn.updatedAt] },
    () => mergeRemoteDesign(redrawn, scope, 4),
    { ...dirty(4), conflict: false, document: logo },
  ],
  ['uploaded, but never heard of it', dirty(3), () => mergeRemoteDesign(logo, scope, 4), clean(4)],
  [
    'uploaded',
    { ...dirty(3), conflict: true },
    () => acknowledgeDesign(logo, scope, 4),
    { ...clean(4), conflict: false },
  ],
  ['edited during its upload', dirty(3), () => acknowledgeDesign(redrawn, scope, 4), dirty(4)],
  ['already past a late answer', clean(5), () => acknowledgeDesign(redrawn, scope, 4), clean(5)],
])('a design that is %s', async (_, before, event, after) => {
  await keep(before);
  await event();
  // Compares only the fields that a row names, so a row without `conflict` or `document` says
  // nothing about them.
  expect(await getDesign(logo.id, scope)).toMatchObject(after);
});

/**
 * The server's list carries no file, so a merge has to decide by dates and version numbers alone.
 * The document itself comes in separately, through `mergeRemoteDesign`.
 */
const listed = (document: DesignDocument, version: number): RemoteDesignInfo => ({
  ...designSummaryOf(document),
  version,
});

// Each row gives the local state, the server's list and the local list after the merge. Take the
// backup that came back: the device is at clean 3 and the server lists 2. If the date listed is
// among `earlierStates`, the local design continues that state and becomes dirty at base 2, ready
// to go up. If it isn't, someone else changed the design there, and the result is a conflict at
// base 3.
test.each<[string, Partial<DesignState>, RemoteDesignInfo[], object[]]>([
  ['deleted there and untouched here', clean(3), [], []],
  ['deleted there and edited here', dirty(3), [], [{ ...dirty(3), conflict: true }]],
  ['deleted there with its imported file here', { ...clean(3), hasOriginal: true }, [], [{ conflict: true }]],
  ['never sent', { dirty: true, conflict: false }, [], [{ dirty: true, conflict: false }]],
  ['newer there', { ...clean(3), conflict: false }, [listed(redrawn, 4)], [{ ...clean(3), conflict: false }]],
  ['newer there and edited here', dirty(3), [listed(redrawn, 4)], [{ ...dirty(3), conflict: true }]],
  ['there already, though its confirmation got lost', dirty(3), [listed(logo, 4)], [{ ...clean(4), conflict: false }]],
  [
    'there in an earlier state, whose confirmation got lost',
    { ...dirty(3), conflict: true, earlierStates: [redrawn.updatedAt] },
    [listed(redrawn, 4)],
    [{ ...dirty(4), conflict: false }],
  ],
  [
    'older there, since a backup came back',
    { ...clean(3), earlierStates: [redrawn.updatedAt] },
    [listed(redrawn, 2)],
    [{ ...dirty(2), conflict: false }],
  ],
  ['changed there since a backup came back', clean(3), [listed(redrawn, 2)], [{ ...dirty(3), conflict: true }]],
  ['another one there since then, of the same number', clean(3), [listed(redrawn, 3)], [{ conflict: true }]],
  [
    'there again as it was before others changed it',
    { ...dirty(3), conflict: true, earlierStates: [redrawn.updatedAt] },
    [listed(redrawn, 3)],
    [{ ...dirty(3), conflict: false }],
  ],
  [
    'another one there and edited here',
    { ...dirty(3), earlierStates: [repainted.updatedAt] },
    [listed(redrawn, 3)],
    [{ conflict: true }],
  ],
])('after a look at the server a design that is %s', async (_, before, designs, after) => {
  await keep(before);
  const merged = await mergeDesignLibrary(
    scope,
    async () => ({ designs }),
    () => true,
  );
  // The server's list has to come back as the very same array, and the local list returned has to
  // equal what a fresh reading of the store gives.
  expect(merged?.designs).toBe(designs);
  expect(merged?.local).toMatchObject(after);
  expect(await listDesigns(scope)).toEqual(merged?.local);
});

test('a design that the server has lost with an older backup goes up again, while a deleted one goes, unless it is there by now', async () => {
  await keep(clean(3));
  await keep(clean(2), { ...redrawn, id: 'deleted' });
  await keep(clean(1), { ...repainted, id: 'brought_back' });
  // The answer sorts the three designs that the empty list lacks. `logo_1` is unknown to the
  // server, so it loses its base version and becomes dirty. `brought_back` is present after all
  // and stays clean. `deleted` is in neither group, so its absence is a real deletion and the
  // local copy goes.
  const findUnknown = vi.fn(async () => ({ unknown: [logo.id], earlier: [], present: ['brought_back'] }));
  const merged = await mergeDesignLibrary(
    scope,
    async () => ({ designs: [] }),
    () => true,
    findUnknown,
  );
  expect(findUnknown).toHaveBeenCalledWith({
    [logo.id]: { version: 3, updatedAt: logo.updatedAt },
    deleted: { version: 2, updatedAt: redrawn.updatedAt },
    brought_back: { version: 1, updatedAt: repainted.updatedAt },
  });
  expect(merged?.local).toMatchObject([
    { id: 'brought_back', ...clean(1) },
    { id: logo.id, dirty: true, baseVersion: undefined, conflict: false },
  ]);
  expect((await getDesign(logo.id, scope))?.document).toEqual(logo);
});

test('a design that had parted from the server gives way once the server has had it as it is here', async () => {
  // Puts the record back to `state` on each call, so the cases don't build on each other. The
  // question that was asked comes first in the result and the local list after it, which lets one
  // expectation cover both.
  const merge = async (state: Partial<DesignState>, earlier: string[], meanwhile = async () => {}) => {
    await keep(state);
    const known: unknown[] = [];
    const merged = await mergeDesignLibrary(
      scope,
      async () => ({ designs: [listed(redrawn, 5)] }),
      () => true,
      async (designs) => {
        known.push(designs);
        // Runs after the question has been asked and before its answer arrives, the gap in which a
        // user can go on drawing.
        await meanwhile();
        return { unknown: [], earlier, present: [logo.id] };
      },
    );
    return [...known, ...(merged?.local ?? [])];
  };
  const parted = { ...dirty(3), conflict: true };
  const asked = { [logo.id]: { version: 3, updatedAt: logo.updatedAt } };
  expect(await merge(parted, [])).toMatchObject([asked, parted]);
  expect(await merge(parted, [logo.id])).toMatchObject([asked, { ...clean(3), conflict: false }]);
  // Without a base version the design goes to 0. Valid server versions start at 1, so whatever the
  // server lists counts as newer and can replace it.
  expect(await merge({ ...parted, baseVersion: undefined }, [logo.id])).toMatchObject([{}, clean(0)]);
  // Its answer tells nothing of what was drawn since.
  const drawOn = () => saveDesign(repainted, scope);
  // The question was about the state of 2 January, and by the time of the answer the device holds
  // that of 4 January. Giving way now would lose the new drawing, so the conflict has to stay.
  expect(await merge(parted, [logo.id], drawOn)).toMatchObject([asked, { ...parted, updatedAt: repainted.updatedAt }]);
});

test('a later version that came from another one, after a backup came back, replaces no design', async () => {
  await keep(clean(3));
  const merge = (version: number, unknown: string[], earlier: string[]) =>
    mergeDesignLibrary(
      scope,
      async () => ({ designs: [listed(redrawn, version)] }),
      () => true,
      async () => ({ unknown, earlier, present: [logo.id] }),
    );
  // These three merges share one record, so their order matters. Here the server lists 5 over a
  // local 3 but doesn't confirm that it ever had the local state, and the design stays as it is.
  expect((await merge(5, [], []))?.local).toMatchObject([clean(3)]);
  // Another device brought it back with fewer steps.
  expect((await merge(3, [], [logo.id]))?.local).toMatchObject([clean(2)]);
  // Starts from the base 2 that the merge before has left. The server now doesn't know the local
  // state at all, so the design becomes dirty and in conflict instead of being replaced by version
  // 5.
  expect((await merge(5, [logo.id], []))?.local).toMatchObject([{ ...dirty(2), conflict: true }]);
});

test.each([
  ['a newer version', [listed(redrawn, 4)], redrawn],
  ['none any more', [], undefined],
])(
  'a conflict that lives on in a copy gives way when the server has %s, and its imported file goes along',
  async (_, designs, after) => {
    await saveImportedDesign(logo, scope);
    // `keep` replaces the whole record, so `hasOriginal` has to be named again, or the design
    // would no longer count as having its imported file.
    await keep({ ...dirty(3), conflict: true, hasOriginal: true });
    await saveDesign({ ...logo, id: 'copy' }, scope);
    // Passes the date of 3 January while the store holds that of 2 January, as if the copy had
    // been made from another state. `giveUpDesign` then changes nothing.
    await giveUpDesign({ ...logo, updatedAt: redrawn.updatedAt }, scope, 'copy');
    expect(await getDesign(logo.id, scope), 'after an edit since then').toMatchObject({ conflict: true });
    // Now the dates agree. The record becomes clean at base 0 and loses `hasOriginal`. Both are
    // needed for the second row: a dirty design, or one with its imported file, would turn into a
    // conflict when the server's list is empty, and wouldn't go.
    await giveUpDesign(logo, scope, 'copy');
    expect((await getOriginalDesign('copy', scope))?.title).toBe(logo.title);
    await mergeDesignLibrary(
      scope,
      async () => ({ designs }),
      () => true,
    );
    // The merge of the lists fetches no document, so the server's version 4 is brought in here. It
    // is above base 0 and takes the place of the local one.
    if (after) await mergeRemoteDesign(after, scope, 4);
    const left = await getDesign(logo.id, scope);
    expect(left?.document).toEqual(after);
    if (left) expect(left).toMatchObject(clean(4));
  },
);

test('a design that was edited while the server made its list stays as it is now', async () => {
  await keep(clean(3));
  const fetchList = async () => {
    // Stands for a download that finishes while the list is under way. By the empty list alone the
    // clean design would be deleted, but the list is older than version 4, so the merge has to
    // notice that the record changed.
    await keep(clean(4), redrawn);
    return { designs: [] };
  };
  expect((await mergeDesignLibrary(scope, fetchList, () => true))?.local).toMatchObject([clean(4)]);
});

test('designs are listed newest first, each scope for itself, and keep the file that they first came from', async () => {
  await saveImportedDesign(logo, scope);
  // A second import under the same id replaces the document but not the original, which stays the
  // file of the first import.
  await saveImportedDesign(repainted, scope);
  await saveDesign({ ...redrawn, id: 'b' }, scope);
  await saveDesign({ ...redrawn, id: 'a' }, scope);
  await saveDesign({ ...redrawn, id: 'c' }, `${scope}:2`);
  const rows = await listDesigns(scope);
  // `repainted` is the newest. `a` and `b` have the same date and come in the order of their ids,
  // although `b` was saved first. `c` lies in another scope and is missing here.
  expect(rows.map(({ id, hasOriginal }) => [id, hasOriginal])).toEqual([
    ['logo_1', true],
    ['a', undefined],
    ['b', undefined],
  ]);
  expect(await getOriginalDesign(logo.id, scope)).toEqual(logo);
  expect((await getDesign(logo.id, scope))?.document).toEqual(repainted);
});

test('a design is deleted only as the user saw it, and then with all that belongs to it', async () => {
  await saveImportedDesign(logo, scope);
  const [seen] = await listDesigns(scope);
  await saveDesign(redrawn, scope);
  const hasChanged = 'Проект изменился. Откройте его ещё раз.';
  await expect(removeDesign(logo.id, scope, seen)).rejects.toThrow(hasChanged);
  // Null means that the user saw no such design, so finding one counts as a change. Leaving the
  // argument out, as a later test does, skips the comparison.
  await expect(removeDesign(logo.id, scope, null)).rejects.toThrow(hasChanged);
  await removeDesign(logo.id, scope, (await listDesigns(scope))[0]);
  expect([await getDesign(logo.id, scope), await getOriginalDesign(logo.id, scope)]).toEqual([undefined, undefined]);
});

test('what is left of a damaged design is never replaced', async () => {
  await saveDesign(logo, scope);
  const key = designRecordKey(scope, logo.id);
  const left = { key, bytes: fileOf('') };
  // Leaves a document row without the fields that a whole one has. Reading and saving both have to
  // fail, and the row has to stay byte for byte, since it may be all that is left of the user's
  // work.
  await (await openDesignDatabase()).put('documents', left);
  const isDamaged = 'Локальная копия дизайна повреждена. Исходные данные сохранены.';
  await expect(getDesign(logo.id, scope)).rejects.toThrow(isDamaged);
  await expect(saveDesign(redrawn, scope)).rejects.toThrow(isDamaged);
  expect(await (await openDesignDatabase()).get('documents', key)).toEqual(left);
});

test('a damaged design of which the cloud has all comes from there, and keeps the file that it was imported from', async () => {
  await saveImportedDesign(logo, scope);
  // The confirmation makes the record clean at version 3. That is why the missing file reads as
  // undefined below and not as an error: the cloud has all of it, and `mergeRemoteDesign` may fill
  // the gap even with the same version number.
  await acknowledgeDesign(logo, scope, 3);
  await (await openDesignDatabase()).delete('documents', designRecordKey(scope, logo.id));
  expect(await getDesign(logo.id, scope)).toBeUndefined();
  await mergeRemoteDesign(logo, scope, 3);
  expect(await getDesign(logo.id, scope)).toMatchObject({ document: logo, ...clean(3), hasOriginal: true });
});

// `known` is what the next account already holds under that id, and `left` is the state of `logo`
// in the lost one. Whichever lists the other's date among its `earlierStates` continues it and
// wins. If neither does, a clean `known` gives way because the cloud has it, while a dirty one
// stays, and `logo` stays behind with the answer false.
test.each<[string, DesignDocument | undefined, Partial<DesignState>, Partial<DesignState>, boolean, DesignDocument]>([
  ['takes its place', undefined, {}, clean(7), true, logo],
  ['gives way to what comes from it', redrawn, { dirty: true, earlierStates: [logo.updatedAt] }, {}, true, redrawn],
  ['replaces what it comes from', redrawn, dirty(1), { earlierStates: [redrawn.updatedAt] }, true, logo],
  ['is compared with what lies in the cloud as well', redrawn, clean(1), dirty(7), true, logo],
  ['stays apart from edits that it lacks', redrawn, dirty(1), dirty(7), false, redrawn],
])('a design of a lost account %s in the next one', async (_, known, knownState, left, isKept, document) => {
  const next = `${scope} next`;
  await keep(left);
  if (known)
    await updateDesignRecord(known.id, next, () => ({ document: known, scope: next, dirty: false, ...knownState }));
  expect(await inheritDesign(logo.id, scope, next)).toBe(isKept);
  // The state goes over unchanged only where `logo` itself was moved. Where `redrawn` stays, the
  // condition is false, and spreading false adds nothing.
  expect(await getDesign(logo.id, next)).toMatchObject({ document, ...(document === logo && left) });
  expect(await listDesigns(scope)).toHaveLength(isKept ? 0 : 1);
});

test.each([
  ['a lost account', inheritDesign],
  ['a guest', moveDesign],
])('a design of %s whose file is gone stays where it is, with that reason', async (_, move) => {
  await saveDesign(logo, scope);
  const { get } = IDBObjectStore.prototype;
  // Only the reading of files fails. The summaries have to stay readable, as the move needs them.
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(function (this: IDBObjectStore, key) {
    if (this.name !== 'documents') return get.call(this, key);
    // The requests of this database are made here.
    const requests = this.transaction as unknown as { _execRequestAsync(request: object): IDBRequest };
    const operation = () => {
      throw new DOMException('Data lost due to missing file.', 'NotReadableError');
    };
    // The error is thrown inside a queued request, so it arrives through the request as a failed
    // read does in IndexedDB. Throwing from `get` itself would take another path through the code.
    return requests._execRequestAsync({ operation, source: this });
  });
  // Restores `get` even if an expectation fails; otherwise the tests that follow couldn't read a
  // document.
  onTestFinished(() => void vi.restoreAllMocks());
  await expect(move(logo.id, scope, `${scope} next`)).rejects.toThrow('Локальная копия дизайна повреждена.');
  expect(await listDesigns(scope)).toHaveLength(1);
});

// A row without a third entry has to be accepted. The limits come in pairs where both sides
// matter: 4 + 8 = 12 bytes pass and 8 + 3 = 11 don't, 140 characters pass and 141 don't.
// 16,777,217 is 16 × 1024 × 1024 + 1, a single byte too many.
test.each<[string, Partial<DesignDocument>, string?]>([
  ['an archive of 12 bytes', { bytes: new TextEncoder().encode('PK\x03\x04........') }],
  ['a file of 11 bytes', { bytes: fileOf('abc') }, 'Выберите файл дизайна .fig.'],
  ['a title of 140 characters', { title: 'я'.repeat(140) }],
  ['a title of 141', { title: 'я'.repeat(141) }, 'Название дизайна должно содержать от 1 до 140 символов.'],
  ['a title of spaces', { title: '  ' }, 'Название дизайна должно содержать от 1 до 140 символов.'],
  ['a title with a tab', { title: 'a\tb' }, 'Название дизайна должно содержать от 1 до 140 символов.'],
  ['a date that isn’t one', { updatedAt: '2026-13-01T10:00:00Z' }, 'Некорректная дата дизайна.'],
  ['an id with a slash', { id: 'a/b' }, 'Некорректный идентификатор дизайна.'],
  ['a file above 16 MiB', { bytes: new Uint8Array(16_777_217) }, 'Файл дизайна больше 16 МиБ.'],
])('a design with %s is checked', (_, change, fault) => {
  const check = () => validateDesignDocument({ ...logo, ...change });
  if (fault) expect(check).toThrow(fault);
  else expect(check).not.toThrow();
});

test('an edit is saved only over the state that it was made from', async () => {
  await saveDesign(logo, scope);
  expect(await saveEditedDesign(redrawn, scope, logo)).toBe(true);
  // The store holds `redrawn` by now, so an edit made from `logo` would overwrite work that it
  // never saw.
  expect(await saveEditedDesign(repainted, scope, logo)).toBe(false);
  expect((await getDesign(logo.id, scope))?.document).toEqual(redrawn);
  await removeDesign(logo.id, scope);
  // With no record left there is no state to build on, and the answer is false. Saving here would
  // bring a deleted design back.
  expect(await saveEditedDesign(repainted, scope, redrawn)).toBe(false);
  expect(await listDesigns(scope)).toEqual([]);
});

// The first list is what the store holds when the pages open, the second what each of them has to
// find, newest first. The edit left behind is always `repainted`, made from `logo`. Where the
// store holds `redrawn` instead, neither may be lost, so the edit gets a title of its own and
// stands beside it.
test.each<[string, DesignDocument[], DesignDocument[]]>([
  ['takes the place of the state that it was made from', [logo], [repainted]],
  ['gives way to the same edit when that got saved after all', [logo, repainted], [repainted]],
  [
    'stands as a copy beside what another window has saved',
    [logo, redrawn],
    [{ ...repainted, title: 'Логотип · Копия' }, redrawn],
  ],
  ['doesn’t bring back what was deleted', [], []],
])('what a page had no time to save %s', async (_, saved, expected) => {
  for (const design of saved) await saveDesign(design, scope);
  await keepUnsavedDesign(repainted, scope, [logo]);
  const openPage = () => {
    // A fresh import gets its own module state, as a newly opened page does, while the database
    // stays shared between them.
    vi.resetModules();
    return import('./designStore');
  };
  const pages = [await openPage(), await openPage()];
  // Both pages look at the same moment. The edit may be taken over only once, or the third row
  // would end with two copies.
  const found = await Promise.all(
    pages.map(async ({ getDesign, listDesigns }) => {
      const designs = await Promise.all((await listDesigns(scope)).map(({ id }) => getDesign(id, scope)));
      return designs.map((design) => [design?.document.title, design?.document.bytes]);
    }),
  );
  const titlesAndFiles = expected.map(({ title, bytes }) => [title, bytes]);
  expect(found).toEqual([titlesAndFiles, titlesAndFiles]);
});

test('what a page left behind is taken over at once by a window that is open', async () => {
  await saveDesign(logo, scope);
  await keepUnsavedDesign(repainted, scope, [logo]);
  // No page is opened here: the store that is already loaded has to take the edit over by itself,
  // some time after `keepUnsavedDesign` has returned, hence the waiting.
  await vi.waitFor(async () => expect((await getDesign(logo.id, scope))?.document).toEqual(repainted));
});

test('a design moves with all that belongs to it, once, and begins anew for the server', async () => {
  const account = crypto.randomUUID();
  await saveImportedDesign(logo, scope);
  await saveDesign(redrawn, scope);
  await keepDesignPicture(logo.id, scope, fileOf('picture'));
  // The second move starts only after the first has ended. It finds nothing left in the old scope
  // and answers undefined, so a repeated move makes no second design.
  const [id, again] = [await moveDesign(logo.id, scope, account), await moveDesign(logo.id, scope, account)];
  expect(again).toBeUndefined();
  expect(await listDesigns(scope)).toEqual([]);
  expect(await getDesignPicture(logo.id, scope)).toBeUndefined();
  expect(await listDesigns(account)).toMatchObject([{ id, dirty: true, hasOriginal: true }]);
  const moved = id ?? '';
  // Unlike `inheritDesign`, which keeps the id, this move gives a new one, and the document, the
  // original and the picture all have to be found under it.
  expect(moved).not.toBe(logo.id);
  expect((await getDesign(moved, account))?.document).toEqual({ ...redrawn, id });
  expect(await getOriginalDesign(moved, account)).toEqual({ ...logo, id });
  expect(await getDesignPicture(moved, account)).toEqual(fileOf('picture'));
});

test('a picture that can’t be read is like none', async () => {
  await keepDesignPicture(logo.id, scope, fileOf('picture'));
  // Only the first read fails, so the second one shows that the picture was still there and that
  // the failure wasn't remembered.
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementationOnce(() => {
    throw new Error('UnknownError');
  });
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  expect(await getDesignPicture(logo.id, scope)).toBeUndefined();
  warn.mockRestore();
  expect(await getDesignPicture(logo.id, scope)).toEqual(fileOf('picture'));
});

test('a design that finds no room on the device leaves no picture there', async () => {
  // Stands for a device that is full when the design itself is written. The picture must not
  // outlive the failed save, as it would belong to no design.
  const save = () => Promise.reject(new Error('QuotaExceededError'));
  await expect(saveWithPicture(logo.id, scope, fileOf('picture'), save)).rejects.toThrow('QuotaExceededError');
  expect(await getDesignPicture(logo.id, scope)).toBeUndefined();
});

test('others’ designs give way to new work only where the cloud has all of them', async () => {
  // The only one that may go. The others have the same date, except `lost`, and are held back by
  // their state: unsent edits, a conflict, or an imported file that lies only here. `lost` is
  // clean, but the cloud doesn't confirm its date.
  await keep(clean(1));
  await keep(dirty(1), { ...logo, id: 'unsent' });
  await keep({ ...clean(1), conflict: true }, { ...logo, id: 'parted' });
  await saveImportedDesign({ ...logo, id: 'imported' }, scope);
  await acknowledgeDesign({ ...logo, id: 'imported' }, scope, 1);
  await keep(clean(1), { ...logo, id: 'lost', updatedAt: '2031-01-01T00:00:00.000Z' });
  const heldInCloud = async (_: string, dates: Record<string, string>) =>
    Object.keys(dates).filter((id) => dates[id] === logo.updatedAt);
  // New work in this very scope makes none of its own designs give way, so all five remain. The
  // next call names another scope, and then `logo_1` goes.
  await letOthersGiveWay(scope, heldInCloud);
  expect(await listDesigns(scope)).toHaveLength(5);
  expect(await letOthersGiveWay('somebody else', heldInCloud)).toBe(true);
  expect((await listDesigns(scope)).map(({ id }) => id).sort()).toEqual(['imported', 'lost', 'parted', 'unsent']);
  // What remains can't be spared, so nothing gives way this time, and the answer false tells the
  // caller that no room was made.
  expect(await letOthersGiveWay('somebody else', heldInCloud)).toBe(false);
});
