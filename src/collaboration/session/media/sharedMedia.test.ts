/*
 * Sends pictures up and down between the real transfer code and a server in memory. Tests wrap the
 * server's `request` to delay, break or empty its answers, and read `log` and `stored` to see what
 * travelled. Each test begins with a new server and an empty cache for `anna`; those that pass
 * `cache: null` leave the device out, so the bytes must come from the server. The first import
 * makes `indexedDB` global, without which `sharedMediaCacheFor` would give null.
 */
import 'fake-indexeddb/auto';
import { createHash } from 'node:crypto';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { pictureLimits } from '#collaboration/document';
import type { ApiRequest } from '#platform';
import { isRetryableError } from '../isRetryableError';
import { downloadSharedMedia } from './downloadSharedMedia';
import type { SharedMediaOptions } from './SharedMedia';
import { clearSharedMediaScope, openSharedMediaDatabase, SharedMediaCache } from './SharedMediaCache';
import { uploadSharedMedia } from './uploadSharedMedia';

const picture = (bytes: Uint8Array, mime = 'image/png') =>
  `data:${mime};base64,${Buffer.from(bytes).toString('base64')}`;

/**
 * Counts 0, 1, 2 up to 250 and begins again. Another seed gives other bytes of the same length:
 * with 3 they are 0, 3, 6.
 */
const pattern = (length: number, seed = 1) => Uint8Array.from({ length }, (_, k) => (k * seed) % 251);

interface Stored {
  sha256: string;
  mime: string;
  size: number;
  bytes: Buffer;
}

/** A server that keeps pictures as the real one does, and writes down what it is asked. */
function createMediaServer() {
  const stored = new Map<string, Stored>();
  const uploads = new Map<string, Stored>();
  const log: string[] = [];
  const server = { failures: 0, answer: (fields: Record<string, unknown>) => fields };

  async function request(path: string, { method = 'GET', body }: ApiRequest): Promise<unknown> {
    // Fails before anything is logged, so `log` holds only requests that got through. The count
    // runs on below zero, which does no harm.
    if (server.failures-- > 0) throw new TypeError('Failed to fetch');
    const [, rest = ''] = path.split('/media/');
    // Hash and query are cut out, so that tests can compare whole lines.
    log.push(`${method} ${rest.replace(/[\da-f]{64}/, 'HASH').replace(/\?.*/, '')}`);
    const sent = body ? JSON.parse(String(body)) : {};
    if (rest === 'uploads') {
      const known = stored.has(sent.sha256);
      // The hash serves as the upload's id, so whoever starts again finds the same upload, and
      // `offset` says how much of it is here.
      const upload = uploads.get(sent.sha256) ?? { ...sent, bytes: Buffer.alloc(0) };
      uploads.set(sent.sha256, upload);
      return { complete: known, uploadId: sent.sha256, offset: upload.bytes.length };
    }
    // For `uploads/HASH` this finds the upload. For `HASH` or `HASH/chunks` the second piece is
    // missing or no hash, so the request goes on to the downloads below.
    const upload = uploads.get(rest.split('/')[1] ?? '');
    if (upload && rest.endsWith('/complete')) {
      stored.set(upload.sha256, upload);
      return { sha256: upload.sha256, mime: upload.mime, size: upload.size };
    }
    if (upload) {
      // Appends without looking at any offset, so a part sent twice would spoil the stored bytes.
      upload.bytes = Buffer.concat([upload.bytes, Buffer.from(sent.data, 'base64')]);
      return server.answer({ offset: upload.bytes.length });
    }
    const found = stored.get(rest.slice(0, 64));
    if (!found) throw new Error('Не найдено');
    const { bytes, ...metadata } = found;
    if (!rest.includes('/chunks')) return metadata;
    const query = new URLSearchParams(rest.split('?')[1]);
    const offset = Number(query.get('offset'));
    // `subarray` stops at the end of the bytes, so the last part may be shorter than asked.
    const part = bytes.subarray(offset, offset + Number(query.get('length')));
    return server.answer({ offset, nextOffset: offset + part.length, data: part.toString('base64') });
  }

  return { stored, uploads, log, server, request };
}

let media: ReturnType<typeof createMediaServer>;
let options: SharedMediaOptions;
beforeEach(async () => {
  await clearSharedMediaScope('anna');
  media = createMediaServer();
  options = { roomId: 'room', cacheScope: 'anna', request: media.request };
});

test('a picture in several places travels once, in parts, and comes back as it was', async () => {
  const large = picture(pattern(400_000), 'image/webp');
  // The picture stands under `source` and `href`, which are replaced, and in a plain list, where
  // it stays inline.
  const document = { layers: [{ image: { source: large } }, { href: large }, { source: 'a text' }], list: [large] };
  const sent = await uploadSharedMedia(document, options);
  const reference = `vux-resource:${createHash('sha256').update(pattern(400_000)).digest('hex')}`;
  expect(sent).toEqual({
    layers: [{ image: { source: reference } }, { href: reference }, { source: 'a text' }],
    list: [large],
  });
  // The same object, not just an equal one: what holds no picture isn't copied.
  expect(sent.layers[2]).toBe(document.layers[2]);
  expect(media.log).toEqual([
    'POST uploads',
    'PUT uploads/HASH',
    'PUT uploads/HASH',
    'PUT uploads/HASH',
    'POST uploads/HASH/complete',
  ]);

  // The metadata is asked for even now, so only the lines for chunks tell whether bytes travelled.
  expect(await downloadSharedMedia(sent, options)).toEqual(document);
  expect(media.log.filter((line) => line.includes('chunks'))).toEqual([]); // the device had it
  await clearSharedMediaScope('anna');
  expect(await downloadSharedMedia(sent, options)).toEqual(document);
  expect(media.log.filter((line) => line.includes('chunks'))).toHaveLength(3);
});

test('the frames of a film travel some at once, and none follow one that is refused', async () => {
  const frames = Array.from({ length: 30 }, (_, k) => ({ source: picture(Uint8Array.of(k)) }));
  let open = 0;
  let most = 0;
  const request: SharedMediaOptions['request'] = async (path, sent) => {
    // Counted on entry and taken back when the answer is there, so `most` is the highest number of
    // requests open at once.
    most = Math.max(most, ++open);
    // Without this wait a request might end before the next begins, and none would overlap.
    await new Promise((arrive) => setTimeout(arrive));
    return media.request(path, sent).finally(() => open--);
  };
  const slow = { ...options, cache: null, request };
  const sent = await uploadSharedMedia(frames, slow);
  expect(await downloadSharedMedia(sent, slow)).toEqual(frames);
  // Exactly six: the limit holds, and 30 frames are enough to reach it.
  expect(most).toBe(6);

  media.log.length = 0;
  media.stored.clear();
  await expect(downloadSharedMedia(sent, slow)).rejects.toThrow('Не найдено');
  // Gives requests that wrongly follow the refusal time to show in the log.
  await new Promise((arrive) => setTimeout(arrive, 50));
  expect(new Set(media.log)).toEqual(new Set(['GET HASH']));
  // Six pictures under way, each tried three times, make 18 requests at most.
  expect(media.log.length).toBeLessThanOrEqual(6 * 3);
});

test('an upload goes on where it stopped, and short failures of the network don’t show', async () => {
  const bytes = pattern(pictureLimits.chunk + 10);
  const sha256 = createHash('sha256').update(bytes).digest('hex');
  // The server already has the first chunk, so ten bytes are left and a single PUT must do.
  const started = Buffer.from(bytes.subarray(0, pictureLimits.chunk));
  media.uploads.set(sha256, { sha256, mime: 'image/png', size: bytes.length, bytes: started });
  // Two failures are the most that three tries can hide.
  media.server.failures = 2;
  await uploadSharedMedia({ source: picture(bytes) }, options);
  expect(media.stored.get(sha256)?.bytes).toEqual(Buffer.from(bytes));
  expect(media.log.filter((line) => line.startsWith('PUT'))).toHaveLength(1);
});

test('on a slow line, where one part takes minutes, a picture still arrives', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const slow: SharedMediaOptions['request'] = async (path, sent) => {
    if (sent.method === 'PUT')
      await new Promise((arrive, fail) => {
        // Tries may last 40, 80 and 120 seconds. A part that takes 100 fails twice and arrives at
        // the third.
        setTimeout(arrive, 100_000);
        // Without this a try that ran out of time would go on and reach the server later.
        sent.signal?.addEventListener('abort', () => fail(sent.signal?.reason));
      });
    return media.request(path, sent);
  };
  const upload = uploadSharedMedia({ source: picture(pattern(400_000)) }, { ...options, cache: null, request: slow });
  // Both at once: the upload waits for timers that move only while they are run here.
  await Promise.all([upload, vi.runAllTimersAsync()]);
  expect([...media.stored.values()].map(({ size }) => size)).toEqual([400_000]);
});

test('a picture that was damaged on the device is loaded again', async () => {
  const sent = await uploadSharedMedia({ source: picture(pattern(100)) }, options);
  const hash = sent.source.slice(-64);
  const cache = new SharedMediaCache('anna');
  // Same length and type as the right picture, so only the hash gives it away.
  await cache.put(hash, new Blob([pattern(100, 3)], { type: 'image/png' }));
  expect(await downloadSharedMedia(sent, options)).toEqual({ source: picture(pattern(100)) });
  // The browser has lost its file.
  const lost = vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValueOnce(new DOMException('', 'NotFoundError'));
  onTestFinished(() => lost.mockRestore());
  // Only the first read fails, which is that of the kept blob; the bytes then come from the
  // server.
  expect(await downloadSharedMedia(sent, options)).toEqual({ source: picture(pattern(100)) });
});

// Each case breaks one rule. `AB==` decodes to the same single zero byte as `AA==`, but with a
// stray bit set, so it isn't the one way to write it. `JSON.parse` makes `__proto__` a key of its
// own, where an object literal would set the prototype. The 513 pictures all differ, because the
// second byte counts on where the first begins again: 300 becomes 44 and 1.
test.each<[string, unknown, string]>([
  ['more than 2 MiB', { source: picture(pattern(pictureLimits.picture + 1)) }, 'Invalid media base64'],
  ['text that decodes in another way', { source: 'data:image/png;base64,AB==' }, 'Invalid media base64'],
  ['a way to the prototype', JSON.parse('{"__proto__": {}}'), 'Unsafe media document key'],
  [
    'more pictures than a document may have',
    Array.from({ length: 513 }, (_, k) => ({ source: picture(Uint8Array.of(k % 256, k >> 8)) })),
    'Shared media operation exceeds resource limits',
  ],
])('%s is refused', async (_, document, message) => {
  await expect(uploadSharedMedia(document, { ...options, cache: null })).rejects.toThrow(message);
});

test('a project that got more pictures than may be shared today opens all the same', async () => {
  const pictures = Array.from({ length: 600 }, (_, k) => ({ source: picture(Uint8Array.of(k % 256, k >> 8)) }));
  // Two uploads of 300, as 600 in one document would be refused. The download takes them together.
  const parts = [pictures.slice(0, 300), pictures.slice(300)];
  const sent = await Promise.all(parts.map((part) => uploadSharedMedia(part, { ...options, cache: null })));
  expect(await downloadSharedMedia(sent, { ...options, cache: null })).toEqual(parts);
});

test('parts that don’t follow each other are refused', async () => {
  const sent = await uploadSharedMedia({ source: picture(pattern(100)) }, { ...options, cache: null });
  // Set after the upload, so only the download is falsified: 100 bytes arrive, while the answer
  // says that the next part begins at 5.
  media.server.answer = (fields) => ({ ...fields, nextOffset: 5 });
  await expect(downloadSharedMedia(sent, { ...options, cache: null })).rejects.toThrow(
    'Media download offset mismatch',
  );
});

// The numbers are places in the order of requests. A picture of 100 bytes goes in one part, so
// upload and download make five, from 0 to 4.
test.each([
  ['the start of an upload', 0],
  ['a part of it', 1],
  ['its end', 2],
  ['the question for a picture', 3],
  ['a part of its download', 4],
])('an empty answer to %s counts as a bad network', async (_, empty) => {
  let asked = 0;
  const request: SharedMediaOptions['request'] = async (path, sent) =>
    asked++ === empty ? {} : media.request(path, sent);
  const document = { source: picture(pattern(100)) };
  const travel = async () => {
    const sent = await uploadSharedMedia(document, { ...options, cache: null, request });
    return downloadSharedMedia(sent, { ...options, cache: null, request });
  };
  const failure = await travel().catch((reason) => reason);
  expect(isRetryableError(failure)).toBe(true);
  // `asked` has gone past `empty` by now, so the second journey gets only real answers.
  expect(await travel()).toEqual(document);
});

test('a full device forgets the pictures that were not used for the longest time', async () => {
  const cache = new SharedMediaCache('anna');
  const hash = (k: number) => String(k).padStart(64, '0');
  const megabyte = new Blob([new Uint8Array(1_048_576)]);
  // 48 times 1,048,576 bytes are 50,331,648, which fills the store to the last byte.
  for (let k = 0; k < 48; k++) await cache.put(hash(k), megabyte);
  const database = await openSharedMediaDatabase();
  // Written past `put`, which would set the present time. With 0 the seventh is older than those
  // stored before it, so its removal shows that use counts, not the order of keys.
  const oldest = { key: cache.key(hash(7)), size: megabyte.size, touched: 0 };
  await database.put('metadata', oldest);
  await cache.put(hash(99), megabyte);
  expect(await database.count('blobs')).toBe(48);
  expect(await cache.get(hash(7))).toBeUndefined();
});

test('closing ends a transfer at once', async () => {
  const closing = new AbortController();
  const request = async () => {
    // Aborted first, then failed like a bad network: the signal is looked at before another try,
    // so the AbortError comes out and not the TypeError.
    closing.abort();
    throw new TypeError('Failed to fetch');
  };
  const upload = uploadSharedMedia({ source: picture(pattern(9)) }, { ...options, request, signal: closing.signal });
  await expect(upload).rejects.toThrow(expect.objectContaining({ name: 'AbortError' }));
});
