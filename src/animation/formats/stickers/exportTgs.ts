import { gunzipSync, strFromU8 } from 'fflate';
import type { AnimationProject } from '#animation/document';
import { isRecord } from '#basics';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { checkTelegramSticker } from './check/checkTelegramSticker';
import type { Gzip } from './gzipLottie';
import { packSticker, unoptimisedSize } from './packSticker';
import { savedPercent } from './savedPercent';
import { stickerLimits } from './stickerLimits';
import type { TgsReport } from './TgsReport';

export interface StickerOptions {
  /** Leaves out what nobody sees. */
  optimize?: boolean;
  prepared?: PreparedVectorPaths;
}

/** The project as an animated sticker that Telegram takes, or an error with all that stands in the way, a line for each. */
export function exportTgs(
  project: AnimationProject,
  { optimize = true, prepared }: StickerOptions = {},
  gzip?: Gzip,
): { bytes: Uint8Array<ArrayBuffer>; report: TgsReport } {
  const checked = checkTelegramSticker(project, prepared);
  refuse(checked.errors);
  const { bytes, errors, warnings } = packSticker(project, prepared, optimize, gzip);
  refuse(errors);
  verify(bytes);
  const report = {
    ...checked,
    valid: true,
    byteSize: bytes.length,
    warnings: [...checked.warnings, ...warnings],
  };
  if (!optimize) return { bytes, report };
  const originalBytes = unoptimisedSize(project, prepared, gzip);
  return { bytes, report: { ...report, originalBytes, savedPercent: savedPercent(bytes.length, originalBytes) } };
}

function refuse(errors: string[]): void {
  if (errors.length) throw new Error(errors.join('\n'));
}

/** Reads the finished file once more, as Telegram will. */
function verify(bytes: Uint8Array): void {
  const document: unknown = JSON.parse(strFromU8(gunzipSync(bytes)));
  const { side, fps } = stickerLimits;
  if (!isRecord(document) || document.w !== side || document.fr !== fps || !Array.isArray(document.layers))
    throw new Error('TGS archive verification failed.');
}
