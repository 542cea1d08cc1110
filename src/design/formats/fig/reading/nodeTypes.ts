import { type DesignNodeType, designNodeTypes, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../schema/FigRecords';
import { isDrawnInParts } from './drawnParts';
import { readRecordMetadata } from './readRecordMetadata';

/** Documents and variables have records, too, but are no layers. */
export type ImportedNodeType = DesignNodeType | 'DOCUMENT' | 'VARIABLE';

/**
 * What a record becomes. What the studio has no layer for goes back to the file as it was. It is shown as its file has drawn it, or else as a
 * rectangle.
 */
export function resolveImportedNodeType(record: Fig.NodeChange): ImportedNodeType {
  if (readRecordMetadata(record, NodeMetadataKeys.nodeType)) return 'COMPONENT_SET';
  if (isDrawnInParts(record)) return 'VECTOR';
  const nodeType = nodeTypes.get(record.type ?? '') ?? 'RECTANGLE';
  return nodeType === 'FRAME' ? kindOfFrame(record) : nodeType;
}

function kindOfFrame({ componentPropDefs, isStateGroup, resizeToFit, stackMode = 'NONE' }: Fig.NodeChange) {
  // Old files don't define the properties of a set.
  if (isStateGroup || componentPropDefs?.some(({ type }) => type === 'VARIANT')) return 'COMPONENT_SET';
  return resizeToFit && stackMode === 'NONE' ? 'GROUP' : 'FRAME';
}

const nodeTypes: ReadonlyMap<string, ImportedNodeType> = new Map<string, ImportedNodeType>([
  ...designNodeTypes.map((type) => [type, type] as const),
  ['DOCUMENT', 'DOCUMENT'],
  ['VARIABLE', 'VARIABLE'],
  ['REGULAR_POLYGON', 'POLYGON'],
  ['SYMBOL', 'COMPONENT'],
  ['TEXT_PATH', 'TEXT'],
]);
