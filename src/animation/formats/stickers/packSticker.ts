import type { AnimationProject } from '#animation/document';
import { fadeAsWhole } from '../lottie/fadeAsWhole';
import type { LottieDocument } from '../lottie/LottieDocument';
import type { PreparedVectorPaths } from '../lottie/PreparedVectorPaths';
import { writeLottie } from '../lottie/writeLottie';
import { compactLottie } from './compactLottie';
import { gzipText } from './gzipLottie';
import { stickerLimits } from './stickerLimits';

export interface PackedSticker {
  bytes: Uint8Array<ArrayBuffer>;
  /** Why Telegram doesn't take the file, or takes it and shows nothing. */
  errors: string[];
  warnings: string[];
}

/** The project as a sticker file, by whose first field Telegram knows it. */
export function packSticker(
  project: AnimationProject,
  prepared: PreparedVectorPaths | undefined,
  optimise: boolean,
): PackedSticker {
  const document = fadeAsWhole(writeLottie(project, optimise ? 3 : 5, prepared, 8));
  const marked = { tgs: 1, ...document };
  const text = JSON.stringify(optimise ? compactLottie(marked) : marked);
  const bytes = gzipText(text, optimise);
  const errors: string[] = [];
  const warnings: string[] = [];
  if (bytes.length > stickerLimits.bytes)
    errors.push(
      `Compressed sticker is ${(bytes.length / 1024).toFixed(1)} KB; Telegram allows up to 64 KB. Reduce points, layers or keyframes.`,
    );
  const unpacked = new Blob([text]).size;
  const megabytes = (unpacked / 1024 ** 2).toFixed(1);
  if (unpacked > stickerLimits.unpackedBytes)
    errors.push(
      `Unpacked, the sticker takes ${megabytes} MB, and Telegram shows nothing above 2 MB. Reduce points, layers or keyframes.`,
    );
  else if (unpacked > stickerLimits.unpackedBytes / 2)
    warnings.push(
      `Unpacked, the sticker takes ${megabytes} MB, and older Telegram apps show nothing above 1 MB. Reduce points, layers or keyframes.`,
    );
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
function heaviestLayer({ assets, layers }: LottieDocument): { name: string; percent: number } {
  const sizes = [...layers, ...assets.flatMap((asset) => asset.layers)].map((layer) => ({
    name: layer.nm,
    size: JSON.stringify(layer).length,
  }));
  const total = sizes.reduce((sum, { size }) => sum + size, 0);
  const { name, size } = sizes.reduce((heaviest, each) => (each.size > heaviest.size ? each : heaviest));
  return { name, percent: Math.round((size / total) * 100) };
}
