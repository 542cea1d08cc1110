import type { Composition, CompositionFrame, Layer } from '#animation/document';
import { translate } from '#platform';
import { lottieImportLimits } from './file/lottieImportLimits';
import type { LottieRecord } from './file/lottieValues';

/** One import: what the file offers, and what was made of it so far. */
export interface LottieReading {
  /** Frames of the file in a second. The project has the nearest whole rate, and everything its time in seconds. */
  fps: number;
  assets: ReadonlyMap<string, LottieRecord>;
  /** By the id of the asset that each was made from. */
  compositions: Map<string, Composition>;
  /** Ids of the assets that are being read around the current layer. */
  open: string[];
  warn(text: string): void;
  /** The layers of a composition within the current one. */
  convertLayers(scope: LottieScope, layers: unknown): Layer[];
  /** Counts what was read against what an import may hold. */
  count(what: 'layers' | 'keys' | 'points', by: number): void;
}

/** Where layers are being read: the composition that gets them, and the file's frame that is its first. */
export interface LottieScope {
  reading: LottieReading;
  target: Pick<CompositionFrame, 'width' | 'height' | 'duration' | 'layers'>;
  offset: number;
  /** The layer was saved out of a player, which counts tangents as it does points, and not from their points. */
  hasPlayedTangents?: boolean;
}

export function startLottieReading(
  fps: number,
  assets: ReadonlyMap<string, LottieRecord>,
  warnings: Set<string>,
  convertLayers: LottieReading['convertLayers'],
): LottieReading {
  const totals = { layers: 0, keys: 0, points: 0 };
  return {
    fps,
    assets,
    compositions: new Map(),
    open: [],
    convertLayers,
    warn(text) {
      if (warnings.size < 50) warnings.add(translate(text));
    },
    count(what, by) {
      totals[what] += by;
      if (totals[what] > lottieImportLimits[what]) throw new Error(excesses[what]);
    },
  };
}

const excesses = {
  layers: 'Развёрнутый проект превышает 200 слоёв.',
  keys: 'В Lottie больше 20 000 ключей.',
  points: 'Некорректный контур или превышен лимит 20 000 точек.',
};
