import { type Layer, layerOutline, pointSpan, resizeBox } from '#animation/document';
import { pathPoints } from './pathPoints';

/** The layer as a path that looks the same. Triangles, stars and polygons keep their corner radius, which rounds a path's corners too. */
export function convertShapeToPath(layer: Layer): Layer {
  if (layer.kind === 'path') return layer;
  const outline = layerOutline(layer);
  const points = pathPoints(outline);
  const [width, height] = pointSpan([{ points }]);
  const path: Layer = {
    ...resizeBox(layer, {
      width: (size) => (size * width) / (layer.width || 1),
      height: (size) => (size * height) / (layer.height || 1),
    }),
    kind: 'path',
    points,
    closed: outline.c,
  };
  if (layer.kind !== 'rectangle' && layer.kind !== 'ellipse') return path;
  const { cornerRadius: _, ...tracks } = path.tracks;
  return { ...path, cornerRadius: 0, tracks };
}
