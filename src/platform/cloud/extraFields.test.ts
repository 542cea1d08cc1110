/*
 * Checks that extra fields go out only to a server that declares takesMore, and how often it is
 * asked. Two calls share one question once the server has answered, even with 404; a 503 isn't
 * kept, so the second call asks again, and both calls give no fields.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { extraFields } from './extraFields';
import { setServerAddress } from './serverOrigin';

afterEach(() => vi.unstubAllGlobals());

test.each([
  [
    'a server that says so',
    () => Response.json({ revision: '1', userId: 'anna', takesMore: true }),
    { saved: true },
    1,
  ],
  ['another server', () => Response.json({ revision: '1', userId: 'anna' }), {}, 1],
  ['one without revisions', () => Response.json({ error: 'Not found' }, { status: 404 }), {}, 1],
  ['one that fails, which is asked again', () => Response.json({ error: 'Later' }, { status: 503 }), {}, 2],
])('fields that not every server knows go to %s', async (_, answer, fields, questions) => {
  const request = vi.fn(async () => answer());
  vi.stubGlobal('fetch', request);
  await setServerAddress('https://studio.test');
  for (let time = 0; time < 2; time++) expect(await extraFields({ saved: true })).toEqual(fields);
  expect(request).toHaveBeenCalledTimes(questions);
});
