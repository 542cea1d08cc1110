import { type DesignNode, geometryBounds } from '#design/scene';
import { usualNode } from '../records/blankNode';
import type * as Fig from '../schema/FigRecords';
import { figTransformToPlacement } from './figTransformToPlacement';
import { readNodeParts } from './nodeParts';
import { type ImportedNodeType, resolveImportedNodeType } from './nodeTypes';
import { readOccurrenceMetadata, readSourceMetadata } from './source/readSourceMetadata';

export interface ConvertedNode {
  /** What it becomes. */
  readonly nodeType: ImportedNodeType;
  /** Not yet in any design, and without an id. */
  readonly node: DesignNode;
}

/**
 * What a record of a file is as a layer. `blobs` are those that it names by their numbers. What the studio doesn't model stays in the node's
 * source for the way back, but for an occurrence, a layer that an instance shows.
 */
export function convertNodeChange(
  record: Fig.NodeChange,
  blobs: readonly Uint8Array[],
  mode: 'source' | 'occurrence' = 'source',
): ConvertedNode {
  const nodeType = resolveImportedNodeType(record);
  const type = nodeType === 'DOCUMENT' || nodeType === 'VARIABLE' ? 'FRAME' : nodeType;
  const { x, y, width, height, rotation, flipX, flipY } = figTransformToPlacement(record, type);
  // Named one by one, they are written several times as fast as when another record is joined to this one.
  const node: DesignNode = {
    ...usualNode(type),
    childIds: [],
    name: record.name ?? nodeType,
    source: mode === 'source' ? readSourceMetadata(record, blobs) : readOccurrenceMetadata(record),
    x,
    y,
    width,
    height,
    rotation,
    flipX,
    flipY,
    // Here a file's defaults aren't those of new layers.
    fills: none,
    strokeAlign: 'CENTER',
  };
  readNodeParts(record, blobs, node);
  if (isDrawnFlat(node)) Object.assign(node, figTransformToPlacement({ ...record, size: { x: width, y: 0 } }, type));
  return { nodeType, node };
}

/** Here a line runs to the other corner of its box. In files it never does, and only the area of its stroke tells the lines that were slanted here. */
function isDrawnFlat({ type, height, strokes, strokeGeometry }: DesignNode): boolean {
  const outline = type === 'LINE' && height > 0 ? geometryBounds(strokeGeometry) : null;
  return outline !== null && outline.height <= Math.max(...strokes.map(({ weight }) => weight)) + 0.01;
}

const none: readonly never[] = [];
