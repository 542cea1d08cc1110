/*
 * Puts pictures back into a document where it has references to them. For each reference `imageOf`
 * asks the server for the metadata, even if the device has the picture; `bytesOf` then takes the
 * bytes from the cache or loads them part by part. Either way they must match the hash in the
 * reference. A cache that fails only costs another download, while a failure of the server ends
 * the whole.
 */
import { bytesToBase64 } from '#basics';
import { mediaHashOf, pictureLimits, rewriteMediaReferences } from '#collaboration/document';
import { fieldsOf } from '../serverMessages';
import {
  checkMediaMetadata,
  decodeMediaBase64,
  limitsExceeded,
  mediaPath,
  pictureHash,
  requestWithRetry,
  type SharedMediaMetadata,
  type SharedMediaOptions,
  wrongAnswer,
} from './SharedMedia';
import { type SharedMediaCache, sharedMediaCacheFor } from './SharedMediaCache';

/** The document with its pictures inside again, from this device where it has them, else from the server. */
export async function downloadSharedMedia<Document>(
  document: Document,
  options: SharedMediaOptions,
): Promise<Document> {
  // Shared by all pictures of this call. Each adds its size before its bytes are loaded, so a
  // document that is too large stops early.
  let total = 0;

  async function imageOf(text: string): Promise<string> {
    const hash = mediaHashOf(text);
    if (!hash) return text;
    options.signal?.throwIfAborted();
    const found = await requestWithRetry(options, (ask, signal) =>
      ask(`GET ${mediaPath}/:sha256`, { roomId: options.roomId, sha256: hash, signal }),
    );
    const picture = checkMediaMetadata(found, hash);
    total += picture.size;
    if (total > pictureLimits.document) throw limitsExceeded();
    const bytes = await bytesOf(picture, options);
    options.signal?.throwIfAborted();
    const image = `data:${picture.mime};base64,${bytesToBase64(bytes)}`;
    options.onProgress?.({ phase: 'download', sha256: hash, loaded: picture.size, total: picture.size });
    return image;
  }

  return rewriteMediaReferences(document, imageOf);
}

async function bytesOf(picture: SharedMediaMetadata, options: SharedMediaOptions): Promise<Uint8Array> {
  // The default stands in only for undefined; null stays null and means no cache.
  const { cache = sharedMediaCacheFor(options.cacheScope) } = options;
  const kept = cache && (await keptBytes(cache, picture));
  if (kept) return kept;
  const bytes = await downloadBytes(picture, options);
  await cache?.put(picture.sha256, new Blob([bytes], { type: picture.mime })).catch(() => {}); // next time it is loaded again
  return bytes;
}

/** What the device has of the picture. What was damaged there is removed. */
async function keptBytes(
  cache: SharedMediaCache,
  { sha256, mime, size }: SharedMediaMetadata,
): Promise<Uint8Array | undefined> {
  const blob = await cache.get(sha256).catch(() => undefined);
  // Its file may be gone, which only shows when it is read.
  const bytes = await blob?.arrayBuffer().then(
    (buffer) => new Uint8Array(buffer),
    () => undefined,
  );
  if (!blob) return undefined;
  // The cheap comparisons come first, the hash last. A file that couldn't be read has no `bytes`
  // and is removed like a damaged one.
  if (bytes && blob.size === size && blob.type === mime && pictureHash(bytes) === sha256) return bytes;
  await cache.delete(sha256).catch(() => {});
  return undefined;
}

async function downloadBytes(
  { sha256, size }: SharedMediaMetadata,
  options: SharedMediaOptions,
): Promise<Uint8Array<ArrayBuffer>> {
  const { roomId } = options;
  const bytes = new Uint8Array(size);
  // The offset moves by what has arrived, not by what was asked, so a shorter part is followed by
  // the rest.
  for (let offset = 0; offset < size; ) {
    const length = Math.min(pictureLimits.chunk, size - offset);
    const part = fieldsOf(
      await requestWithRetry(options, (ask, signal) =>
        ask(`GET ${mediaPath}/:sha256/chunks`, { roomId, sha256, query: { offset, length }, signal }),
      ),
    );
    if (part.offset !== offset) throw wrongAnswer('Media download offset mismatch');
    const data = decodeMediaBase64(part.data, pictureLimits.chunk);
    const end = offset + data.length;
    // Checked before the copy, since `set` throws a RangeError for a part that runs past the end,
    // and `isRetryableError` doesn't count that as passing.
    if (part.nextOffset !== end || end > size) throw wrongAnswer('Media download offset mismatch');
    bytes.set(data, offset);
    offset = end;
    options.onProgress?.({ phase: 'download', sha256, loaded: end, total: size });
  }
  // Parts may follow each other correctly and still hold wrong bytes, which only the hash of the
  // whole shows.
  if (pictureHash(bytes) !== sha256) throw wrongAnswer('Shared media integrity check failed');
  return bytes;
}
