import { base64ToBytes, bytesToBase64, isLargerThan } from '#basics';
import { type AccountUser, askServer, fetchApi, isNativeShell, serverConnection } from '#platform';
import { isDesignFileBytes, maxCloudDesignBytes, maxDesignRequestBytes } from '../designs/checkDesign';
import type { UiKit, UiKitMetadata } from './UiKit';
import {
  isFigFileName,
  kitDesignDamaged,
  type UiKitDesignFile,
  validateUiKitDesignFile,
  verifyUiKitDesign,
} from './UiKitDesignFile';

/** A published kit as lists show it. */
export interface CommunityUiKit {
  id: string;
  metadata: Pick<UiKitMetadata, 'name' | 'description'>;
  componentCount: number;
  author: Pick<AccountUser, 'id' | 'displayName' | 'username'>;
  saved: boolean;
  design?: UiKitDesignFile;
}

/** As many published kits as one page shows. */
export const kitsPerPage = 24;

/** One page of kits, from `offset` on. */
export function listCommunityUiKits(
  view: 'all' | 'mine' | 'saved' = 'all',
  search = '',
  offset = 0,
): Promise<{ kits: CommunityUiKit[]; hasMore: boolean }> {
  return askServer('GET', `/api/kits?${new URLSearchParams({ view, search, offset: String(offset) })}`);
}

/** A published kit as its server sends it, which nobody has checked yet. */
export async function fetchCommunityUiKit(id: string): Promise<unknown> {
  return (await askServer<{ kit: unknown }>('GET', kitPath(id))).kit;
}

/** Saves a published kit in the account, or lets go of it. Returns whether it is saved now. */
export async function saveCommunityUiKit(id: string, saved: boolean): Promise<boolean> {
  return (await askServer<{ saved: boolean }>('POST', `${kitPath(id)}/save`, { saved })).saved;
}

export async function deleteCommunityUiKit(id: string): Promise<void> {
  await askServer('DELETE', kitPath(id));
}

/** A .fig file to be published with a kit. */
export interface AttachedDesign {
  filename: string;
  bytes: Uint8Array;
}

export const attachFigFile = () => new Error('Прикрепите файл .fig размером до 6 МиБ.');

export async function publishUiKit(kit: UiKit, design?: AttachedDesign): Promise<unknown> {
  const body = JSON.stringify({ kit, ...(design && { design: encodeUiKitDesign(design) }) });
  if (isLargerThan(body, maxDesignRequestBytes))
    throw new Error('Набор вместе с файлом .fig слишком большой. Разделите дизайн на несколько наборов.');
  const answer = await fetchApi('/api/kits', { method: 'POST', body });
  return (answer as { publication: unknown }).publication;
}

function encodeUiKitDesign({ filename, bytes }: AttachedDesign) {
  if (!isFigFileName(filename) || bytes.length > maxCloudDesignBytes || !isDesignFileBytes(bytes))
    throw attachFigFile();
  return { filename, base64: bytesToBase64(bytes) };
}

/** The .fig file of a published kit, just as `file` describes it. */
export async function downloadUiKitDesign(
  id: string,
  file: UiKitDesignFile,
  signal?: AbortSignal,
): Promise<Uint8Array> {
  validateUiKitDesignFile(file);
  const connection = serverConnection();
  const path = `${kitPath(id)}/design`;
  const load = isNativeShell() ? readFromShell : readFromServer;
  const bytes = await load(path, file.byteLength, signal);
  if (serverConnection() !== connection) throw new Error('Открытие набора отменено.');
  signal?.throwIfAborted();
  verifyUiKitDesign(bytes, file);
  return bytes;
}

/** The host shell makes text of what is no JSON. */
async function readFromShell(path: string, byteLength: number, signal?: AbortSignal): Promise<Uint8Array> {
  const answer = (await fetchApi(path, signal && { signal })) as Partial<Record<'base64' | 'mime', unknown>> | null;
  const bytes = isFileType(answer?.mime) ? base64ToBytes(answer?.base64, byteLength) : undefined;
  if (bytes?.length !== byteLength) throw kitDesignDamaged();
  return bytes;
}

async function readFromServer(path: string, byteLength: number, signal?: AbortSignal): Promise<Uint8Array> {
  const response = await fetch(serverConnection().origin + path, {
    credentials: 'include',
    redirect: 'error',
    signal: signal ?? AbortSignal.timeout(60_000),
  });
  const length = response.headers.get('Content-Length');
  const isExpected =
    response.ok &&
    isFileType(response.headers.get('Content-Type')) &&
    (length === null || Number(length) === byteLength);
  if (!isExpected || !response.body) {
    await response.body?.cancel();
    throw response.ok ? kitDesignDamaged() : new Error('Файл дизайна недоступен. Обновите комьюнити.');
  }
  const reader = response.body.getReader();
  try {
    return await readAll(reader, byteLength);
  } catch (failure) {
    await reader.cancel().catch(() => {});
    throw failure;
  }
}

async function readAll(reader: ReadableStreamDefaultReader<Uint8Array>, byteLength: number): Promise<Uint8Array> {
  const bytes = new Uint8Array(byteLength);
  let filled = 0;
  for (let part = await reader.read(); part.value; part = await reader.read()) {
    if (filled + part.value.length > byteLength) throw kitDesignDamaged();
    bytes.set(part.value, filled);
    filled += part.value.length;
  }
  if (filled < byteLength) throw kitDesignDamaged();
  return bytes;
}

function isFileType(type: unknown): boolean {
  return typeof type === 'string' && type.split(';')[0].trim() === 'application/octet-stream';
}

function kitPath(id: string): string {
  return `/api/kits/${encodeURIComponent(id)}`;
}
