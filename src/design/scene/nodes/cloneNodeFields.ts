import { fieldRows } from '../fields/nodeFields';
import type { DesignNode, NodeField } from './DesignNode';
import { createSourceMetadata } from './SourceMetadata';

export type CopiedNodeFields = Omit<DesignNode, 'id' | 'parentId' | 'childIds'>;

/**
 * Everything that a copy of the node starts with. With a `componentId` the copy is one that follows this node in an instance, and new to
 * the file. A "fig-import" copy shares lists and records with the node, for the reader fills it from the file anyway.
 */
export function cloneNodeFields(
  node: DesignNode,
  componentId: string | null,
  mode: 'deep' | 'fig-import' = 'deep',
): CopiedNodeFields {
  const { id: _id, parentId: _parentId, childIds: _childIds, ...fields } = node;
  const copies: Record<string, unknown> = fields;
  for (const [field, { copy, isAlwaysThere }] of mode === 'deep' ? copied : neverShared) {
    const value = node[field];
    if (value && copy) copies[field] = copy(value);
    else if (value === undefined && isAlwaysThere) copies[field] = [];
  }
  if (componentId !== null) fields.componentId = componentId;
  if (componentId !== null || mode === 'fig-import') fields.source = createSourceMetadata();
  return fields;
}

/** A value of the field that shares no list, record or byte with the given one. */
export function cloneField<Field extends NodeField>(field: Field, value: DesignNode[Field]): DesignNode[Field] {
  const copy = value && rowByField.get(field)?.copy;
  return copy ? (copy(value) as DesignNode[Field]) : value; // a copy is of the same kind
}

const copied = fieldRows.filter(([, { copy }]) => copy);
const neverShared = copied.filter(([, { isNeverShared }]) => isNeverShared);
const rowByField = new Map(copied);
