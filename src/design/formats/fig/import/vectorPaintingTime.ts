import { edgesOf, type OutlineEdges } from '#basics';
import type { DesignNode, SceneGraph, VectorNetwork } from '#design/scene';

/** Milliseconds for which a canvas without a graphics card paints the vectors of a page that fills it. Nobody can interrupt that. */
export function vectorPaintingTime(graph: SceneGraph, pageId: string): number {
  const shownBelow = (id: string) => graph.getChildren(id).filter(({ visible }) => visible);
  const layers = shownBelow(pageId);
  const side = (start: 'x' | 'y', length: 'width' | 'height') =>
    Math.max(...layers.map((layer) => layer[start] + layer[length])) - Math.min(...layers.map((layer) => layer[start]));
  const scale = Math.min(1, screenSide / Math.max(side('x', 'width'), side('y', 'height')));
  const timeOf = (node: DesignNode): number =>
    shownBelow(node.id).reduce((sum, child) => sum + timeOf(child), ownTime(node, scale));
  return layers.reduce((sum, node) => sum + timeOf(node), 0);
}

/** In pixels, each way. */
const screenSide = 900;

function ownTime({ vectorNetwork, fills, strokes, width, height }: DesignNode, scale: number): number {
  if (!vectorNetwork) return 0;
  const edges = networkEdges(vectorNetwork);
  // Icons have too few lines to be tangled, and a design may have thousands of them.
  const tangleTime = vectorNetwork.segments.length > 100 ? edges.crossings * 4e-5 : 0;
  // What reaches beyond the screen is cut off before it is painted.
  const inRows = Math.min(Math.max(edges.across, edges.along) * scale, 3 * vectorNetwork.segments.length * screenSide);
  const box = Math.min(width * height * scale ** 2, screenSide ** 2);
  let time = 0;
  for (const { visible } of fills) if (visible) time += inRows * 4e-4 + tangleTime + box * pixelTime;
  for (const { visible, weight } of strokes) {
    if (!visible) continue;
    const area = Math.hypot(edges.across, edges.along) * weight * scale ** 2;
    time += inRows * 2.5e-4 + tangleTime + edges.hooks * 0.3 + Math.min(box, area) * pixelTime;
  }
  return time;
}

/** Three hundred vectors may each fill all of the canvas. */
const pixelTime = 1e-5;

/** Many layers may show the same network. */
function networkEdges(network: VectorNetwork): OutlineEdges {
  const { vertices, segments } = network;
  const edges =
    known.get(network) ??
    edgesOf(
      segments.map(({ start, end, tangentStart, tangentEnd }) => ({
        v: [
          [vertices[start].x, vertices[start].y],
          [vertices[end].x, vertices[end].y],
        ],
        i: [
          [0, 0],
          [tangentEnd.x, tangentEnd.y],
        ],
        o: [
          [tangentStart.x, tangentStart.y],
          [0, 0],
        ],
        c: false,
      })),
    );
  known.set(network, edges);
  return edges;
}

const known = new WeakMap<VectorNetwork, OutlineEdges>();
