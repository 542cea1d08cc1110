/*
 * Tests when pictures and kept checkpoints give way in a shared project, and when they must stay.
 * The first two tests call the store and the shared space directly, with small limits and rows
 * whose times are moved back or written by hand. The last one works through the routes and a
 * socket, as a page would. Each opens its own connection to the room's data folder, so it can read
 * and change rows that no route shows.
 */
import { createHash } from 'node:crypto';
import { expect, onTestFinished, test, vi } from 'vitest';
import { type AnimationProject, createLayer } from '#animation/document';
import { sharedStar, withLayer } from '#collaboration/document/testing';
import { openDatabase } from '../../database/openDatabase';
import { createSharedSpace } from '../projects/sharedSpace';
import { openTestRoom, operation } from '../testing/openTestRoom';
import { createPictureStore } from './pictureStore';
import { createUnusedPictures } from './unusedPictures';

const dot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('pictures that nothing shows make room for others, but for those that have just come', async () => {
  const { room, anna, dataFolder } = await openTestRoom();
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const unused = createUnusedPictures(database);
  const add = (name: string) => {
    const sha256 = createHash('sha256').update(name).digest('hex');
    // Two pictures of 9000 bytes make 18,000 and fit into 20,000; a third would make 27,000.
    const pictures = createPictureStore(database, createSharedSpace(database, unused, 20_000), unused);
    pictures.add(room.id, anna.userId, { sha256, mime: 'image/png', size: 9000 }, Buffer.alloc(9000));
  };
  add('first');
  add('second');
  expect(() => add('third')).toThrow('заняли всё место');
  // Moves both pictures back by 15 minutes, so they no longer count as just come. The third then
  // takes the place of both, which leaves one row.
  database.exec('UPDATE roomPictures SET usedAt = usedAt - 900000');
  add('third');
  expect(database.prepare('SELECT count(*) FROM roomPictures').pluck().get()).toBe(1);
});

test('what the server keeps from time to time makes room for a photo, and what was kept before somebody replaced the project doesn’t', async () => {
  const { room, anna, dataFolder } = await openTestRoom();
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  const unused = createUnusedPictures(database);
  // The size column says 9000 although the picture holds a single byte: the test relies on the
  // space being reckoned by that column.
  const addPicture = database.prepare("INSERT INTO roomPictures VALUES (?, ?, 'image/png', 9000, 0, x'00', NULL)");
  const keep = database.prepare(`
    INSERT INTO roomCheckpoints (id, roomId, name, authorId, createdAt, revision, pictures, project, isAutomatic, isRegular)
    VALUES (?, ?, '', ?, '', 0, json_array(?), zeroblob(500), 1, ?)`);
  // Each checkpoint names one picture, so that picture can go only when its checkpoint does. Only
  // the first one isn't regular.
  for (const [name, isRegular] of [
    ['replaced', 0],
    ['first', 1],
    ['second', 1],
  ] as const) {
    addPicture.run(room.id, name);
    keep.run(name, room.id, anna.userId, name, isRegular);
  }
  const add = (size: number) => createSharedSpace(database, unused, 32_000).makeSpace(room.id, size);
  const kept = () => database.prepare('SELECT id FROM roomCheckpoints').pluck().all();
  // The three pictures take 27,000, and 9000 more would pass 32,000. Dropping 'first' with its
  // picture brings the sum to 27,000. 'replaced' is older but not regular, so it stays.
  add(9000);
  expect(kept()).toEqual(['replaced', 'second']);
  // Where it doesn't help, it stays.
  expect(() => add(30_000)).toThrow('заняли всё место');
  expect(kept()).toEqual(['replaced', 'second']);
  // Everybody waits while the server looks, so whoever tries again soon doesn't have it look again.
  const look = vi.spyOn(unused, 'shown');
  // Unlike `add`, this uses one space for all three calls, which together may look only twice.
  const { makeSpace } = createSharedSpace(database, unused, 32_000);
  for (let k = 0; k < 3; k++) expect(() => makeSpace(room.id, 30_000)).toThrow('заняли всё место');
  expect(look).toHaveBeenCalledTimes(2);
});

test('a picture stays as long as the project or a kept version needs it', async () => {
  const star = sharedStar();
  const image = { source: dot, width: 1, height: 1 };
  const pictured = {
    ...star,
    layers: [...star.layers, createLayer('rectangle', star, { id: 'dot', image, points: [] })],
  };
  const { anna, path, dataFolder, connect } = await openTestRoom(pictured);
  const database = openDatabase(dataFolder);
  const countPictures = () => database.prepare('SELECT count(*) FROM roomPictures').pluck().get();
  const socket = await connect(anna);
  await anna.ask(`POST ${path}/checkpoints`, { name: 'С точкой' });

  let project: AnimationProject = pictured;
  let steps = 0;
  // Waits for the answer before it moves `project` on, so each step starts from what the server
  // has confirmed.
  async function work(next = project) {
    socket.send({ type: 'operation', operation: operation(`step${++steps}`, project, next) });
    await socket.next('operation');
    project = next;
  }
  /** Enough for a new snapshot, which is when pictures go. */
  async function workLong() {
    const { revision } = (await anna.ask(`GET ${path}`)).body.room;
    // The revision has grown by the next call, so its positions don't repeat: from revision 0 they
    // run from 1000 to 1059, later ones start higher.
    for (let k = 0; k < 60; k++) await work(withLayer(project, 'star', { x: revision + k + 1000 }));
    const snapshot = database.prepare('SELECT revision FROM roomSnapshots').pluck();
    await vi.waitFor(() => expect(snapshot.get()).toBeGreaterThan(revision));
  }
  // 25 hours, just more than the day for which a picture is kept after its last use.
  const passDay = () => database.exec('UPDATE roomPictures SET usedAt = usedAt - 90000000');

  passDay();
  await workLong();
  // Old as it is, the picture stays, because the project still shows it.
  expect(countPictures()).toBe(1);
  await work(star);
  passDay();
  await workLong();
  expect(countPictures()).toBe(1); // the checkpoint has it, and what was kept when somebody went on
  const { checkpoints } = (await anna.ask(`GET ${path}/checkpoints`)).body;
  expect(checkpoints).toHaveLength(2);
  for (const { id } of checkpoints) expect((await anna.ask(`DELETE ${path}/checkpoints/${id}`)).status).toBe(204);
  // The picture's time was moved back before the last long work, so a new snapshot is enough to
  // remove it once both checkpoints are gone.
  await workLong();
  expect(countPictures()).toBe(0);
  database.close();
});
