/*
 * Runs the owner's `review` commands against a real test server and checks what authors, visitors
 * and reporters get to see afterwards. `openCommunity` signs in Anna, who publishes, and Boris,
 * who looks and reports, and opens a database connection of its own to the server's data folder.
 * Requests go through the server and commands through that connection, so both sides meet in the
 * stored data. Most steps depend on the ones before: a state must be listed before it can be
 * named, and its name is read from the printed text by regular expressions.
 */
import { readFile, stat, truncate } from 'node:fs/promises';
import { expect, onTestFinished, test } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { openDatabase } from '../database/openDatabase';
import { openTestServer, type TestBrowser } from '../testing/openTestServer';
import { samplePlugin } from '../testing/samplePackages';
import { review } from './review';

const empty = createProject('Кот');
/**
 * One project serves nearly every test. Its id stays the same, so publishing it again under
 * another title changes the same publication instead of adding one.
 */
const cat = { ...empty, layers: [createLayer('star', empty)] };

/**
 * `needsReview` decides whether first publications wait for the owner or show at once. Anna's
 * project is stored on the server beforehand, because publishing sends only its id.
 */
async function openCommunity(needsReview: boolean) {
  const { signIn, dataFolder } = await openTestServer({ needsReview });
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  const database = openDatabase(dataFolder);
  onTestFinished(() => void database.close());
  // Must equal `termsVersion` in publishing.ts. With another version the route refuses the body,
  // and Anna's later publications would be answered with 403.
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  await anna.ask(`PUT /api/projects/${cat.id}`, { project: cat });
  return {
    anna,
    boris,
    signIn,
    database,
    // Returns the text that a command prints, or throws what it complains about, so tests can
    // check both without a terminal.
    say: (...command: string[]) => review(database, dataFolder, command),
    // The answer carries the state as the author sees it: `status` belongs to the stored
    // publication, `correction` to a newer state that waits beside it, or is null.
    async publish(title: string): Promise<{ id: string; status: string; correction: string | null }> {
      const answer = await anna.ask('POST /api/community', { projectId: cat.id, title, description: 'Хвост' });
      return answer.body.work;
    },
    // Titles come newest first and as that browser may see them, so asking as Boris shows what is
    // public and not what Anna has in review.
    titles: async ({ ask }: TestBrowser, list = 'community') =>
      (await ask(`GET /api/${list}`)).body.works.map(({ title }: { title: string }) => title),
  };
}

/** The name that the list gives to the state with this title. */
const stateOf = (list: string, title: string) => new RegExp(`(\\S+)  [^\\n]+\\n  ${title}\\n`).exec(list)?.[1] ?? '';

test('what was approved is what was looked at, and stays until its correction is approved', async () => {
  const { boris, say, publish, titles } = await openCommunity(true);
  const { id, status } = await publish('Кот');
  expect([status, await titles(boris)]).toEqual(['pending', []]);
  const list = say('review');
  expect(list).toMatch(/work, pending\n {2}Кот\n {2}by Анна, @Анна\n {2}Хвост\n {2}.+\.html$/);
  // The entry ends with the path of an HTML page, so the text behind the last indented line break
  // is the file to open.
  const page = await readFile(list.split('\n  ').at(-1) ?? '', 'utf8');
  expect(page.match(/<img src="data:image\/svg\+xml/g)).toHaveLength(24);

  // The first state is still pending, so this one replaces it in place under the same id. The name
  // taken from the old list then fits nothing, and approving by it must fail.
  await publish('Пёс');
  expect(() => say('approve', id)).toThrow('Say which state');
  expect(() => say('approve', id, stateOf(list, 'Кот'))).toThrow('not what you looked at');
  say('approve', id, stateOf(say('review'), 'Пёс'));
  expect(await titles(boris)).toEqual(['Пёс']);

  // Now an approved state exists, so the new one goes to the corrections. Boris keeps seeing the
  // old title until the correction is approved by its own name.
  expect(await publish('Кит')).toMatchObject({ id, status: 'approved', correction: 'pending' });
  expect(await titles(boris)).toEqual(['Пёс']);
  say('approve', id, stateOf(say('review'), 'Кит'));
  expect(await titles(boris)).toEqual(['Кит']);
  expect(say('review')).toBe('Nothing waits for review.');
});

test('nothing hides in a heavy work between the frames that are looked at, and many such works don’t fill the disk', async () => {
  const { anna, say } = await openCommunity(true);
  // Its artwork is so long that the film has no room for ten frames a second.
  const text = { tag: 'desc', attrs: {}, children: ['a'.repeat(1_500_000)] };
  // Every frame that shows this artwork carries its 1,500,000 characters, which are 2,000,000 in
  // base64. A page of at most 12,000,000 bytes therefore holds fewer than six such frames for a
  // duration of 60.
  const svg = { width: 9, height: 9, root: { tag: 'svg', attrs: {}, children: [text] } };
  // Visible from 0.13 to 0.9 only. A handful of frames spread evenly over 60 would stand ten or
  // more apart and miss it, so the page has to pick a frame for it. The unusual colour makes it
  // easy to find.
  const hidden = createLayer('ellipse', empty, { fill: '#badbad', inPoint: 0.13, outPoint: 0.9 });
  const layers = [hidden, createLayer('rectangle', empty, { svg })];
  const work = { ...empty, id: 'heavy', duration: 60, layers };
  await anna.ask('PUT /api/projects/heavy', { project: work });
  const { body } = await anna.ask('POST /api/community', { projectId: 'heavy', title: 'Фото', description: '' });
  // Falls back to the whole body, so that a refusal shows its message in the failed test instead
  // of a bare undefined.
  expect(body.work?.status ?? body).toBe('pending');
  const page = await readFile(say('review').split('\n  ').at(-1) ?? '', 'utf8');
  // The pictures are SVG text in base64, and decoding them lets the colour be searched as plain
  // text.
  const frames = [...page.matchAll(/base64,([^"]+)"/g)].map(([, text]) => Buffer.from(text, 'base64').toString());
  expect(frames.some((frame) => frame.includes('#badbad'))).toBe(true);

  // Once a work has no room for a single frame, the owner is told so.
  const copies = Array.from({ length: 7 }, () => createLayer('rectangle', empty, { svg }));
  // Seven copies make 10,500,000 characters, or 14,000,000 in base64, which is more than one page
  // may hold. They still pass the limit of 64,000,000 for what a project may draw.
  await anna.ask('PUT /api/projects/huge', { project: { ...work, id: 'huge', layers: copies } });
  await anna.ask('POST /api/community', { projectId: 'huge', title: 'Фото', description: '' });
  // The files stand in the order of publishing: "heavy" first, "huge" second. The next lines rely
  // on that when they read `files[1]`.
  const files = say('review').match(/\S+\.html$/gm) ?? [];
  expect(await Promise.all(files.map(async (file) => (await stat(file)).size <= 12_000_000))).toEqual([true, true]);
  expect(await readFile(files[1], 'utf8')).toContain('too heavy to be shown whole');

  // Together with "heavy" and "huge" these nine make eleven works, one more than there is room for
  // when every file has the largest size.
  for (const id of ['work3', 'work4', 'work5', 'work6', 'work7', 'work8', 'work9', 'work10', 'work11']) {
    await anna.ask(`PUT /api/projects/${id}`, { project: { ...cat, id } });
    // Ten files of the largest size leave no room for another.
    if (id === 'work11') for (const file of say('review').match(/\S+\.html$/gm) ?? []) await truncate(file, 12_000_000);
    // For "work11" this runs after the ten files before it were stretched. `truncate` also
    // lengthens a file, so they count as 12,000,000 bytes each, 120,000,000 in total, without any
    // heavy project being drawn.
    await anna.ask('POST /api/community', { projectId: id, title: id, description: '' });
  }
  // The description is empty and prints no line, so the note about the missing file comes directly
  // after the line that names the author.
  const later = /work11\n.+\n +Its file has no room yet/;
  const list = say('review');
  expect(list).toMatch(later);
  // Without the m flag this reads the first entry of the list. Once that work is approved it no
  // longer waits, its file makes room, and the next review can write the one for "work11".
  const [, id, state] = /^(\S+) (\S+) /.exec(list) ?? [];
  say('approve', id, state);
  expect(say('review')).not.toMatch(later);
});

test('what people see and report comes before all that waits, and several are answered at once', async () => {
  const { anna, boris, database, say, titles } = await openCommunity(true);
  const ids: string[] = [];
  for (const title of ['a', 'b', 'c']) {
    await anna.ask(`PUT /api/projects/${title}`, { project: { ...cat, id: title } });
    ids.push((await anna.ask('POST /api/community', { projectId: title, title, description: '' })).body.work.id);
  }
  // Gives pairs of id and state name in the order of the list. Spread into a command, a pair
  // becomes two of its words.
  const listed = () => [...say('review').matchAll(/^(\S+) (\S+) {2}work/gm)].map(([, id, state]) => [id, state]);
  const [first, second, third] = listed();
  expect([first[0], second[0], third[0]]).toEqual(ids);
  say('approve', ...third);
  await boris.ask('POST /api/content-reports', { kind: 'work', id: third[0], reason: 'spam' });
  // The approved work had left the list and comes back through the report, ahead of the older ones
  // that wait. Its pair is unchanged, so neither approval nor report gives a state a new name.
  expect(listed()).toEqual([third, first, second]);

  // The first pair is right and the second is not. The whole command has to fail before it changes
  // anything, which the unchanged titles below prove.
  expect(() => say('approve', ...first, second[0], '0123456789abcdef')).toThrow(
    `${second[0]} is not what you looked at`,
  );
  expect(await titles(boris)).toEqual(['c']);
  say('approve', ...first, ...second);
  // The order follows the publications' numbers and not the time of approval: "c" was approved
  // first and still stands first.
  expect(await titles(boris)).toEqual(['c', 'b', 'a']);
  expect(() => say('reject', ids[0], 'nobody')).toThrow('There is no publication or comment nobody.');
  // Rejecting takes bare ids and pairs of id and state in one command. The count below shows three
  // rejections for these four words, so the state name isn't taken for another publication.
  say('reject', ids[0], ...second, ids[2]);
  expect(await titles(boris)).toEqual([]);
  expect(database.prepare('SELECT count(*) FROM rejections').pluck().get()).toBe(3);
});

test('a rejected author waits for approval from then on, unless the rejection is taken back', async () => {
  const { anna, boris, say, publish, titles } = await openCommunity(false);
  const { id } = await publish('Кот');
  say('reject', id);
  // Nothing needs review on this server, so the rejection alone makes the author wait. Withdrawing
  // the work and publishing it anew doesn't lift that either.
  expect((await publish('Кот')).status).toBe('pending');
  await anna.ask(`DELETE /api/community/${id}`);
  expect([(await publish('Пёс')).status, await titles(boris)]).toEqual(['pending', []]);

  say('reject', id);
  expect(say('review')).toBe('Nothing waits for review.');
  say('approve', id, stateOf(say('rejected'), 'Пёс'));
  expect(await titles(boris)).toEqual(['Пёс']);
  // Two states were rejected, "Кот" and "Пёс", and only the second was approved again. The other
  // rejection still stands, so the next correction waits.
  expect((await publish('Кит')).correction).toBe('pending');
});

test('a rejection can be taken back after its author has withdrawn the work', async () => {
  const { anna, say, publish } = await openCommunity(false);
  const { id } = await publish('Кот');
  // The answer to a rejection ends with the command that takes it back. Leaving out the whole
  // match keeps its two words, the id and the state name.
  const [, ...takingBack] = /approve (\S+) (\S+)$/.exec(say('reject', id)) ?? [];
  await anna.ask(`DELETE /api/community/${id}`);
  expect((await publish('Пёс')).status).toBe('pending');
  // The rejected state is gone from the publications by now, and "Пёс" is what waits under that
  // id. The old state name must still find its rejection.
  expect(say('approve', ...takingBack)).toBe('The rejection is taken back.');
  expect((await publish('Пёс')).status).toBe('approved');
});

test('approving takes back a rejection that is older than the names of states', async () => {
  const { database, say, publish } = await openCommunity(false);
  const { id } = await publish('Кот');
  // Written past the commands, so the publication itself stays approved. That is why the next
  // state becomes a correction and not a replacement.
  database.exec(`INSERT INTO rejections SELECT id, '', authorId FROM publications`);
  await publish('Пёс');
  say('approve', id, stateOf(say('review'), 'Пёс'));
  expect(await publish('Кит')).toMatchObject({ status: 'approved', correction: null });
});

/** Three people who have been here for long, each at home. */
async function openReporters({ boris, signIn, database }: Awaited<ReturnType<typeof openCommunity>>) {
  const reporters = [boris, await signIn('Вера'), await signIn('Глеб')];
  reporters.forEach((reporter, k) => {
    // Requests after signing in come from an address of their own for each reporter, since reports
    // from a single network don't count as those of several people.
    reporter.address = `203.0.113.${k}`;
  });
  // Applies to every account, Anna's too. Fresh accounts would not count as reporters, and the
  // tests that need several reports would prove nothing.
  database.exec(`UPDATE users SET createdAt = '2020-01-01T00:00:00.000Z'`);
  return reporters;
}

test('one report holds nothing back; those of several people do, and outlive the withdrawal of the work', async () => {
  const community = await openCommunity(false);
  const { anna, say, publish } = community;
  const { id } = await publish('Кот');
  const report = ({ ask }: TestBrowser) => ask('POST /api/content-reports', { kind: 'work', id, reason: 'spam' });
  const [first, ...others] = await openReporters(community);
  expect((await report(first)).status).toBe(204);
  expect((await publish('Кот')).status).toBe('approved');
  for (const other of others) await report(other);
  await anna.ask(`DELETE /api/community/${id}`);
  // The form says so beforehand.
  expect((await anna.ask('GET /api/config')).body.reviewsPublications).toBe(true);
  // The publication is deleted, yet its title can be printed because the report keeps a copy of
  // it.
  expect(say('review')).toContain(`${id}  withdrawn, reported: spam, spam, spam\n  Кот`);
  expect((await publish('Кот')).status).toBe('pending');
  await anna.ask(`DELETE /api/community/${id}`);
  // The work is withdrawn, so there is no state left to look at and the id alone is enough.
  // Answered reports no longer hold the author back, as the next line shows.
  expect(say('approve', id)).toBe('The reports are answered.');
  expect((await publish('Кот')).status).toBe('approved');
});

test('a reported work stays as it was reported until the owner has looked, and its author can withdraw it', async () => {
  const { anna, boris, say, publish, titles } = await openCommunity(false);
  const { id } = await publish('Обидное');
  const report = () => boris.ask('POST /api/content-reports', { kind: 'work', id, reason: 'unsafe' });
  await report();
  // A single report is enough to hold changes of the reported work itself. Boris keeps seeing what
  // he reported, so the owner can judge the same state.
  expect(await publish('Кот')).toMatchObject({ status: 'approved', correction: 'pending' });
  expect(await titles(boris)).toEqual(['Обидное']);
  // Approves the very state that was reported and not the correction beside it, which means that
  // the report was wrong.
  say('approve', id, stateOf(say('review'), 'Обидное'));
  expect(await publish('Кот')).toMatchObject({ status: 'approved', correction: null });
  // He was wrong, and nobody else has reported it.
  await report();
  // Boris reports again, but an account that was wrong before is left out when publishing looks
  // for open reports, so the correction goes straight through.
  expect((await publish('Пёс')).correction).toBeNull();
  expect((await anna.ask(`DELETE /api/community/${id}`)).status).toBe(204);
});

test('what was reported waits, too, when its author withdraws it and publishes it anew', async () => {
  const { anna, boris, say, publish } = await openCommunity(false);
  const { id } = await publish('Обидное');
  await boris.ask('POST /api/content-reports', { kind: 'work', id, reason: 'unsafe' });
  await anna.ask(`DELETE /api/community/${id}`);
  // The report has kept author and source. Publishing looks for these two and not for a row of the
  // publication, so the withdrawal doesn't shake it off.
  expect((await publish('Кот')).status).toBe('pending');
  const other = createProject('Пёс');
  await anna.ask(`PUT /api/projects/${other.id}`, { project: { ...other, layers: cat.layers } });
  const another = await anna.ask('POST /api/community', { projectId: other.id, title: 'Пёс', description: '' });
  // Another project has another source, so the report against the first one doesn't hold it.
  expect(another.body.work.status).toBe('approved');
  // Approved is "Кот", while Boris had reported "Обидное". Unlike in the test before, this doesn't
  // make his report a wrong one.
  say('approve', id, stateOf(say('review'), 'Кот'));
  expect((await publish('Пёс')).status).toBe('approved');
  // He was right about what he saw, and counts again.
  await boris.ask('POST /api/content-reports', { kind: 'work', id, reason: 'unsafe' });
  expect((await publish('Кит')).correction).toBe('pending');
});

test('the list says who wrote a reported comment, and what the profiles of authors say', async () => {
  const { anna, boris, say, publish } = await openCommunity(true);
  // The line break in the text about herself must be printed as a space, or a profile could add
  // lines of its own to the list.
  await anna.ask('PUT /api/profile', { displayName: 'Анна', bio: 'Ненавижу\nвсех', telegramChannel: 'anna' });
  await publish('Кот');
  expect(say('review')).toContain('\n  Хвост\n  profile: Ненавижу всех, t.me/anna\n');
  const { room } = (await anna.ask('POST /api/collaboration/projects', { project: cat })).body;
  const path = `/api/collaboration/projects/${room.id}`;
  const { token } = (await anna.ask(`POST ${path}/invites`, { role: 'editor' })).body;
  await boris.ask('POST /api/collaboration/join', { token });
  await boris.ask(`POST ${path}/comments`, { text: 'Фу', anchor: { timeTick: 0 } });
  const [{ id }] = (await anna.ask(`GET ${path}/comments`)).body.comments;
  await anna.ask(`POST ${path}/discussion/comment/${id}/report`, { reason: 'unsafe' });
  // Without the m flag the dollar sign means the end of the whole text, so the reported comment
  // stands after the waiting work and names Boris, who wrote it, not Anna, who reported it.
  expect(say('review')).toMatch(/comment, reported: unsafe\n {2}Фу\n {2}by Борис, @Борис$/);
});

test('accounts whose reports were wrong hold nobody back a second time', async () => {
  const community = await openCommunity(false);
  const { say, publish } = community;
  const { id } = await publish('Кот');
  const reporters = await openReporters(community);
  const reportAll = async () => {
    for (const { ask } of reporters) await ask('POST /api/content-reports', { kind: 'work', id, reason: 'spam' });
    return (await publish('Кот')).status;
  };
  expect(await reportAll()).toBe('approved'); // the state that everybody saw stays
  expect((await publish('Кит')).correction).toBe('pending');
  // Approving the reported state marks the three accounts as wrong. Their second round still shows
  // in the list, but the correction after it no longer waits.
  say('approve', id, stateOf(say('review'), 'Кот'));
  await reportAll();
  expect(say('review')).toContain('spam, spam, spam');
  expect((await publish('Кит')).correction).toBeNull();
});

// Each case has a name and the SQL that takes away one condition under which three reports count
// together: accounts of some age, or reports from different networks.
test.each([
  ['new accounts', `UPDATE users SET createdAt = '${new Date().toISOString()}'`],
  ['accounts of one network', `UPDATE reports SET addressHash = 'school'`],
])('%s silence no author by their reports', async (_, change) => {
  const community = await openCommunity(false);
  const { database, publish } = community;
  const { id } = await publish('Кот');
  for (const { ask } of await openReporters(community))
    await ask('POST /api/content-reports', { kind: 'work', id, reason: 'spam' });
  // Runs after the reports were sent in the ordinary way, so the case differs from a working set
  // of reports in this one point.
  database.exec(change);
  expect((await publish('Кот')).status).toBe('approved');
});

test('a plugin is for adults until its reviewer says another age', async () => {
  const { anna, say } = await openCommunity(true);
  const publish = (code = samplePlugin.code) =>
    anna.ask('POST /api/packages', { kind: 'extension', package: { ...samplePlugin, code } });
  await publish();
  const list = say('review');
  const [, id, state] = /^(\S+) (\S+) {2}extension/m.exec(list) ?? [];
  expect(await readFile(list.split('\n  ').at(-1) ?? '', 'utf8')).toContain(`\n\n${samplePlugin.code}\n`);
  // Twelve isn't one of the known ages. The refused command must leave the state unapproved, as
  // the next line approves it with the same name.
  expect(() => say('approve', id, state, '12')).toThrow('An age is one of 4, 9, 13, 16, 18.');
  say('approve', id, state, '9');
  const { plugin } = (await anna.ask(`GET /api/plugins/${id}`)).body;
  expect(plugin).toMatchObject({ minimumAge: 9, classified: true });
  // Publishes and approves without naming an age, which shows what age the plugin then gets by
  // itself.
  const ageOfNext = async (code?: string) => {
    const { publication } = (await publish(code)).body;
    say('approve', publication.id, stateOf(say('review'), samplePlugin.name));
    return (await anna.ask(`GET /api/plugins/${id}`)).body.plugin.minimumAge;
  };
  // The same code keeps the age of 9 that a reviewer gave it. Changed code is something nobody has
  // judged yet and falls back to 18.
  expect([await ageOfNext(), await ageOfNext('vux.onCommand(() => 1)')]).toEqual([9, 18]);
});

test('a plugin that shows at once stands in the list until it has an age', async () => {
  const { anna, say } = await openCommunity(false);
  await anna.ask('POST /api/packages', { kind: 'extension', package: samplePlugin });
  const [, id, state] = /^(\S+) (\S+) {2}extension, approved, no age yet$/m.exec(say('review')) ?? [];
  say('approve', id, state, '18');
  expect(say('review')).toBe('Nothing waits for review.');
  // An unjudged plugin counts as 18 as well, so `classified` is what tells that a reviewer has
  // chosen this age.
  expect((await anna.ask(`GET /api/plugins/${id}`)).body.plugin).toMatchObject({ minimumAge: 18, classified: true });
});

test('an evening of spam goes with one word', async () => {
  const { anna, boris, database, say, titles } = await openCommunity(false);
  // Who signed in by e-mail has no name of their own, and can call themselves what others are called.
  database.prepare(`UPDATE users SET username = NULL, displayName = '@Борис' WHERE id = ?`).run(anna.userId);
  // Thirty is what one author may hand in within an hour, so the attempt after the loop is the
  // thirty-first and gets 429.
  for (let k = 0; k < 30; k++) {
    const id = `spam${k}`;
    await anna.ask(`PUT /api/projects/${id}`, { project: { ...cat, id } });
    await anna.ask('POST /api/community', { projectId: id, title: `Спам ${k}`, description: '' });
  }
  expect((await anna.ask('POST /api/community', { projectId: cat.id, title: 'Ещё', description: '' })).status).toBe(
    429,
  );
  expect(await titles(boris)).toHaveLength(30);
  const [{ id }] = (await boris.ask('GET /api/community')).body.works;
  // These works were approved at once and would not be listed. One report brings a single work
  // into the list, and with it the name by which the author can be rejected.
  await boris.ask('POST /api/content-reports', { kind: 'work', id, reason: 'spam' });
  const name = / {2}by @Борис, (\S+)$/m.exec(say('review'))?.[1] ?? '';
  // The name stands for the author, so all thirty works go and not just the reported one.
  expect(say('reject', name)).toContain('30 publications are rejected.');
  expect(await titles(boris)).toEqual([]);
  expect(say('rejected')).toContain('Спам 7');
});

test('the works of many new accounts go with one word', async () => {
  const { boris, database, say, publish, titles } = await openCommunity(false);
  await publish('Спам');
  // Every account gets the same time of creation. A limit one second later finds none of them,
  // while one at exactly that time includes them, also when written without seconds.
  database.prepare('UPDATE users SET createdAt = ?').run('2026-05-31T14:00:00.000Z');
  expect(say('reject', 'since', '2026-05-31T14:00:01Z')).toContain('0 publications are rejected.');
  expect(() => say('reject', 'since', 'yesterday')).toThrow('Say since when');
  expect(say('reject', 'since', '2026-05-31T14:00Z')).toContain('1 publication is rejected.');
  expect(await titles(boris)).toEqual([]);
});

test('no text of a user writes to the terminal, and a wrong word fails', async () => {
  const { anna, say, publish } = await openCommunity(true);
  const { id } = await publish('Кот');
  await anna.ask('POST /api/community', { projectId: cat.id, title: 'Кот', description: 'a\u001b[2J\nb' });
  // The control character is replaced by a visible sign and the line break by a space, so the
  // description stays on its one line and can't clear the owner's screen.
  expect(say('review')).toContain('  a\ufffd[2J b\n');
  expect(() => say('aprove', id)).toThrow('Say "review"');
  expect(() => say('reject', 'nothing')).toThrow('There is no publication or comment nothing.');
});
