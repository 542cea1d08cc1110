/*
 * Takes a Lottie file from raw input to a checked JSON value: text is encoded, gzip bytes are
 * unpacked, and the parsed result goes through the structure check before anyone else sees it.
 */
import { isGzip, unpackGzip } from '../../stickers/unpackGzip';
import { checkJsonStructure } from './checkJsonStructure';
import { lottieImportLimits } from './lottieImportLimits';

/** The JSON value of a Lottie file or a Telegram sticker, given as text or bytes. */
export function decodeLottieInput(input: string | Uint8Array): unknown {
  const tooLarge = 'Файл Lottie/TGS превышает 8 МБ.';
  // A text never has more UTF-16 units than UTF-8 bytes, so this refuses huge texts before
  // encoding; 5,000,000 Cyrillic letters pass here but fail below as 10,000,000 bytes.
  if (input.length > lottieImportLimits.inputBytes) throw new Error(tooLarge);
  const bytes = typeof input === 'string' ? new TextEncoder().encode(input) : input;
  if (bytes.length > lottieImportLimits.inputBytes) throw new Error(tooLarge);
  const value = parseJson(isGzip(bytes) ? unpackGzip(bytes, lottieImportLimits.expandedBytes, stickerFaults) : bytes);
  checkJsonStructure(value);
  return value;
}

const stickerFaults = {
  tooShort: 'Повреждён gzip TGS.',
  tooLarge: 'Распакованный TGS превышает 16 МБ.',
  severalMembers: 'TGS должен содержать один gzip-поток.',
  damaged: 'Контрольная сумма TGS не совпадает.',
};

function parseJson(bytes: Uint8Array): unknown {
  try {
    // With `fatal`, malformed UTF-8 throws instead of turning into replacement characters.
    return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw new Error('Файл не содержит корректный JSON Lottie.');
  }
}
