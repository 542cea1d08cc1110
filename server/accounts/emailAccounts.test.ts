/*
 * Checks the limits on sign-ups and guesses through the sign-in page, with password hashing
 * replaced by something instant. `openSchool` starts a server and returns `open`, which makes a
 * new browser at a chosen address; browsers at one address share its counts but not their cookies.
 * A status of 303 means success and 400 a refusal. The loops are sized to pass the limits in
 * `createEmailAccounts`, so whoever changes a limit there must look at the numbers here.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

/**
 * `vi.mock` is moved above the imports, so its factory can only use what `vi.hoisted` has made
 * before them.
 */
const check = vi.hoisted(() => ({ ms: 0 }));

// The real ones take a tenth of a second each.
vi.mock('./passwords', () => ({
  hashPassword: async (text: string) => `hash of ${text}`,
  async isPassword(text: string, stored: string) {
    // The wait comes before the comparison, so a made-up account, whose stored hash is undefined,
    // takes as long as a real one.
    if (check.ms) await new Promise((resolve) => setTimeout(resolve, check.ms));
    return stored === `hash of ${text}`;
  },
}));

type Server = Awaited<ReturnType<typeof openTestServer>>;

async function openSchool(options: Parameters<typeof openTestServer>[0] = {}) {
  const { openBrowser }: Server = await openTestServer(options);
  const open = (address = '203.0.113.1') => {
    const browser = Object.assign(openBrowser(), { address });
    const submit = (mode: string, email: string, password: string) =>
      browser.submit(`/auth/email${mode}`, { email: `${email}@school.test`, password, name: '' });
    return {
      cookies: browser.cookies,
      submit,
      signUp: async (email: string) => (await submit('?mode=sign-up', email, 'correct horse')).statusCode,
      signIn: async (email: string, password = 'correct horse') => (await submit('', email, password)).statusCode,
    };
  };
  return open;
}

test('one address makes only so many accounts in an hour, and others go on, as does a network of many people', async () => {
  const open = await openSchool({ sharedNetworks: ['203.0.113.0/24'] });
  // These addresses differ only in their last part and count as one, so the sixty use up the
  // hour's limit. `2001:db8:0:1::1` lies in another /64 network and has its own count.
  for (let k = 0; k < 60; k++) expect(await open(`2001:db8::${k}`).signUp(`pupil${k}`)).toBe(303);
  expect(await open('2001:db8::ffff').signUp('late')).toBe(400);
  expect(await open('2001:db8:0:1::1').signUp('anna')).toBe(303);
  for (let k = 0; k < 100; k++) expect(await open().signUp(`class${k}`)).toBe(303);
});

test('wrong passwords for one account lock nobody else out, and one that is tried at many accounts ends soon', async () => {
  const open = await openSchool({ sharedNetworks: ['192.0.2.0/24'] });
  const [own, attacker] = [open(), open()];
  for (const name of ['anna', 'boris', 'vera']) await own.signUp(name);
  // Only the first 10 guesses get as far as a check. However many follow, anna counts once among
  // the 300 accounts that may be tried at this address.
  for (let k = 0; k < 400; k++) await attacker.signIn('anna', `guess ${k}`);
  expect(await open().signIn('boris')).toBe(303);

  const classmate = open('192.0.2.1');
  for (let k = 0; k < 400; k++) {
    await open(`2001:db8:0:${k.toString(16)}::`).signUp(`pupil${k}`);
    // One try per account never reaches the limit of 10, but anna and the first 299 pupils make
    // 300 accounts tried at this address. The classmate's network is shared and may try 3000, so
    // 400 leave it open.
    await attacker.signIn(`pupil${k}`, 'password');
    await classmate.signIn(`pupil${k}`, 'password');
  }
  expect(await open().signIn('vera')).toBe(400);
  // Signing up has a count of its own, so it still works where signing in to an account not yet
  // tried is refused.
  expect(await open().signUp('galina')).toBe(303);
  expect(await open('198.51.100.1').signIn('vera')).toBe(303);
  expect(await open('192.0.2.1').signIn('vera')).toBe(303);
});

test('made-up accounts lock nobody out, and are answered like real ones', async () => {
  const open = await openSchool();
  const [own, attacker] = [open(), open()];
  for (let k = 0; k < 301; k++) await open(`2001:db8:0:${k.toString(16)}::`).signUp(`pupil${k}`);
  // Each made-up account gives its place back, so 400 of them leave all 300 free for the real ones
  // below.
  for (let k = 0; k < 400; k++) await attacker.signIn(`nobody${k}`, 'password');
  expect(await own.signIn('pupil0')).toBe(303);

  for (let k = 0; k < 300; k++) await attacker.signIn(`pupil${k}`, 'password');
  // The page repeats the typed address, so the name is taken out before answers are compared.
  const answer = async (name: string) => (await attacker.submit('', name, 'password')).body.replaceAll(name, '');
  expect(await answer('pupil300')).toBe(await answer('somebody'));
  // Both were tried before the address was full, so both are told of a wrong password. The last
  // check shows that this differs from the refusal for too many tries.
  expect(await answer('pupil7')).toBe(await answer('nobody7'));
  expect(await answer('pupil7')).not.toBe(await answer('pupil300'));
});

test('a newcomer signs in beside a crowd of made-up accounts at the same address', async () => {
  const open = await openSchool({ sharedNetworks: ['203.0.113.0/24'] });
  await open('198.51.100.1').signUp('anna');
  check.ms = 50;
  onTestFinished(() => {
    check.ms = 0;
  });
  let answered = 0;
  const crowd = Array.from({ length: 50 }, (_, k) =>
    open()
      .signIn(`nobody${k}`)
      .then(() => answered++),
  );
  expect(await open().signIn('anna')).toBe(303);
  // Two checks run at once and the newest try goes first, so anna overtakes most of the crowd. In
  // order of arrival, nearly all 50 would be answered before her.
  expect(answered).toBeLessThan(25);
  await Promise.all(crowd);
});

test('whoever has signed in at a browser before can go on there, though not guess for ever', async () => {
  const open = await openSchool();
  const browser = open();
  await browser.signUp('anna');
  await browser.signUp('boris');
  for (const name of ['anna', 'boris']) for (let k = 0; k < 10; k++) await open().signIn(name, 'wrong');
  const other = open();
  const [name, ...marks] = browser.cookies['frestovane-browser'].split('.');
  // Changes the first letter of the browser's name and keeps the marks. They no longer fit, so
  // this browser counts as unknown, and the tries for anna at its address are used up.
  other.cookies['frestovane-browser'] = [name.replace(/^./, (letter) => (letter === 'a' ? 'b' : 'a')), ...marks].join(
    '.',
  );
  expect(await other.signIn('anna')).toBe(400);
  expect(await browser.signIn('anna')).toBe(303);

  // The success above cleared the count, so these ten use up the known browser's own tries for
  // anna. Those for boris are counted apart.
  for (let k = 0; k < 10; k++) await browser.signIn('anna', 'wrong');
  expect(await browser.signIn('anna')).toBe(400);
  expect(await browser.signIn('boris')).toBe(303);
});
