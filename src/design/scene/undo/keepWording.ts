import type { NodeTree } from '../document/NodeTree';
import { fieldsWith } from '../fields/nodeFields';
import { TRANSFORM_FIELDS } from '../geometry/localMatrix';
import { writable } from '../nodes/NodeRecord';
import { type EditsElsewhere, workedOut } from './EditsElsewhere';

/**
 * Gives the layers of a document that was read anew the very values from before, where nobody has edited them. A file can word them otherwise, such as a flip as half
 * a turn and the other flip, and whoever brings back one field counts on what the others say.
 */
export function keepWording(before: NodeTree, now: NodeTree, edits: EditsElsewhere): void {
  for (const node of now.nodes.values()) {
    const known = before.getNode(node.id);
    const edited = edits.get(node.id);
    if (!known || edited === null) continue;
    const isMoved = TRANSFORM_FIELDS.some((field) => edited?.includes(field));
    const kept = worded.filter((field) => !edited?.includes(field) && !(isMoved && placing.has(field)));
    const changed = kept.filter((field) => node[field] !== known[field]);
    if (changed.length)
      Object.assign(writable(node), Object.fromEntries(changed.map((field) => [field, known[field]])));
  }
}

const own = new Set(['id', 'type', 'parentId', 'childIds']);
const worded = fieldsWith('refers', false).filter((field) => !own.has(field) && !workedOut.has(field));
const placing: ReadonlySet<string> = new Set(TRANSFORM_FIELDS);
