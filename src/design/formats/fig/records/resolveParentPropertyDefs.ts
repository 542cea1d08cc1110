/*
 * Completes property definitions that name a parent with what the nearest ancestor's definition of
 * that id says.
 */
import { guidToString } from '../identifiers/figGuid';
import type { NodeChange } from '../schema/FigRecords';

/** Variants leave much of their properties to their set. `ancestors` start with the nearest. */
export function resolveParentPropertyDefs(record: NodeChange, ancestors: Iterable<NodeChange>): void {
  if (!record.componentPropDefs?.some(({ parentPropDefId }) => parentPropDefId)) return;
  const inherited = [...ancestors].flatMap(({ componentPropDefs = [] }) => componentPropDefs);
  record.componentPropDefs = record.componentPropDefs.map((definition) => {
    // GUIDs are objects, so they are compared by their text and not by identity.
    const parentId = definition.parentPropDefId && guidToString(definition.parentPropDefId);
    const parent = parentId && inherited.find(({ id }) => id && guidToString(id) === parentId);
    // What the definition says itself is spread last and wins, its own `id` included. Without a
    // match it stays as it is.
    return parent ? { ...parent, ...definition } : definition;
  });
}
