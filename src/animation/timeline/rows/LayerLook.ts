import type { Composition, Layer } from '#animation/document';
import { layerColor } from './layerColor';

/** What the timeline shows of a layer as a whole. It stays the same while keys move. */
export interface LayerLook extends Pick<Layer, 'id' | 'name' | 'visible' | 'locked' | 'inPoint' | 'outPoint'> {
  color: string;
}

export function layerLookOf(layer: Layer, compositions?: readonly Composition[]): LayerLook {
  const { id, name, visible, locked, inPoint, outPoint } = layer;
  return { id, name, visible, locked, inPoint, outPoint, color: layerColor(layer, compositions) };
}
