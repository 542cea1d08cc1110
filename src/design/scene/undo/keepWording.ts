import { forEachOverride } from '../components/overrides';
import type { NodeTree } from '../document/NodeTree';
import { fieldsWith } from '../fields/nodeFields';
import { TRANSFORM_FIELDS } from '../geometry/localMatrix';
import type { DesignNode } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { overrideReference } from '../transfer/remapNodeForTransfer';
import { type EditsElsewhere, workedOut } from './EditsElsewhere';

/**
 * Gives the layers of a document that was read anew the very values from before, where nobody has edited them. A file can word them otherwise, such as a flip as half
 * a turn and the other flip, or a paint by the variable that it follows, and whoever brings back one field counts on what the others say. Pictures of layers that may
 * come back are there, too.
 */
export function keepWording(before: NodeTree, now: NodeTree, edits: EditsElsewhere): void {
  for (const [hash, picture] of before.images) if (!now.images.has(hash)) now.images.set(hash, picture);
  for (const node of now.nodes.values()) {
    const known = before.getNode(node.id);
    const edited = edits.get(node.id);
    if (!known || edited === null) continue;
    // A file words place, turn and mirroring together.
    const isMoved = edited?.some((field) => placing.has(field));
    const kept = worded.filter((field) => !edited?.includes(field) && !(isMoved && placing.has(field)));
    const fields = leadsOn(now, known) ? kept : kept.filter((field) => field !== 'instanceOverrides');
    const changed = fields.filter((field) => node[field] !== known[field]);
    if (changed.length)
      Object.assign(writable(node), Object.fromEntries(changed.map((field) => [field, known[field]])));
    // What was taken out of an instance goes on following its component once it is back there, which files don't say.
    if (node.componentId === null && now.getNode(known.componentId ?? ''))
      writable(node).componentId = known.componentId;
  }
}

/** Whether all is there, and still called so, that an instance names in what it keeps of its layers. */
function leadsOn(now: NodeTree, { instanceOverrides }: DesignNode): boolean {
  let isThere = true;
  forEachOverride(instanceOverrides, (nodeId, field, value) => {
    const names = [nodeId, overrideReference(field, value)?.id ?? ''].filter((id) => id);
    if (field.startsWith('componentProp') || !names.every((id) => now.isEntityIdTaken(id))) isThere = false;
  });
  return isThere;
}

const own = new Set(['id', 'type', 'parentId', 'childIds']);
const worded = [
  ...fieldsWith('refers', false),
  ...fieldsWith('variable', 'COLOR'),
  'instanceOverrides' as const,
].filter((field) => !own.has(field) && !workedOut.has(field));
const placing: ReadonlySet<string> = new Set(TRANSFORM_FIELDS);
