import type { Composition, Layer } from '#animation/document';

/**
 * The colour by which a layer is told in lists: that of its fill, or of its stroke when it has no fill.
 * A composition has the colour of the largest layer in it.
 */
export function layerColor(layer: Layer, compositions: readonly Composition[] = []): string {
  const { fill, fillGradient, stroke, compositionId } = layer;
  const stops = fillGradient?.stops ?? [];
  const colors = [stops[Math.floor((stops.length - 1) / 2)]?.color, fill, stroke];
  const own = colors.find((color) => color && !invisible.has(color));
  if (own || !compositionId) return own ?? colorless;
  const inner = compositions.find(({ id }) => id === compositionId)?.layers ?? [];
  const largest = inner.toSorted((a, b) => b.width * b.height - a.width * a.height)[0];
  return largest ? layerColor(largest, compositions) : colorless;
}

const invisible = new Set(['none', 'transparent']);

const colorless = 'var(--text-3)';
