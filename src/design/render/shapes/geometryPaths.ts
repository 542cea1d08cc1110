import type { Path } from 'canvaskit-wasm';
import {
  appendChain,
  chainSegments,
  type DesignNode,
  geometryBlobToPath,
  hasVertexCornerRadius,
  roundedVectorFillGeometry,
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
export function getVectorPaths(
  { drawing, vectorPathCache }: CanvasRenderer,
  { id, vectorNetwork }: DesignNode,
): StoredPaths {
  if (!vectorNetwork) return [];
  return vectorPathCache.get(id, vectorNetwork, () => vectorNetworkToPaths(drawing, vectorNetwork));
}

/** One for each entry of `fillGeometry`, with the corner radii of the vertices. */
export function getFillGeometry({ drawing, fillGeometryCache }: CanvasRenderer, node: DesignNode): StoredPaths {
  const { id, vectorNetwork, fillGeometry } = node;
  if (!fillGeometry.length) return [];
  return fillGeometryCache.get(id, fillGeometry, () =>
    roundedVectorFillGeometry(vectorNetwork, fillGeometry).map(({ commandsBlob, windingRule }) =>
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

/** One for each line of the network that runs between forks and loose ends. */
export function vectorStrokeChains(
  { drawing, vectorStrokePathCache }: CanvasRenderer,
  { id, vectorNetwork }: DesignNode,
): StoredPaths {
  if (!vectorNetwork) return [];
  const { segments, vertices } = vectorNetwork;
  return vectorStrokePathCache.get(id, vectorNetwork, () =>
    chainSegments(segments).map((chain) => drawPath(drawing, (path) => appendChain(path, chain, segments, vertices))),
  );
}
