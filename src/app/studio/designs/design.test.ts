/*
 * Runs a test studio against a design library kept in memory, so that opening, saving, uploading
 * and deleting designs can be followed from call to stored record. createDesigns builds the
 * library with its records, and studioWithDesigns hands it to the studio as a room, starts the
 * studio and binds the callbacks to its account. Tests steer failures by replacing answers of
 * mocked functions, then read the studio's state and the records. Each call builds its own
 * library, so tests share no designs. The first import sets up a global indexedDB and must run
 * before code that uses it.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import {
  DamagedDesign,
  type DesignDocument,
  type DesignRecord,
  type DesignSummary,
  designFromFile,
  type RemoteDesignInfo,
} from '#design/host';
import type { OtherRooms } from '../otherRooms';
import { anna, boris, createTestStudio } from '../testing/createTestStudio';

/**
 * The content is of no importance where the file's name ends in .fig, because the validation is
 * mocked too.
 */
const bytes = new Uint8Array(12);

/** A design library in memory, of which the server confirms every upload. */
function createDesigns() {
  // A Map keeps the order of insertion, which tests rely on when they compare titles in a row or
  // take the last key as the newest design.
  const records = new Map<string, DesignRecord>();
  // Lists carry no content: the bytes give way to their length, and the record's scope, dirty mark
  // and version are laid over the rest.
  const summaryOf = ({ document, ...state }: DesignRecord): DesignSummary => {
    const { bytes, ...summary } = document;
    return { ...summary, byteLength: bytes.length, ...state };
  };
  const remoteOf = ({ bytes, ...document }: DesignDocument, version: number): RemoteDesignInfo => ({
    ...document,
    byteLength: bytes.length,
    version,
  });
  const library = {
    DamagedDesign,
    maxCloudDesignBytes: 50,
    // The limit is 100 bytes here, whatever the message says, so tests need no huge files. Of two
    // files with 12 and 101 bytes, one becomes a design and the failure text is set as well.
    keepDesignFiles: async (files: readonly File[]) => {
      const designs = files.filter(({ size }) => size <= 100).map(({ name }) => designFromFile(name, bytes));
      for (const design of designs) await library.saveImportedDesign(design);
      return { designs, failures: designs.length < files.length ? 'Файл дизайна больше 16 МиБ.' : '' };
    },
    designFromFile,
    getDesign: async (id: string) => records.get(id),
    listDesigns: async () => [...records.values()].map(summaryOf),
    // A saved import is dirty and has no baseVersion, so its first upload counts from 0 and comes
    // back as version 1.
    saveImportedDesign: async (document: DesignDocument) =>
      void records.set(document.id, { document, scope: 'guest', dirty: true }),
    // Replaces the whole record: it is no longer dirty, and the next upload builds on the
    // confirmed version.
    acknowledgeDesign: async (document: DesignDocument, _: string, baseVersion: number) =>
      void records.set(document.id, { document, scope: 'guest', dirty: false, baseVersion }),
    shareDesignPicture: async () => {},
    removeDesign: async (id: string) => void records.delete(id),
    // Nothing is really merged: the server's list is returned beside what the device has, and the
    // further arguments are ignored.
    mergeDesignLibrary: async (
      _scope: string,
      fetchList: () => Promise<{ designs: RemoteDesignInfo[] }>,
      ..._checks: unknown[]
    ) => ({ ...(await fetchList()), local: await library.listDesigns() }),
    fetchDesignList: async () => ({ designs: [] as RemoteDesignInfo[] }),
    uploadDesign: vi.fn(async (document: DesignDocument, baseVersion = 0) => ({
      design: remoteOf(document, baseVersion + 1),
    })),
    deleteRemoteDesign: vi.fn(async () => {}),
  };
  // Accepts everything by default; a test can replace one call to make something happen in the
  // middle of opening a kit.
  const validateDesignBytes = vi.fn(async () => {});
  const rooms = {
    designLibrary: async () => library as unknown as OtherRooms['designLibrary'],
    designFormats: async () => ({ validateDesignBytes }),
  };
  return { library, records, rooms, validateDesignBytes };
}

async function studioWithDesigns() {
  const designs = createDesigns();
  const test = createTestStudio(anna, { rooms: designs.rooms });
  const { studio } = test;
  studio.start();
  // The callbacks below stay bound to the account object they are given, so it is read only after
  // the first load has completed.
  await vi.waitFor(() => expect(studio.state.completedGeneration).toBe(1));
  const { account } = studio.state;
  return {
    ...test,
    ...designs,
    kits: studio.design.kitCallbacks(account),
    callbacks: studio.design.libraryCallbacks(account),
  };
}

test('a kit’s file becomes a design that opens and reaches the cloud', async () => {
  const { studio, kits, callbacks } = await studioWithDesigns();
  // The title loses the outer space and the extension in any case of letters: ' Kit.FIG' becomes
  // 'Kit'.
  await kits.onOpenDesign(bytes, ' Kit.FIG', new AbortController().signal);
  expect(studio.state).toMatchObject({ page: 'design', activeDesignId: expect.any(String) });
  await vi.waitFor(() => expect(studio.state.cloudDesigns?.items).toMatchObject([{ title: 'Kit', version: 1 }]));
  await expect(callbacks.onSync()).rejects.toThrow('Облако недоступно. Открыты копии проектов на устройстве.');
});

test('without a connection whoever draws reads once that the design stays on the device, and not after each edit', async () => {
  const { studio, library, records } = await studioWithDesigns();
  // Saves a new design, has it persisted and returns the notice this raised, or undefined if
  // noticeNumber didn't move. Comparing numbers also catches a repeat of the same text.
  const edit = async () => {
    const { noticeNumber } = studio.state;
    await library.saveImportedDesign(designFromFile('Экран.fig', bytes));
    await studio.library.persistDesign([...records.keys()].at(-1) ?? '', studio.state.account);
    return studio.state.noticeNumber === noticeNumber ? undefined : studio.state.notice;
  };
  // Spoils just the next upload; the one after it is confirmed again.
  const fail = (failure: Error) => library.uploadDesign.mockRejectedValueOnce(failure);
  // Browsers report a missing connection as a TypeError from fetch, not as an answer with a
  // status.
  const offline = new TypeError('Failed to fetch');
  const told = 'Сохранено на устройстве. Проверьте облачное подключение.';
  fail(offline);
  expect(await edit()).toBe(told);
  fail(offline);
  expect(await edit()).toBeUndefined();
  fail(new Error('Нет места'));
  expect(await edit()).toBe('Нет места');
  // This upload goes through, so the connection has worked again and the next loss is told anew.
  expect(await edit()).toBeUndefined();
  fail(offline);
  expect(await edit()).toBe(told);
});

test('a .fig file that is dropped on the pages opens as a design, unless it is too large', async () => {
  const { studio, records } = await studioWithDesigns();
  // 101 bytes is one more than the library in memory takes.
  await studio.imports.importProjectFile(new File([new Uint8Array(101)], 'Большой.fig'));
  expect(studio.state.notice).toBe('Файл дизайна больше 16 МиБ.');
  await studio.imports.importProjectFile(new File([bytes], 'Экран.fig'));
  expect([...records.values()].map(({ document }) => document.title)).toEqual(['Экран']);
  expect(studio.state.page).toBe('design');
});

test('files that are dropped together or soon after another all come in, and what is wrong with one is told', async () => {
  const { studio, records } = await studioWithDesigns();
  const fileOf = (name: string, size = 12) => new File([new Uint8Array(size)], name);
  studio.imports.openDropped([fileOf('Экран.fig'), fileOf('Письмо.txt'), fileOf('Меню.fig')]);
  studio.imports.openDropped([fileOf('Лого.fig')]);
  // Neither drop is awaited. The first keeps two designs, which leaves activeDesignId null, and
  // the second keeps one, which sets it; an id therefore shows that both are through.
  await vi.waitFor(() => expect(studio.state.activeDesignId).not.toBeNull());
  expect([...records.values()].map(({ document }) => document.title)).toEqual(['Экран', 'Меню', 'Лого']);
  expect(studio.state).toMatchObject({ page: 'design', notice: expect.stringMatching(/^Письмо\.txt: Такой файл/) });
});

// A name with nothing before the extension gets the default title. In the last row, 139 letters
// and an emoji make 141 UTF-16 units, and the emoji is dropped whole instead of being cut in half.
test.each([
  ['.fig', 'Новый дизайн'],
  ['\u0007 План.FIG', 'План'],
  [`${'a'.repeat(139)}😀.fig`, 'a'.repeat(139)],
])('a dropped file with the name %j makes the design %j', async (name, title) => {
  const { studio, records } = await studioWithDesigns();
  await studio.imports.importProjectFile(new File([bytes], name));
  expect([...records.values()].map(({ document }) => document.title)).toEqual([title]);
});

// None of these names ends in .fig, so the content has to tell: the start of a zip archive with
// canvas.fig in it, or the text fig-kiwi. The title still loses the whole ending, .fig.zip as well
// as .fig.
test.each([
  ['Экран.fig.zip', 'PK\x03\x04 canvas.fig '],
  ['Экран', 'PK\x03\x04 canvas.fig '],
  ['Экран.fig.txt', 'fig-kiwi'],
])('a design opens though its file is now called %s', async (name, content) => {
  const { studio, records } = await studioWithDesigns();
  await studio.imports.importProjectFile(new File([content], name));
  expect([...records.values()].map(({ document }) => document.title)).toEqual(['Экран']);
});

test('the open design is saved before another file takes its place, and stays when it can’t be', async () => {
  const { studio, callbacks } = await studioWithDesigns();
  callbacks.onActiveId('open');
  // Checks from inside the flush that the old design is still the active one. If this expectation
  // failed, its error would become the notice and break the comparison below.
  callbacks.registerFlush(async () => {
    expect(studio.state.activeDesignId).toBe('open');
    throw new Error('Не удалось сохранить дизайн.');
  });
  await studio.imports.importProjectFile(new File([bytes], 'Экран.fig'));
  expect(studio.state).toMatchObject({ activeDesignId: 'open', notice: 'Не удалось сохранить дизайн.' });
  callbacks.registerFlush(async () => {});
  await studio.imports.importProjectFile(new File([bytes], 'Экран.fig'));
  expect(studio.state.activeDesignId).not.toBe('open');
});

test('a design that is chosen in an open animation takes its place, and the animation is saved with its last edit', async () => {
  const { studio } = await studioWithDesigns();
  const star = createProject('Звезда');
  await studio.projects.openProject(star);
  const edited = { ...star, title: 'Комета' };
  // Stands for an edit that is in the open editor but not yet stored. The id is the same, so the
  // record is later found under star.id.
  studio.projects.snapshotRef.current = edited;
  await studio.imports.importProjectFile(new File([bytes], 'Экран.fig'));
  expect(studio.state).toMatchObject({ openWork: null, page: 'design', activeDesignId: expect.any(String) });
  const record = await studio.services.device.readLocalProject(star.id, studio.state.account.scope);
  expect(record?.project.title).toBe('Комета');
});

// Each row is a way of moving on, run while the kit's bytes are being validated.
test.each<[string, (test: Awaited<ReturnType<typeof studioWithDesigns>>, abort: () => void) => unknown]>([
  ['goes to another page', ({ studio }) => studio.pages.showPage('settings')],
  ['closes the kit', (_, abort) => abort()],
  [
    'changes the account',
    ({ studio, server }) => {
      server.user = boris;
      return studio.account.refreshAccount();
    },
  ],
])('a kit is given up when the user %s', async (_, moveOn) => {
  const all = await studioWithDesigns();
  const kit = new AbortController();
  // The kit waits for this call, so the user has already moved on when opening continues. It must
  // notice that before it stores anything, which the empty records prove.
  all.validateDesignBytes.mockImplementationOnce(async () => void (await moveOn(all, () => kit.abort())));
  await expect(all.kits.onOpenDesign(bytes, 'Kit.fig', kit.signal)).rejects.toThrow('Открытие набора отменено.');
  expect(all.studio.state.activeDesignId).toBeNull();
  expect(all.records.size).toBe(0);
});

// One design has exactly 50 bytes and the other 51. Both are dirty, but only the first may lead to
// an upload call.
test('the sync sends designs up to the size that the cloud takes', async () => {
  const { library, callbacks } = await studioWithDesigns();
  const design = { title: 'Большой', createdAt: '', updatedAt: '' };
  await library.saveImportedDesign({ ...design, id: 'fits', bytes: new Uint8Array(library.maxCloudDesignBytes) });
  await library.saveImportedDesign({
    ...design,
    id: 'too-big',
    bytes: new Uint8Array(library.maxCloudDesignBytes + 1),
  });
  await callbacks.onSync();
  expect(library.uploadDesign.mock.calls.map(([{ id }]) => id)).toEqual(['fits']);
});

test('a design for which the cloud has no room says so, and not that the cloud is gone', async () => {
  const { studio, library, callbacks } = await studioWithDesigns();
  // Every upload fails from here on, with the status for insufficient storage. The server did
  // answer, so isCloudSilent has to stay false.
  library.uploadDesign.mockRejectedValue(Object.assign(new Error('Нет места'), { status: 507 }));
  studio.pages.showPage('design');
  callbacks.onActiveId('open');
  await library.saveImportedDesign({ id: 'logo', title: 'Лого', createdAt: '', updatedAt: '', bytes });
  callbacks.onActiveId(null);
  // No sync is called in this test; the upload follows from the changes of state above, hence the
  // wait.
  await vi.waitFor(() => expect(studio.state.notice).toBe('Нет места'));
  expect(studio.state.isCloudSilent).toBe(false);
});

test('a design is sent again once the device knows the version that it had uploaded without hearing of it', async () => {
  const { studio, library, records } = await studioWithDesigns();
  const document = { id: 'logo', title: 'Лого', createdAt: '', updatedAt: '', bytes };
  await library.saveImportedDesign(document);
  // Stands for a merge that learns of version 4 from the server and writes it into the device's
  // record.
  const merge = vi.spyOn(library, 'mergeDesignLibrary').mockImplementationOnce(async () => {
    records.set('logo', { document, scope: 'guest', dirty: true, baseVersion: 4 });
    return { designs: [], local: [] };
  });
  // The first upload meets a version conflict. After the merge the second one builds on 4, is
  // confirmed as 4 + 1 = 5, and the record is clean.
  library.uploadDesign.mockRejectedValueOnce(Object.assign(new Error('Версия устарела'), { status: 409 }));
  await studio.library.queueCloudUpload('logo', studio.state.account, true);
  expect(records.get('logo')).toMatchObject({ dirty: false, baseVersion: 5 });
  // The last argument names the design whose conflict is being settled.
  expect(merge.mock.calls[0].at(-1)).toBe('logo');
});

test.each([
  ['as it was shown', {}, true],
  ['after an edit that the user has not seen', { updatedAt: 'earlier' }, false],
])('a design is deleted only %s', async (_, seen, isDeleted) => {
  const { library, records, callbacks } = await studioWithDesigns();
  const document = { id: 'logo', title: 'Лого', createdAt: '', updatedAt: 'now', bytes };
  // In the refused case the record also holds an edit that hasn't been uploaded, which a deletion
  // would lose.
  records.set('logo', { document, scope: 'guest', dirty: !isDeleted, baseVersion: 3 });
  const [shown] = await library.listDesigns();
  const deletion = callbacks.onDelete({ ...shown, ...seen, remoteVersion: 3 });
  if (!isDeleted) await expect(deletion).rejects.toThrow('Проект изменился. Откройте его ещё раз.');
  // Waits for the end in both cases; the expected refusal was checked above and mustn't stop the
  // test here.
  await deletion.catch(() => {});
  expect(records.has('logo')).toBe(!isDeleted);
  // The server is told the version and the time of the edit that were shown; a refused deletion
  // never reaches it.
  expect(library.deleteRemoteDesign.mock.calls).toEqual(isDeleted ? [['logo', undefined, anna.id, 3, 'now']] : []);
});
