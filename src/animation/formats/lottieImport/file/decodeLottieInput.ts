import { unpackGzip } from '../../stickers/unpackGzip';
import { lottieImportLimits } from '../lottieImportLimits';
import { checkJsonStructure } from './checkJsonStructure';

/** The JSON value of a Lottie file or a Telegram sticker, given as text or bytes. */
export function decodeLottieInput(input: string | Uint8Array): unknown {
  const tooLarge = 'Файл Lottie/TGS превышает 8 МБ.';
  if (input.length > lottieImportLimits.inputBytes) throw new Error(tooLarge);
  const bytes = typeof input === 'string' ? new TextEncoder().encode(input) : input;
  if (bytes.length > lottieImportLimits.inputBytes) throw new Error(tooLarge);
  const value = parseJson(bytes[0] === 0x1f && bytes[1] === 0x8b ? unpackSticker(bytes) : bytes);
  checkJsonStructure(value);
  return value;
}

function unpackSticker(bytes: Uint8Array): Uint8Array {
  const damaged = 'Повреждён gzip TGS.';
  if (bytes.length < 18) throw new Error(damaged);
  return unpackGzip(bytes, lottieImportLimits.expandedBytes, {
    tooLarge: 'Распакованный TGS превышает 16 МБ.',
    severalMembers: 'TGS должен содержать один gzip-поток.',
    damaged: 'Контрольная сумма TGS не совпадает.',
  });
}

function parseJson(bytes: Uint8Array): unknown {
  try {
    return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw new Error('Файл не содержит корректный JSON Lottie.');
  }
}
