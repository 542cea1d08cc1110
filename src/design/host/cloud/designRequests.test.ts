/*
 * Checks what is sent to the server of designs and which of its answers are accepted, with fetch
 * replaced so that nothing leaves the test. The answers are mostly one valid listing with a single
 * thing changed, so a refusal can be traced to that change.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { bytesToBase64 } from '#basics';
import { designSummaryOf } from '../designs/DesignDocument';
import { downloadDesign, fetchDesignList, findUnknownDesigns, uploadDesign } from './designRequests';

/**
 * The file has 18 bytes, which makes 24 characters of base64 without padding. The broken answers
 * below build on that.
 */
const document = {
  id: 'logo_1',
  title: 'Логотип',
  createdAt: '2026-01-01T10:00:00.000Z',
  updatedAt: '2026-01-02T10:00:00Z',
  bytes: new TextEncoder().encode('fig-kiwi, and more'),
};
/**
 * One above the version 4 that the uploads start from, as a confirmed upload has to be.
 */
const listed = { ...designSummaryOf(document), version: 5 };
const base64 = bytesToBase64(document.bytes);

afterEach(() => vi.unstubAllGlobals());

/**
 * Makes a new Response for each call, as a body can be read only once. Calling this again replaces
 * the earlier answer.
 */
function answerWith(answer: unknown) {
  const ask = vi.fn(async (_path: string, _request?: RequestInit) => Response.json(answer));
  vi.stubGlobal('fetch', ask);
  return ask;
}

test('a design goes out on top of the version that it was made from, and comes back byte for byte', async () => {
  const ask = answerWith({ design: listed });
  expect(await uploadDesign(document, 4, undefined, 'anna')).toEqual({ design: listed });
  const [path, request] = ask.mock.calls[0];
  expect(path).toMatch(/\/api\/designs\/logo_1\?userId=anna$/);
  const { bytes: _, ...description } = document;
  expect(JSON.parse(String(request?.body))).toEqual({ design: { ...description, base64 }, version: 4 });
  answerWith({ design: { ...listed, base64 } });
  expect(await downloadDesign('logo_1')).toEqual({ document, version: 5 });
});

// The first two answers are well formed and fail only against what was sent; the third has the
// wrong shape.
test.each([
  ['another version', { ...listed, version: 6 }, 'Сервер не подтвердил сохранение этой версии дизайна.'],
  ['another title', { ...listed, title: 'Знак' }, 'Сервер не подтвердил сохранение этой версии дизайна.'],
  ['a field too many', { ...listed, owner: 'anna' }, 'Некорректный ответ сервера дизайнов.'],
])('an upload that the server confirms with %s counts as failed', async (_, design, fault) => {
  answerWith({ design });
  await expect(uploadDesign(document, 4)).rejects.toThrow(fault);
});

// One more "=" spoils the padding, and four characters fewer leave 15 bytes of 18. "QR==" stands
// for one byte, but its unused bits aren't zero, so the file is refused although 15 + 1 matches
// the length of 16. The 18 empty bytes have the right length and fail by their content.
test.each([
  ['of another design', { id: 'logo_2' }, 'Повреждён файл дизайна.'],
  ['with a broken file', { base64: `${base64}=` }, 'Повреждён файл дизайна.'],
  ['cut short', { base64: base64.slice(0, -4) }, 'Размер файла дизайна не совпадает.'],
  [
    'with stray bits',
    { base64: `${bytesToBase64(new Uint8Array(15))}QR==`, byteLength: 16 },
    'Размер файла дизайна не совпадает.',
  ],
  ['that is no design', { base64: bytesToBase64(new Uint8Array(18)) }, 'Выберите файл дизайна .fig.'],
])('an answer %s is refused', async (_, change, fault) => {
  answerWith({ design: { ...listed, base64, ...change } });
  await expect(downloadDesign('logo_1')).rejects.toThrow(fault);
});

test('a list with a design twice, or with more than 100, is refused', async () => {
  answerWith({ designs: [listed, listed] });
  await expect(fetchDesignList()).rejects.toThrow('Список дизайнов содержит повторные идентификаторы.');
  // The ids all differ, so that only the number can be at fault.
  answerWith({ designs: Array.from({ length: 101 }, (_, k) => ({ ...listed, id: `d${k}` })) });
  await expect(fetchDesignList()).rejects.toThrow('Некорректный список дизайнов.');
});

test.each([
  ['refuses the question', () => Response.json({ error: 'API endpoint not found' }, { status: 404 })],
  ['answers with its page', () => new Response('<!doctype html>')],
])('an older server that %s is taken at its word about deleted designs', async (_, answer) => {
  // Neither answer says anything about the copies, so all three lists stay empty and no design
  // counts as unknown.
  vi.stubGlobal('fetch', async () => answer());
  expect(await findUnknownDesigns({ logo_1: { version: 3 } }, 'anna')).toEqual({
    unknown: [],
    earlier: [],
    present: [],
  });
});
