/*
 * Sends requests to a fresh test server, mostly as a signed-in user, and checks the status, the
 * body and what is stored afterwards. Much of it concerns versions: an upload or deletion names
 * the version it is based on, and a checksum tells apart two contents that had the same number.
 * Other tests cover access, broken or oversized input and the space of an account, for which the
 * shelf is called directly. The project and its path below are shared by the tests, which works
 * because each test opens a server of its own.
 */
import { randomBytes } from 'node:crypto';
import { gunzipSync } from 'node:zlib';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { sampleKit } from '#design/host/testing';
import { termsVersion } from '../community/publishing';
import { openDatabase } from '../database/openDatabase';
import { openTestServer } from '../testing/openTestServer';
import { createProjectShelf } from './projectShelf';

const project = createProject('Звезда');
const path = `/api/projects/${project.id}`;
/**
 * The last eight bytes of the packed project, written as hex, which makes 16 digits.
 */
const checksum = expect.stringMatching(/^[0-9a-f]{16}$/);

test('each upload is based on the current version, and the list has what was confirmed last', async () => {
  const { signIn } = await openTestServer();
  const { ask, userId } = await signIn('Анна');
  const revision = async () => (await ask('GET /api/sync')).body.revision;
  const revisions = [await revision()];

  // Each row is the version sent and the status expected. Without a version the upload counts as
  // new, so it works once and then meets version 1. Base 1 leads to version 2, after which base 1
  // is too old and base 3 was never reached.
  for (const [version, status] of [
    [undefined, 200],
    [undefined, 409],
    [1, 200],
    [1, 409],
    [3, 409],
  ]) {
    const answer = await ask(`PUT ${path}?userId=${userId}`, {
      project: { ...project, title: `after ${version}` },
      version,
    });
    expect(answer.status).toBe(status);
    revisions.push(await revision());
    if (status !== 200) continue;
    // The last two readings are the revisions before and after this upload, and the answer has to
    // name both, so that a device can tell whether anything else happened in between.
    const [earlierRevision, current] = revisions.slice(-2);
    // A new project gets version 1 (0 + 1), and the upload based on 1 gets version 2.
    const confirmed = { id: project.id, version: Number(version ?? 0) + 1, checksum };
    expect(answer.body).toEqual({ project: confirmed, earlierRevision, revision: current });
  }
  // Six readings but three values: the one at the start and one for each accepted upload. Refused
  // uploads leave the revision as it was.
  expect(new Set(revisions).size).toBe(3);

  // Fields keep their order: devices compare the text.
  const { body } = await ask(`GET /api/projects?userId=${userId}`);
  // The title comes from the version that was sent, so the second accepted upload, based on 1,
  // left "after 1" behind as version 2.
  const stored = { ...project, title: 'after 1' };
  expect(body).toEqual({ projects: [{ id: project.id, version: 2, checksum, project: stored }] });
  expect(JSON.stringify(body.projects[0].project)).toBe(JSON.stringify(stored));

  // A deletion needs the current version just as an upload does. Repeating one that succeeded
  // gives 204 again, so a device that missed the answer can simply ask once more. An upload based
  // on the deleted version is refused and doesn't bring the project back.
  expect((await ask(`DELETE ${path}?version=1`)).status).toBe(409);
  expect((await ask(`DELETE ${path}`)).status).toBe(409);
  expect((await ask(`DELETE ${path}?version=2`)).status).toBe(204);
  expect((await ask(`DELETE ${path}?version=2`)).status).toBe(204);
  expect((await ask(`PUT ${path}`, { project, version: 2 })).status).toBe(409);
  expect((await ask('GET /api/projects')).body).toEqual({ projects: [] });
});

test('projects come compressed, and those that the device has without their content', async () => {
  const { ask, send, csrfToken } = await (await openTestServer()).signIn('Анна');
  // 500 empty objects take about 1,500 characters in each project, so the three lists alone come
  // to some 4,500. An answer below 1,500 bytes can only be a compressed one.
  const projects = ['Звезда', 'Кот', 'Кит'].map((title) => ({ ...createProject(title), layers: Array(500).fill({}) }));
  for (const project of projects) await ask(`PUT /api/projects/${project.id}`, { project });
  const [star, cat, whale] = projects.map((project) => ({ id: project.id, version: 1, checksum, project }));

  const everything = await send({ url: '/api/projects', headers: { 'Accept-Encoding': 'br, gzip' } });
  expect(everything.headers['content-encoding']).toBe('gzip');
  expect(everything.rawPayload.length).toBeLessThan(1500);
  expect(JSON.parse(gunzipSync(everything.rawPayload).toString())).toEqual({ projects: [star, cat, whale] });

  // Only the star is known in its present version and comes without content. The cat is at version
  // 1, not 2, so it comes whole, as does the whale, which isn't named. An id that the account
  // doesn't have does no harm.
  const versions = { [star.id]: 1, [cat.id]: 2, gone: 1 };
  // With q=0 the device declines gzip, so the answer must come as plain JSON.
  const unpacked = await send({
    method: 'POST',
    url: '/api/projects/list',
    headers: { 'Accept-Encoding': 'br, gzip;q=0', 'X-CSRF-Token': csrfToken },
    payload: { versions },
  });
  expect(unpacked.json()).toMatchObject({ projects: [{ id: star.id, version: 1, checksum }, cat, whale] });
});

test('a device learns which of its projects were deleted, and which ones a restored backup never had', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  // Base 0 stands for a new project, so these two uploads make versions 1 and 2.
  for (const version of [0, 1]) await ask(`PUT ${path}`, { project, version });
  await ask(`DELETE ${path}?version=2`);
  const unknown = async (versions: object) => (await ask('POST /api/projects/list', { versions })).body;
  // The versions are remembered beyond the deletion. An id is unknown when no remembered version
  // is as high as the one the device names: 1 and 2 were here, so the project was deleted, while 3
  // never was, so the device has something that the server lost.
  expect(await unknown({ [project.id]: 1, other: 1 })).toEqual({ projects: [], unknown: ['other'] });
  expect(await unknown({ [project.id]: 2 })).toEqual({ projects: [], unknown: [] });
  expect(await unknown({ [project.id]: 3 })).toEqual({ projects: [], unknown: [project.id] });
});

test('a deleted project is told from another one that had its number before a backup came back', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const checksums: string[] = [];
  // Written like real checksums, because the shelf drops whatever doesn't have their form. "made
  // up" is sent along with them and must not be remembered.
  const lost = ['10570000000000aa', '10570000000000bb'];
  for (const version of [0, 1]) {
    const lostVersions = [lost[version], 'made up'];
    const upload = { project: { ...project, title: `after ${version}` }, version, lostVersions };
    checksums.push((await ask(`PUT ${path}`, upload)).body.project.checksum);
  }
  const answerTo = async (version: number, checksum: string) => {
    const states = { [project.id]: { version, checksum } };
    return (await ask('POST /api/projects/unknown', { states })).body;
  };
  const isUnknown = async (version: number, checksum: string) => (await answerTo(version, checksum)).unknown.length > 0;
  // While the project exists it is listed as present. After the deletion it is neither present nor
  // unknown, which is how a device recognises that it was deleted.
  expect(await answerTo(2, checksums[1])).toEqual({ unknown: [], present: [project.id] });
  await ask(`DELETE ${path}?version=2`);
  expect(await answerTo(2, checksums[1])).toEqual({ unknown: [], present: [] });
  // Checksums that were here or were reported as lost are found whatever number comes with them:
  // the lost ones are asked for as versions 5 and 6, which never existed here. With a checksum
  // that was never noted, versions 1 and 2 are unknown, since those numbers belong to other
  // contents.
  for (const [k, checksum] of checksums.entries()) {
    expect(await isUnknown(k + 1, checksum)).toBe(false);
    expect(await isUnknown(k + 5, lost[k])).toBe(false);
    expect(await isUnknown(k + 1, 'made up')).toBe(true);
  }
});

test('a device learns that an upload had arrived whose answer it never got, also when others went on since', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const checksums: string[] = [];
  for (const version of [0, 1, 2]) {
    const upload = await ask(`PUT ${path}`, { project: { ...project, title: `after ${version}` }, version });
    checksums.push(upload.body.project.checksum);
  }
  const hadUnsent = async (known: number, checksum: string) => {
    // A known version of 0 means that the device has none from here, so its versions stay empty.
    // The checksum is of what it holds and believes to be unsent.
    const copies = { versions: known ? { [project.id]: known } : {}, unsent: { [project.id]: checksum } };
    return (await ask('POST /api/projects/list', copies)).body.projects[0].hadUnsent;
  };
  // The checksum must belong to a version after the known one, up to the present 3. The first
  // upload became version 1, which is later than 0 but not later than 1, so the same checksum
  // counts in the first case and not in the third.
  expect(await hadUnsent(0, checksums[0])).toBe(true);
  expect(await hadUnsent(1, checksums[1])).toBe(true);
  expect(await hadUnsent(1, checksums[0])).toBeUndefined();
  expect(await hadUnsent(1, 'another')).toBeUndefined();
});

test('uploads and deletions leave alone what took the place of its version after the data came back from a backup', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const known = (await ask(`PUT ${path}`, { project })).body.project.checksum;
  await ask(`DELETE ${path}?version=1`);
  // Deleted and uploaded anew, the project starts at version 1 again. Now two different contents
  // have had the same id and number, as happens after a backup is restored, and only the checksum
  // tells them apart.
  const other = await ask(`PUT ${path}`, { project: { ...project, title: 'Кот' } });
  const upload = (checksum: string) => ask(`PUT ${path}`, { project, version: 1, checksum });
  // The version fits but the checksum doesn't, so neither the upload nor the deletion may touch
  // what is there now. With the checksum of the present copy the same upload passes.
  expect((await upload(known)).status).toBe(409);
  expect((await ask(`DELETE ${path}?version=1&checksum=${known}`)).status).toBe(409);
  const [listed] = (await ask('GET /api/projects')).body.projects;
  expect(listed).toMatchObject({ version: 1, checksum: other.body.project.checksum, project: { title: 'Кот' } });
  expect((await upload(listed.checksum)).status).toBe(200);
  // A device that comes back only now sees that the version it knows isn't the one that this copy comes from.
  const afterwards = await ask('POST /api/projects/list', { versions: { [project.id]: 1 } });
  // The number 1 now stands for the later content. The device compares this checksum with that of
  // its own version 1 and finds that they differ.
  expect(afterwards.body.projects).toMatchObject([{ version: 2, knownChecksum: listed.checksum }]);
});

test('nobody reaches the projects of others', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const anna = await signIn('Анна');
  await anna.ask(`PUT ${path}`, { project });

  const boris = await signIn('Борис');
  expect((await boris.ask(`GET /api/projects?userId=${anna.userId}`)).status).toBe(403);
  expect((await boris.ask(`DELETE ${path}?userId=${anna.userId}&version=1`)).status).toBe(403);
  // Ids count within one account. For Boris there is nothing to delete under this id, which isn't
  // an error, and his upload starts at version 1 beside Anna's project, which the last check finds
  // unchanged.
  expect((await boris.ask(`DELETE ${path}?version=1`)).status).toBe(204);
  expect((await boris.ask(`PUT ${path}`, { project })).body).toMatchObject({ project: { id: project.id, version: 1 } });
  await boris.ask('POST /api/community/terms', { version: termsVersion });
  expect((await boris.ask('POST /api/community', { projectId: 'x', title: 'Чужое', description: '' })).status).toBe(
    404,
  );

  const guest = openBrowser();
  expect((await guest.ask('GET /api/projects')).status).toBe(401);
  expect((await guest.ask(`PUT ${path}`, { project })).status).toBe(401);
  expect((await anna.ask('GET /api/projects')).body.projects).toMatchObject([{ version: 1, project }]);
});

test('another site can’t change anything with the user’s cookie', async () => {
  const { signIn } = await openTestServer();
  const anna = await signIn('Анна');
  // An empty token, a wrong one, and one that is valid but belongs to another user's session.
  for (const csrfToken of ['', 'x'.repeat(43), (await signIn('Борис')).csrfToken]) {
    // This changes anna herself, so her next request carries the cookie of her session together
    // with the forged token.
    const forged = Object.assign(anna, { csrfToken });
    expect(await forged.ask(`PUT ${path}`, { project })).toEqual({ status: 403, body: { error: expect.any(String) } });
  }
});

// The first and third lack the form that every stored project must have. The second has that form,
// but its id isn't the one in the address.
test.each([
  ['without its layers', { ...project, layers: undefined }],
  ['under another id', { ...project, id: 'other' }],
  ['without a title', { ...project, title: 7 }],
])('a project %s, which would spoil the whole list, is refused', async (_, broken) => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  expect((await ask(`PUT ${path}`, { project: broken })).status).toBe(400);
});

test('a project that is called like something every record has spoils no list', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  // Every plain object inherits these names. Looking up known versions in one would find something
  // for them even when the device named nothing, so the shelf uses maps.
  const ids = ['constructor', 'toString', '__proto__'];
  for (const id of ids)
    expect((await ask(`PUT /api/projects/${id}`, { project: { ...project, id } })).status).toBe(200);
  const listed = [await ask('GET /api/projects'), await ask('POST /api/projects/list', { versions: { other: 1 } })];
  for (const { body } of listed) expect(body.projects.map(({ id }: { id: string }) => id)).toEqual(ids);
});

test('a damaged project breaks its list off, so that no device takes it for deleted, and the console tells', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const { ask } = await signIn('Анна');
  await ask(`PUT ${path}`, { project });
  // A second connection to the same data writes a byte that can't be unpacked, past all checks of
  // the routes.
  const database = openDatabase(dataFolder);
  database.exec(`UPDATE projects SET project = x'00'`);
  database.close();
  const tell = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The request itself has to fail. A complete answer that merely left the project out would look
  // to a device like a deletion.
  await expect(ask('GET /api/projects')).rejects.toThrow();
  expect(tell).toHaveBeenCalledWith(expect.stringMatching(/^20\S+ GET \/api\/projects broke off:$/), expect.any(Error));
  tell.mockRestore();
});

test('nobody can have the server look up so many projects that all others wait', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const list = async (count: number) => {
    // The limit is on the bytes of the request. An entry takes up to 19 of them, so 20,000 entries
    // stay below 400 KB, while 200,000 come to more than 3 MB and exceed the 1 MB allowed.
    const versions = Object.fromEntries(Array.from({ length: count }, (_, number) => [`project-${number}`, 1]));
    return (await ask('POST /api/projects/list', { versions })).status;
  };
  expect([await list(20_000), await list(200_000)]).toEqual([200, 413]);
});

test('a project may have 12 MB, and not more', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  // The text alone has this size. At 11.9 MB there is 0.1 MB left for the other fields and the
  // JSON around them.
  const withText = (megabytes: number) => ({ project: { ...project, title: 'x'.repeat(megabytes * 1024 * 1024) } });
  expect((await ask(`PUT ${path}`, withText(11.9))).status).toBe(200);
  expect(await ask(`PUT ${path}`, { ...withText(12.1), version: 1 })).toEqual({
    status: 413,
    body: { error: 'Сервер принимает до 12 МБ за раз. Уменьшите файл и повторите.' },
  });
});

test('an account whose place is full keeps what it has and can only make it smaller', async () => {
  const { signIn, dataFolder } = await openTestServer();
  const { userId } = await signIn('Анна');
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  // The shelf is called directly, as only here its space can be set, to 1,300 bytes instead of the
  // usual gigabyte.
  const shelf = createProjectShelf(database, 1300);
  // Random bytes can't be packed any smaller: the 1,000 hex digits still need at least 500 bytes.
  // Two such projects and a short one are too much for this shelf.
  const long = { ...project, title: randomBytes(500).toString('hex') };
  const upload = (change: object, version?: number) => {
    const stored = { ...long, ...change };
    return shelf.upload(userId, stored.id, JSON.stringify(stored), version);
  };
  await upload({});
  await upload({ id: 'second', title: 'Короткий' });
  const refusal = { status: 507, message: expect.stringContaining('заняли всё место') };
  await expect(upload({ id: 'third' })).rejects.toMatchObject(refusal);
  // Only the growth of a project counts against the space. Making the short one long is refused
  // like a new long one, while shortening the first is allowed even now and makes the room that
  // the third one needs.
  await expect(upload({ id: 'second' }, 1)).rejects.toMatchObject(refusal);
  await upload({ title: 'Короче' }, 1);
  await upload({ id: 'third' });
});

test('a later save, for which little is sent, doesn’t wait for those who publish', async () => {
  const { signIn } = await openTestServer();
  const { ask } = await signIn('Анна');
  await ask(`PUT ${path}`, { project });
  const kit = sampleKit();
  const [{ project: sample, ...component }] = kit.components;
  // The points leap across the area instead of following a line: k = 1 gives (37, 91) and k = 3
  // gives (111, 73). With rounded corners on top, each of the six components takes the server some
  // work.
  const points = Array.from({ length: 600 }, (_, k) => ({ x: (k * 37) % 200, y: (k * 91) % 200 }));
  const scribble = createLayer('path', { ...sample, layers: [] }, { points, closed: true, cornerRadius: 24 });
  const components = Array.from({ length: 6 }, (_, k) => ({
    ...component,
    id: `${k}`,
    project: { ...sample, layers: [scribble] },
  }));
  const publishing = Array.from({ length: 4 }, async (_, k) => {
    const author = Object.assign(await signIn(`author ${k}`), { address: `198.51.100.${k}` });
    await author.ask('POST /api/community/terms', { version: termsVersion });
    // Returns the request as a function, not yet sent, so that signing in and accepting the terms
    // are over for all four authors before any of them publishes.
    return () => author.ask('POST /api/kits', { kit: { ...kit, components } });
  });
  const kits = (await Promise.all(publishing)).map((publish) => publish());
  await ask('GET /api/config'); // by now all four have begun
  // The short form of an upload: pictures may be references to those of the base version, so the
  // server has to read version 1 before it stores version 2.
  const saving = ask(`PUT ${path}`, { projectWithReferences: project, version: 1 });
  // The first answer of all five must be that of the save, since a published kit has no project of
  // version 2 in its answer.
  expect((await Promise.race([saving, ...kits])).body).toMatchObject({ project: { version: 2 } });
  // Waiting for the kits also proves that the save didn't get ahead because publishing had failed.
  for (const published of kits) expect((await published).status).toBe(200);
});
