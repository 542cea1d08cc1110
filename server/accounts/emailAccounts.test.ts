import { expect, test, vi } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

// The real ones take a tenth of a second each.
vi.mock('./passwords', () => ({ hashPassword: async (text: string) => text, isPassword: async () => false }));

test('one address makes only so many accounts in an hour, and others go on', async () => {
  const { openBrowser } = await openTestServer();
  const signUp = async (email: string, address: string) => {
    const browser = Object.assign(openBrowser(), { address });
    const answer = await browser.submit('/auth/email?mode=sign-up', { email, password: 'correct horse', name: '' });
    return answer.statusCode;
  };
  for (let k = 0; k < 60; k++) expect(await signUp(`pupil${k}@school.test`, `2001:db8::${k}`)).toBe(303);
  expect(await signUp('late@school.test', '2001:db8::ffff')).toBe(400);
  expect(await signUp('anna@studio.test', '2001:db8:0:1::1')).toBe(303);
});
