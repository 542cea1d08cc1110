import type { CanvasKit, FillType, Path } from 'canvaskit-wasm';
import { drawPath } from '#platform/drawing';
import type { GeometryBlob } from '../geometry/GeometryPath';
import { visitGeometryCommands } from '../geometry/geometryCommands';
import type { VectorNetwork, WindingRule } from '../geometry/VectorNetwork';
import { appendLoop, appendSegmentsToPath } from './appendSegments';
import { looseSegments } from './looseSegments';
import { detectStrokeRibbon, recoverStrokeCenterline } from './strokeRibbon';

/** A path of the drawing library for each region, and one for all segments that surround none. The caller frees them. */
export function vectorNetworkToPaths(library: CanvasKit, network: VectorNetwork): Path[] {
  const { vertices, segments, regions } = network;
  const filled = regions.map(({ windingRule, loops }) =>
    drawPath(library, (path) => {
      for (const loop of loops) appendLoop(path, loop, segments, vertices);
      path.setFillType(fillType(library, windingRule));
    }),
  );
  const loose = looseSegments(network);
  if (regions.length && !loose.length) return filled;
  return [...filled, drawPath(library, (path) => appendSegmentsToPath(path, loose, vertices))];
}

/** The packed outline up to the first byte that is no command or cut off. The caller frees it. */
export function geometryBlobToPath(library: CanvasKit, blob: GeometryBlob, windingRule: WindingRule): Path {
  return drawPath(library, (path) => {
    const isWhole = visitGeometryCommands(blob, (command, coordinates) => {
      const [x1, y1, x2, y2, x3, y3] = coordinates;
      if (command === 0) path.close();
      else if (command === 1) path.moveTo(x1, y1);
      else if (command === 2) path.lineTo(x1, y1);
      else if (command === 3) path.quadTo(x1, y1, x2, y2);
      else path.cubicTo(x1, y1, x2, y2, x3, y3);
    });
    if (isWhole) path.setFillType(fillType(library, windingRule));
  });
}

/** Where the dashes of a vector's stroke run: along its middle when the vector is the outline of a stroke. The caller frees it. */
export function vectorStrokeCenterPath(library: CanvasKit, network: VectorNetwork): Path {
  const ribbon = detectStrokeRibbon(network);
  const center = ribbon && recoverStrokeCenterline(library, network, ribbon.ordered);
  return center ?? drawPath(library, (path) => appendSegmentsToPath(path, network.segments, network.vertices));
}

function fillType({ FillType }: CanvasKit, windingRule: WindingRule): FillType {
  return windingRule === 'EVENODD' ? FillType.EvenOdd : FillType.Winding;
}
