/*
 * Takes works through their life on a test server: a project is stored, published, found, saved,
 * copied, replaced and withdrawn. Most tests go through publish, which stores the project, accepts
 * the terms and only then publishes, because the last step needs both others. Each test opens a
 * server of its own, so that works and limits don't carry over. The later tests cover what
 * publishing refuses and how long lists are split into parts.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createCompositionInstanceLayer,
  createEffect,
  createLayer,
  createProject,
  listAllLayers,
} from '#animation/document';
import { openTestServer, type TestBrowser } from '../testing/openTestServer';

const empty = createProject('Черновик');
/**
 * Keeps the id of the empty project, and its title too, so a work's title can be told from its
 * project's.
 */
const star: AnimationProject = { ...empty, layers: [createLayer('star', empty)] };

/**
 * Stores whatever project it gets under the star's id, so a second call by the same user publishes
 * the same project again. Different users can each have that id. The storing must succeed, so a
 * refusal in the answer comes from publishing.
 */
async function publish({ ask }: TestBrowser, title = 'Звезда', project: object = star) {
  const { id } = star;
  const { body } = await ask('GET /api/projects');
  // The version stored last goes along with an overwrite; at the first call there is none.
  const version = body.projects.find((stored: { id: string }) => stored.id === id)?.version;
  expect((await ask(`PUT /api/projects/${id}`, { project, version })).status).toBe(200);
  await ask('POST /api/community/terms', { version: '2026-10-12' });
  return ask('POST /api/community', { projectId: id, title, description: 'Замените цвет' });
}

test('a published work is found, saved and copied by others', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  const { work } = (await publish(anna)).body;
  // The project inside carries the title given at publishing, no longer its own.
  expect(work).toEqual({
    id: expect.any(String),
    title: 'Звезда',
    description: 'Замените цвет',
    author: { id: anna.userId, displayName: 'Анна', username: 'Анна', avatarUrl: null },
    status: 'approved',
    correction: null,
    width: 512,
    height: 512,
    fps: 60,
    duration: 3,
    layerCount: 1,
    saved: false,
    saves: 0,
    mayWithdraw: true,
    project: { ...star, title: 'Звезда' },
  });
  // Capitals make no difference, and the word is found in the description. Only the author may
  // withdraw, so a guest gets the same work without that right.
  expect((await openBrowser().ask(`GET /api/community?search=${encodeURIComponent('ЦВЕТ')}`)).body).toEqual({
    works: [{ ...work, mayWithdraw: false }],
  });
  const search = async (words: string) =>
    (await openBrowser().ask(`GET /api/community?search=${encodeURIComponent(words)}`)).body.works.length;
  // The words may come in any order and from title and description together, but all must be
  // found: the moon is missing, so nothing comes. A percent sign is an ordinary character here and
  // not a wildcard.
  expect([await search(' цвет  звезда '), await search('звезда луна'), await search('%')]).toEqual([1, 0, 0]);
  expect([await search('анна'), await search('звезда анна'), await search('борис')]).toEqual([1, 1, 0]);
  // The feed shows cards only, without the projects.
  const { project: _, ...card } = work;
  expect((await openBrowser().ask('GET /api/feed?')).body).toEqual({
    items: [{ ...card, mayWithdraw: false }],
    nextCursor: null,
  });

  // An empty body switches between saved and not saved, while a named state is set however often
  // it is asked for. That is why the last save below, empty again, ends with false.
  expect((await boris.ask(`POST /api/community/${work.id}/save`, {})).body).toEqual({ saved: true });
  // A lost answer brings the same request once more.
  expect((await boris.ask(`POST /api/community/${work.id}/save`, { saved: true })).body).toEqual({ saved: true });
  expect((await boris.ask('GET /api/saved')).body).toEqual({
    works: [{ ...work, saved: true, saves: 1, mayWithdraw: false }],
    nextCursor: null,
  });
  expect((await anna.ask(`GET /api/community/${work.id}`)).body).toEqual({ work: { ...work, saves: 1 } });
  expect((await boris.ask(`POST /api/community/${work.id}/save`, {})).body).toEqual({ saved: false });

  // The id is fixed by the caller, so the second request finds the copy of the first and answers
  // with it, and Boris ends up with one project.
  const use = () => boris.ask(`POST /api/community/${work.id}/fork`, { analyticsConsent: true, id: 'copy' });
  const { project: copy } = (await use()).body;
  expect((await use()).body).toEqual({ project: copy });
  expect(copy).toMatchObject({ version: 1, project: { id: 'copy', title: 'Звезда', layers: [{ kind: 'star' }] } });
  expect([star.id, ...listAllLayers(star).map(({ id }) => id)]).not.toContain(copy.id);
  expect((await boris.ask('GET /api/projects')).body).toEqual({ projects: [copy] });

  await anna.ask('PUT /api/profile', { displayName: 'Вера', bio: '', telegramChannel: '' });
  // The search follows the author's present display name: the work is found by the new one at once
  // and no longer by the old.
  expect([await search('вера'), await search('анна')]).toEqual([1, 0]);

  expect((await boris.ask(`DELETE /api/community/${work.id}`)).status).toBe(403);
  // The second withdrawal finds nothing left to do and is answered like the first, whereas Boris
  // was refused.
  for (let time = 0; time < 2; time++) expect((await anna.ask(`DELETE /api/community/${work.id}`)).status).toBe(204);
  expect((await boris.ask(`GET /api/community/${work.id}`)).status).toBe(404);
});

test('a work can’t bring anything that the studio doesn’t know', async () => {
  const { signIn } = await openTestServer();
  const anna = await signIn('Анна');
  // An address where a colour belongs, markup where a number belongs, and a project without
  // layers.
  const hostile = [
    { ...star, background: 'url(https://evil.test)' },
    { ...star, width: '1"><img src=x onerror=alert(1)>' },
    { ...star, layers: [] },
  ];
  for (const project of hostile) expect((await publish(anna, 'Ловушка', project)).status).toBe(400);
  expect((await anna.ask('GET /api/community?search=')).body).toEqual({ works: [] });

  // Unknown fields are no reason to refuse: they are dropped from the project and from its layer,
  // and what remains equals the plain star.
  const ofLaterVersion = { ...star, note: 1, layers: [{ ...star.layers[0], onload: 'alert(1)' }] };
  const { work } = (await publish(anna, 'Звезда', ofLaterVersion)).body;
  expect(work.project).toEqual({ ...star, title: 'Звезда' });
});

test('a small project that unfolds into a huge drawing is not shown to others', async () => {
  const { signIn } = await openTestServer();
  const anna = await signIn('Анна');
  // The long text is stored once, in the inner composition. The outer one stands for 30 of those,
  // so one copy of it unfolds to 30 million characters and ten copies to 300 million, though the
  // project itself hardly grows.
  const note = { tag: 'desc', attrs: {}, children: ['a'.repeat(1_000_000)] };
  const svg = { width: 9, height: 9, root: { tag: 'svg', attrs: {}, children: [note] } };
  const inner = { ...createComposition(star, 'Внутри'), layers: [createLayer('rectangle', star, { svg })] };
  const outer = {
    ...createComposition(star, 'Снаружи'),
    layers: Array.from({ length: 30 }, () => createCompositionInstanceLayer(star, inner)),
  };
  const copies = (length: number) => ({
    ...star,
    compositions: [inner, outer],
    layers: Array.from({ length }, () => createCompositionInstanceLayer(star, outer)),
  });
  // The single copy must pass, or the refusal below could come from the artwork itself and not
  // from the number of copies.
  expect((await publish(anna, 'Узор', copies(1))).status).toBe(200);
  const { status, body } = await publish(anna, 'Узор', copies(10));
  expect([status, body.error]).toEqual([400, expect.stringContaining('Уберите часть копий')]);
});

test('a small work whose effects would freeze every page that shows it is refused', async () => {
  const { signIn } = await openTestServer();
  // Twelve wide outlines on one rectangle enlarged thirtyfold: few bytes, but much to draw. The
  // other parameters keep their defaults.
  const effects = Array.from({ length: 12 }, () => {
    const outline = createEffect('outline');
    return { ...outline, params: { ...outline.params, width: 48 } };
  });
  const rings = createLayer('rectangle', empty, { scaleX: 30, scaleY: 30, effects });
  const { status, body } = await publish(await signIn('Анна'), 'Кольца', { ...star, layers: [rings] });
  expect([status, body.error]).toEqual([400, expect.stringContaining('Уменьшите их силу')]);
});

test('a small work whose tangled corners would freeze the feed is refused, and a long scribble is not', async () => {
  const anna = await (await openTestServer()).signIn('Анна');
  // Both drawings have ten closed paths of 900 rounded corners, so only the way the points lie can
  // decide between them.
  const drawing = (pointAt: (k: number) => { x: number; y: number }) => {
    const points = Array.from({ length: 900 }, (_, k) => pointAt(k));
    const path = () => createLayer('path', empty, { points, closed: true, cornerRadius: 24 });
    return { ...star, layers: Array.from({ length: 10 }, path) };
  };
  // Each step leaps across a square of 200: (0, 0), (37, 91), (74, 182), (111, 73). After 200
  // points the places repeat, so the lines cross and cover each other again and again.
  const tangle = drawing((k) => ({ x: (k * 37) % 200, y: (k * 91) % 200 }));
  // A spiral of radius 40 that takes about 31 points for a turn and moves on by about 10
  // meanwhile, so neighbouring points stay close.
  const scribble = drawing((k) => ({ x: k / 3 + 40 * Math.cos(k / 5), y: 40 * Math.sin(k / 5) }));
  expect((await publish(anna, 'Клубок', tangle)).status).toBe(400);
  expect((await publish(anna, 'Пружина', scribble)).status).toBe(200);
});

test('huge works keep nobody waiting for the others, and come in parts', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  await publish(boris, 'Звезда');
  const text = { tag: 'desc', attrs: {}, children: ['a'.repeat(1_900_000)] };
  const svg = { width: 9, height: 9, root: { tag: 'svg', attrs: {}, children: [text] } };
  // Six texts of 1.9 million characters make over 11 million bytes, more than a part holds, so
  // each of these works fills a part alone.
  const layers = [1, 2, 3, 4, 5, 6].map(() => createLayer('rectangle', empty, { svg }));
  for (const id of ['a', 'b', 'c']) {
    await anna.ask(`PUT /api/projects/${id}`, { project: { ...empty, id, layers } });
    await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
    expect((await anna.ask('POST /api/community', { projectId: id, title: id, description: '' })).status).toBe(200);
  }
  const titles = ({ body }: { body: { works: { title: string }[] } }) => body.works.map(({ title }) => title).join();
  // Follows the cursors until none comes and gives the titles of each part as one string. The list
  // must already have a query, since the cursor is added with an ampersand. Whatever is published
  // meanwhile comes right after the first part.
  async function partsOf({ ask }: TestBrowser, list: string, publishMeanwhile?: () => Promise<unknown>) {
    const parts = [await ask(`GET ${list}`)];
    await publishMeanwhile?.();
    for (let next = parts[0].body.nextCursor; next; next = parts.at(-1)?.body.nextCursor)
      parts.push(await ask(`GET ${list}&cursor=${next}`));
    return parts.map(titles);
  }
  const publishNew = async () => publish(await signIn('Вера'), 'Новая');
  const guest = openBrowser();
  // The small work comes first, although it is the oldest. The new one stays out of the later
  // parts, because the cursor holds the number below which works still follow, and its own is
  // higher.
  expect(await partsOf(guest, '/api/community?search=', publishNew)).toEqual(['Звезда', 'c', 'b', 'a']);
  // One's own works come by age alone, the newest first.
  expect(await partsOf(anna, '/api/community?view=mine')).toEqual(['c', 'b', 'a']);
  expect((await guest.ask('GET /api/community?cursor=old')).body.code).toBe('stale-cursor');
});

test('however much somebody publishes, the page has room for the others', async () => {
  const { signIn, openBrowser } = await openTestServer();
  await publish(await signIn('Анна'), 'Звезда');
  for (const name of ['Борис', 'Вера']) {
    const { ask } = await signIn(name);
    await ask('POST /api/community/terms', { version: '2026-10-12' });
    // Both authors use the ids 0 to 29, each in their own account.
    for (let k = 0; k < 30; k++) {
      await ask(`PUT /api/projects/${k}`, { project: { ...star, id: String(k) } });
      await ask('POST /api/community', { projectId: String(k), title: `${name} ${k}`, description: '' });
    }
  }
  const titles = (await openBrowser().ask('GET /api/community')).body.works.map(
    (work: { title: string }) => work.title,
  );
  // There are 61 works for 60 places. Everybody's newest come first, then everybody's second, and
  // so on, so the one left out is "Борис 0" and not the single work of Анна, the oldest of all.
  expect(titles).toHaveLength(60);
  // The chosen works are put back in order of age, which is why hers stands at the end.
  expect([titles[0], titles.at(-1)]).toEqual(['Вера 29', 'Звезда']);
});

test('what is refused counts as well, since its checks hold the server', async () => {
  const anna = await (await openTestServer()).signIn('Анна');
  const statuses = new Set<number>();
  for (let k = 0; k < 30; k++) statuses.add((await publish(anna, 'Пусто', { ...star, layers: [] })).status);
  // The set holds a single 400, so all thirty attempts were refused for their content. The next
  // one, with a valid project, is turned away for their number.
  expect([...statuses, (await publish(anna)).status]).toEqual([400, 429]);
});

test('publishing a project again replaces its work, and needs the rules accepted', async () => {
  const { signIn } = await openTestServer();
  const anna = await signIn('Анна');
  await anna.ask(`PUT /api/projects/${star.id}`, { project: star });
  const request = { projectId: star.id, title: 'Звезда', description: '' };
  // The project is stored but the terms aren't accepted yet; publish accepts them below.
  expect((await anna.ask('POST /api/community', request)).status).toBe(403);
  const published = async () => (await anna.ask(`GET /api/community/published/${star.id}`)).body;
  // A project that was never published is a normal answer with a null title, not an error.
  expect(await published()).toEqual({ title: null });
  const { work } = (await publish(anna)).body;
  expect(await published()).toEqual({ title: 'Звезда', description: work.description });
  // The work keeps its id, and the list then has one entry and not two.
  expect((await publish(anna, 'Новая звезда')).body.work.id).toBe(work.id);
  expect((await anna.ask('GET /api/community?search=')).body.works).toMatchObject([{ title: 'Новая звезда' }]);
});

// The break becomes a space and the mark that turns the writing direction goes. A filler and a
// zero-width space alone leave nothing to read, so no work comes back. The invisible joiner inside
// the emoji has to stay, or it would fall apart into two.
test.each([
  ['a line break', 'Кот\nи пёс\u202e', 'Кот и пёс'],
  ['nothing that can be seen', '\u3164\u200b', undefined],
  ['an emoji of several characters', '👩‍🎨', '👩‍🎨'],
])('a title with %s is one line that everybody can read', async (_, title, shown) => {
  const { signIn } = await openTestServer();
  expect((await publish(await signIn('Анна'), title)).body.work?.title).toBe(shown);
});

test('the feed goes on where the last page ended, whatever is published meanwhile', async () => {
  const { signIn, openBrowser } = await openTestServer();
  // Each work has its own author, and d is the newest.
  for (const name of ['a', 'b', 'c', 'd']) await publish(await signIn(name), name);
  const reader = openBrowser();
  const titles = (page: { items: { title: string }[] }) => page.items.map(({ title }) => title).join();

  const first = (await reader.ask('GET /api/feed?limit=2')).body;
  await publish(await signIn('e'), 'e');
  const second = (await reader.ask(`GET /api/feed?cursor=${first.nextCursor}&limit=2`)).body;
  // The cursor names c, the last work of the first page, and only older ones follow. So e neither
  // shows up nor pushes c onto the second page, and with a the feed ends.
  expect([titles(first), titles(second), second.nextCursor]).toEqual(['d,c', 'b,a', null]);
  expect((await reader.ask('GET /api/feed?cursor=old')).body).toEqual({
    error: 'Указатель ленты устарел. Обновите список.',
    code: 'stale-cursor',
  });
});

test('nobody sees works of authors whom they blocked', async () => {
  const { signIn } = await openTestServer();
  const [anna, boris] = [await signIn('Анна'), await signIn('Борис')];
  const { work } = (await publish(anna)).body;
  // Saved before the block, so the saved list would show the work if the block didn't hide it
  // there.
  await boris.ask(`POST /api/community/${work.id}/save`, {});
  expect((await boris.ask('POST /api/blocked-authors', { authorId: anna.userId })).status).toBe(204);
  expect((await boris.ask('GET /api/blocked-authors')).body).toEqual({
    authors: [{ id: anna.userId, displayName: 'Анна', username: 'Анна' }],
  });
  for (const list of ['community', 'saved']) expect((await boris.ask(`GET /api/${list}`)).body.works).toEqual([]);
  // To Boris the work looks as if it didn't exist, even by its id. Lifting the block brings it
  // back.
  expect((await boris.ask(`GET /api/community/${work.id}`)).status).toBe(404);
  await boris.ask(`DELETE /api/blocked-authors/${anna.userId}`);
  expect((await boris.ask(`GET /api/community/${work.id}`)).status).toBe(200);
});
