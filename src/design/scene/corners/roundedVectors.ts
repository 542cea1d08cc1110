import type { SearchEffort } from '#basics';
import { GeometryBlobWriter } from '../geometry/GeometryBlobWriter';
import type { GeometryPath } from '../geometry/GeometryPath';
import type { PathSink } from '../geometry/PathSink';
import { SvgPathWriter } from '../geometry/SvgPathWriter';
import type { VectorNetwork, VectorSegment, VectorVertex } from '../geometry/VectorNetwork';
import type { DesignNode } from '../nodes/DesignNode';
import { chainsFromEnds } from '../vectors/segmentChains';
import { hasNoArea } from '../vectors/withoutArea';
import { networkWithRadii } from './networkWithRadii';
import { hasVertexCornerRadius, traceRoundedLoop } from './roundedLoops';

/** Writes all segments with their corners rounded. Answers false, with nothing written, when there is none to round, unless `force` is set. `effort` is used up by what lies in their way. */
export function appendRoundedVectorPath(
  path: PathSink,
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  force = false,
  effort?: SearchEffort,
): boolean {
  if (!force && !hasVertexCornerRadius(vertices)) return false;
  for (const { start, segments: chain } of chainsFromEnds(segments)) {
    traceRoundedLoop(path, chain, segments, vertices, start, true, effort);
  }
  return true;
}

/** SVG path data of one loop; null when it has no corner to round. */
export function vectorNetworkToPathData(
  loop: readonly number[],
  segments: readonly VectorSegment[],
  vertices: readonly VectorVertex[],
  decimals: number | null = 2,
): string | null {
  const path = new SvgPathWriter(decimals);
  return traceRoundedLoop(path, loop, segments, vertices) ? String(path) : null;
}

/**
 * The outline of a vector with its corners rounded. What the old paths say besides their outline stays with the regions they belong to. Lines
 * beside these cover nothing.
 */
export function roundedVectorFillGeometry(
  network: VectorNetwork | null,
  fillGeometry: readonly GeometryPath[],
  force = false,
): readonly GeometryPath[] {
  if (!network || (!force && !hasVertexCornerRadius(network.vertices))) return fillGeometry;
  if (hasNoArea({ fillGeometry })) return fillGeometry;
  const { vertices, segments, regions } = network;
  const pack = (write: (path: PathSink) => void) => {
    const path = new GeometryBlobWriter();
    write(path);
    return path.toBlob();
  };
  if (!regions.length) {
    const commandsBlob = pack((path) => appendRoundedVectorPath(path, segments, vertices, true));
    return [{ ...(fillGeometry.length === 1 ? fillGeometry[0] : undefined), windingRule: 'NONZERO', commandsBlob }];
  }
  const keepsPaths = fillGeometry.length === regions.length || fillGeometry.length === regions.length + 1;
  return regions.map(
    ({ windingRule, loops }, k): GeometryPath => ({
      ...(keepsPaths ? fillGeometry[k] : undefined),
      windingRule,
      commandsBlob: pack((path) => {
        for (const loop of loops) traceRoundedLoop(path, loop, segments, vertices, undefined, true);
      }),
    }),
  );
}

/** The node as it is drawn: a vector's outline follows its corner radii. */
export function applyVectorCornerRounding(node: DesignNode): DesignNode {
  const network = networkWithRadii(node);
  if (node.type !== 'VECTOR' || !network || !hasVertexCornerRadius(network.vertices)) return node;
  return { ...node, fillGeometry: roundedVectorFillGeometry(network, node.fillGeometry), strokeGeometry: [] };
}
