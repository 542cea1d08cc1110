import type { Layer, LayerGradient } from '#animation/document';
import { createDefaultGradient, type FilledLayer } from './createDefaultGradient';
import { withGradientNumbers } from './gradientMatrixOnLayer';

/** The layer's gradient as one of this type, with the same colours, centre, direction and length; a new one when it has none. */
export function convertGradientType(
  layer: FilledLayer & Pick<Layer, 'fillGradient'>,
  type: LayerGradient['type'],
): LayerGradient {
  const old = layer.fillGradient;
  if (!old) return createDefaultGradient(layer, type);
  if (old.type === type) return old;
  const { stops, spread } = old;
  const converted = type === 'radial' ? asRadial(old) : asLinear(old);
  // No control could give a linear gradient a length that it hasn't.
  return converted ?? { ...createDefaultGradient(layer, type), stops, spread };
}

/** Its circle reaches as far as the line did, whose direction becomes that of the matrix. */
function asRadial(gradient: LayerGradient): LayerGradient | undefined {
  const [x1, y1, x2, y2] = gradient.coordinates;
  const radius = Math.hypot(x2 - x1, y2 - y1) / 2;
  if (radius < leastSize) return undefined;
  const [x, y] = [(x1 + x2) / 2, (y1 + y2) / 2];
  const [cos, sin] = [(x2 - x) / radius, (y2 - y) / radius];
  const [a, b, c, d, e, f] = gradient.matrix;
  const [right, down] = [
    [a * cos + c * sin, b * cos + d * sin],
    [c * cos - a * sin, d * cos - b * sin],
  ];
  const center = [a * x + c * y + e, b * x + d * y + f];
  const corner = [0, 1].map((axis) => center[axis] - right[axis] * x - down[axis] * y);
  const turned = withGradientNumbers(gradient, {
    matrix: [...right, ...down, ...corner],
    coordinates: [x, y, radius, x, y, 0],
  });
  return turned === gradient ? undefined : { ...turned, type: 'radial' };
}

function asLinear(gradient: LayerGradient): LayerGradient | undefined {
  const [x, y, radius] = gradient.coordinates;
  if (radius < leastSize) return undefined;
  return { ...withGradientNumbers(gradient, { coordinates: [x - radius, y, x + radius, y] }), type: 'linear' };
}

const leastSize = 1e-8;
