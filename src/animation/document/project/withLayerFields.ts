import { withPaint } from '../colors/withPaint';
import { withPoints } from '../outline/withPoints';
import type { Layer } from './AnimationProject';

/**
 * The layer with some fields set by somebody who doesn't see it, such as the assistant or a plugin: what the fields stand for shows. Colours aren't
 * hidden by a gradient, and points come as large as they are, unless a size comes along.
 */
export function withLayerFields(layer: Layer, fields: Partial<Layer>): Layer {
  const { fill, stroke, points } = fields;
  const painted = withPaint(layer, { ...(fill !== undefined && { fill }), ...(stroke !== undefined && { stroke }) });
  return { ...(points ? withPoints(painted, points) : painted), ...fields };
}
