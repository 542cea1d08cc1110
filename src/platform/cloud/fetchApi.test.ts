/*
 * Runs fetchApi against a stubbed fetch, as in a page, and then against a test host shell that
 * makes the request instead. Setting the server address before each test starts a new connection,
 * so a token, user or ability that one test puts on serverConnection() doesn't reach the next.
 * Time is faked, so limits of many minutes can be checked to the millisecond. Failures are told
 * apart by name, status and message, since callers and users depend on these.
 */
import { gunzipSync } from 'node:zlib';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { createTestHostShell, silence, type TestHostShell } from '../host/testing/createTestHostShell';
import { type ApiRequest, fetchApi } from './fetchApi';
import { serverConnection, setServerAddress } from './serverOrigin';
import { loadSession } from './serverSession';
import { isTooLargeForCloud, isTooLargeForProxy } from './uploadRefusals';

const request = vi.fn<typeof fetch>();

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', request);
  await setServerAddress('https://studio.test');
});

afterEach(() => {
  // A time limit has to be cleared however its request ends. The count must be read before the
  // real timers return.
  expect(vi.getTimerCount()).toBe(0);
  request.mockReset();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('a change goes out as JSON with the cookies and the session’s token', async () => {
  // A new Response for each call, as the body of one can be read only once.
  request.mockImplementation(async () => new Response(null, { status: 204 }));
  await fetchApi('/api/logout', { method: 'POST', body: '{}' });
  expect(new Headers(request.mock.lastCall?.[1]?.headers).has('X-CSRF-Token')).toBe(false);
  serverConnection().csrfToken = 'token';
  await expect(fetchApi('/api/logout', { method: 'POST', body: '{}' })).resolves.toBeUndefined();
  const [address, sent] = request.mock.lastCall ?? [];
  expect([address, sent?.method, sent?.credentials]).toEqual(['https://studio.test/api/logout', 'POST', 'include']);
  // Iterating over Headers gives lower-case names in sorted order, whatever the order in which
  // they were set.
  expect([...new Headers(sent?.headers)]).toEqual([
    ['content-type', 'application/json'],
    ['x-csrf-token', 'token'],
  ]);
});

// The page knows its user but has no token, so the change meets a 403 and findToken asks for the
// session. For 'anna' the token is stored and the change is sent once more, giving 204. For
// 'boris' findToken returns false and the first 403 stands.
test.each([
  ['of the same user is made again with its token', 'anna', 204],
  ['of somebody else is refused', 'boris', 403],
])('the first change of a page that opened without its server, and meets the session %s', async (_, id, status) => {
  serverConnection().userId = 'anna';
  request.mockImplementation(async (address, options) => {
    if (String(address).endsWith('/api/session')) return Response.json({ user: { id }, csrfToken: 'token' });
    const hasToken = new Headers(options?.headers).get('X-CSRF-Token') === 'token';
    return hasToken
      ? new Response(null, { status: 204 })
      : Response.json({ error: 'Вход обновился.' }, { status: 403 });
  });
  const change = fetchApi('/api/profile', { method: 'PUT', body: '{}' }).then(
    () => 204,
    ({ status }) => status,
  );
  expect(await change).toBe(status);
});

// The words are looked for in `error`, then `error.message`, then `message`; an empty text or a
// number is passed over. A body that isn't JSON leaves nothing to find, so the general words are
// used.
test.each([
  ['{"error":"Войдите в аккаунт"}', 'Войдите в аккаунт'],
  ['{"error":{"message":"Проект занят"},"message":"Conflict"}', 'Проект занят'],
  ['{"error":"","message":"Слишком много запросов"}', 'Слишком много запросов'],
  ['{"error":409}', 'Сервер недоступен'],
  ['<h1>Bad gateway</h1>', 'Сервер недоступен'],
])('a refusal with %s reads "%s"', async (body, message) => {
  request.mockImplementation(async () => new Response(body, { status: 409 }));
  await expect(fetchApi('/api/sync')).rejects.toMatchObject({ message, status: 409 });
});

test('a page in place of an answer is a syntax error with words for the user', async () => {
  request.mockImplementation(async () => new Response('<!doctype html>'));
  await expect(fetchApi('/api/sync')).rejects.toMatchObject({ name: 'SyntaxError', message: 'Сервер недоступен' });
});

// The page isn't JSON, so serverError finds no words in it and marks the failure with
// foreignAnswer beside the status 413.
test('a proxy that stops what is large isn’t taken for a server to which a work is too large', async () => {
  request.mockImplementation(async () => new Response('<h1>413 Request Entity Too Large</h1>', { status: 413 }));
  const failure = await fetchApi('/api/projects/a', { method: 'PUT' }).catch((reason) => reason);
  expect(String(failure)).toContain('Прокси');
  expect([isTooLargeForCloud(failure), isTooLargeForProxy(failure)]).toEqual([false, true]);
});

// "{}" with status 200 is a valid answer to fetchApi, so loadSession itself has to refuse it.
test('a gateway that answers everything with "{}" tells nobody that they are signed out', async () => {
  request.mockImplementation(async () => Response.json({}));
  await expect(loadSession()).rejects.toThrow('Сервер недоступен');
});

test('a large body goes out packed once the server has said that it takes that', async () => {
  // About 6,000 characters, well above the 1,000 from which packing starts.
  const body = JSON.stringify({ title: 'Звезда'.repeat(1000) });
  const sent = async () => {
    request.mockImplementation(async () => new Response(null, { status: 204 }));
    await fetchApi('/api/projects/a', { method: 'PUT', body });
    return request.mock.lastCall?.[1] ?? {};
  };
  expect((await sent()).body).toBe(body);
  serverConnection().abilities = { takesLess: true };
  const { headers, body: packed } = await sent();
  expect(new Headers(headers).get('Content-Encoding')).toBe('gzip');
  expect(gunzipSync(packed as Uint8Array).toString()).toBe(body);
});

// One project or design gets 120 seconds for GET and PUT in any letter case; a deletion, a list or
// a deeper path gets 30. A body adds a millisecond for every 10 characters: 5,000,000 / 10 is 500
// seconds, and with 120 that makes 620.
test.each<[string, ApiRequest, number]>([
  ['/api/projects/a?userId=b', {}, 120],
  ['/api/projects/a', { method: 'PUT', body: 'x'.repeat(5_000_000) }, 620],
  ['/api/designs/a', { method: 'put' }, 120],
  ['/api/projects/a', { method: 'DELETE' }, 30],
  ['/api/projects?userId=b', {}, 30],
  ['/api/projects/a/history', {}, 30],
])('%s with %o gets %i seconds', async (path, options, seconds) => {
  request.mockImplementation(silentServer);
  // The expectation is attached before time moves, or the rejection would come while nobody
  // handles it.
  const asked = expect(fetchApi(path, options)).rejects.toMatchObject({ name: 'TimeoutError' });
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(vi.getTimerCount()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  await asked;
});

// Each part starts the 30 seconds anew, so three gaps of 29,999 ms pass although together they
// take almost 90 seconds. Only a silence of the full 30,000 ms ends the request.
test('a list may take as long as it needs while parts of it arrive', async () => {
  const { readable, writable } = new TransformStream();
  const list = writable.getWriter();
  request.mockImplementation(async (_, options) => {
    // The stubbed fetch doesn't tie the signal to the stream, so the abort is passed on by hand;
    // otherwise the pending read would never end.
    options?.signal?.addEventListener('abort', () => list.abort(options.signal?.reason));
    return new Response(readable);
  });
  const asked = expect(fetchApi('/api/community')).rejects.toMatchObject({ name: 'TimeoutError' });
  for (const part of ['{"works"', ':[', '1,2']) {
    await vi.advanceTimersByTimeAsync(29_999);
    list.write(new TextEncoder().encode(part));
  }
  await vi.advanceTimersByTimeAsync(29_999);
  expect(vi.getTimerCount()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  await asked;
});

test('a caller’s signal takes the place of the time limit', async () => {
  request.mockImplementation(silentServer);
  const giveUp = new AbortController();
  const asked = expect(fetchApi('/api/sync', { signal: giveUp.signal })).rejects.toMatchObject({ name: 'AbortError' });
  // With `signal` fetchApi goes past withTimeLimit, so no timer is ever started.
  expect(vi.getTimerCount()).toBe(0);
  giveUp.abort();
  await asked;
});

test('a request that can be given up still ends by itself on a silent server', async () => {
  request.mockImplementation(silentServer);
  const search = new AbortController();
  const ask = () => fetchApi('/api/community', { giveUp: search.signal });
  const late = expect(ask()).rejects.toMatchObject({ name: 'TimeoutError' });
  await vi.advanceTimersByTimeAsync(30_000);
  await late;
  const left = expect(ask()).rejects.toMatchObject({ name: 'AbortError' });
  search.abort();
  await left;
});

test('the session of a server that was left meanwhile gives no token', async () => {
  const answers: ((answer: Response) => void)[] = [];
  request.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const answer = () => Response.json({ user: null, csrfToken: 'token' });
  const early = loadSession();
  // Even the same address begins a new connection, so the first session belongs to one that was
  // left.
  await setServerAddress('https://studio.test');
  const late = loadSession();
  answers[0](answer());
  await expect(early).resolves.toMatchObject({ current: false });
  expect(serverConnection().csrfToken).toBe('');
  answers[1](answer());
  await expect(late).resolves.toMatchObject({ current: true });
  expect(serverConnection().csrfToken).toBe('token');
});

/**
 * Never answers, and rejects with the signal's own reason, so the error's name tells whether the
 * limit or the caller ended the request.
 */
function silentServer(_: unknown, { signal }: RequestInit = {}): Promise<Response> {
  return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
}

describe('inside a host shell', () => {
  let shell: TestHostShell;

  beforeEach(() => {
    shell = createTestHostShell();
  });

  afterEach(() => shell.remove());

  test('the shell asks in the page’s place', async () => {
    shell.replies.apiRequest = () => ({ status: 200, data: { saved: true } });
    await expect(fetchApi('/api/packages/a/save', { method: 'post', body: '{}' })).resolves.toEqual({ saved: true });
    // The last three arguments leave out the generated request id, which differs each time. The
    // method arrives in capitals though it was given as 'post'.
    expect(shell.calls.map(({ operation, args }) => [operation, ...args.slice(-3)])).toEqual([
      ['configureBackend', 'https://studio.test'],
      ['apiRequest', '/api/packages/a/save', 'POST', '{}'],
    ]);
    expect(request).not.toHaveBeenCalled();
  });

  // An answer without a status counts as 0, which lies outside 200 to 299 and so is a failure even
  // with data.
  test.each([
    [
      { status: 409, data: { error: 'Версия устарела' } },
      { message: 'Версия устарела', status: 409 },
    ],
    [{ data: {} }, { message: 'Сервер недоступен', status: 0 }],
    [
      { ok: false, transportError: true, error: 'Нет сети' },
      { name: 'NetworkError', status: 0 },
    ],
  ])('an answer of %o is a failure', async (answer, failure) => {
    shell.replies.apiRequest = () => answer;
    await expect(fetchApi('/api/sync')).rejects.toMatchObject(failure);
  });

  // The shell knows one server at a time, so apiRequest must follow its own configureBackend
  // before the next address is told. An additional await between the two in bridgeApiRequest could
  // let the new address in first. The silent shell keeps the request open until the abort.
  test('a request reaches the server that it was made for, though another is connected at the same time', async () => {
    shell.replies.apiRequest = silence;
    const giveUp = new AbortController();
    const asked = expect(fetchApi('/api/sync', { signal: giveUp.signal })).rejects.toThrow('Действие отменено');
    await setServerAddress('https://new.test');
    expect(shell.calls.map(({ operation, args }) => [operation, args[0]])).toMatchObject([
      ['configureBackend', 'https://studio.test'],
      ['apiRequest', expect.any(String)],
      ['configureBackend', 'https://new.test'],
    ]);
    giveUp.abort();
    await asked;
  });

  // bridgeApiRequest refuses before it configures the shell, so no reply has to be prepared.
  test('without a server nothing is asked', async () => {
    await setServerAddress('');
    await expect(fetchApi('/api/sync')).rejects.toThrow('Облачный сервер ещё не подключён.');
  });
});
