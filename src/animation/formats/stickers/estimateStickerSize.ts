/*
 * Checks the project first and packs it only if no error was found, so a refused project costs no
 * compression and gets no `byteSize` here. What packing finds joins the warnings of the check.
 */
import type { AnimationProject } from '#animation/document';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { reasonOf } from '../reasonOf';
import { checkTelegramSticker } from './check/checkTelegramSticker';
import type { Gzip } from './gzipLottie';
import { packSticker } from './packSticker';
import type { TgsReport } from './TgsReport';

/** All that is known of the sticker that the project would become, its size included. */
export function estimateStickerSize(project: AnimationProject, prepared?: PreparedVectorPaths, gzip?: Gzip): TgsReport {
  const report = checkTelegramSticker(project, prepared);
  if (report.errors.length) return report;
  try {
    // The `true` asks for the optimised form, which `exportTgs` packs by default, too.
    const { bytes, errors, warnings } = packSticker(project, prepared, true, gzip);
    return {
      ...report,
      valid: !errors.length,
      errors,
      warnings: [...report.warnings, ...warnings],
      byteSize: bytes.length,
    };
  } catch (error) {
    return { ...report, errors: [reasonOf(error)] };
  }
}
