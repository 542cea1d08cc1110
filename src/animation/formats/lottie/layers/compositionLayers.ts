/*
 * Turns a composition's visible layers into Lottie layers: one that shows a known composition
 * becomes a chain of several, any other a single shape layer. Indices run through the whole list,
 * and lateness enters the keys last.
 */
import type { Layer } from '#animation/document';
import { delayKeys } from '../keys/delayKeys';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import type { LottieLayer } from '../LottieDocument';
import type { LottieSource, WrittenFrame } from '../LottieSource';
import { layerShapes } from '../shapes/layerShapes';
import { instanceLayers } from './instanceLayers';
import { layerFrames } from './layerFrames';
import { layerPosition, layerTransform } from './layerTransform';

/** The visible layers of one composition, top first. */
export function compositionLayers(frame: WrittenFrame, source: LottieSource): LottieLayer[] {
  const layers: LottieLayer[] = [];
  for (const layer of frame.layers.filter(({ visible }) => visible).reverse()) {
    const shown = source.project.compositions?.find(({ id }) => id === layer.compositionId);
    // Counted from what is already written, since an instance takes several indices: after one
    // that fills 1 to 3, the next layer gets 4.
    const ind = layers.length + 1;
    layers.push(
      ...(shown ? instanceLayers(layer, shown, frame, source, ind) : [shapeLayer(layer, frame, source, ind)]),
    );
  }
  // `ip`, `op` and `st` already include the lateness when the layers are made; only key times
  // still lack it.
  return frame.lateness ? delayKeys(layers, frame.lateness) : layers;
}

function shapeLayer(layer: Layer, frame: WrittenFrame, source: LottieSource, ind: number): LottieLayer {
  const { fps } = frame;
  return {
    ddd: 0,
    ind,
    ty: 4,
    nm: layer.name,
    sr: 1,
    ks: layerTransform({
      o: encodeLottieProperty(layer, 'opacity', fps),
      r: encodeLottieProperty(layer, 'rotation', fps),
      p: layerPosition(layer, fps),
    }),
    ao: 0,
    shapes: layerShapes(layer, frame, source),
    ...layerFrames(layer, frame),
    st: 0,
    bm: 0,
  };
}
