import { layerBounds } from '../outline/layerBounds';
import { pointSpan } from '../outline/layerOutline';
import type { CompositionFrame, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { shapeGenerators } from './shapeLibrary';
import type { ShapeOutline } from './shapesByCategory';

/** A new layer of a library shape in the middle of the composition, 160 pixels long or less in a small one. It is not added to the composition. */
export function insertLibraryShape(
  shapeId: string,
  composition: Pick<CompositionFrame, 'width' | 'height' | 'duration' | 'layers'>,
): Layer {
  const shape = shapeGenerators.find(({ id }) => id === shapeId);
  if (!shape) throw new Error(`Unknown shape: ${shapeId}`);
  const size = Math.min(160, 0.32 * Math.min(composition.width, composition.height));
  const { kind, cornerRadius = 0, sides = 6 } = 'kind' in shape ? shape : { kind: 'path' as const };
  const name = `${shape.name} ${composition.layers.length + 1}`;
  const layer = createLayer(kind, composition, { name, width: size, height: size, cornerRadius, sides });
  return 'kind' in shape ? layer : withOutline(layer, shape, size);
}

/** The layer with an outline whose drawn box, curves included, has `size` as its longer side. It lies around the layer's centre, or its circle does. */
function withOutline(
  layer: Layer,
  { points, closed = true, outline = false, isRound = false }: ShapeOutline,
  size: number,
): Layer {
  const [width, height] = pointSpan([{ points }]);
  const { minX, minY, maxX, maxY } = layerBounds({ ...layer, x: 0, y: 0, width, height, points });
  const scale = size / Math.max(maxX - minX, maxY - minY);
  const [middleX, middleY] = isRound ? [0, 0] : [(minX + maxX) / 2, (minY + maxY) / 2];
  const isLine = !closed || outline;
  return {
    ...layer,
    width: width * scale,
    height: height * scale,
    closed,
    points: points.map(({ x, y, inX = 0, inY = 0, outX = 0, outY = 0 }) => ({
      x: (x - middleX) * scale,
      y: (y - middleY) * scale,
      inX: inX * scale,
      inY: inY * scale,
      outX: outX * scale,
      outY: outY * scale,
    })),
    ...(isLine && { fill: 'none', stroke: layer.fill, strokeWidth: Math.max(1, size / 16) }),
  };
}
