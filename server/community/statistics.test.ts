/*
 * Checks through the routes of a test server how views and installs are counted per device and
 * summed for the author. Each test has Anna accept the terms and publish a package, since nothing
 * can be counted before. Guests then report visits, and her analytics show what came of them.
 */
import { randomUUID } from 'node:crypto';
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';
import { samplePlugin } from '../testing/samplePackages';

test('one guest can’t pass for thousands of devices', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const anna = await signIn('Анна');
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  const { publication } = (await anna.ask('POST /api/packages', { kind: 'extension', package: samplePlugin })).body;
  const view = (deviceToken: string) =>
    openBrowser().ask(`POST /api/packages/${publication.id}/view`, { deviceToken, analyticsConsent: true });
  const device = randomUUID();
  for (let visit = 0; visit < 5; visit++) await view(device);
  await Promise.all(Array.from({ length: 600 }, () => view(randomUUID())));
  // 601 different tokens arrive, and the allowance is 500. The first device's four repeats give
  // theirs back, so it uses 1 and the new devices the other 499.
  expect((await anna.ask('GET /api/creator/analytics')).body.totals.views).toBe(500);
});

test('each device counts once, the author never, and withdrawing takes it back', async () => {
  const { signIn, openBrowser } = await openTestServer();
  const anna = await signIn('Анна');
  await anna.ask('POST /api/community/terms', { version: '2026-10-12' });
  await anna.ask('POST /api/packages', { kind: 'extension', package: samplePlugin });
  const { body } = await anna.ask('GET /api/packages?kind=extension');
  const [{ id }] = body.packages;
  const guest = openBrowser();
  const consent = { deviceToken: randomUUID(), analyticsConsent: true };
  const totals = async () => (await anna.ask('GET /api/creator/analytics')).body.totals;

  const counted = [];
  for (const { ask } of [guest, guest, anna]) counted.push((await ask(`POST /api/packages/${id}/view`, consent)).body);
  // The guest's second view finds its row there already; Anna's is turned down before anything is
  // stored, though she sends the same token.
  expect(counted).toEqual([{ counted: true }, { counted: false }, { counted: false }]);
  await guest.ask(`POST /api/packages/${id}/install`, consent);
  await anna.ask(`POST /api/packages/${id}/save`, { saved: true });
  expect(await totals()).toEqual({ views: 1, installs: 1, saves: 0, publications: 1 });

  expect((await guest.ask(`POST /api/packages/${id}/view`, { ...consent, analyticsConsent: false })).status).toBe(400);
  expect((await guest.ask(`POST /api/kits/${id}/view`, consent)).status).toBe(404);
  // Without the token nothing ties this guest to the row, so the view stays. The later request
  // names the device and clears its view and its install.
  expect((await guest.ask('POST /api/analytics/withdraw', {})).status).toBe(204);
  expect((await totals()).views).toBe(1);
  await guest.ask('POST /api/analytics/withdraw', { deviceToken: consent.deviceToken });
  expect(await totals()).toEqual({ views: 0, installs: 0, saves: 0, publications: 1 });
});
