import type { Layer, LayerGradient } from '#animation/document';
import type { Affine } from '#basics';

/** What a gradient must know of the layer that it fills. */
export type LayerSize = Pick<Layer, 'width' | 'height'>;

/** The gradient's matrix as the layer shows it: stretched from the box that the gradient was made for to the layer's own. */
export function gradientMatrixOnLayer(gradient: LayerGradient, layer: LayerSize): number[] {
  const stretch = stretchOf(gradient, layer);
  return gradient.matrix.map((value, k) => value * stretch[k % 2]);
}

/** The gradient that shows this matrix on the layer. */
export function setGradientMatrixOnLayer(gradient: LayerGradient, layer: LayerSize, matrix: Affine): LayerGradient {
  const stretch = stretchOf(gradient, layer);
  return withGradientNumbers(gradient, { matrix: matrix.map((value, k) => value / stretch[k % 2]) });
}

/** The gradient with other numbers, free of the last digits' noise; the gradient itself when a project can't hold them. */
export function withGradientNumbers(
  gradient: LayerGradient,
  changed: Partial<Pick<LayerGradient, 'matrix' | 'coordinates'>>,
): LayerGradient {
  const stored = Object.entries(changed).map(([field, numbers]) => [
    field,
    numbers.map((value) => Number(value.toPrecision(15))),
  ]);
  const fits = stored.every(([, numbers]) => (numbers as number[]).every((value) => Math.abs(value) <= farthest));
  return fits ? { ...gradient, ...Object.fromEntries(stored) } : gradient;
}

const farthest = 100_000;

/** The layer's width and height as something that can be divided by. */
export function solidSize({ width, height }: LayerSize): [width: number, height: number] {
  const solid = (side: number) => (Number.isFinite(side) ? Math.max(0.001, Math.abs(side)) : 1);
  return [solid(width), solid(height)];
}

function stretchOf({ width, height }: LayerGradient, layer: LayerSize): [number, number] {
  const [layerWidth, layerHeight] = solidSize(layer);
  return [width > 1e-8 ? layerWidth / width : 1, height > 1e-8 ? layerHeight / height : 1];
}
