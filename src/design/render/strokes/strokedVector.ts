import type { Path } from 'canvaskit-wasm';
import {
  cappedEnds,
  type DesignNode,
  edgeSegments,
  isBesideOutline,
  looseSegments,
  networkWithRadii,
  type Stroke,
  type StrokeCap,
  strokeLines,
  type VectorNetwork,
} from '#design/scene';
import { drawPath, releasing } from '#platform/drawing';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { drawStrokeLines, getStrokeLines, type StoredPaths } from '../shapes/geometryPaths';
import { joinPaths } from '../shapes/joinPaths';
import { strokeOptions } from './setStrokeStyle';

/**
 * What a stroke of a vector covers, worked out once for each look of it. One that lies inside or outside reaches to both sides of the edges,
 * and whoever draws it cuts it off there. It belongs to the renderer.
 */
export function strokedVector(renderer: CanvasRenderer, node: DesignNode, stroke: Stroke): StoredPaths {
  const lines = getStrokeLines(renderer, node);
  const network = networkWithRadii(node);
  if (!lines.length || !network) return [];
  const { weight, cap = node.strokeCap, join = node.strokeJoin } = stroke;
  const isBeside = isBesideOutline(node, stroke);
  const key = [node.id, isBeside, weight, cap, join, node.strokeMiterLimit].join('|');
  return renderer.vectorStrokeOutlineCache.get(key, lines, () => {
    const path = isBeside
      ? strokedEdges(renderer, node, stroke, network)
      : strokedLines(renderer, node, stroke, network, lines[0]);
    return path ? [path] : [];
  });
}

/** Lines beside the edges are as thick as ever. */
function strokedEdges(renderer: CanvasRenderer, node: DesignNode, stroke: Stroke, network: VectorNetwork): Path {
  const { drawing } = renderer;
  return releasing((own) => {
    const wide = { ...stroke, weight: 2 * stroke.weight };
    const parts = [
      [wide, edgeSegments(network)],
      [stroke, network.regions.length ? looseSegments(network) : []],
    ] as const;
    const outlines = parts.flatMap(([shown, segments]) => {
      const part = { ...network, segments };
      const path = segments.length && own(drawStrokeLines(drawing, part));
      return (path && strokedLines(renderer, node, shown, part, path)) || [];
    });
    return joinPaths(drawing, outlines.map(own));
  });
}

/** Only where a line ends in nothing it has a cap, and points may have caps of their own. The drawing library has one for all ends. */
function strokedLines(
  { drawing }: CanvasRenderer,
  node: DesignNode,
  stroke: Stroke,
  network: VectorNetwork,
  lines: Path,
): Path | null {
  const stroked = (path: Path, cap: StrokeCap) => path.makeStroked(strokeOptions(drawing, node, { ...stroke, cap }));
  const ends = cappedEnds(network, stroke.cap ?? node.strokeCap);
  const [first = { cap: 'NONE' as const }] = ends;
  const openEnds = 2 * strokeLines(network).filter(({ closed }) => !closed).length;
  if (ends.length === openEnds && ends.every(({ cap }) => cap === first.cap)) return stroked(lines, first.cap);
  return releasing((own) => {
    const body = stroked(lines, 'NONE');
    if (!body) return null;
    const caps = ends.flatMap(({ x, y, angle, cap }) => {
      if (cap !== 'ROUND' && cap !== 'SQUARE') return [];
      // The last bit of the line, with the cap's other half below it.
      const [dx, dy] = [Math.cos(angle) * stroke.weight, Math.sin(angle) * stroke.weight];
      const end = own(drawPath(drawing, (path) => path.moveTo(x - dx / 100, y - dy / 100).lineTo(x, y)));
      return stroked(end, cap) ?? [];
    });
    return joinPaths(drawing, [body, ...caps].map(own));
  });
}
