/*
 * Checks how the cloud's list of projects is brought together with the records of this device. The
 * tests start from an unchanged star at version 3 in a scope of its own, change it before or
 * during the request, and then look at the stored records. Some get the content along with the
 * list through `mergeRemoteProjects`; others compare a bare list with `compareProjects` and fetch
 * one project at a time with `takeProject`. Changes made inside the faked requests stand for other
 * windows and for the user, who don't wait for the network.
 */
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
import { compareProjects, mergeRemoteProjects, takeProject } from './mergeRemoteProjects';

const star = createProject('Звезда');
const mine = { ...star, title: 'Моя звезда' };
const theirs = { ...star, title: 'Чужая звезда' };
/**
 * The title doubles as the checksum, so copies with different titles count as different content,
 * and a test can name the base that it means in plain words.
 */
const inCloud = (project: typeof star, version: number): ServerProject => ({
  id: project.id,
  project,
  version,
  checksum: project.title,
});
const dog = createProject('Пёс');
/**
 * Answers the question whether the account is still the same one, which is asked again during a
 * merge.
 */
const always = () => true;
let scope: string;

beforeEach(async () => {
  scope = crypto.randomUUID();
  await storeRemoteProject(inCloud(star, 3), scope);
});

const edit = () => saveLocalProject(mine, scope);
/**
 * Ends with a clean record at version 4, while a list made earlier still names version 3 or
 * nothing.
 */
const upload = () => edit().then(() => acknowledgeLocalProject(mine, scope, 4));
const remove = () => deleteLocalProject(star.id, scope);
const nothing = async () => {};

// Each row names what happens during the request, what the list says and what is left. The base is
// version 3 with the checksum 'Звезда'. An unchanged copy gives way to version 4, but version 2,
// or version 3 with another checksum, doesn't follow from that base and makes a conflict. Records
// are matched in part, yet their number counts: an empty array means that nothing may be left.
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
  // The change runs inside the request, after the known versions were gathered for it and before
  // its answer is merged. The merge therefore has to look at the stored record again.
  const answer = () => meanwhile().then(() => ({ projects }));
  const merged = await mergeRemoteProjects(scope, answer, always);
  expect(merged).toMatchObject(records);
  // The result has to equal what is stored, order included, so a caller can show it without
  // reading again.
  expect(await listLocalProjects(scope)).toEqual(merged);
});

test('projects that were never uploaded are none of the list’s business', async () => {
  const fresh = createProject('Новый');
  await saveLocalProject(fresh, scope);
  const merged = await mergeRemoteProjects(scope, async () => ({ projects: [] }), always);
  // The star is unchanged and absent from the list, so it goes as deleted elsewhere. The new
  // project is absent as well, but it has no base version and stays.
  expect(merged).toMatchObject([{ project: fresh, dirty: true }]);
});

test('a copy that the server’s restored data never had counts as a new one', async () => {
  // Being absent from the list means deleted; being named in `unknown` means that the server has
  // never heard of the project. Only the second keeps the copy, now as unsent work.
  const answer = { projects: [], unknown: [star.id] };
  const merged = await mergeRemoteProjects(scope, async () => answer, always);
  expect(merged).toMatchObject([{ project: star, dirty: true, conflict: false }]);
  // A partial match passes over keys that it doesn't name, so the missing base version needs a
  // check of its own.
  expect(merged?.[0]).not.toHaveProperty('baseVersion');
});

/**
 * Drops the base and then confirms the project as version 3 again, with the checksum 'Снова'. The
 * number is the same as when the comparison began, so only the checksum shows that the record is
 * another one.
 */
const bringBack = async () => {
  await mergeRemoteProjects(scope, async () => ({ projects: [], unknown: [star.id] }), always);
  await acknowledgeLocalProject(star, scope, 3, 'Снова');
};

test.each([
  ['another device brought back after the list was made', nothing, [star.id], 'Звезда'],
  ['another window brought back under the same number', bringBack, [], 'Снова'],
])('a copy stays that %s', async (_, meanwhile, present, baseChecksum) => {
  // The list lacks the star in both rows. In the first, the server's second answer names it in
  // `present`; in the second, no answer names it, but the record has changed since the comparison
  // began. Either is enough to keep the copy.
  const findMissing = () => meanwhile().then(() => ({ unknown: [], present }));
  await compareProjects(scope, { list: async () => ({ projects: [] }), findMissing }, always);
  expect(await listLocalProjects(scope)).toMatchObject([{ project: star, dirty: false, baseVersion: 3, baseChecksum }]);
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
  // `hadUnsent` says that the server already had the content whose checksum was sent along.
  // Version 5 then goes on from the edit, and replacing the edit loses nothing. A save during the
  // request makes 'Новая', which that checksum doesn't cover, so this one ends in conflict.
  const fetchList = vi.fn(async () => {
    await meanwhile();
    return { projects: [{ ...inCloud(theirs, 5), hadUnsent: true }] };
  });
  expect(await mergeRemoteProjects(scope, fetchList, always)).toMatchObject([record]);
  // As the server reckons it.
  const checksum = gzipSync(JSON.stringify(mine)).toString('hex').slice(-16);
  // The first map holds known versions by id, the second checksums of unsent content. The last 16
  // hex digits are the last 8 bytes of the gzip data, where its CRC-32 and length stand, so they
  // depend on the content and not on how tightly it was packed.
  expect(fetchList).toHaveBeenCalledWith({ [star.id]: 3 }, { [star.id]: checksum });
});

test('a copy from before there were checksums learns its own, and then notices that it was replaced', async () => {
  const old = createProject('Старый');
  await storeRemoteProject({ id: old.id, project: old, version: 1 }, scope);
  const sync = (checksum: string) =>
    mergeRemoteProjects(scope, async () => ({ projects: [{ id: old.id, version: 1, checksum }] }), always);
  // These lists don't name the star, so its copy goes, and the record is found by id rather than
  // by its place.
  const record = async (checksum: string) => (await sync(checksum))?.find(({ project }) => project.id === old.id);
  expect(await record('a')).toMatchObject({ dirty: false, conflict: false });
  // The version is still 1, but 'a' was learned as its checksum before. Another checksum under the
  // same number means that the cloud's content was replaced.
  expect(await record('b')).toMatchObject({ dirty: true, conflict: true });
});

test('a conflict ends when a backup came back and the cloud has again what this copy was made from', async () => {
  await edit();
  const sync = (version: ServerProject) => mergeRemoteProjects(scope, async () => ({ projects: [version] }), always);
  expect(await sync(inCloud(theirs, 4))).toMatchObject([{ project: mine, conflict: true }]);
  // Version 3 with the checksum 'Звезда' is the very base of the edit, so the edit can follow it
  // again. It stays unsent, and only the conflict ends.
  expect(await sync(inCloud(star, 3))).toMatchObject([{ project: mine, dirty: true, baseVersion: 3, conflict: false }]);
});

test('what the device has already needs no content', async () => {
  const fresh = createProject('Новый');
  // The star's entry has neither content nor checksum. That is enough, since the device holds
  // version 3 already; the new project has to bring its content.
  const fetchList = vi.fn(async () => ({ projects: [{ id: star.id, version: 3 }, inCloud(fresh, 1)] }));
  const merged = await mergeRemoteProjects(scope, fetchList, always);
  expect(fetchList).toHaveBeenCalledWith({ [star.id]: 3 }, {});
  expect(merged?.map(({ project }) => project)).toEqual(expect.arrayContaining([star, fresh]));
});

test('another account ends the merge where it stands', async () => {
  const projects = [inCloud(createProject('Первый'), 1), inCloud(theirs, 4)];
  const stored = vi.spyOn(IDBObjectStore.prototype, 'put');
  // Turns false with the first write, as if the account changed between two projects. The spy
  // still writes, and it is set after the star was stored, so it counts only the writes of the
  // merge.
  const isCurrent = () => stored.mock.calls.length === 0;
  expect(await mergeRemoteProjects(scope, async () => ({ projects }), isCurrent)).toBeUndefined();
  const records = await listLocalProjects(scope);
  // The star has one record in this scope, so its old title shows that the second project was
  // never written.
  expect(records.map(({ project }) => project.title)).toEqual(expect.arrayContaining(['Первый', 'Звезда']));
});

// The whole answer is checked before anything is written. Several rows put a good entry before the
// bad one, so a merge that wrote as it read would leave 'theirs' or a new project behind.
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

/**
 * Drops the content together with `knownChecksum` and `hadUnsent`, so a test can get these only
 * through `get`.
 */
const entryOf = ({ id, version, checksum }: ServerProject) => ({ id, version, checksum, byteLength: 1 });

/** A server that lists projects without their content, and what it is asked for. */
function shelfWith(...projects: (ServerProject & { hadUnsent?: boolean })[]) {
  const get = vi.fn(async (id: string) => {
    const project = projects.find((stored) => stored.id === id);
    // A 404 without a code is the server's own word that the project is gone, and `takeProject`
    // then ends without an error.
    if (!project) throw Object.assign(new Error('Проекта больше нет в облаке.'), { status: 404 });
    return { project };
  });
  return { list: vi.fn(async () => ({ projects: projects.map(entryOf) })), get };
}

test('what the device lacks is named, the newest first, and comes one by one', async () => {
  const [cat, whale] = ['Кот', 'Кит'].map((title) => createProject(title));
  const cloud = shelfWith(inCloud(cat, 1), inCloud(star, 3), inCloud(whale, 2));
  const lacking = (await compareProjects(scope, cloud, always)) ?? [];
  // The star is at version 3 on both sides, so only the other two are lacking. Finding that out
  // must not fetch any content.
  expect(lacking.map(({ id }) => id)).toEqual([whale.id, cat.id]);
  expect(cloud.get).not.toHaveBeenCalled();
  await takeProject(scope, lacking[0], cloud, always);
  expect(await listLocalProjects(scope)).toMatchObject([{ project: whale, baseVersion: 2 }, { project: star }]);
  // Another window got it meanwhile, or it was deleted.
  await takeProject(scope, lacking[0], cloud, always);
  await takeProject(scope, { id: 'gone', version: 1, byteLength: 1 }, cloud, always);
  // Three calls of `takeProject` made two requests: the whale was already stored at version 2 by
  // the second call, so nothing was asked for it.
  expect(cloud.get.mock.calls.map(([id]) => id)).toEqual([whale.id, 'gone']);
});

test('a project that a proxy knows nothing of hasn’t arrived', async () => {
  const cloud = shelfWith(inCloud(theirs, 4));
  const [lacking] = (await compareProjects(scope, cloud, always)) ?? [];
  // The status is the same as for a deleted project, but the code marks an answer that isn't the
  // server's own. It has to surface as an error, or the project would pass for deleted.
  cloud.get.mockRejectedValue(Object.assign(new Error('Нет'), { status: 404, code: 'foreign-answer' }));
  await expect(takeProject(scope, lacking, cloud, always)).rejects.toThrow('Нет');
});

test.each<[string, () => Promise<void>, Partial<ServerProject>, Partial<LocalProjectRecord>]>([
  ['replaces an unchanged copy', nothing, {}, { project: theirs, baseVersion: 4, dirty: false }],
  ['that comes after an edit leaves it in conflict', edit, {}, { project: mine, dirty: true, conflict: true }],
  [
    'that came from another copy is a conflict',
    nothing,
    { knownChecksum: 'Другая' },
    { project: star, conflict: true },
  ],
])('a newer version %s', async (_, meanwhile, answer, record) => {
  const cloud = shelfWith({ ...inCloud(theirs, 4), ...answer });
  const [lacking] = (await compareProjects(scope, cloud, always)) ?? [];
  // Taken before the one-time answer is set, so the wrapper can make its change first and then
  // answer as the shelf does.
  const answered = cloud.get.getMockImplementation();
  cloud.get.mockImplementationOnce(async (id) => {
    await meanwhile();
    return answered?.(id) as never;
  });
  await takeProject(scope, lacking, cloud, always);
  expect(await listLocalProjects(scope)).toMatchObject([record]);
});

test('whether an edit still goes with what the cloud has is known before it can be sent', async () => {
  await edit();
  const cloud = shelfWith(inCloud(dog, 1), inCloud(theirs, 4));
  // Only the dog is left to fetch. The newer star was fetched during the comparison, because its
  // local copy has unsent edits and a conflict has to be known before they are sent.
  expect(await compareProjects(scope, cloud, always)).toMatchObject([{ id: dog.id }]);
  expect(await listLocalProjects(scope)).toMatchObject([{ project: mine, dirty: true, conflict: true }]);
  const checksum = gzipSync(JSON.stringify(mine)).toString('hex').slice(-16);
  // The request names the base version 3 and the checksum of the unsent edit, so the server can
  // tell whether it had that edit.
  expect(cloud.get.mock.calls).toEqual([[star.id, 3, checksum]]);
});

test('an edited project whose newer version can’t be had keeps no other from coming, and is tried again first', async () => {
  await edit();
  const cloud = shelfWith(inCloud(dog, 1), inCloud(theirs, 4));
  cloud.get.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  // The failed request doesn't reject the comparison. The star joins what is still lacking, ahead
  // of the dog, and its edit stays unsent as it was.
  expect(await compareProjects(scope, cloud, always)).toMatchObject([{ id: star.id }, { id: dog.id }]);
  expect(await listLocalProjects(scope)).toMatchObject([{ project: mine, dirty: true }]);
});
