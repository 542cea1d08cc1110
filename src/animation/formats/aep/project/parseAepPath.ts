/*
 * Rebuilds an outline from a header with flags and bounds and a table of points stored as shares
 * of those bounds. Malformed tables stop the read, but an unnormalized path yields an error issue
 * and no vertices, so the rest of the file still loads.
 */
import type { AepChunk } from '../container/AepChunk';
import { readRiffF32 } from '../container/binaryFields';
import { failAep } from '../container/failAep';
import { findRiffList, riffChunkData } from '../container/findRiffChunk';
import type { AepPath, AepVertex } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { readAepTable } from './readAepTable';

/** The outline in a path record. Its points are stored as shares of its bounds, three for each vertex. */
export function parseAepPath(record: AepChunk, { littleEndian, issues }: AepReadState): AepPath {
  const header = riffChunkData(record.children, 'shph');
  if (!header || header.length < 20) return failAep('Invalid path header.');
  const closed = !(header[3] & 8);
  if (!(header[3] & 1)) {
    issues.push({
      code: 'path-normalization',
      message: 'Unnormalized After Effects path encoding is not verified; its geometry was not guessed.',
      severity: 'error',
    });
    return { closed, vertices: [] };
  }
  // `readAepTable` returns nothing both for a missing list and for an empty one. Refusing the
  // missing one here leaves a path without points as the sole meaning below.
  if (!findRiffList(record.children, 'list')) failAep('Invalid path point header.');
  const table = readAepTable(record.children, littleEndian, 'Invalid path point header.');
  if (!table) return { closed, vertices: [] };
  const { count, recordSize, data } = table;
  if (count > 60_000 || count % 3 || recordSize !== 8 || data?.length !== count * 8)
    return failAep('Invalid path point table.');

  const [left, top, right, bottom] = [4, 8, 12, 16].map((offset) => readRiffF32(header, offset, littleEndian));
  // With left at 10 and right at 30, a share of 0.25 gives 10 + 0.25 * 20 = 15.
  const pointAt = (k: number) => ({
    x: left + readRiffF32(data, k * 8, littleEndian) * (right - left),
    y: top + readRiffF32(data, k * 8 + 4, littleEndian) * (bottom - top),
  });
  const vertices = Array.from({ length: count / 3 }, (_, k): AepVertex => {
    const { x, y } = pointAt(3 * k);
    const out = pointAt(3 * k + 1);
    // The tangent into a vertex is stored just before it, and that of the first vertex at the very
    // end. Of 9 points, vertex 0 takes point 8 and vertex 1 takes point 2.
    const into = pointAt((3 * k + count - 1) % count);
    return { x, y, inX: into.x - x, inY: into.y - y, outX: out.x - x, outY: out.y - y };
  });
  return { closed, vertices };
}
