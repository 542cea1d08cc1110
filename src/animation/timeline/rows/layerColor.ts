import type { Composition, Layer } from '#animation/document';
import { readColor } from '#basics';

/**
 * The colour by which a layer is told in lists: that of its fill, or of its stroke when it has no fill.
 * A composition has the colour of the largest layer in it.
 */
export function layerColor(layer: Layer, compositions: readonly Composition[] = []): string {
  const { fill, fillGradient, stroke, compositionId } = layer;
  const stops = fillGradient?.stops ?? [];
  const colors = [stops[Math.floor((stops.length - 1) / 2)]?.color, fill, stroke];
  const own = colors.find((color) => color && readColor(color)?.[3]);
  if (own || !compositionId) return own ?? colorless;
  const inner = compositions.find(({ id }) => id === compositionId)?.layers ?? [];
  const largest = inner.toSorted((a, b) => b.width * b.height - a.width * a.height)[0];
  return largest ? layerColor(largest, compositions) : colorless;
}

/** The same colour where it has to stand out from a panel: pale ones are darker in light themes, dark ones brighter in dark themes. */
export function colorOnPanel(color: string): string {
  const channels = readColor(color)?.slice(0, 3);
  if (!channels) return color;
  const brightest = Math.max(...channels);
  if (Math.min(...channels) <= 0.8 && brightest >= 0.45) return color;
  // The nearer to black, the less may stay of it.
  const share = Math.min(60, Math.round(35 + 55 * brightest));
  return `color-mix(in oklab, ${color} ${share}%, var(--text))`;
}

const colorless = 'var(--text-3)';
