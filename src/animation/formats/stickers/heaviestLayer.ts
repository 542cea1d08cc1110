import type { LottieDocument } from '../lottie/LottieDocument';

/** The layer, in any composition, that takes up most of the document, and how much of it. */
export function heaviestLayer({ assets, layers }: LottieDocument): { name: string; percent: number } {
  const sizes = [...layers, ...assets.flatMap((asset) => asset.layers)].map((layer) => ({
    name: layer.nm,
    size: JSON.stringify(layer).length,
  }));
  const total = sizes.reduce((sum, { size }) => sum + size, 0);
  const { name, size } = sizes.reduce((heaviest, each) => (each.size > heaviest.size ? each : heaviest));
  return { name, percent: Math.round((size / total) * 100) };
}
