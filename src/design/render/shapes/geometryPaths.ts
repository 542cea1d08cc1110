import type { CanvasKit, Path } from 'canvaskit-wasm';
import {
  appendChain,
  type DesignNode,
  geometryBlobToPath,
  hasVertexCornerRadius,
  networkWithRadii,
  roundedVectorFillGeometry,
  strokeLines,
  type VectorNetwork,
  vectorNetworkToPaths,
} from '#design/scene';
import { drawPath } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';

/**
 * The paths of what a node stores of its outline, each list worked out once. They belong to the renderer, so nobody else frees them. An
 * empty list stands for nothing stored.
 */
export type StoredPaths = readonly Path[];

/** One for each region of the vector network, and one for what surrounds none. */
export function getVectorPaths({ drawing, vectorPathCache }: CanvasRenderer, node: DesignNode): StoredPaths {
  const network = networkWithRadii(node);
  return network ? vectorPathCache.get(node.id, network, () => vectorNetworkToPaths(drawing, network)) : [];
}

/** One for each entry of `fillGeometry`, with the corner radii of the vertices. */
export function getFillGeometry({ drawing, fillGeometryCache }: CanvasRenderer, node: DesignNode): StoredPaths {
  const { id, fillGeometry } = node;
  if (!fillGeometry.length) return [];
  return fillGeometryCache.get(id, fillGeometry, () =>
    roundedVectorFillGeometry(networkWithRadii(node), fillGeometry).map(({ commandsBlob, windingRule }) =>
      geometryBlobToPath(drawing, commandsBlob, windingRule),
    ),
  );
}

/** None for a vector with rounded vertices, whose stored outline has sharp ones. */
export function getStrokeGeometry({ drawing, strokeGeometryCache }: CanvasRenderer, node: DesignNode): StoredPaths {
  const { id, type, vectorNetwork, strokeGeometry } = node;
  if (!strokeGeometry.length) return [];
  if (type === 'VECTOR' && vectorNetwork && hasVertexCornerRadius(vectorNetwork.vertices)) return [];
  return strokeGeometryCache.get(id, strokeGeometry, () =>
    strokeGeometry.map(({ commandsBlob, windingRule }) => geometryBlobToPath(drawing, commandsBlob, windingRule)),
  );
}

/** One with all lines along which the strokes of the network run. */
export function getStrokeLines({ drawing, vectorStrokePathCache }: CanvasRenderer, node: DesignNode): StoredPaths {
  const network = networkWithRadii(node);
  if (!network?.segments.length) return [];
  return vectorStrokePathCache.get(node.id, network, () => [drawStrokeLines(drawing, network)]);
}

/** The caller frees it. */
export function drawStrokeLines(drawing: CanvasKit, network: VectorNetwork): Path {
  return drawPath(drawing, (path) => {
    for (const line of strokeLines(network)) appendChain(path, line, network.segments, network.vertices);
  });
}
