/*
 * Runs small Fastify servers with answerErrors alone and looks at the status, the log and the
 * redirect that come out. The first table throws failures from a route, the second asks for
 * addresses that have no route.
 */
import Fastify from 'fastify';
import { expect, onTestFinished, test, vi } from 'vitest';
import { answerErrors } from './answerErrors';
import { Refusal } from './Refusal';

const withCode = (code: string) => Object.assign(new Error('The database says so'), { code });

// The number after the status counts calls of console.error. Both 507 rows differ only there: a
// Refusal stays quiet, while SQLITE_FULL is logged.
test.each<[string, Error, number, number, unknown?]>([
  ['a full disk', withCode('SQLITE_FULL'), 507, 1, expect.stringMatching(/^The disk is full/)],
  [
    'a damaged page of the data',
    withCode('SQLITE_CORRUPT'),
    500,
    1,
    expect.stringMatching(/studio.sqlite is damaged. README.md/),
  ],
  ['what nobody foresaw', new TypeError('x is undefined'), 500, 1],
  ['an account without room', new Refusal(507, 'Проекты аккаунта заняли всё место на сервере.'), 507, 0],
  ['a refusal', new Refusal(404, 'Проекта больше нет в облаке.'), 404, 0],
])('%s is told to the studio’s owner if only they can mend it', async (_, failure, status, lines, told) => {
  const tell = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => tell.mockRestore());
  const server = Fastify();
  answerErrors(server);
  server.get('/api/things', async () => {
    throw failure;
  });
  expect((await server.inject('/api/things')).statusCode).toBe(status);
  expect(tell).toHaveBeenCalledTimes(lines);
  // Without a text of its own in the table, the failure itself must be logged.
  if (lines)
    expect(tell.mock.calls[0]).toEqual([expect.stringMatching(/^20\S+ GET \/api\/things failed:$/), told ?? failure]);
});

// "/" isn't redirected, since it would lead to itself.
test.each([
  ['/),', 'text/html,*/*', '/'],
  ['/%23vux-collab=abc', 'text/html,*/*', '/#vux-collab=abc'],
  ['/', 'text/html,*/*', undefined],
  ['/api/unknown', 'text/html,*/*', undefined],
  ['/assets/gone.js', '*/*', undefined],
])('who comes to %s for “%s” is led to %s', async (url, accept, location) => {
  const server = Fastify();
  answerErrors(server);
  const { statusCode, headers } = await server.inject({ url, headers: { accept } });
  expect([statusCode, headers.location]).toEqual([location ? 302 : 404, location]);
});
