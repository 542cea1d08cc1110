import type { SceneGraph } from '../document/SceneGraph';
import { fieldsWith } from '../fields/nodeFields';
import type { DesignNode } from '../nodes/DesignNode';
import { nodeReferences } from '../transfer/nodeReferences';
import { withAliases } from '../variables/applyBoundVariables';
import { type EditsElsewhere, workedOut } from './EditsElsewhere';
import type { FieldState, GraphChange, RecordChange } from './GraphChange';
import { changesOwnRecord, childrenIn, overtaken } from './restoreGraphChange';

/**
 * Tells whether a step can be taken back, or done again, in the `graph` that somebody else has left: until they have edited a layer in it, something that this layer
 * follows (a component, a variable, a style, or the parent that lays it out), or something that follows it. Layers that merely came into or left a plain frame or page
 * are no edit of that, and what a parent lays out counts only for steps that change place or size.
 */
export function createFitCheck(
  former: SceneGraph,
  graph: SceneGraph,
  edits: EditsElsewhere,
): (change: GraphChange) => boolean {
  // The file's names tell styles, and layers that were deleted here and are back for what somebody else has done in them.
  const sources = graph.getNodes(edits.keys()).flatMap(({ source }) => source.id ?? []);
  const edited = withAliases(graph, [...edits.keys(), ...sources]);
  const followed = new Set(graph.getNodes(edited).flatMap(nodeReferences));
  // What this adds is visited, too, and once, also where components follow each other in a circle.
  for (const id of followed) for (const each of graph.getNodes([id]).flatMap(nodeReferences)) followed.add(each);
  const isEdited = (id: string) => edited.has(id) || (former.isEntityIdTaken(id) && !graph.isEntityIdTaken(id));
  const isTouched = (id: string) => isEdited(id) || followed.has(id);

  function fitsNode({ record, before, after }: RecordChange<DesignNode>): boolean {
    const node = graph.getNode(record.id) ?? record;
    if ([before, after].some((state) => nodeReferences({ ...node, ...state }).some(isEdited))) return false;
    const isNodeTouched = [node.id, node.source.id ?? node.id].some(isTouched);
    if (!before || !after) return !isNodeTouched && !isNew(record);
    const fields = Object.keys(before).filter((field) => !workedOut.has(field));
    const reordered = graph.getNodes(overtaken(childrenIn(before), childrenIn(after)));
    return (
      (!isNodeTouched || isMereParent(node, fields) || isMerelyMoved(node, fields)) &&
      !(isPlaced(fields) && isEdited(layoutParentOf(node)?.id ?? '')) &&
      reordered.every(({ parentId }) => parentId === node.id) &&
      !changesOwnRecord(before, after) &&
      ![before, after].some(isNew)
    );
  }

  /** Whether layers merely came into or left a plain frame or page, here or elsewhere. */
  function isMereParent(node: DesignNode, fields: readonly string[]): boolean {
    const others = edits.get(node.id);
    const isMere = [fields, others].some((each) => each?.every((field) => field === 'childIds'));
    const isReordered = overtaken(former.getNode(node.id)?.childIds ?? [], node.childIds).length > 0;
    return isMere && others !== null && !laysOut(node) && !isReordered;
  }

  /** Whether the layer has only made room for others, which doesn't concern the step. */
  function isMerelyMoved(node: DesignNode, fields: readonly string[]): boolean {
    const isMoved = edits.get(node.id)?.every((field) => placing.has(field)) ?? false;
    return isMoved && layoutParentOf(node) !== undefined && !isPlaced(fields) && !followed.has(node.id);
  }

  function layoutParentOf(node: DesignNode): DesignNode | undefined {
    const parent = graph.parentOf(node);
    return parent && laysOut(parent) ? parent : undefined;
  }

  return ({ nodes, variables, collections }) =>
    !collections.records.length &&
    !variables.records.some(({ record }) => [...withAliases(graph, [record.id])].some(isTouched)) &&
    nodes.every(fitsNode);
}

const isPlaced = (fields: readonly string[]) => fields.some((field) => placing.has(field));

const laysOut = ({ type, layoutMode }: DesignNode) => layoutMode !== 'NONE' || arranging.has(type);

/** Whether it names a component property that is new, which has another name once the design was saved. */
const isNew = (state: FieldState | DesignNode) =>
  naming.some((field) => JSON.stringify(Reflect.get(state, field) ?? null).includes('"prop:'));

const naming = fieldsWith('refers', true).filter(
  (field) => field.startsWith('componentProp') || field === 'variantPropSpecs',
);
const placing: ReadonlySet<string> = new Set(
  fieldsWith('layout', 'place', 'size', 'flow', 'outline', 'presence', 'tree').filter((field) => field !== 'childIds'),
);
const arranging: ReadonlySet<string> = new Set(['GROUP', 'BOOLEAN_OPERATION', 'COMPONENT_SET']);
