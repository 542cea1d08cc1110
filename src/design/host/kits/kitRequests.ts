import { bytesToBase64, isLargerThan } from '#basics';
import { type AccountUser, askServer, bodyText, extraFields, fetchFile, serverConnection } from '#platform';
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

/** 24 kits, from `offset` on. */
export function listCommunityUiKits(
  view: 'all' | 'mine' | 'saved' = 'all',
  search = '',
  offset = 0,
): Promise<{ kits: CommunityUiKit[]; hasMore: boolean }> {
  return askServer('GET /api/kits', { query: { view, search, offset } });
}

/** A published kit as its server sends it, which nobody has checked yet. */
export async function fetchCommunityUiKit(id: string): Promise<unknown> {
  return (await askServer('GET /api/kits/:id', { id })).kit;
}

/** Saves a published kit in the account, or lets go of it. Returns whether it is saved now. */
export async function saveCommunityUiKit(id: string, saved: boolean): Promise<boolean> {
  return (await askServer('POST /api/kits/:id/save', { id, body: await extraFields({ saved }) })).saved;
}

export async function deleteCommunityUiKit(id: string): Promise<void> {
  await askServer('DELETE /api/kits/:id', { id });
}

/** A .fig file to be published with a kit. */
export interface AttachedDesign {
  filename: string;
  bytes: Uint8Array;
}

export const attachFigFile = () => new Error('Прикрепите файл .fig размером до 6 МиБ.');

/** Returns whether others see it only once the studio's owner has approved it. */
export async function publishUiKit(kit: UiKit, design?: AttachedDesign): Promise<boolean> {
  const { status, correction } = (await askServer(publishing, { body: publicationBody(kit, design) })).publication;
  return status === 'pending' || correction === 'pending';
}

/** What is sent to publish a kit, if it isn't too large. */
export function publicationBody(kit: UiKit, design?: AttachedDesign) {
  const body = bodyText(publishing, { kit, ...(design && { design: encodeUiKitDesign(design) }) });
  if (isLargerThan(body, maxDesignRequestBytes))
    throw new Error('Набор вместе с файлом .fig слишком большой. Разделите дизайн на несколько наборов.');
  return body;
}

const publishing = 'POST /api/kits';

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
  const bytes = await fetchFile({
    path: `/api/kits/${encodeURIComponent(id)}/design`,
    byteLength: file.byteLength,
    refusal: 'Файл дизайна недоступен. Обновите комьюнити.',
    signal,
  });
  if (!bytes) throw kitDesignDamaged();
  if (serverConnection() !== connection) throw new Error('Открытие набора отменено.');
  signal?.throwIfAborted();
  verifyUiKitDesign(bytes, file);
  return bytes;
}
