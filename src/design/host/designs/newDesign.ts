import { cutName, generateId } from '#basics';
import { translate } from '#platform';
import type { DesignDocument } from './DesignDocument';

export function newDesign(title: string, bytes: Uint8Array): DesignDocument {
  const now = new Date().toISOString();
  return { id: generateId(), title, createdAt: now, updatedAt: now, bytes };
}

/** A design from a .fig file, called as the file is. Others may have added an ending of their own. */
export function designFromFile(fileName: string, bytes: Uint8Array): DesignDocument {
  const name = fileName
    .replace(/\.fig(\.\w+)?$/i, '')
    .replace(/\p{Cc}/gu, '')
    .trim();
  return newDesign(cutName(name, 140) || translate('Новый дизайн'), bytes);
}

/** A design of its own with what another one holds. */
export function copyOfDesign({ title, bytes }: Pick<DesignDocument, 'title' | 'bytes'>): DesignDocument {
  return newDesign(cutName(`${title} · ${translate('Копия')}`, 140), bytes);
}
