import { base64ToBytes } from '#basics';
import { isMediaHash, pictureLimits, pictureTypes } from '#collaboration/document';
import { type ApiRequest, type AskServer, askThrough, errorWithStatus, sha256Hex, withTimeLimit } from '#platform';
import { fieldsOf } from '../serverMessages';
import type { SharedMediaCache } from './SharedMediaCache';

/** What a transfer of pictures needs. */
export interface SharedMediaOptions {
  readonly roomId: string;
  /** The server's address, ":" and the user's id. */
  readonly cacheScope: string;
  readonly signal?: AbortSignal;
  readonly request: (path: string, request: ApiRequest) => Promise<unknown>;
  readonly onProgress?: (progress: SharedMediaProgress) => void;
  /** Where the device keeps pictures; null to do without. */
  readonly cache?: SharedMediaCache | null;
}

type PictureType = (typeof pictureTypes)[number];

export interface SharedMediaProgress {
  readonly phase: 'upload' | 'download';
  readonly sha256: string;
  /** Bytes, as `total`. */
  readonly loaded: number;
  readonly total: number;
}

/** What the server knows of a picture. */
export interface SharedMediaMetadata {
  readonly sha256: string;
  readonly mime: PictureType;
  /** Bytes. */
  readonly size: number;
}

export const limitsExceeded = () => new Error('Shared media operation exceeds resource limits');

/** For an answer that the studio's server wouldn't give. Something on the way has given it, and the next attempt may get through. */
export const wrongAnswer = (message: string) => errorWithStatus(message, 0);

/** Where the server keeps the pictures of shared projects. */
export const mediaPath = '/api/collaboration/projects/:roomId/media';

/** The hash under which a picture is kept. */
export function pictureHash(bytes: Uint8Array): string {
  if (bytes.length > pictureLimits.picture) throw new Error('Shared media exceeds 2 MB');
  return sha256Hex(bytes);
}

/** Takes only the one way in which these bytes are written, and at most `limit` of them. */
export function decodeMediaBase64(text: unknown, limit: number): Uint8Array<ArrayBuffer> {
  const bytes = base64ToBytes(text, limit);
  if (!bytes) throw new Error('Invalid media base64');
  return bytes;
}

export function checkMediaMetadata(answer: unknown, hash: string): SharedMediaMetadata {
  const { sha256: found, mime, size } = fieldsOf(answer);
  const isRight =
    isMediaHash(found) &&
    found === hash &&
    (pictureTypes as readonly unknown[]).includes(mime) &&
    Number.isInteger(size) &&
    (size as number) >= 1 &&
    (size as number) <= pictureLimits.picture;
  if (!isRight) throw wrongAnswer('Invalid shared media metadata');
  return answer as SharedMediaMetadata;
}

const attempts = 3;

/** Tries up to three times. Each try has a time limit, or one that hangs would hold up all that waits behind it; later ones have a longer limit, because a slow network needs minutes for one part. */
export async function requestWithRetry<Answer>(
  { request, signal }: Pick<SharedMediaOptions, 'request' | 'signal'>,
  send: (ask: AskServer, signal: AbortSignal) => Promise<Answer>,
): Promise<Answer> {
  for (let attempt = 1; ; attempt++) {
    signal?.throwIfAborted();
    try {
      return await withTimeLimit(
        tryLimitMs * attempt,
        'Сервер не ответил вовремя. Повторите действие.',
        (limited) => send(askThrough(request), limited),
        signal,
      );
    } catch (failure) {
      signal?.throwIfAborted();
      if (attempt === attempts) throw failure;
      await pause(200 * attempt, signal);
    }
  }
}

const tryLimitMs = 40_000;

function pause(ms: number, signal: AbortSignal | undefined): Promise<void> {
  return new Promise((resolve, reject) => {
    const giveUp = () => {
      clearTimeout(timer);
      reject(signal?.reason);
    };
    const timer = setTimeout(() => {
      signal?.removeEventListener('abort', giveUp);
      resolve();
    }, ms);
    signal?.addEventListener('abort', giveUp, { once: true });
  });
}
