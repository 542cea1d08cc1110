import type { Effect } from '#design/scene';

/** The spread of the drawing library's blurs that looks like a blur of this radius. */
export function blurSigma(radius: number): number {
  return 0.43 * radius;
}

export function isLayerBlur({ type, visible }: Effect): boolean {
  return visible && (type === 'LAYER_BLUR' || type === 'FOREGROUND_BLUR');
}
