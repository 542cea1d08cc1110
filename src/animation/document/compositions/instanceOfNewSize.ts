import type { CompositionFrame, Layer } from '../project/AnimationProject';
import { mapLayerValues } from '../project/mapLayerValues';

type Size = Pick<CompositionFrame, 'width' | 'height'>;

/** A layer that shows a composition as it did before that got another size: it grows along, and turns around the same place of the drawing. */
export function instanceOfNewSize(layer: Layer, from: Size, to: Size): Layer {
  const [wider, higher] = [to.width / from.width, to.height / from.height];
  return mapLayerValues(layer, {
    width: (width) => width * wider,
    height: (height) => height * higher,
    // Places count from the middle of a layer, and in a composition from its corner.
    anchorX: (x) => x + (layer.width * (1 - wider)) / 2,
    anchorY: (y) => y + (layer.height * (1 - higher)) / 2,
  });
}
