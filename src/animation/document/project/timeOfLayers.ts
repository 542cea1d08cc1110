import { layerKeys } from '../keyframes/layerKeys';
import type { Layer } from './AnimationProject';

/** Seconds that a composition has to last for all these layers and their keys. */
export function timeOfLayers(layers: readonly Layer[]): number {
  return Math.max(0.1, ...layers.flatMap((layer) => [layer.outPoint, ...layerKeys(layer).map(({ time }) => time)]));
}
