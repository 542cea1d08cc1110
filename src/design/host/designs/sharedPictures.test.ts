/*
 * Runs the sharing of design pictures against an in-memory IndexedDB and a stubbed `fetch`, which
 * gives one fixed JSON answer until it is stubbed anew. The first test follows a picture up to the
 * server, the second follows one down and into the store. Both use the same design id, so each
 * takes a random scope to keep its records apart.
 */
import 'fake-indexeddb/auto';
import { afterEach, expect, test, vi } from 'vitest';
import { bytesToBase64 } from '#basics';
import { pngStart } from '#platform/testing';
import { keepDesignPicture } from './designPictures';
import { mergeRemoteDesign, saveEditedDesign } from './designStore';
import { getCloudPicture, shareDesignPicture } from './sharedPictures';

const date = '2026-01-01T10:00:00Z';
const bytes = new TextEncoder().encode('fig-kiwi, and more');
const logo = { id: 'logo_1', title: 'Логотип', createdAt: date, updatedAt: date, bytes };
const pngOf = (width: number) => pngStart(width, 1);

afterEach(() => vi.unstubAllGlobals());

function answerWith(answer: unknown) {
  const ask = vi.fn(async (_path: string, _request?: RequestInit) => Response.json(answer));
  vi.stubGlobal('fetch', ask);
  return ask;
}

test('others see the picture of what the server has, and none of edits that it may yet refuse', async () => {
  const scope = crypto.randomUUID();
  const ask = answerWith({ ok: true });
  const share = () => shareDesignPicture(logo.id, scope, 'anna');
  await mergeRemoteDesign(logo, scope, 3);
  await keepDesignPicture(logo.id, scope, pngOf(1));
  await share();
  // The hash noted by the first call ends this one before any request, so only one body is
  // expected below.
  await share();
  const bodies = () => ask.mock.calls.map(([, request]) => JSON.parse(String(request?.body)));
  expect(bodies()).toEqual([{ picture: bytesToBase64(pngOf(1)), version: 3 }]);
  // The edit makes the row dirty, and sharing stops there although the picture is a new one.
  await saveEditedDesign({ ...logo, updatedAt: '2026-01-02T10:00:00Z' }, scope, logo);
  await keepDesignPicture(logo.id, scope, pngOf(2));
  await share();
  expect(bodies()).toHaveLength(1);
});

test('a picture that comes after its design takes the place of the former one, and stays without a network', async () => {
  const scope = crypto.randomUUID();
  const show = (userId?: string) => getCloudPicture(logo.id, scope, userId);
  answerWith({ isKnown: false, picture: bytesToBase64(pngOf(1)) });
  expect(await show('anna')).toEqual(pngOf(1));
  const ask = answerWith({ isKnown: true });
  expect(await show('anna')).toEqual(pngOf(1));
  expect(ask.mock.calls[0][0]).toMatch(/known=[0-9a-f]{64}/);
  answerWith({ isKnown: false, picture: bytesToBase64(pngOf(2)) });
  expect(await show('anna')).toEqual(pngOf(2));
  // Without a user nothing is asked, so this shows that the second picture has replaced the first
  // in the store.
  expect(await show()).toEqual(pngOf(2));
});
