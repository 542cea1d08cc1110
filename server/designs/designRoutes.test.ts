/*
 * Sends requests to the design routes of a test server, which each test opens for itself with a
 * signed-in user, so that they can share the id logo_1. The requests within a test build on each
 * other: a save that is taken raises the design's version, and what comes later has to name the
 * version that it goes on from. Saving, reading and deleting come first, then the picture, then
 * what the server still knows of versions and dates once a design is gone, and last what it
 * refuses.
 */
import { createHash } from 'node:crypto';
import { expect, test } from 'vitest';
import { openTestServer } from '../testing/openTestServer';

const bytes = Buffer.from('fig-kiwi and a little more');
/**
 * One date has milliseconds and the other has none: both must come back as they were sent, since
 * the answers are compared as text.
 */
const summary = {
  id: 'logo_1',
  title: 'Логотип',
  createdAt: '2026-01-01T10:00:00.000Z',
  updatedAt: '2026-01-02T10:00:00Z',
};
const design = { ...summary, base64: bytes.toString('base64') };

test('a design comes back byte for byte, in exactly the form that devices accept', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const listed = { ...summary, byteLength: bytes.length, version: 1 };
  expect((await ask('PUT /api/designs/logo_1', { design })).body).toEqual({ design: listed });
  expect((await ask('GET /api/designs')).body).toEqual({ designs: [listed] });
  expect((await ask('GET /api/designs/logo_1')).body).toEqual({ design: { ...listed, base64: design.base64 } });
  // The design exists now, so the same save is refused as long as it doesn't name version 1 as its
  // base.
  expect((await ask('PUT /api/designs/logo_1', { design })).status).toBe(409);
  expect((await ask('DELETE /api/designs/logo_1?version=1')).body).toEqual({ ok: true });
  expect((await ask('GET /api/designs/logo_1')).status).toBe(404);
});

test('a design’s picture shows on other devices, stays with later saves and goes with the design', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  // The route takes only bytes in which findImageHeader sees a PNG, so these have to pass as one.
  const header = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJ', 'base64');
  const picture = header.toString('base64');
  const send = (base64: string, version = 1) => ask('PUT /api/designs/logo_1/picture', { picture: base64, version });
  const shown = async (known = '') => (await ask(`GET /api/designs/logo_1/picture?known=${known}`)).body;
  // There is no design yet: the version read is undefined and not 1, so the picture has nothing to
  // belong to.
  expect((await send(picture)).status).toBe(404);
  await ask('PUT /api/designs/logo_1', { design });
  expect(await shown()).toEqual({ isKnown: false });
  expect((await send(design.base64)).status).toBe(400);
  expect((await send(picture)).body).toEqual({ ok: true });
  // This makes version 2. The picture lies in a table of its own, so writing the design's row anew
  // leaves it there.
  await ask('PUT /api/designs/logo_1', { design: { ...design, title: 'Знак' }, version: 1 });
  expect(await shown()).toEqual({ isKnown: false, picture });
  expect(await shown(createHash('sha256').update(header).digest('hex'))).toEqual({ isKnown: true });
  // send still names version 1 while the design is at 2: a picture of an earlier state must not
  // replace the present one.
  expect((await send(picture)).status).toBe(404);
  await ask('DELETE /api/designs/logo_1?version=2');
  expect(await shown()).toEqual({ isKnown: false });
});

test('the server can tell a deleted design from one that it never had', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  // Base 0 creates version 1, and base 1 turns it into version 2.
  for (const version of [0, 1]) await ask('PUT /api/designs/logo_1', { design, version });
  const answerTo = async (versions: object) => (await ask('POST /api/designs/unknown', { versions })).body;
  const unknown = async (versions: object) => (await answerTo(versions)).unknown;
  expect(await answerTo({ logo_1: 2 })).toMatchObject({ unknown: [], present: ['logo_1'] });
  await ask('DELETE /api/designs/logo_1?version=2');
  expect(await answerTo({ logo_1: 2 })).toMatchObject({ unknown: [], present: [] });
  expect(await unknown({ logo_1: 2, other: 1 })).toEqual(['other']);
  // The server remembers logo_1 up to version 2 only, so a device that has 3 got it from data that
  // is lost.
  expect(await unknown({ logo_1: 3 })).toEqual(['logo_1']);
});

test('the server knows a design by its date where a backup came back and others took its number', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const [lost, other] = ['2026-01-03T10:00:00Z', '2026-01-04T10:00:00Z'];
  const isUnknown = async (version: number, date: string) => {
    const known = { versions: { logo_1: version }, dates: { logo_1: date } };
    return (await ask('POST /api/designs/unknown', known)).body.unknown.length > 0;
  };
  await ask('PUT /api/designs/logo_1', { design, earlierStates: [lost] });
  const upload = (state: string) =>
    ask('PUT /api/designs/logo_1', { design: { ...design, updatedAt: other }, version: 1, earlierStates: [state] });
  // Base 1 fits the stored number, but neither the upload's own date nor its earlier state is the
  // stored design's date: it was made from something else.
  expect((await upload(lost)).status).toBe(409);
  for (const place of ['listed', 'deleted']) {
    // In turn: the stored date; a date noted as an earlier state, which is enough although number
    // 4 was never reached; and a date that nobody noted, while number 1 belongs to another state.
    expect([await isUnknown(1, design.updatedAt), await isUnknown(4, lost), await isUnknown(1, other)]).toEqual([
      false,
      false,
      true,
    ]);
    expect((await ask(`DELETE /api/designs/logo_1?version=1&updatedAt=${lost}`)).status).toBe(
      place === 'listed' ? 409 : 200,
    );
    // Deletes the design at the end of the first round, so that the second asks the same about one
    // that is gone.
    await ask(`DELETE /api/designs/logo_1?version=1&updatedAt=${design.updatedAt}`);
  }
  await ask('PUT /api/designs/logo_1', { design });
  expect((await upload(design.updatedAt)).status).toBe(200);
});

// Each case spoils one field of a good design. 15 bytes fill 20 Base64 characters without padding,
// so "QR==" can follow as a last group, but R sets a bit that no byte uses. The size is one byte
// too many: 6 × 1,048,576 − 1,024 = 6,290,432.
test.each([
  ['no design file', { base64: Buffer.from('GIF89a and a little more').toString('base64') }],
  ['a file of 11 bytes', { base64: Buffer.from('fig-kiwi123').toString('base64') }],
  ['Base64 with stray bits', { base64: `${Buffer.alloc(15, 'fig-kiwi').toString('base64')}QR==` }],
  ['a file above 6 MiB less 1 KiB', { base64: Buffer.alloc(6_290_433, 'fig-kiwi').toString('base64') }],
  ['a blank title', { title: '  ' }],
  ['a title with a line break', { title: 'a\nb' }],
  ['a date that isn’t one', { updatedAt: '2026-13-01T10:00:00Z' }],
])('%s is refused: one such entry would spoil the whole list', async (_, change) => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  expect((await ask('PUT /api/designs/logo_1', { design: { ...design, ...change } })).status).toBe(400);
  expect((await ask('GET /api/designs')).body).toEqual({ designs: [] });
});

test('the list never grows beyond the 100 designs that devices accept', async () => {
  const { ask } = await (await openTestServer()).signIn('Анна');
  const upload = (id: string, version?: number) =>
    ask(`PUT /api/designs/${id}`, { design: { ...design, id }, version });
  // Only a new id counts against the limit: d99 finds 99 designs and passes, d100 finds 100 and is
  // refused, while d0 goes on from version 1 in a full list.
  for (let number = 0; number < 100; number++) expect((await upload(`d${number}`)).status).toBe(200);
  expect((await upload('d100')).status).toBe(400);
  expect((await upload('d0', 1)).status).toBe(200);
});
