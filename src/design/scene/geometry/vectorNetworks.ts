import type { Matrix } from '#basics';
import type { Point } from './Point';
import type { VectorNetwork, VectorRegion, VectorSegment } from './VectorNetwork';

/** The form in which nodes keep a network: tangents and regions are there even where they were left out. */
export function normalizeVectorNetwork(network: LooseVectorNetwork): VectorNetwork {
  return {
    vertices: network.vertices,
    segments: network.segments.map(({ start, end, tangentStart, tangentEnd }) => ({
      start,
      end,
      tangentStart: tangentStart ?? { x: 0, y: 0 },
      tangentEnd: tangentEnd ?? { x: 0, y: 0 },
    })),
    regions: network.regions ?? [],
  };
}

type LooseVectorNetwork = Pick<VectorNetwork, 'vertices'> & {
  readonly segments: readonly (Pick<VectorSegment, 'start' | 'end'> & Partial<VectorSegment>)[];
  readonly regions?: readonly VectorRegion[];
};

export function cloneVectorNetwork(network: VectorNetwork): VectorNetwork {
  return mapVectorNetwork(network, copyPoint, copyPoint);
}

/** Moves the points by the whole matrix; tangents are relative to their points and only turn and stretch. */
export function transformVectorNetwork([a, b, tx, c, d, ty]: Matrix, network: VectorNetwork): VectorNetwork {
  return mapVectorNetwork(
    network,
    ({ x, y }) => ({ x: a * x + b * y + tx, y: c * x + d * y + ty }),
    ({ x, y }) => ({ x: a * x + b * y, y: c * x + d * y }),
  );
}

function mapVectorNetwork(
  { vertices, segments, regions }: VectorNetwork,
  moved: (vertex: Point) => Point,
  turned: (tangent: Point) => Point,
): VectorNetwork {
  return {
    vertices: vertices.map((vertex) => ({ ...vertex, ...moved(vertex) })),
    segments: segments.map((segment) => ({
      ...segment,
      tangentStart: turned(segment.tangentStart),
      tangentEnd: turned(segment.tangentEnd),
    })),
    regions: regions.map((region) => ({ ...region, loops: region.loops.map((loop) => [...loop]) })),
  };
}

function copyPoint({ x, y }: Point): Point {
  return { x, y };
}
