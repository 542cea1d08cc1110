import type { Layer } from '#animation/document';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import type { LayerTransform } from '../LottieDocument';
import { still } from '../shapes/shapeItems';

/** A Lottie layer's transform that does nothing but what is given. */
export function layerTransform(fields: Partial<LayerTransform>): LayerTransform {
  return { o: still(100), r: still(0), p: still([0, 0, 0]), a: still([0, 0, 0]), s: still([100, 100, 100]), ...fields };
}

/** The position with keys of its own on each axis. */
export function layerPosition(layer: Layer, fps: number): LayerTransform['p'] {
  return { s: true, x: encodeLottieProperty(layer, 'x', fps), y: encodeLottieProperty(layer, 'y', fps) };
}
