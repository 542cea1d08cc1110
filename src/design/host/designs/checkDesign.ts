import { designLimits } from '#design/scene';
import type { DesignDocument } from './DesignDocument';

/** Bytes of a design on the device, of one that goes to the server, and of the whole request that brings it there. */
export const {
  fileBytes: maxDesignBytes,
  cloudBytes: maxCloudDesignBytes,
  requestBytes: maxDesignRequestBytes,
} = designLimits;

/** Fails with what is wrong about a design's id, title or dates. */
export function validateDesignSummary(value: unknown): void {
  const { id, title, createdAt, updatedAt } = (value ?? {}) as Record<string, unknown>;
  if (!isDesignId(id)) throw new Error('Некорректный идентификатор дизайна.');
  if (!isDesignTitle(title)) throw new Error('Название дизайна должно содержать от 1 до 140 символов.');
  if (!isDesignDate(createdAt) || !isDesignDate(updatedAt)) throw new Error('Некорректная дата дизайна.');
}

/** Fails with what is wrong about a design, which may have at most `limit` bytes. */
export function validateDesignDocument(document: DesignDocument, limit = maxDesignBytes): void {
  validateDesignSummary(document);
  const { bytes } = document;
  if (!(bytes instanceof Uint8Array) || bytes.length > limit)
    throw new Error(
      limit === maxDesignBytes
        ? 'Файл дизайна больше 16 МиБ.'
        : 'Дизайн сохранён на устройстве. Для облака нужен файл до 6 МиБ.',
    );
  if (!isDesignFileBytes(bytes)) throw new Error('Выберите файл дизайна .fig.');
}

/** Whether bytes begin as a .fig file does: as a bare design, or as an archive that holds one. */
export function isDesignFileBytes(bytes: Uint8Array): boolean {
  const start = String.fromCharCode(...bytes.subarray(0, 8));
  return bytes.length >= 12 && (start === 'fig-kiwi' || start.startsWith('PK\x03\x04'));
}

export function isDesignId(id: unknown): id is string {
  return typeof id === 'string' && /^[\w-]{1,100}$/.test(id);
}

/** Whether a text can be a title: at most 140 characters, none of which controls anything. */
export function isDesignTitle(title: unknown): boolean {
  return typeof title === 'string' && title.trim() !== '' && /^[ -~\x80-\uFFFF]{1,140}$/.test(title);
}

export function isDesignDate(text: unknown): boolean {
  return (
    typeof text === 'string' &&
    /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.\d{1,3})?Z$/.test(text) &&
    !Number.isNaN(Date.parse(text))
  );
}
