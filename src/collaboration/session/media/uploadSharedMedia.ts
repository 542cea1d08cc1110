/*
 * Replaces the inline pictures of a document by references made from their hashes and brings the
 * bytes to the server on the way. Each text goes through referenceOf, which leaves it alone unless
 * it is an inline picture; a picture is decoded, counted against the limits and uploaded if its
 * hash is new in this call. An upload announces the picture, sends chunks from the offset that the
 * server names, and ends with a completion whose answer has to match the picture.
 */
import { bytesToBase64 } from '#basics';
import {
  isInlineImage,
  mediaReference,
  pictureLimits,
  pictureTypes,
  rewriteMediaReferences,
  sharedLimits,
} from '#collaboration/document';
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
import { sharedMediaCacheFor } from './SharedMediaCache';

/** The document with a short reference in place of every picture, after the server has got those that it didn't know. */
export async function uploadSharedMedia<Document>(document: Document, options: SharedMediaOptions): Promise<Document> {
  const hashes = new Set<string>();
  let total = 0;
  let count = 0;

  async function referenceOf(text: string): Promise<string> {
    if (!isInlineImage(text)) return text;
    options.signal?.throwIfAborted();
    const { mime, bytes } = parseInlineImage(text);
    total += bytes.length;
    count += 1;
    // Repeats count here, too: a picture that is used twice adds its size and its number twice,
    // although its bytes are sent once.
    if (total > pictureLimits.document || count > sharedLimits.pictures) throw limitsExceeded();
    const picture = { sha256: pictureHash(bytes), mime, size: bytes.length };
    const isNew = !hashes.has(picture.sha256);
    hashes.add(picture.sha256); // before it is sent, as others are met meanwhile
    // A repeat doesn't wait for the first one's upload, but gets its reference at once.
    if (isNew) await uploadPicture(picture, bytes, options);
    return mediaReference(picture.sha256);
  }

  return rewriteMediaReferences(document, referenceOf);
}

function parseInlineImage(text: string): Pick<SharedMediaMetadata, 'mime'> & { bytes: Uint8Array<ArrayBuffer> } {
  const mime = pictureTypes.find((type) => text.startsWith(`data:${type};base64,`));
  if (!mime) throw new Error('Unsupported shared media type');
  return { mime, bytes: decodeMediaBase64(text.slice(text.indexOf(',') + 1), pictureLimits.picture) };
}

async function uploadPicture(
  picture: SharedMediaMetadata,
  bytes: Uint8Array<ArrayBuffer>,
  options: SharedMediaOptions,
): Promise<void> {
  const { sha256, mime, size } = picture;
  const { roomId, signal, onProgress, cache = sharedMediaCacheFor(options.cacheScope) } = options;
  const started = fieldsOf(
    await requestWithRetry(options, (ask, signal) =>
      ask(`POST ${mediaPath}/uploads`, { roomId, body: picture, signal }),
    ),
  );
  if (!started.complete) {
    const upload = { roomId, sha256: String(started.uploadId) };
    // With a size of 10, a chunk of 4 and a start at 4, the ranges are 4 to 8 and 8 to 10. A start
    // equal to the size sends no chunk and goes straight to the completion.
    for (let offset = checkedOffset(started, size); offset < size; ) {
      const end = Math.min(size, offset + pictureLimits.chunk);
      const body = { offset, data: bytesToBase64(bytes.subarray(offset, end)) };
      const answer = fieldsOf(
        await requestWithRetry(options, (ask, signal) =>
          ask(`PUT ${mediaPath}/uploads/:sha256`, { ...upload, body, signal }),
        ),
      );
      if (answer.offset !== end) throw wrongAnswer('Media upload offset mismatch');
      offset = end;
      onProgress?.({ phase: 'upload', sha256, loaded: end, total: size });
    }
    const stored = await requestWithRetry(options, (ask, signal) =>
      ask(`POST ${mediaPath}/uploads/:sha256/complete`, { ...upload, body: {}, signal }),
    );
    const known = checkMediaMetadata(stored, sha256);
    if (known.size !== size || known.mime !== mime) throw wrongAnswer('Media upload metadata mismatch');
  }
  signal?.throwIfAborted();
  await cache?.put(sha256, new Blob([bytes], { type: mime })).catch(() => {}); // it only saves a later download
  onProgress?.({ phase: 'upload', sha256, loaded: size, total: size });
}

/** Where an earlier, interrupted upload of the same picture stopped. */
function checkedOffset({ uploadId, offset }: Readonly<Record<string, unknown>>, size: number): number {
  // Zero means a fresh upload, and the size itself is valid, too. Anything else would have the
  // loop send wrong ranges.
  if (!uploadId || !Number.isInteger(offset) || (offset as number) < 0 || (offset as number) > size)
    throw wrongAnswer('Invalid media upload offset');
  return offset as number;
}
