import type { AnimationProject } from '#animation/document';
import { fadeAsWhole } from '../lottie/fadeAsWhole';
import type { LottieDocument, LottieLayer } from '../lottie/LottieDocument';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { writeLottie } from '../lottie/writeLottie';
import { compactLottie } from './compactLottie';
import { type Gzip, gzipText } from './gzipLottie';
import { isTooDense } from './isTooDense';
import { roundPaths } from './roundPaths';
import { stickerLimits } from './stickerLimits';
import { unpackedFaults } from './unpackedFaults';

interface MarkedDocument extends LottieDocument {
  tgs: 1;
}

export interface PackedSticker {
  bytes: Uint8Array<ArrayBuffer>;
  /** Why Telegram doesn't take the file, or takes it and shows nothing. */
  errors: string[];
  warnings: string[];
}

/** The project as a sticker file, with as much detail as Telegram has room for. */
export function packSticker(
  project: AnimationProject,
  prepared: PreparedVectorPaths | undefined,
  optimise: boolean,
  gzip?: Gzip,
): PackedSticker {
  const document = writeSticker(project, prepared, 3);
  /** Each takes less room than the one before, and hardly anybody sees the difference. */
  const smaller = [
    () => document,
    () => roundPaths(document, 2),
    () => roundPaths(document, 1),
    // So each composition stands in the file once, and may come half a frame early or late.
    () => roundPaths(writeSticker(project, prepared, 3, 1), 1),
  ];
  let best = packDocument(optimise ? document : writeSticker(project, prepared, 5), optimise, gzip);
  for (const write of smaller) {
    if (!best.errors.length && !best.warnings.length) break;
    const packed = packDocument(write(), true, gzip);
    if (best.errors.length || !packed.warnings.length) best = packed;
  }
  return best;
}

/** Bytes of the sticker file before anything is left out. */
export function unoptimisedSize(
  project: AnimationProject,
  prepared: PreparedVectorPaths | undefined,
  gzip?: Gzip,
): number {
  return packDocument(writeSticker(project, prepared, 5), false, gzip).bytes.length;
}

/** Telegram knows a sticker by its first field. */
function writeSticker(
  project: AnimationProject,
  prepared: PreparedVectorPaths | undefined,
  decimals: number,
  startsPerFrame = 8,
): MarkedDocument {
  return { tgs: 1, ...fadeAsWhole(writeLottie(project, decimals, prepared, startsPerFrame)) };
}

function packDocument(document: MarkedDocument, isCompact: boolean, gzip: Gzip | undefined): PackedSticker {
  const text = JSON.stringify(isCompact ? compactLottie(document) : document);
  const bytes = gzipText(text, isCompact, gzip);
  const { errors, warnings } = unpackedFaults(text);
  if (bytes.length > stickerLimits.bytes)
    errors.unshift(
      `Compressed sticker is ${(bytes.length / 1024).toFixed(1)} KB; Telegram allows up to 64 KB. Reduce points, layers or keyframes.`,
    );
  const dense = allLayers(document).filter(({ shapes }) => shapes && isTooDense(shapes));
  for (const name of new Set(dense.map(({ nm }) => nm)))
    errors.push(`“${name}” has more points than Telegram draws in one shape, and wouldn’t show. Simplify its path.`);
  if (errors.length || warnings.length) {
    const { name, percent } = heaviestLayer(document);
    if (percent >= 20)
      warnings.push(
        `“${name}” takes up ${percent}% of the sticker. Simplify its path, remove keyframes, or animate its scale in place of its size.`,
      );
  }
  return { bytes, errors, warnings };
}

/** The layer, in any composition, that takes up most of the document, and how much of it. */
function heaviestLayer(document: LottieDocument): { name: string; percent: number } {
  const sizes = allLayers(document).map((layer) => ({
    name: layer.nm,
    size: JSON.stringify(layer).length,
  }));
  const total = sizes.reduce((sum, { size }) => sum + size, 0);
  const { name, size } = sizes.reduce((heaviest, each) => (each.size > heaviest.size ? each : heaviest));
  return { name, percent: Math.round((size / total) * 100) };
}

function allLayers({ assets, layers }: LottieDocument): LottieLayer[] {
  return [...layers, ...assets.flatMap((asset) => asset.layers)];
}
