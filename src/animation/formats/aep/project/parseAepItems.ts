/*
 * Walks the folder tree depth first and sorts its items by type number into two flat lists, so the
 * result doesn't keep the folders. One set of ids spans the whole walk, which makes an id unique
 * across folders and across types. An unknown type adds a warning and the walk goes on.
 */
import type { AepChunk } from '../container/AepChunk';
import { readRiffU16, readRiffU32 } from '../container/binaryFields';
import { decodeAepText } from '../container/decodeAepText';
import { failAep } from '../container/failAep';
import { findRiffLists, riffChunkData } from '../container/findRiffChunk';
import type { AepCompositionData, AepFootageData } from './AepProjectData';
import { type AepReadState, addAepWarning } from './AepReadState';
import { parseAepComposition } from './parseAepComposition';
import { parseAepFootage } from './parseAepFootage';

/** The compositions and the footage of a folder and of all folders in it. */
export function parseAepItems(
  root: AepChunk,
  state: AepReadState,
): { compositions: AepCompositionData[]; footage: AepFootageData[] } {
  const compositions: AepCompositionData[] = [];
  const footage: AepFootageData[] = [];
  const ids = new Set<number>();

  function walk(chunks: readonly AepChunk[], depth: number): void {
    // The root has depth 0, so 64 levels below it are still read. The limit keeps the recursion
    // bounded.
    if (depth > 64) failAep('Folder nesting limit exceeded.');
    for (const item of findRiffLists(chunks, 'Item')) {
      const record = riffChunkData(item.children, 'idta') ?? new Uint8Array();
      if (record.length < 20) failAep('Invalid project item descriptor.');
      const type = readRiffU16(record, 0, state.littleEndian);
      const id = readRiffU32(record, 16, state.littleEndian);
      if (ids.has(id)) failAep('Duplicate project item identifiers.');
      ids.add(id);
      const entry = { id, name: decodeAepText(riffChunkData(item.children, 'Utf8')) };
      if (type === 1) {
        // Items may stand in the folder itself or in its `Sfdr` lists. An item met both ways would
        // fail as a duplicate.
        walk(item.children, depth + 1);
        for (const folder of findRiffLists(item.children, 'Sfdr')) walk(folder.children, depth + 1);
      } else if (type === 4) compositions.push(parseAepComposition(item, entry, state));
      else if (type === 7) footage.push(parseAepFootage(item, entry, state));
      else addAepWarning(state, 'unknown-item', `Unknown After Effects item type ${type}.`);
    }
  }

  walk(root.children, 0);
  return { compositions, footage };
}
