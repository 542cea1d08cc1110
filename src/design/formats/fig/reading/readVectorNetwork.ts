import type { Point, VectorNetwork, VectorRegion, VectorSegment, VectorVertex } from '#design/scene';
import type * as Fig from '../schema/FigRecords';

/** The editable outline of a vector at its node's size; null when the file has none that can be read. */
export function readVectorNetwork(
  { vectorData, size }: Fig.NodeChange,
  blobs: readonly Uint8Array[],
): VectorNetwork | null {
  const { vectorNetworkBlob = -1, normalizedSize, styleOverrideTable } = vectorData ?? {};
  const bytes = blobs[vectorNetworkBlob];
  if (!bytes) return null;
  const scale = { x: factor(size?.x, normalizedSize?.x), y: factor(size?.y, normalizedSize?.y) };
  const last = lastRead.get(bytes);
  if (last && !styleOverrideTable?.length && last.scale.x === scale.x && last.scale.y === scale.y) return last.network;
  try {
    const network = scaled(decodeVectorNetworkBlob(bytes, styleOverrideTable), scale);
    if (!styleOverrideTable?.length) lastRead.set(bytes, { scale, network });
    return network;
  } catch {
    return null; // its geometry still shows what it looks like
  }
}

/** All copies of a drawing name the same bytes. They share the outline, too: thousands of their own would take gigabytes. */
const lastRead = new WeakMap<Uint8Array, { readonly scale: Point; readonly network: VectorNetwork }>();

function factor(size = 0, normalised = 0): number {
  return size > 0 && normalised > 0 ? size / normalised : 1;
}

function scaled(network: VectorNetwork, { x: sx, y: sy }: Point): VectorNetwork {
  if (sx === 1 && sy === 1) return network;
  const scale = ({ x, y }: Point): Point => ({ x: x * sx, y: y * sy });
  return {
    vertices: network.vertices.map((vertex) => ({ ...vertex, ...scale(vertex) })),
    segments: network.segments.map((segment) => ({
      ...segment,
      tangentStart: scale(segment.tangentStart),
      tangentEnd: scale(segment.tangentEnd),
    })),
    regions: network.regions,
  };
}

/** Throws when the bytes end too early, or speak of vertices or segments that aren't there. */
export function decodeVectorNetworkBlob(
  bytes: Uint8Array,
  styleOverrideTable: readonly Fig.NodeChange[] = [],
): VectorNetwork {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  let offset = 0;
  const nextNumber = () => {
    offset += 4;
    return view.getUint32(offset - 4, true);
  };
  const nextFloat = () => {
    offset += 4;
    return view.getFloat32(offset - 4, true);
  };
  const nextPoint = (): Point => ({ x: nextFloat(), y: nextFloat() });
  const nextIndex = (count: number) => {
    const index = nextNumber();
    if (index >= count) throw new RangeError('The vector network names something that it doesn’t have.');
    return index;
  };
  // Reading runs past the end before a wrong count can take much memory.
  const list = <Item>(count: number, next: () => Item): Item[] => {
    const items: Item[] = [];
    while (items.length < count) items.push(next());
    return items;
  };

  const vertexCount = nextNumber();
  const segmentCount = nextNumber();
  const regionCount = nextNumber();
  const styles = new Map(styleOverrideTable.map((style) => [style.styleID, style]));
  return {
    vertices: list(vertexCount, (): VectorVertex => ({ ...vertexStyle(styles.get(nextNumber())), ...nextPoint() })),
    segments: list(segmentCount, (): VectorSegment => {
      nextNumber(); // its style stays in the file's own data
      const start = nextIndex(vertexCount);
      const tangentStart = nextPoint();
      const end = nextIndex(vertexCount);
      return { start, end, tangentStart, tangentEnd: nextPoint() };
    }),
    regions: list(regionCount, (): VectorRegion => {
      const windingRule = nextNumber() & 1 ? 'NONZERO' : 'EVENODD';
      return { windingRule, loops: list(nextNumber(), () => list(nextNumber(), () => nextIndex(segmentCount))) };
    }),
  };
}

function vertexStyle(style: Fig.NodeChange | undefined): Omit<VectorVertex, keyof Point> {
  const { handleMirroring = 'NONE', strokeCap, strokeJoin, cornerRadius } = style ?? {};
  return {
    handleMirroring,
    ...(strokeCap && { strokeCap }),
    ...(strokeJoin && { strokeJoin }),
    ...(cornerRadius !== undefined && { cornerRadius }),
  };
}
