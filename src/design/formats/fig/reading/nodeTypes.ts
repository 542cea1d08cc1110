import { type DesignNodeType, designNodeTypes, NodeMetadataKeys } from '#design/scene';
import type * as Fig from '../schema/FigRecords';
import { readRecordMetadata } from './readRecordMetadata';

/** Documents and variables have records, too, but are no layers. */
export type ImportedNodeType = DesignNodeType | 'DOCUMENT' | 'VARIABLE';

/** What a record becomes. What the studio has no layer for is shown as a rectangle and goes back to the file as it was. */
export function resolveImportedNodeType(record: Fig.NodeChange): ImportedNodeType {
  const { type = 'RECTANGLE', componentPropDefs, isStateGroup, resizeToFit, stackMode = 'NONE' } = record;
  const mapped = renamed[type] ?? designNodeTypes.find((each) => each === type) ?? 'RECTANGLE';
  if (readRecordMetadata(record, NodeMetadataKeys.nodeType)) return 'COMPONENT_SET';
  if (mapped !== 'FRAME') return mapped;
  // Old files don't define the properties of a set.
  if (isStateGroup || componentPropDefs?.some((definition) => definition.type === 'VARIANT')) return 'COMPONENT_SET';
  return resizeToFit && stackMode === 'NONE' ? 'GROUP' : 'FRAME';
}

const renamed: { readonly [Type in Fig.NodeType]?: ImportedNodeType } = {
  DOCUMENT: 'DOCUMENT',
  VARIABLE: 'VARIABLE',
  REGULAR_POLYGON: 'POLYGON',
  SYMBOL: 'COMPONENT',
  TEXT_PATH: 'TEXT',
};
