import type { ServerProject } from '#cloud';
import 'fake-indexeddb/auto';
import { gzipSync } from 'node:zlib';
import { beforeEach, expect, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import type { LocalProjectRecord } from './LocalProjectRecord';
import {
  acknowledgeLocalProject,
  deleteLocalProject,
  listLocalProjects,
  saveLocalProject,
  storeRemoteProject,
} from './localProjects';
import { mergeRemoteProjects } from './mergeRemoteProjects';

const star = createProject('Звезда');
const mine = { ...star, title: 'Моя звезда' };
const theirs = { ...star, title: 'Чужая звезда' };
const inCloud = (project: typeof star, version: number): ServerProject => ({
  id: project.id,
  project,
  version,
  checksum: project.title,
});
const dog = createProject('Пёс');
const always = () => true;
let scope: string;

beforeEach(async () => {
  scope = crypto.randomUUID();
  await storeRemoteProject(inCloud(star, 3), scope);
});

const edit = () => saveLocalProject(mine, scope);
const upload = () => edit().then(() => acknowledgeLocalProject(mine, scope, 4));
const remove = () => deleteLocalProject(star.id, scope);
const nothing = async () => {};

test.each<[string, () => Promise<void>, ServerProject[], Partial<LocalProjectRecord>[]]>([
  ['a newer copy replaces an unchanged one', nothing, [inCloud(theirs, 4)], [{ project: theirs, baseVersion: 4 }]],
  ['a copy that another device deleted goes', nothing, [], []],
  ['an edit stays, in conflict', edit, [inCloud(theirs, 4)], [{ project: mine, dirty: true, conflict: true }]],
  ['an edit of a deleted project stays, in conflict', edit, [], [{ project: mine, dirty: true, conflict: true }]],
  ['an upload is newer than the list', upload, [inCloud(star, 3)], [{ project: mine, dirty: false, baseVersion: 4 }]],
  ['an upload is newer than a list without it', upload, [], [{ project: mine, dirty: false, baseVersion: 4 }]],
  ['a copy older than the known one is a conflict', nothing, [inCloud(theirs, 2)], [{ project: star, conflict: true }]],
  ['another copy of the known number is one too', nothing, [inCloud(theirs, 3)], [{ project: star, conflict: true }]],
  [
    'a newer one that doesn’t come from the known one is one too',
    nothing,
    [{ ...inCloud(theirs, 5), knownChecksum: 'Другая звезда' }],
    [{ project: star, conflict: true }],
  ],
  ['a deleted project stays deleted', remove, [inCloud(theirs, 4)], []],
  [
    'a copy of a shared project that ended says so',
    remove,
    [{ ...inCloud(dog, 1), wasShared: true }],
    [{ project: dog, wasShared: true }],
  ],
])('%s after the list was on its way', async (_, meanwhile, projects, records) => {
  const answer = () => meanwhile().then(() => ({ projects }));
  const merged = await mergeRemoteProjects(scope, answer, always);
  expect(merged).toMatchObject(records);
  expect(await listLocalProjects(scope)).toEqual(merged);
});

test('projects that were never uploaded are none of the list’s business', async () => {
  const fresh = createProject('Новый');
  await saveLocalProject(fresh, scope);
  const merged = await mergeRemoteProjects(scope, async () => ({ projects: [] }), always);
  expect(merged).toMatchObject([{ project: fresh, dirty: true }]);
});

test('a copy that the server’s restored data never had is kept, in conflict', async () => {
  const answer = { projects: [], unknown: [star.id] };
  const merged = await mergeRemoteProjects(scope, async () => answer, always);
  expect(merged).toMatchObject([{ project: star, dirty: true, conflict: true }]);
});

test.each([
  ['is no conflict when others went on from it', nothing, { project: theirs, dirty: false, conflict: false }],
  [
    'is one once the user went on, too',
    () => saveLocalProject({ ...mine, title: 'Новая' }, scope),
    { project: { title: 'Новая' }, dirty: true, conflict: true },
  ],
])('an edit that reached the cloud without an answer %s', async (_, meanwhile, record) => {
  await edit();
  const fetchList = vi.fn(async () => {
    await meanwhile();
    return { projects: [{ ...inCloud(theirs, 5), hadUnsent: true }] };
  });
  expect(await mergeRemoteProjects(scope, fetchList, always)).toMatchObject([record]);
  // As the server reckons it.
  const checksum = gzipSync(JSON.stringify(mine)).toString('hex').slice(-16);
  expect(fetchList).toHaveBeenCalledWith({ [star.id]: 3 }, { [star.id]: checksum });
});

test('a copy from before there were checksums learns its own, and then notices that it was replaced', async () => {
  const old = createProject('Старый');
  await storeRemoteProject({ id: old.id, project: old, version: 1 }, scope);
  const sync = (checksum: string) =>
    mergeRemoteProjects(scope, async () => ({ projects: [{ id: old.id, version: 1, checksum }] }), always, old.id);
  const record = async (checksum: string) => (await sync(checksum))?.find(({ project }) => project.id === old.id);
  expect(await record('a')).toMatchObject({ dirty: false, conflict: false });
  expect(await record('b')).toMatchObject({ dirty: true, conflict: true });
});

test('what the device has already needs no content', async () => {
  const fresh = createProject('Новый');
  const fetchList = vi.fn(async () => ({ projects: [{ id: star.id, version: 3 }, inCloud(fresh, 1)] }));
  const merged = await mergeRemoteProjects(scope, fetchList, always);
  expect(fetchList).toHaveBeenCalledWith({ [star.id]: 3 }, {});
  expect(merged?.map(({ project }) => project)).toEqual(expect.arrayContaining([star, fresh]));
});

test('another account ends the merge where it stands', async () => {
  const projects = [inCloud(createProject('Первый'), 1), inCloud(theirs, 4)];
  const stored = vi.spyOn(IDBObjectStore.prototype, 'put');
  const isCurrent = () => stored.mock.calls.length === 0;
  expect(await mergeRemoteProjects(scope, async () => ({ projects }), isCurrent)).toBeUndefined();
  const records = await listLocalProjects(scope);
  expect(records.map(({ project }) => project.title)).toEqual(expect.arrayContaining(['Первый', 'Звезда']));
});

test.each([
  ['without a list', null],
  ['with a project of another id', { projects: [{ ...inCloud(theirs, 4), id: 'x' }] }],
  ['with a project twice', { projects: [inCloud(theirs, 4), inCloud(theirs, 5)] }],
  ['with a new project that has no content', { projects: [inCloud(theirs, 4), { id: 'x', version: 1 }] }],
  ['with a broken version', { projects: [inCloud(createProject(), 1), inCloud(theirs, 4.5)] }],
  ['with a project without layers', { projects: [{ ...inCloud(theirs, 4), project: { ...theirs, layers: {} } }] }],
])('an answer %s changes nothing', async (_, answer) => {
  const merged = mergeRemoteProjects(scope, async () => answer, always);
  await expect(merged).rejects.toThrow('Некорректный список проектов.');
  expect(await listLocalProjects(scope)).toMatchObject([{ project: star, baseVersion: 3 }]);
});
