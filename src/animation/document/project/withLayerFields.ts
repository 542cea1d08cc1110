import { withPaint } from '../colors/withPaint';
import { withLayerEnd } from '../compositions/withLayerEnd';
import { withPoints } from '../outline/withPoints';
import type { CompositionFrame, Layer } from './AnimationProject';

/**
 * The layer with some fields set by somebody who doesn't see it, such as the assistant or a plugin: what the fields stand for shows. Colours aren't
 * hidden by a gradient, and points come as large as they are, unless a size comes along. `composition` is the one that holds the layer.
 */
export function withLayerFields(
  layer: Layer,
  fields: Partial<Layer>,
  composition: Pick<CompositionFrame, 'duration'>,
): Layer {
  const { fill, stroke, points, outPoint } = fields;
  const painted = withPaint(layer, { ...(fill !== undefined && { fill }), ...(stroke !== undefined && { stroke }) });
  const changed = { ...(points ? withPoints(painted, points) : painted), ...fields };
  return outPoint === undefined ? changed : withLayerEnd(changed, outPoint, composition);
}
