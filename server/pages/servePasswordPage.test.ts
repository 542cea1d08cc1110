/*
 * Checks the change of a password by requests to a test server, with one account signed in in two
 * browsers. Each test starts a server of its own, sends the form from the first browser, then
 * looks at the sessions and tries to sign in again. An accepted change has to end the second
 * session, and a refused one has to leave it alone.
 */
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

const anna = { email: 'anna@studio.test', password: 'correct horse' };
const page = '/auth/password';

async function annaOnTwoDevices() {
  const { openBrowser } = await openTestServer();
  const [laptop, phone] = [openBrowser(), openBrowser()];
  await laptop.submit('/auth/email?mode=sign-up', anna);
  await phone.submit('/auth/email', anna);
  const userIn = async (browser: typeof laptop) => (await browser.ask('GET /api/session')).body.user;
  return { openBrowser, laptop, phone, userIn };
}

test('a new password replaces the old one, and only the browser in which it was chosen stays signed in', async () => {
  const { laptop, phone, userIn, openBrowser } = await annaOnTwoDevices();
  expect((await laptop.send({ url: page })).body).toContain(anna.email);
  expect((await laptop.submit(page, { ...anna, newPassword: 'battery staple' })).statusCode).toBe(200);
  // The handler ends the user's sessions except that of the request, so the laptop still has a
  // user and the phone gets null.
  expect([await userIn(laptop), await userIn(phone)]).toEqual([expect.anything(), null]);
  expect((await openBrowser().submit('/auth/email', anna)).statusCode).toBe(400);
  expect((await phone.submit('/auth/email', { ...anna, password: 'battery staple' })).statusCode).toBe(303);
});

test.each([
  ['without the old one', { password: 'wrong horse' }, undefined, 'Почта или пароль не подходят.'],
  ['that is too short', { newPassword: 'short' }, undefined, 'Придумайте пароль не короче 8 символов.'],
  ['from a form on another site', {}, 'https://evil.test', 'Отправьте форму ещё раз.'],
])('a new password %s is refused, and everything stays as it was', async (_, change, origin, reason) => {
  const { laptop, phone, userIn } = await annaOnTwoDevices();
  // The row's change is spread last, so it replaces one valid field and leaves the others valid.
  const answer = await laptop.submit(page, { ...anna, newPassword: 'battery staple', ...change }, origin);
  expect(answer.statusCode).toBe(400);
  expect(answer.body).toContain(reason);
  expect(await userIn(phone)).not.toBeNull();
  expect((await phone.submit('/auth/email', anna)).statusCode).toBe(303);
});
