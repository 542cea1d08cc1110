/*
 * Turns a vector network into the little-endian binary blob that files store, along with a table
 * of the styles its vertices use. The two are made in step: the table is built first, and its idOf
 * is then passed to the encoder, which writes a style number before each vertex's point. Segments
 * and region loops name vertices by number, so vertices must go out in their given order.
 */
import type { VectorNetwork, VectorVertex, WindingRule } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** What vertices say beyond their place, each way of it once. */
export interface VertexStyles {
  readonly table: readonly Fig.NodeChange[];
  readonly idOf: (vertex: VectorVertex) => number;
}

export function vertexStyleTable({ vertices }: VectorNetwork): VertexStyles {
  const ids = new Map<string, number>();
  const table: Fig.NodeChange[] = [];
  for (const vertex of vertices) {
    const key = styleKey(vertex);
    if (!key || ids.has(key)) continue;
    // Numbers start at 1, because idOf answers 0 for a plain vertex. With vertices plain, round,
    // plain, round, the table has one entry, and the blob holds 0, 1, 0, 1.
    ids.set(key, table.length + 1);
    table.push({ styleID: table.length + 1, ...vertexStyle(vertex) });
  }
  return { table, idOf: (vertex) => ids.get(styleKey(vertex)) ?? 0 };
}

function vertexStyle({ handleMirroring = 'NONE', strokeCap, strokeJoin, cornerRadius }: VectorVertex): Fig.NodeChange {
  return {
    ...(handleMirroring !== 'NONE' && { handleMirroring }),
    ...(strokeCap && { strokeCap }),
    ...(strokeJoin && { strokeJoin }),
    ...(cornerRadius !== undefined && { cornerRadius }),
  };
}

/** Empty for a plain vertex. */
function styleKey(vertex: VectorVertex): string {
  // Equal styles give equal text only because vertexStyle adds its properties in a fixed order.
  const style = vertexStyle(vertex);
  return Object.keys(style).length ? JSON.stringify(style) : '';
}

export function encodeVectorNetworkBlob(network: VectorNetwork, styleIdOf: VertexStyles['idOf']): Uint8Array {
  const { vertices, segments, regions } = network;
  const loops = regions.flatMap((region) => region.loops);
  // Must match the writes below byte for byte: too small and DataView throws, too large and zeros
  // trail. A triangle with one region of one loop takes 12 + 36 + 84 + 8 + 4 + 12 = 156 bytes.
  const size =
    12 + 12 * vertices.length + 28 * segments.length + 8 * regions.length + 4 * loops.length + 4 * loops.flat().length;
  const view = new DataView(new ArrayBuffer(size));
  let offset = 0;
  const writeNumbers = (numbers: readonly number[]) => {
    for (const number of numbers) {
      view.setUint32(offset, number, true);
      offset += 4;
    }
  };
  const writePoint = ({ x, y }: { readonly x: number; readonly y: number }) => {
    view.setFloat32(offset, x, true);
    view.setFloat32(offset + 4, y, true);
    offset += 8;
  };

  writeNumbers([vertices.length, segments.length, regions.length]);
  for (const vertex of vertices) {
    writeNumbers([styleIdOf(vertex)]);
    writePoint(vertex);
  }
  for (const { start, end, tangentStart, tangentEnd } of segments) {
    writeNumbers([0, start]);
    writePoint(tangentStart);
    writeNumbers([end]);
    writePoint(tangentEnd);
  }
  for (const { windingRule, loops } of regions) {
    writeNumbers([windingRule === 'EVENODD' ? 0 : 1, loops.length]);
    for (const loop of loops) writeNumbers([loop.length, ...loop]);
  }
  return new Uint8Array(view.buffer);
}

export function figWindingRule(rule: WindingRule): Fig.WindingRule {
  return rule === 'EVENODD' ? 'ODD' : 'NONZERO';
}
