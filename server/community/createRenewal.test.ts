/*
 * Checks the renewal of older publications against a real database in a temporary folder.
 * `openOlder` fills it with rows whose photos still tell their place and puts all of them on the
 * waiting list. The tests then renew them in different ways, by asking for content, through the
 * review commands, beside other work or directly, and compare what is stored, shown and still
 * waiting.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { hashImageBytes, serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { notedPlace, notePlace, photoStart } from '#platform/testing';
import { packTextSync, unpack } from '../answers/packedText';
import { openDatabase } from '../database/openDatabase';
import { designDetails } from '../kits/KitContent';
import { atOnce } from './atOnce';
import { createRenewal, isOlder, leastSpace } from './createRenewal';
import { createPublications } from './publications';
import { renewBesideWork } from './renewBesideWork';
import { review } from './review';

/**
 * The photo is in base64, so a place in it can't be found in the text until that is decoded.
 */
const json = (photo: Uint8Array) => `{"source":"data:image/jpeg;base64,${Buffer.from(photo).toString('base64')}"}`;

/** Publications as an earlier version has left them, of which the tables have made a list. */
async function openOlder(states: Record<string, 'approved' | 'rejected'>) {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-older-'));
  const database = openDatabase(folder);
  onTestFinished(async () => {
    database.close();
    await rm(folder, { recursive: true });
  });
  database.exec(`INSERT INTO users (id, createdAt) VALUES ('anna', '')`);
  const content = packTextSync(json(notePlace(photoStart)));
  const add = database.prepare(`
    INSERT INTO publications (id, kind, authorId, sourceId, status, title, description, searchText, details, content)
    VALUES (@id, 'addon', 'anna', @id, @status, 'Ёж', '', 'ёж', '{}', @content)`);
  for (const [id, status] of Object.entries(states)) add.run({ id, status, content });
  // Only a publication with the id `corrected` gets a correction, and only rejected ones a
  // rejection. Every number goes onto the waiting list.
  database.exec(`
    INSERT INTO corrections SELECT id, 'pending', 'Кот', '', '', '{}', 0, content FROM publications WHERE id = 'corrected';
    INSERT INTO rejections SELECT id, '', authorId FROM publications WHERE status = 'rejected';
    INSERT INTO olderPublications SELECT number FROM publications`);
  const read = database.prepare<[string], Buffer>('SELECT content FROM publications WHERE id = ?').pluck();
  return {
    database,
    say: (...command: string[]) => review(database, folder, command),
    stored: (id: string) => unpack(read.get(id) ?? Buffer.alloc(0)).toString(),
  };
}

test('whatever an earlier version has left shows without the places in its photos, also once it is approved', async () => {
  const { database, say, stored } = await openOlder({ rejected: 'rejected', corrected: 'approved', seen: 'approved' });
  const renewal = createRenewal(database);
  // Asking for the content is enough to renew this one; the other two are left to the review
  // commands.
  expect(unpack(renewal.content('seen') ?? Buffer.alloc(0)).toString()).toBe(json(photoStart));
  for (const [id, list] of [
    ['rejected', 'rejected'],
    ['corrected', 'review'],
  ]) {
    // Approving takes the name of the state besides the id, so it is read from the list that the
    // reviewer would see.
    const [, state] = new RegExp(`${id} (\\S+)  addon, .*(?:rejected|correction)`).exec(say(list)) ?? [];
    expect(say('approve', id, state)).toBe('The publication is approved.');
    expect(stored(id)).toBe(json(photoStart));
  }
  expect(renewal.list()).toEqual([]);
});

test('a server that is ended in the middle of renewing them goes on there with its next start', async () => {
  const { database, stored } = await openOlder({ first: 'approved', second: 'approved', third: 'approved' });
  const { list, renew } = createRenewal(database);
  const told = vi.spyOn(console, 'log').mockReturnValue();
  onTestFinished(() => told.mockRestore());
  // Started and ended at once: the call returns the function that ends it. The next lines show
  // that the first two still wait.
  renewBesideWork(database)();
  renew('third');
  expect([list(), stored('third')]).toEqual([['second', 'first'], json(photoStart)]);
  // Proves that the photo really tells its place before the second start, or the last comparison
  // would show nothing.
  expect(atob(/base64,([^"]+)/.exec(stored('first'))?.[1] ?? '')).toContain(notedPlace);
  const end = renewBesideWork(database);
  onTestFinished(end);
  await expect.poll(list).toEqual([]);
  expect([stored('first'), stored('second')]).toEqual([json(photoStart), json(photoStart)]);
  // They were stored with `ё`. A single value for all three rows shows that the search text was
  // renewed along with the photos.
  expect(database.prepare('SELECT DISTINCT searchText FROM publications').pluck().all()).toEqual(['еж']);
});

test('people keep the last room of a disk, and what lists say of a kit is true of the file that goes out meanwhile', async () => {
  const { database } = await openOlder({ kit: 'approved' });
  const graph = new SceneGraph();
  graph.images.set(hashImageBytes(notePlace(photoStart)), notePlace(photoStart));
  const file = Buffer.from(await serializeDesign(graph));
  const details = JSON.stringify({ componentCount: 1, design: { filename: 'Ёж.fig', ...designDetails(file) } });
  const content = packTextSync(JSON.stringify({ kit: { name: 'Ёж' }, design: file.toString('base64') }));
  database.prepare(`UPDATE publications SET kind = 'kit', details = ?, content = ?`).run(details, content);
  // One byte below the limit, which `renew` refuses; exactly `leastSpace` passes, as three times
  // this small content is less than that.
  let free = leastSpace - 1;
  const renewal = createRenewal(database, () => free);
  const publications = createPublications(database, () => false);
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  // The first round has no room, so content and details are renewed only for the answer. The
  // second stores them, and the details are read from the row.
  for (const isRenewed of [false, true]) {
    vi.setSystemTime(isRenewed ? '2027-03-01' : '2027-02-01');
    expect(renewal.renew('kit')).toBe(isRenewed);
    const { kit, design } = JSON.parse(unpack(renewal.content('kit') ?? Buffer.alloc(0)).toString());
    const sent = Buffer.from(design, 'base64');
    expect([kit.name, sent.includes(notedPlace)]).toEqual(['Ёж', false]);
    // Details are worked out at a later date than the file, so they agree with it only if the time
    // of renewing makes no difference.
    vi.setSystemTime('2027-04-01');
    const stored = String(database.prepare('SELECT details FROM publications').pluck().get());
    const shown = isRenewed ? stored : renewal.details({ id: 'kit', details: stored });
    expect(JSON.parse(shown).design).toEqual({ filename: 'Ёж.fig', ...designDetails(sent) });
    free = leastSpace;
  }
  expect(atOnce(publications.listKits('', { view: 'all', limit: 9 }))).toHaveLength(1);
});

test('whoever looks for an older one finds it before it is renewed', async () => {
  const { database } = await openOlder({ hedgehog: 'approved' });
  // The stored text has `ё`, so finding it by `еж` needs both letters to count as one. The third
  // search shows that others are still left out.
  const find = (search: string) =>
    createPublications(database, () => false).list('', 'addon', { view: 'all', search, limit: 9 });
  expect([find('Ёж'), find('еж'), find('ёлка')].map(({ length }) => length)).toEqual([1, 1, 0]);
});

test('a damaged one takes no others along', async () => {
  const { database } = await openOlder({ damaged: 'approved', whole: 'approved' });
  // Details that can't be parsed make the write throw. Its transaction is undone, so this one
  // stays on the list while the next is renewed.
  database.exec(`UPDATE publications SET details = '' WHERE id = 'damaged'`);
  const find = database.prepare<[], { id: string; isOlder: 0 | 1 }>(
    `SELECT id, ${isOlder} FROM publications ORDER BY id`,
  );
  expect(atOnce(createRenewal(database).renewed(() => find.all()))).toEqual([
    { id: 'damaged', isOlder: 1 },
    { id: 'whole', isOlder: 0 },
  ]);
});

test('whoever hides all of an author waits for none of them, and can take that back once they are renewed', async () => {
  const { database, say } = await openOlder({ first: 'approved', second: 'approved' });
  const { list, renew } = createRenewal(database);
  expect(say('reject', '@anna')).toContain('2 publications are rejected');
  // Both still wait after the rejection, so it went through without renewing either.
  expect(list()).toEqual(['second', 'first']);
  // Renewing changes the content and with it the name of the state, under which the rejection is
  // stored. Unless the rejection is renamed too, approving would leave it behind, and the count at
  // the end wouldn't be 0.
  for (const id of list()) renew(id);
  for (const [, id, state] of say('rejected').matchAll(/(\S+) (\S+) {2}addon, rejected/g)) say('approve', id, state);
  expect(database.prepare('SELECT count(*) FROM rejections').pluck().get()).toBe(0);
});
