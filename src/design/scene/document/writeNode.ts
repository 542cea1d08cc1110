import { isDeepEqual } from '#basics';
import { pickedColorChanges } from '../colors/pickedColors';
import type { StyleField } from '../fields/FieldRow';
import { fieldsWith } from '../fields/nodeFields';
import { outlines } from '../fields/shapes';
import { styleFieldOf, styleFields } from '../fields/styleFields';
import { normalizeVectorNetwork } from '../geometry/vectorNetworks';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { type NodeRecord, writable } from '../nodes/NodeRecord';
import type { Stroke } from '../paints/Stroke';
import { paintOfBinding } from '../variables/bindingFields';
import { shapesAfter, withoutOutlines } from './combinedOutlines';
import { GLYPH_AFFECTING_KEYS, LAYOUT_AFFECTING_KEYS, TEXT_AUTOSIZE_KEYS } from './fieldSets';
import { enterInstance, leaveInstance } from './instanceIndex';
import type { NodeGraph } from './NodeGraph';
import { outlinesAfter } from './outlinesAfter';
import { textCacheResets } from './textCacheResets';

type ChangeRecord = { -readonly [Field in keyof NodeChanges]: NodeChanges[Field] };

export function applyNodeChanges(
  graph: NodeGraph,
  node: DesignNode,
  changes: NodeChanges,
  removedFields: readonly NodeField[],
): void {
  const record = writable(node);
  const applied: ChangeRecord = { ...changes };
  for (const field of removedFields) applied[field] = undefined;
  graph.willChangeNode(node, false, applied);
  if (!graph.isPreservingSourceMetadata) Object.assign(applied, outlinesAfter(node, applied));
  const reshaped = shapesAfter(graph, node, applied);
  const fields = fieldsOf(applied);
  if (fields.some(movesNodes)) graph.clearAbsPosCache();
  const touchesInstance = 'type' in applied || 'componentId' in applied;
  if (touchesInstance) leaveInstance(graph, node);
  Object.assign(record, textCacheResets(node, applied));
  Object.assign(applied, pickedColorChanges(node, applied));
  const { boundVariables } = applied;
  noteEdit(graph, node, boundVariables ? [...fields, ...fieldsOfBindings(node, boundVariables)] : fields);
  if (applied.vectorNetwork) applied.vectorNetwork = normalizeVectorNetwork(applied.vectorNetwork);
  write(record, applied);
  if (touchesInstance) enterInstance(graph, node);
  if ('fills' in applied) pruneStaleBindings(record, applied, 'fills');
  if ('strokes' in applied) pruneStaleBindings(record, applied, 'strokes');
  for (const field of removedFields) Reflect.deleteProperty(node, field);
  graph.emitter.emit('node:updated', node.id, applied);
  for (const { id } of reshaped) graph.updateNode(id, withoutOutlines);
}

/** Remembers which fields of an imported node the user changed, for the way back into its file. Of what auto layout changes, outlines alone count. */
export function noteEdit(graph: NodeGraph, node: DesignNode, fields: readonly string[]): void {
  if (graph.isPreservingSourceMetadata) return;
  const { editedFields } = node.source;
  const added = fields.filter(
    (field) => !editedFields.includes(field) && (!graph.isApplyingLayout || field in outlines),
  );
  if (added.length) writable(node).source = { ...node.source, editedFields: [...editedFields, ...added] };
}

/**
 * The fields that follow another variable than before, or none any more. What one has given them counts as an edit then, since the file can say
 * something else; and of a paint a file keeps the variable together with the colour.
 */
export function fieldsOfBindings(
  { boundVariables: before }: DesignNode,
  after: DesignNode['boundVariables'],
): string[] {
  const changed = Object.keys({ ...before, ...after }).filter((field) => after[field] !== before[field]);
  return changed.map((field) => paintOfBinding(field)?.list ?? field);
}

/** Shows changes while a gesture runs: nothing is observed, marked as edited or unbound. */
export function applyPreviewChanges(graph: NodeGraph, node: DesignNode, changes: NodeChanges): void {
  const given = withoutAbsent(changes);
  const fields = fieldsOf(given);
  if (fields.every((field) => given[field] === node[field])) return;
  if (fields.some((field) => movesNodes(field) || sizesNodes(field))) graph.clearAbsPosCache();
  const applied: ChangeRecord = {
    ...textCacheResets(node, given),
    ...outlinesAfter(node, given),
    ...given,
    ...pickedColorChanges(node, given),
  };
  if (applied.vectorNetwork) applied.vectorNetwork = normalizeVectorNetwork(applied.vectorNetwork);
  const reshaped = shapesAfter(graph, node, applied);
  for (const observe of graph.previewObservers) observe(node, applied);
  graph.positionPreviewVersion++;
  write(writable(node), applied);
  graph.emitter.emit('node:previewUpdated', node.id, applied);
  for (const { id } of reshaped) graph.updateNodePreview(id, withoutOutlines);
}

/** What an edit writes: the given values, and no shared style where they replace one's. */
export function editedChanges(node: DesignNode, changes: NodeChanges): NodeChanges {
  return detachReplacedStyles(node, withoutAbsent(changes));
}

/** The changes with the style ids of all that they replace set to null, unless they name the style themselves. */
export function detachReplacedStyles(node: DesignNode, changes: NodeChanges): NodeChanges {
  const replaced = fieldsOf(changes).filter(
    (field) => field !== 'strokes' || !hasSamePaints(node.strokes, changes.strokes ?? []),
  );
  const detached = stylesOf(node, changes, replaced);
  return detached.length ? { ...changes, ...Object.fromEntries(detached.map((style) => [style, null])) } : changes;
}

/** A shared style gives strokes their paints and nothing else. So those of a resized node, which are thicker, keep it. */
function hasSamePaints(before: readonly Stroke[], after: readonly Stroke[]): boolean {
  const beyondPaint = { weight: null, align: null, cap: null, join: null, dashPattern: null };
  return isDeepEqual(
    before.map((stroke) => ({ ...stroke, ...beyondPaint })),
    after.map((stroke) => ({ ...stroke, ...beyondPaint })),
  );
}

/** The changes with the style ids of all that they write, so that writing them keeps the styles. */
export function withStyleIds(node: DesignNode, changes: NodeChanges): NodeChanges {
  const styles = stylesOf(node, changes, fieldsOf(changes));
  return { ...changes, ...Object.fromEntries(styles.map((style) => [style, node[style]])) };
}

/** The shared styles from which the node has what lies in these fields, but for those that the changes name themselves. */
function stylesOf(node: DesignNode, changes: NodeChanges, fields: readonly NodeField[]): readonly StyleField[] {
  return styleFields.filter(
    (style) => node[style] && !(style in changes) && fields.some((field) => styleFieldOf(field) === style),
  );
}

function withoutAbsent(changes: NodeChanges): NodeChanges {
  if (!Object.values(changes).includes(undefined)) return changes;
  return Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
}

function fieldsOf(changes: NodeChanges): NodeField[] {
  return Object.keys(changes) as NodeField[];
}

function movesNodes(field: string): boolean {
  return LAYOUT_AFFECTING_KEYS.has(field) || treeFields.has(field);
}

/** A line turns about another point than the rest. */
const treeFields: ReadonlySet<string> = new Set(fieldsWith('layout', 'tree'));

/** From these auto layout works out places anew. */
function sizesNodes(field: string): boolean {
  return field === 'visible' || GLYPH_AFFECTING_KEYS.has(field) || TEXT_AUTOSIZE_KEYS.has(field);
}

function write(record: NodeRecord, changes: NodeChanges): void {
  Object.assign(record, changes);
  // The one list that changes in place: the caller keeps its own.
  if (changes.childIds) record.childIds = [...changes.childIds];
}

/** A list of paints that was replaced keeps the bindings of the paints that it still has. */
function pruneStaleBindings(record: NodeRecord, applied: ChangeRecord, list: 'fills' | 'strokes'): void {
  const count = record[list]?.length ?? 0;
  const kept = Object.entries(record.boundVariables).filter(([path]) => {
    const [field, index] = path.split('/');
    return field !== list || (/^\d+$/.test(index ?? '') && Number(index) < count);
  });
  if (kept.length === Object.keys(record.boundVariables).length) return;
  record.boundVariables = Object.fromEntries(kept);
  applied.boundVariables = record.boundVariables;
}
