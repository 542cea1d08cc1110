/*
 * Plays several pages over one fake IndexedDB and one small localStorage, to show when a record
 * that can't be read may be overwritten. Each page gets fresh modules, so what one page knows
 * reaches another only through storage. A page that meets the damage first refuses to write there;
 * one that is opened after such a failure may write. The damage is made by replacing methods on
 * the IDBObjectStore prototype, which reaches the pages that are open already, too.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { createSmallStorage } from '#platform/testing';
import { projectKey } from './LocalProjectRecord';

const star = createProject('Звезда');
const edited = { ...star, title: 'Звезда с правками' };
const cat = createProject('Кот');
const inCloud = { id: star.id, project: { ...star, title: 'Звезда из облака' }, version: 5 };
const cantRead = 'Этот проект сейчас не читается на устройстве. Загрузите страницу заново.';
let scope: string;

beforeEach(() => {
  // The fake database lives as long as the test file, so a random scope keeps the records of one
  // test from the next.
  scope = crypto.randomUUID();
  vi.stubGlobal('localStorage', createSmallStorage(10_000));
  return () => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  };
});

/** Every page has modules of its own. */
async function openPage() {
  // The imports below share one reset and so one set of module state. Another reset between them
  // would split the page in two.
  vi.resetModules();
  const { keepUnsavedProject } = await import('./unsavedProjects');
  const { listProjectSummaries } = await import('./projectSummaries');
  const titles = async () => (await listProjectSummaries(scope)).map(({ title }) => title).sort();
  return { ...(await import('./localProjects')), keepUnsavedProject, titles };
}

const failToRead = (): unknown => {
  throw new DOMException('Data lost due to missing file.', 'NotReadableError');
};

/** Browsers fail to read the star until something else is written there, and end the transaction with that. The result ends it. */
function damageStar(operation = failToRead): () => void {
  // The real methods are taken before the spies replace them, and are called with the store as
  // `this`.
  const { get, put } = IDBObjectStore.prototype;
  const key = projectKey(scope, star.id);
  let isDamaged = true;
  vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(function (this: IDBObjectStore, wanted) {
    if (!isDamaged || wanted !== key) return get.call(this, wanted);
    // The requests of this database are made here.
    const requests = this.transaction as unknown as { _execRequestAsync(request: object): IDBRequest };
    // The operation runs inside a request of the store's transaction, so an error thrown there
    // fails the request as a browser's would. Throwing straight from `get` would skip that path.
    return requests._execRequestAsync({ operation, source: this });
  });
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, value, ...more) {
    // The write itself ends the damage, so what was put there can be read back.
    if (value.key === key) isDamaged = false;
    return put.call(this, value, ...more);
  });
  return () => vi.restoreAllMocks();
}

test.each([
  ['whose file is gone', failToRead],
  ['whose file holds something else', () => null],
])('nothing takes the place of a project %s before reading it has failed in an earlier page, too', async (_, read) => {
  const [page, beside] = [await openPage(), await openPage()];
  for (const project of [star, edited, cat]) await page.saveLocalProject(project, scope);
  const mend = damageStar(read);
  // `beside` was opened before the first failure, so it doesn't count as a later page, and asking
  // `page` twice shows that a repeated failure within one page allows nothing either.
  for (const window of [page, beside, page]) {
    expect(await window.titles()).toEqual(['Кот']);
    await expect(window.storeRemoteProject(inCloud, scope)).rejects.toThrow(cantRead);
  }
  mend();
  const next = await openPage();
  // Reading the star well here also ends what the earlier pages had noted. That is why `next`
  // refuses below, though it was opened after their failures.
  expect(await next.titles()).toEqual(['Звезда с правками', 'Кот']);

  damageStar(read);
  await expect(next.storeRemoteProject(inCloud, scope)).rejects.toThrow(cantRead);
  const last = await openPage();
  await last.storeRemoteProject(inCloud, scope);
  expect(await last.titles()).toEqual(['Звезда из облака', 'Кот']);
  // The others know of an earlier damage, and this would be a new one.
  damageStar(read);
  // The user's own save keeps to the same rule as a copy from the cloud.
  await expect(last.saveLocalProject(edited, scope)).rejects.toThrow(cantRead);
});

test('of a project that the device has lost, the last edits of a page bring back what they hold', async () => {
  const page = await openPage();
  await page.saveLocalProject(star, scope);
  await page.keepUnsavedProject(edited, scope, [star]);
  damageStar();
  expect(await (await openPage()).titles()).toEqual([]);
  // The first new page only meets the damage and shows nothing. The second comes after that
  // failure, so the kept edits can be written in place of the lost record.
  expect(await (await openPage()).titles()).toEqual(['Звезда с правками']);
});
