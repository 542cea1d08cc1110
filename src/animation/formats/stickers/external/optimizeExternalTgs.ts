/*
 * Reads a gzip-compressed animation, rounds its colours, numbers and, if need be, its paths, and
 * packs it again. The document goes from readSticker through withColorsUp and roundLottieNumbers,
 * then pack yields both the file and the faults of its text. Faults of content and size gather in
 * one list and are thrown together, while a file that can't be read fails at once.
 */
import { strFromU8 } from 'fflate';
import { isRecord } from '#basics';
import { roundLottieNumbers } from '../../lottie/roundLottieNumbers';
import { roundColorUp } from '../../lottie/shapes/roundColorUp';
import { compactLottie } from '../compactLottie';
import { gzipText } from '../gzipLottie';
import { roundPaths } from '../roundPaths';
import { savedPercent } from '../savedPercent';
import { stickerLimits } from '../stickerLimits';
import type { TgsReport } from '../TgsReport';
import { unpackedFaults } from '../unpackedFaults';
import { isGzip, unpackGzip } from '../unpackGzip';
import { externalStickerFaults } from './externalStickerFaults';

const mostBytes = 8 * 1024 * 1024;
const mostUnpackedBytes = 16 * 1024 * 1024;

/** A sticker from elsewhere, as small as it gets without a visible change, or an error with all that Telegram would refuse, a line for each. */
export async function optimizeExternalTgs(
  bytes: Uint8Array,
): Promise<{ bytes: Uint8Array<ArrayBuffer>; report: TgsReport }> {
  const document = readSticker(bytes);
  const { errors, ...measures } = externalStickerFaults(document);
  // Loaded only once the file has been read, so an unreadable one fails before that. It takes the
  // place of gzipText's default packer.
  const { gzip } = await import('pako');
  // Telegram knows a sticker by its first field.
  const marked = { tgs: 1, ...roundLottieNumbers(withColorsUp(document), 3) };
  const pack = (rounded: Record<string, unknown>) => {
    const text = JSON.stringify(compactLottie(rounded));
    return { packed: gzipText(text, true, gzip), faults: unpackedFaults(text) };
  };
  let { packed, faults } = pack(marked);
  // Both rounds start from the same marked document, so one decimal isn't rounded from two. A file
  // of exactly 65,536 bytes without errors passes, and once a round fits, the next is skipped.
  for (const decimals of [2, 1])
    if (packed.length > stickerLimits.bytes || faults.errors.length)
      ({ packed, faults } = pack(roundPaths(marked, decimals)));
  // On a tie the original bytes win too, as a copy with its own buffer.
  const smaller = packed.length < bytes.length ? packed : new Uint8Array(bytes);
  const [byteSize, originalBytes] = [smaller.length, bytes.length];
  if (byteSize > stickerLimits.bytes) errors.push('The optimized animation still exceeds Telegram’s 64 KB limit.');
  errors.push(...faults.errors);
  if (errors.length) throw new Error(errors.join('\n'));
  // Reads the outcome back only for its errors: it must unpack, match its checksum and parse
  // before anyone gets it.
  readSticker(smaller);
  return {
    bytes: smaller,
    report: {
      valid: true,
      errors,
      warnings: [uncheckedWarning, ...faults.warnings],
      ...measures,
      checkedFrames: 0,
      byteSize,
      originalBytes,
      savedPercent: savedPercent(byteSize, originalBytes),
    },
  };
}

/** Paints have their colours under "c" and "g". */
function withColorsUp(document: Record<string, unknown>, isColor = false): Record<string, unknown> {
  // Once below "c" or "g", the flag holds for everything nested there, keyframes included. Only
  // arrays made up of finite numbers are rounded as colours; a lone number stays as it is.
  const rounded = (value: unknown, isColor: boolean): unknown => {
    if (Array.isArray(value))
      return isColor && value.every(Number.isFinite)
        ? roundColorUp(value)
        : value.map((each) => rounded(each, isColor));
    return isRecord(value) ? withColorsUp(value, isColor) : value;
  };
  return Object.fromEntries(
    Object.entries(document).map(([name, value]) => [name, rounded(value, isColor || name === 'c' || name === 'g')]),
  );
}

const uncheckedWarning =
  'External animation optimized structurally with 0.001 numeric precision. Canvas bounds and seamless looping require visual verification in Telegram; this tool does not certify them.';

function readSticker(bytes: Uint8Array): Record<string, unknown> {
  const noSticker = 'Choose a valid gzip-compressed .tgs file (maximum 8 MB).';
  if (!isGzip(bytes) || bytes.length > mostBytes) throw new Error(noSticker);
  const content = unpackGzip(bytes, mostUnpackedBytes, {
    tooShort: noSticker,
    tooLarge: 'Decompressed TGS exceeds the 16 MB safety limit.',
    severalMembers: 'Multi-member gzip archives are unsupported. Choose a single animation TGS.',
    damaged: 'TGS archive checksum verification failed. The file may be damaged.',
  });
  const document = parseJson(strFromU8(content));
  if (!isRecord(document)) throw new Error('TGS does not contain valid animation JSON.');
  return document;
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    // JSON never parses to undefined, and isRecord refuses it, so readSticker gives its own
    // message.
    return undefined;
  }
}
