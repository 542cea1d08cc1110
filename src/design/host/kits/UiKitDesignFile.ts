import { z } from 'zod';
import { sha256Hex } from '#platform';
import { isDesignFileBytes, maxCloudDesignBytes } from '../designs/checkDesign';

/** The .fig file that comes with a published kit, as the server describes it. */
export interface UiKitDesignFile {
  filename: string;
  byteLength: number;
  /** Hexadecimal. */
  sha256: string;
}

export function validateUiKitDesignFile(file: unknown): asserts file is UiKitDesignFile {
  if (!designFile.safeParse(file).success) throw new Error('Некорректное описание файла дизайна UI Kit.');
}

const designFile = z.object({
  filename: z.string().refine(isFigFileName),
  byteLength: z.int().min(12).max(maxCloudDesignBytes),
  sha256: z.string().regex(/^[\da-f]{64}$/),
});

export function isFigFileName(name: string): boolean {
  return /^[ -.0-[\]-~\x80-\uFFFF]{1,160}$/.test(name) && /\.fig$/i.test(name) && name.trim().length > 4;
}

export const kitDesignDamaged = () => new Error('Файл дизайна UI Kit повреждён. Повторите загрузку.');

/** Fails unless these are just the bytes that the server describes. */
export function verifyUiKitDesign(bytes: Uint8Array, file: UiKitDesignFile): void {
  validateUiKitDesignFile(file);
  const isRight = bytes.length === file.byteLength && isDesignFileBytes(bytes) && sha256Hex(bytes) === file.sha256;
  if (!isRight) throw kitDesignDamaged();
}
