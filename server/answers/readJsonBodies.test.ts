/*
 * Checks that a profile with 70,000 letters is refused as too long, and that an unreadable address
 * gets an answer in words.
 */
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

test('only a request for something large may bring much', async () => {
  const { signIn } = await openTestServer();
  const { ask } = await signIn('Анна');
  const long = { displayName: 'x'.repeat(70_000), bio: '', telegramChannel: '' };
  expect(await ask('PUT /api/profile', long)).toEqual({
    status: 413,
    body: { error: 'Текст слишком длинный. Сократите его и повторите.' },
  });
  // `%ff` alone isn't valid UTF-8, so this path can't be decoded.
  expect(await ask('PUT /api/projects/%ff')).toEqual({
    status: 400,
    body: { error: expect.stringMatching(/^Сервер/) },
  });
});
