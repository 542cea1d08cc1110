import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';
import { isTooIntricate } from './readJsonBodies';

const nested = (levels: number, inner = '') => '['.repeat(levels) + inner + ']'.repeat(levels);

test.each([
  ['the deepest project', nested(200), false],
  ['one that is deeper', nested(220), true],
  ['brackets that are text', `["${'['.repeat(500)}\\"${'{'.repeat(500)}"]`, false],
  ['depth behind a text that ends with a backslash', `["\\\\",${nested(220)}]`, true],
  ['many parts side by side', `[${'{},'.repeat(1_100_000)}{}]`, true],
])('%s', (_, json, isRefused) => expect(isTooIntricate(json)).toBe(isRefused));

test('only a request for something large may bring much', async () => {
  const { signIn } = await openTestServer();
  const { ask } = await signIn('Анна');
  const long = { displayName: 'x'.repeat(70_000), bio: '', telegramChannel: '' };
  expect(await ask('PUT /api/profile', long)).toEqual({
    status: 413,
    body: { error: 'Текст слишком длинный. Сократите его и повторите.' },
  });
  expect(await ask('PUT /api/projects/%ff')).toEqual({
    status: 400,
    body: { error: expect.stringMatching(/^Сервер/) },
  });
});
