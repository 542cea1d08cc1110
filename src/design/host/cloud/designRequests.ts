import { base64ToBytes, bytesToBase64, findImageHeader, isLargerThan, isRecord } from '#basics';
import { askServer, bodyText, extraFields, isUnknownRequest, sendWithReferences } from '#platform';
import { isDesignId, maxCloudDesignBytes, maxDesignRequestBytes, validateDesignDocument } from '../designs/checkDesign';
import { type DesignDocument, designSummaryOf, sameDesignSummary } from '../designs/DesignDocument';
import { hasExactKeys } from './hasExactKeys';
import {
  type KnownDesign,
  mostToldStates,
  type RecognisedDesigns,
  type RemoteDesignInfo,
  validateRemoteDesignInfo,
} from './RemoteDesignInfo';
import { splitDesign } from './splitDesign';

/** The designs that a user has on the server, without their files. */
export async function fetchDesignList(signal?: AbortSignal, userId?: string): Promise<{ designs: RemoteDesignInfo[] }> {
  const answer = await askServer('GET /api/designs', { query: { userId }, cache: 'no-store', signal });
  if (!hasExactKeys(answer, ['designs']) || !Array.isArray(answer.designs) || answer.designs.length > mostDesigns)
    throw new Error('Некорректный список дизайнов.');
  const designs = answer.designs.map(validateRemoteDesignInfo);
  if (new Set(designs.map(({ id }) => id)).size !== designs.length)
    throw new Error('Список дизайнов содержит повторные идентификаторы.');
  return { designs };
}

const mostDesigns = 100;

/**
 * Which of the device's designs, given with the versions that it has from the server, were never there in that state: the server didn't delete them,
 * its data came back from a backup. `earlier` are those from whose state its present one was made.
 * Other servers may not know this request; they are taken at their word.
 */
export async function findUnknownDesigns(
  designs: Record<string, KnownDesign>,
  userId: string,
): Promise<RecognisedDesigns> {
  const versions = Object.fromEntries(Object.entries(designs).map(([id, { version }]) => [id, version]));
  const dates = Object.fromEntries(
    Object.entries(designs).flatMap(([id, { updatedAt }]) => (updatedAt ? [[id, updatedAt]] : [])),
  );
  try {
    const answer = await askServer('POST /api/designs/unknown', { query: { userId }, body: { versions, dates } });
    return { unknown: answer.unknown, earlier: answer.earlier ?? [], present: answer.present ?? [] };
  } catch (failure) {
    if (!isUnknownRequest(failure)) throw failure;
    return { unknown: [], earlier: [], present: [] };
  }
}

export async function downloadDesign(
  id: string,
  signal?: AbortSignal,
  userId?: string,
): Promise<{ document: DesignDocument; version: number }> {
  const answer = await askServer('GET /api/designs/:id', {
    id: checkedId(id),
    query: { userId },
    cache: 'no-store',
    signal,
  });
  const unreadable = () => new Error('Некорректный ответ сервера дизайнов.');
  if (!hasExactKeys(answer, ['design']) || !isRecord(answer.design)) throw unreadable();
  const { base64, ...listed } = answer.design;
  if (typeof base64 !== 'string' || base64.length > Math.ceil(maxCloudDesignBytes / 3) * 4) throw unreadable();
  const { version, byteLength, ...description } = validateRemoteDesignInfo(listed);
  if (description.id !== id || !hasBase64Form(base64)) throw new Error('Повреждён файл дизайна.');
  const bytes = base64ToBytes(base64, maxCloudDesignBytes);
  if (bytes?.length !== byteLength) throw new Error('Размер файла дизайна не совпадает.');
  const document = { ...description, bytes };
  validateDesignDocument(document, maxCloudDesignBytes);
  return { document, version };
}

/** Sends a design that was made from the server's `baseVersion` and, perhaps since that, from `earlierStates`, and checks that just this design was kept. */
export async function uploadDesign(
  document: DesignDocument,
  baseVersion?: number,
  signal?: AbortSignal,
  userId?: string,
  earlierStates?: readonly string[],
): Promise<{ design: RemoteDesignInfo }> {
  const version = (baseVersion ?? 0) + 1;
  if (!Number.isSafeInteger(version) || version < 1) throw new Error('Некорректная версия дизайна.');
  validateDesignDocument(document, maxCloudDesignBytes);
  const { id, title, createdAt, updatedAt, bytes } = document;
  const states = earlierStates && (await extraFields({ earlierStates: earlierStates.slice(-mostToldStates) }));
  const send = (base64: string | string[]) => {
    const request = 'PUT /api/designs/:id';
    const body = bodyText(request, {
      design: { id, title, createdAt, updatedAt, base64 },
      version: baseVersion,
      ...states,
    });
    if (isLargerThan(body, maxDesignRequestBytes))
      throw new Error(
        'Дизайн сохранён на устройстве. Облачный пакет вместе с названием должен быть меньше 8 МиБ; немного уменьшите файл.',
      );
    return askServer(request, { id: checkedId(id), query: { userId }, body, signal });
  };
  const answer = await sendWithReferences(
    baseVersion,
    async () => send(bytesToBase64(bytes)),
    async (lacking) => send(await splitDesign(bytes, lacking)),
  );
  if (!hasExactKeys(answer, ['design'])) throw new Error('Некорректный ответ сохранения дизайна.');
  const design = validateRemoteDesignInfo(answer.design);
  if (!sameDesignSummary(design, designSummaryOf(document)) || design.version !== version)
    throw new Error('Сервер не подтвердил сохранение этой версии дизайна.');
  return { design };
}

/** What the user's other devices show of a design that they haven't opened, if `version` is still its last. Other servers may not keep any. */
export async function uploadDesignPicture(
  id: string,
  picture: Uint8Array,
  version: number,
  userId: string,
): Promise<void> {
  await askServer('PUT /api/designs/:id/picture', {
    id: checkedId(id),
    query: { userId },
    body: { picture: bytesToBase64(picture), version },
  });
}

/** The same as it comes back, if the server has one. `known` is the hash of the one that the device has already. */
export async function downloadDesignPicture(
  id: string,
  userId: string,
  known?: string,
): Promise<Uint8Array | 'known' | undefined> {
  const { picture, isKnown } = await askServer('GET /api/designs/:id/picture', {
    id: checkedId(id),
    query: { userId, known },
    cache: 'no-store',
  });
  if (isKnown) return 'known';
  const bytes = typeof picture === 'string' ? base64ToBytes(picture, largestPicture) : undefined;
  return bytes && findImageHeader(bytes) ? bytes : undefined;
}

/** Bytes. Files of other programs may bring larger ones. */
export const largestPicture = 1024 * 1024;

/** Deletes a design on the server, if `version` is still its last, and the one that was saved at `updatedAt`. */
export async function deleteRemoteDesign(
  id: string,
  signal: AbortSignal | undefined,
  userId: string,
  version: number,
  updatedAt?: string,
): Promise<void> {
  const query = { userId, version, ...(updatedAt && (await extraFields({ updatedAt }))) };
  const answer = await askServer('DELETE /api/designs/:id', { id: checkedId(id), query, signal });
  if (!hasExactKeys(answer, ['ok']) || answer.ok !== true) throw new Error('Сервер не подтвердил удаление дизайна.');
}

function checkedId(id: string): string {
  if (!isDesignId(id)) throw new Error('Некорректный идентификатор дизайна.');
  return id;
}

/** Spare bits that belong to no byte show only when the text is encoded again. */
function hasBase64Form(text: string): boolean {
  return text.length % 4 === 0 && /^[A-Za-z\d+/]+={0,2}$/.test(text);
}
