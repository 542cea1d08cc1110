import { TimeIsUp } from '#basics';
import {
  appendRoundedVectorPath,
  type DesignNode,
  GeometryBlobWriter,
  hasVertexCornerRadius,
  networkWithRadii,
  type SceneGraph,
  traceRoundedLoop,
} from '#design/scene';
import { vectorPaintingTime } from './vectorPaintingTime';

/**
 * Refuses a design with a page whose vectors would hold the studio for long. What lies in the way of a round corner is looked at for each, which
 * takes minutes for a few hundred copies of a scribble, and a small file can hold these.
 */
export function checkVectors(graph: SceneGraph): void {
  for (const page of graph.getPages()) {
    const effort = { left: mostCloseLooks };
    for (const { node } of graph.flattenTree(page.id)) {
      takeEffort(node, effort);
      if (effort.left <= 0) throw new TimeIsUp();
    }
    if (vectorPaintingTime(graph, page.id) > longestPainting) throw new TimeIsUp();
  }
}

/** Milliseconds. */
const longestPainting = 2500;

/** About two seconds. The corners of usual icons have nothing in their way. */
const mostCloseLooks = 5_000_000;

/** Rounds the node's corners as the canvas will. */
function takeEffort(node: DesignNode, effort: { left: number }): void {
  const network = node.type === 'VECTOR' && networkWithRadii(node);
  if (!network) return;
  const { vertices, segments, regions } = network;
  const isRounded = hasVertexCornerRadius(vertices);
  effort.left -= segments.length * (isRounded ? looksForCorner : 1);
  if (!isRounded || effort.left <= 0) return;
  const path = new GeometryBlobWriter();
  appendRoundedVectorPath(path, segments, vertices, false, effort);
  for (const loop of regions.flatMap(({ loops }) => loops))
    traceRoundedLoop(path, loop, segments, vertices, undefined, false, effort);
}

/** Cutting a corner takes as long as so many looks. */
const looksForCorner = 10;
