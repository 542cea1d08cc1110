/*
 * Reads a layer's switches and times from fixed places in its record and its properties from the
 * `tdgp` lists. Start and stretch are worked out first, because keys at any depth are placed in
 * composition time with them. Shapes are a second view of the properties, built once the tree is
 * complete.
 */
import type { AepChunk } from '../container/AepChunk';
import { readAepTime, readRiffI32, readRiffU32 } from '../container/binaryFields';
import { decodeAepText } from '../container/decodeAepText';
import { failAep } from '../container/failAep';
import { findRiffLists, riffChunkData } from '../container/findRiffChunk';
import type { AepLayerData, AepLayerType, AepProperty } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { parseAepProperty } from './parseAepProperty';
import { splitAepPropertyGroups } from './splitAepPropertyGroups';
import { toAepShapeItem } from './toAepShapeItem';

/** One layer of a composition. What it shows, and with it some of its numbers, is known only when the whole file has been read. */
export function parseAepLayer(
  layer: AepChunk,
  composition: { id: number; timebase: number },
  fileState: AepReadState,
): AepLayerData {
  const { littleEndian } = fileState;
  const record = riffChunkData(layer.children, 'ldta');
  // 136 bytes reach the end of the parent's id, at 132. The matte layer's id lies beyond that and
  // has its own length check.
  if (!record || record.length < 136) return failAep('Invalid layer descriptor.');
  const number = (offset: number) => readRiffU32(record, offset, littleEndian);
  const time = (offset: number) => readAepTime(record, offset, littleEndian);
  const flag = (offset: number, mask: number) => (record[offset] & mask) !== 0;

  const stretchDivisor = number(108);
  // A ratio of two integers: 200 over 100 gives 2. The dividend alone is signed, so it decides the
  // direction. A divisor of 0 counts as no stretch, but a dividend of 0 is refused.
  const stretch = stretchDivisor ? readRiffI32(record, 8, littleEndian) / stretchDivisor : 1;
  if (!stretch) failAep('Invalid layer stretch.');
  const id = number(0);
  // In point, out point and keys are counted from here. With a start of 10 and a stretch of -1,
  // stored points 1 and 4 become 9 and 6, sorted to 6 and 9.
  const startTime = time(12);
  // The copy gets its own list of issues, so that they can be marked with composition and layer at
  // the end. `totals` remains the same object, so the limits still count across layers.
  const state: AepReadState = { ...fileState, issues: [] };
  const timing = { start: startTime, stretch, timebase: composition.timebase };
  const properties = findRiffLists(layer.children, 'tdgp')
    .flatMap(({ children }) => splitAepPropertyGroups(children))
    .map((group) => parseAepProperty(group, timing, state));
  // Switches off the group as a whole; each effect in it keeps its own `enabled`.
  if (!flag(39, 4))
    for (const property of properties) if (property.matchName === 'ADBE Effect Parade') property.enabled = false;

  // Both are stored in the layer's own time. Where that runs backwards, the end comes first.
  const [inPoint, outPoint] = [20, 28].map((offset) => startTime + time(offset) * stretch).sort((a, b) => a - b);
  // 0 means that no layer is named. In a long record that also clears `matteType` below, while a
  // short record keeps its stored type.
  const matteLayerId = record.length >= 164 ? number(160) : 0;
  const shapes = properties.find(({ matchName }) => matchName === 'ADBE Root Vectors Group');
  return {
    id,
    name: decodeAepText(riffChunkData(layer.children, 'Utf8')) || decodeAepText(record.subarray(64, 96)),
    sourceId: number(40),
    type: flag(38, 128) ? 'null' : layerType(record[131], properties),
    inPoint,
    outPoint,
    startTime,
    stretch,
    enabled: flag(39, 1),
    locked: flag(39, 32),
    threeD: flag(38, 4),
    adjustment: flag(38, 2),
    guide: flag(37, 2),
    motionBlur: flag(39, 8),
    collapseTransform: flag(39, 128),
    parentId: number(132),
    blendMode: [0, 2].includes(record[99]) ? 'normal' : record[99],
    // Newer files name the layer of the matte and keep an old type beside it.
    matteType: record.length >= 164 && !matteLayerId ? 0 : record[107],
    matteLayerId,
    properties,
    shapes: shapes?.children.map(toAepShapeItem) ?? [],
    issues: state.issues.map((issue) => ({ ...issue, compositionId: composition.id, layerId: id })),
  };
}

/**
 * A shape group outweighs the stored kind, and kinds 1 and 2 outweigh a text group. `unknown` is
 * left for layers that neither the kind nor the groups settle.
 */
function layerType(kind: number, properties: readonly AepProperty[]): AepLayerType {
  const has = (group: string) => properties.some(({ matchName }) => matchName === group);
  if (kind === 4 || has('ADBE Root Vectors Group')) return 'shape';
  if (kind === 1) return 'light';
  if (kind === 2) return 'camera';
  return kind === 3 || has('ADBE Text Properties') ? 'text' : 'unknown';
}
