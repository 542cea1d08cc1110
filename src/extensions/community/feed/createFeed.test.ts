/*
 * Drives `createFeed` against a stubbed server and a fake clock, checking what the store holds and
 * which requests went out. The stub cuts its parts from `published` whenever it is asked, so a
 * test changes that array to make the server's list move under a feed that is already open.
 * `openFeed` starts the feed at once, and `wait` then lets answers arrive or pauses run out. Tests
 * about a later visit hand the `cache` of one feed to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { blockAuthor, type FeedWork, forkCommunityWork } from '#cloud';
import { type StubServer, stubServer } from '../testing/stubServer';
import { createFeed, type FeedSurroundings } from './createFeed';

let server: StubServer;
let published: FeedWork[];

beforeEach(() => {
  vi.useFakeTimers();
  published = Array.from({ length: 8 }, (_, k) => work(`w${k}`));
  server = stubServer({
    'GET /api/feed': (_, query) => {
      const start = Number(query.get('cursor') ?? 0);
      // Without a search the needle is '', which every title includes, so the whole list is found.
      const found = published.filter(({ title }) => title.includes(query.get('search') ?? ''));
      // The cursor is the index where the next part begins. With 8 works the first answer holds 0
      // to 5 and gives '6', as found[6] exists; the second starts at 6, finds no found[12] and
      // gives null.
      return { items: found.slice(start, start + 6), nextCursor: found[start + 6] ? String(start + 6) : null };
    },
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The id is part of the title, so searching for 'w3' finds just that work.
 */
function work(id: string, changes: Partial<FeedWork> = {}): FeedWork {
  const author = { id: 'boris', username: 'boris', avatarUrl: null };
  const format = { width: 512, height: 512, fps: 60, duration: 3, layerCount: 2 };
  return { id, title: `Шаблон ${id}`, description: '', author, ...format, saved: false, saves: 0, ...changes };
}

function openFeed(changes: Partial<FeedSurroundings> = {}) {
  const surroundings = {
    identity: 'anna',
    cache: { current: null },
    isSignedIn: true,
    isCurrent: () => true,
    isStill: () => false,
    onUse: vi.fn(async () => {}),
    requireLogin: vi.fn(),
    notify: vi.fn(),
    ...changes,
  };
  const feed = createFeed(surroundings);
  // `start` runs while this object is built, so the first request is under way before the test's
  // first `wait`. `shown` reads the store anew at each call.
  return { feed, surroundings, end: feed.start(), shown: () => feed.store.getState().items.map(({ id }) => id) };
}

/**
 * The async variant also lets promises settle between timers. With 0 the stub's answers arrive,
 * but the 250 ms typing pause doesn't pass.
 */
const wait = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

test('the next part follows the first, and a work that moved between them shows once', async () => {
  const { feed, shown } = openFeed();
  await wait();
  expect(shown()).toEqual(['w0', 'w1', 'w2', 'w3', 'w4', 'w5']);
  // Every work moves down by one, so the part at cursor 6 is now w5, w6, w7. The feed has w5
  // already and adds just the other two.
  published.unshift(work('new'));
  feed.loadMore();
  // The first call is still running, so this one is dropped; otherwise the same part would be
  // asked for twice.
  feed.loadMore();
  await wait();
  expect(shown()).toEqual(['w0', 'w1', 'w2', 'w3', 'w4', 'w5', 'w6', 'w7']);
  expect(feed.store.getState().cursor).toBeNull();
});

test('a search begins when the user stops typing, and drops the answer to an earlier one', async () => {
  const { feed, shown } = openFeed();
  await wait();
  const answerNow = server.answers['GET /api/feed'];
  server.answers['GET /api/feed'] = async (body, query) => {
    // Holds back the answer for 'w1' until long after 'w2' has been asked for.
    if (query.get('search') === 'w1') await new Promise((resolve) => setTimeout(resolve, 5000));
    return answerNow(body, query);
  };
  feed.search('w');
  await wait(100);
  // Comes 100 ms after 'w', within the 250 ms pause, so the timer starts again and 'w' is not
  // sent. The trailing space is trimmed before the query is used.
  feed.search('w1 ');
  await wait(300);
  feed.search('w2');
  // Long enough for the new pause and for the held answer to 'w1', which would replace the list if
  // the feed still took it.
  await wait(6000);
  expect(server.requests.filter((request) => request.includes('search'))).toHaveLength(2);
  expect(shown()).toEqual(['w2']);
});

test('a later visit finds the feed as it was left, another account its own', async () => {
  const { feed, surroundings, end } = openFeed();
  await wait();
  feed.search('w3');
  await wait(300);
  feed.scrolledTo(420);
  end();
  server.requests.length = 0;

  const second = openFeed({ cache: surroundings.cache });
  await wait();
  expect(second.feed).toMatchObject({ rememberedScrollTop: 420 });
  expect(second.feed.store.getState()).toMatchObject({ searchText: 'w3', items: [{ id: 'w3' }] });
  expect(server.requests.filter((request) => request.includes('/feed'))).toEqual([]);
  second.end();

  // The cache now holds the list narrowed to w3, but under another identity, so this feed starts
  // without a search and loads a full part.
  const other = openFeed({ cache: surroundings.cache, identity: 'boris' });
  await wait();
  expect(other.shown()).toHaveLength(6);
});

test('the kept feed is forgotten when the user blocks an author, and a work that is gone leaves it', async () => {
  const { feed, surroundings, end, shown } = openFeed();
  await wait();
  server.answers['GET /api/community/w0'] = () => {
    throw Object.assign(new Error('Публикация не найдена.'), { status: 404 });
  };
  feed.previews.see(new Map([['w0', 1]]));
  // A preview is requested once its card has been active for 250 ms. The 404 then reaches the feed
  // through `onGone`, which filters the card out.
  await wait(300);
  expect(shown()).toEqual(['w1', 'w2', 'w3', 'w4', 'w5']);
  end();

  server.answers['POST /api/blocked-authors'] = () => undefined;
  // The first feed has ended and can't reload itself. The cache still lists w1 to w5, so seeing
  // 'other' below proves that it was passed over because the revision had moved on.
  await blockAuthor('boris');
  published = [work('other')];
  const next = openFeed({ cache: surroundings.cache });
  await wait();
  expect(next.shown()).toEqual(['other']);
});

test('a work that was taken back leaves the feed once somebody wants to save it or make it their own', async () => {
  const isGone = () => {
    throw Object.assign(new Error('Публикация не найдена.'), { status: 404 });
  };
  Object.assign(server.answers, { 'POST /api/community/w0/save': isGone, 'POST /api/community/w1/fork': isGone });
  const { feed, shown } = openFeed({
    // Awaiting the fork lets its refusal reach the feed as a failure of `onUse`.
    onUse: async (id) => void (await forkCommunityWork(id, 'copy')),
  });
  await wait();
  const [first, second] = published;
  // A failed save takes no card out by itself; the list changes because the feed reloads. The work
  // must be missing from `published` by then, or the reload would bring it back.
  published.shift();
  await feed.toggleSaved(first);
  await wait();
  expect(shown()[0]).toBe('w1');
  published.shift();
  await feed.use(second);
  await wait();
  expect(shown()[0]).toBe('w2');
});

test('saving changes the mark and the count; letting go in the saved list takes the card away', async () => {
  published = [work('a', { saves: 4 }), work('b', { saved: true })];
  server.answers['POST /api/community/a/save'] = () => ({ saved: true });
  server.answers['POST /api/community/b/save'] = () => ({ saved: false });
  const { feed, surroundings, shown } = openFeed();
  await wait();
  await feed.toggleSaved(published[0]);
  // `b` starts with 0 saves, so letting go must leave the count at 0, not -1.
  await feed.toggleSaved(published[1]);
  expect(feed.store.getState().items).toMatchObject([
    { saved: true, saves: 5 },
    { saved: false, saves: 0 },
  ]);
  feed.show('saved');
  await wait();
  // The stub ignores the view and has sent both works again, so `b` disappears through the feed's
  // own filter. `published[1]` still says saved, which makes this a request to let go.
  await feed.toggleSaved(published[1]);
  expect(shown()).toEqual(['a']);
  expect(surroundings.notify).toHaveBeenLastCalledWith('Шаблон убран из сохранённых');
});

test('a guest is asked to sign in and nothing is sent', async () => {
  const { feed, surroundings } = openFeed({ isSignedIn: false });
  await wait();
  server.requests.length = 0;
  feed.show('saved');
  await feed.toggleSaved(published[0]);
  await feed.use(published[0]);
  expect(surroundings.requireLogin).toHaveBeenCalledTimes(3);
  expect(surroundings.onUse).not.toHaveBeenCalled();
  expect(server.requests).toEqual([]);
});

test('after a failure the feed goes on where it was, unless the server has lost the place', async () => {
  const { feed, shown } = openFeed();
  await wait();
  const answerNow = server.answers['GET /api/feed'];
  // Fails one request: the normal answer is put back before the error is thrown.
  const fail = (message: string, code?: string) => {
    server.answers['GET /api/feed'] = () => {
      server.answers['GET /api/feed'] = answerNow;
      throw Object.assign(new Error(message), { code });
    };
  };
  fail('Сервер занят');
  feed.loadMore();
  await wait();
  expect(feed.store.getState().error).toBe('Сервер занят');
  // Does nothing while an error stands, so scrolling on doesn't repeat a failing request; `retry`
  // is the way out.
  feed.loadMore();
  await wait();
  expect(shown()).toHaveLength(6);

  fail('Список изменился', 'stale-cursor');
  // The first error left the place valid, so this asks for cursor 6 again and learns that it is
  // stale. The next `retry` therefore begins from the top and finds the new work.
  feed.retry();
  await wait();
  published.unshift(work('new'));
  feed.retry();
  await wait();
  expect(shown()[0]).toBe('new');
});

test('what arrives for an account that was left changes nothing', async () => {
  let isCurrent = true;
  const { feed, surroundings, shown } = openFeed({ isCurrent: () => isCurrent });
  server.answers['POST /api/community/w0/save'] = () => ({ saved: true });
  await wait();
  // Both calls check `isCurrent` before they send, so they must begin before the flag turns. Their
  // answers arrive after it.
  const saving = feed.toggleSaved(published[0]);
  feed.loadMore();
  isCurrent = false;
  await wait();
  await saving;
  expect(shown()).toHaveLength(6);
  expect(feed.store.getState().items[0].saved).toBe(false);
  expect(surroundings.notify).not.toHaveBeenCalled();
});
