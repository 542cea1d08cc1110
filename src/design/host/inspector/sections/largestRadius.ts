import type { DesignNode } from '#design/scene';

/** Corners of a box meet in the middle of its shorter side; those of other shapes depend on their angles. */
export function largestRadius({ type, width, height }: DesignNode): number {
  return type === 'VECTOR' || type === 'POLYGON' || type === 'STAR' ? 100_000 : Math.min(width, height) / 2;
}
