import { isDeepEqual } from '#basics';
import { bindingName } from '../components/bindingNames';
import { editOverrides } from '../components/editOverrides';
import { keepShownChoices } from '../components/keepShownChoices';
import { keptFields } from '../components/keptFields';
import { instancesAround, linkOf } from '../components/links';
import { markInstanceOverrides } from '../components/markInstanceOverrides';
import { findEnclosingInstance, setOverrideFlag } from '../components/overrides';
import type { NodeGraph } from '../document/NodeGraph';
import { textCacheResets } from '../document/textCacheResets';
import { fieldsOfBindings, noteEdit } from '../document/writeNode';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { writable } from '../nodes/NodeRecord';
import { BOOLEAN_BINDING_FIELDS, isScaledBindingField, paintOfBinding, STRING_BINDING_FIELDS } from './bindingFields';
import { boundPaintColors } from './boundValues';
import { resolveForNode } from './resolveVariable';
import type { VariableType } from './Variable';

type Bindings = Pick<DesignNode, 'boundVariables' | 'variableBindingScales'>;

/** Makes a field follow a variable. Its value comes with the next `applyBoundVariables`. */
export function bindVariable(graph: NodeGraph, nodeId: string, field: string, variableId: string): void {
  const node = graph.getNode(nodeId);
  if (!node) return;
  const variable = graph.variables.get(variableId);
  if (!variable) throw new Error(`Variable "${variableId}" not found`);
  checkBinding(node, field, variable.type);
  const boundVariables = { ...node.boundVariables };
  const [list, index] = field.split('/');
  // The binding of a whole list gives way to that of one paint.
  if (index !== undefined) delete boundVariables[list];
  boundVariables[field] = variableId;
  const variableBindingScales = { ...node.variableBindingScales };
  if (isScaledBindingField(field)) {
    variableBindingScales[field] = findScaleOwner(graph, node).variableAssignmentScales[field] ?? 1;
  }
  writeBindings(graph, node, { boundVariables, variableBindingScales }, field);
}

/** The field keeps its last value. */
export function unbindVariable(graph: NodeGraph, nodeId: string, field: string): void {
  const node = graph.getNode(nodeId);
  if (!node || !Object.hasOwn(node.boundVariables, field)) return;
  const { [field]: _variable, ...boundVariables } = node.boundVariables;
  const { [field]: _scale, ...variableBindingScales } = node.variableBindingScales;
  writeBindings(graph, node, { boundVariables, variableBindingScales }, field);
  markInstanceOverrides(graph, nodeId, [listOrField(field)]);
  keepShownChoices(graph, node, [field]);
}

/** Frees every field of the node that follows the variable. */
export function removeBindings(graph: NodeGraph, node: DesignNode, variableId: string): void {
  const bindings = Object.entries(node.boundVariables);
  const boundVariables = Object.fromEntries(bindings.filter(([, id]) => id !== variableId));
  const scales = Object.entries(node.variableBindingScales).filter(([field]) => field in boundVariables);
  const own = ownFields(graph, node, variableId);
  writeBindings(graph, node, { boundVariables, variableBindingScales: Object.fromEntries(scales) });
  markInstanceOverrides(graph, node.id, own);
  keepShownChoices(
    graph,
    node,
    bindings.flatMap(([field, id]) => (id === variableId ? field : [])),
  );
}

/** What a layer of an instance has by the variable and not from its component: it was chosen in the instance, or says something else there. */
function ownFields(graph: NodeGraph, node: DesignNode, variableId: string): readonly string[] {
  const around = instancesAround(graph, node);
  const followed = graph.getNode(linkOf(node, around) ?? '');
  if (!followed) return [];
  const kept = keptFields(node, around);
  const [here, there] = [node, followed].map(({ id }) => resolveForNode(graph, id, variableId));
  const isOther = !isDeepEqual(here, there);
  return (
    Object.entries(node.boundVariables)
      .filter(([path, id]) => id === variableId && (isOther || kept.has(path)))
      .map(([path]) => listOrField(path))
      // Of words the instance can have stored others, which its file had said.
      .filter((field) => field === 'text' || !kept.names(field))
  );
}

/** The field of the node that a binding is about. A paint's is about its list. */
function listOrField(path: string): string {
  return path.split('/')[0];
}

/** The outermost instance around the node within its component, or else the node itself. */
export function findScaleOwner(graph: NodeGraph, node: DesignNode): DesignNode {
  let owner = node;
  for (let each: DesignNode | undefined = node; each; each = graph.parentOf(each)) {
    if (each.type === 'COMPONENT' || each.type === 'COMPONENT_SET') break;
    if (each.type === 'INSTANCE') owner = each;
  }
  return owner;
}

function checkBinding(node: DesignNode, field: string, type: VariableType): void {
  const paint = paintOfBinding(field);
  const refuse = (kind: string) => {
    throw new Error(`Cannot bind ${type} variable to ${kind} field "${field}"`);
  };
  if (paint) {
    if (type !== 'COLOR') refuse('color');
    const { list, index } = paint;
    const { length } = node[list];
    if (index >= length) throw new Error(`Index ${index} out of range for ${list} (length ${length})`);
  } else if (isScaledBindingField(field)) {
    if (type !== 'FLOAT') refuse('scalar');
  } else if (isOneOf(STRING_BINDING_FIELDS, field)) {
    if (type !== 'STRING') refuse('string');
  } else if (isOneOf(BOOLEAN_BINDING_FIELDS, field)) {
    if (type !== 'BOOLEAN') refuse('boolean');
  } else {
    throw new Error(`Unknown binding field "${field}"`);
  }
}

function isOneOf(fields: readonly string[], field: string): boolean {
  return fields.includes(field);
}

/** `field`: the one that instances keep as it is now. */
function writeBindings(graph: NodeGraph, node: DesignNode, bindings: Bindings, field?: string): void {
  const changes = { ...bindings, ...releasedPaints(graph, node, bindings) };
  graph.willChangeNode(node, false, changes);
  noteEdit(graph, node, [
    'boundVariables',
    'variableBindingScales',
    ...fieldsOfBindings(node, bindings.boundVariables),
  ]);
  Object.assign(writable(node), changes);
  if (field) recordBindingOverride(graph, node, field);
  graph.emitter.emit('node:updated', node.id, changes);
}

/** Paints get their variables' colours only while drawing. One that no longer follows any keeps the colour that it shows. */
function releasedPaints(graph: NodeGraph, node: DesignNode, { boundVariables }: Bindings): NodeChanges {
  const released = Object.entries(node.boundVariables).filter(([path]) => !(path in boundVariables));
  const paints = boundPaintColors(graph, { ...node, boundVariables: Object.fromEntries(released) });
  return { ...textCacheResets(node, paints), ...paints };
}

/** Lets instances keep a binding that was changed inside them, and no other binding of the node. */
function recordBindingOverride(graph: NodeGraph, node: DesignNode, field: string): void {
  const outermost = findScaleOwner(graph, node);
  const nearest = findEnclosingInstance(graph, node.id);
  if (outermost.type !== 'INSTANCE' || !nearest) return;
  for (const instance of new Set([nearest, outermost])) {
    editOverrides(graph, instance, (overrides) => {
      setOverrideFlag(overrides, instance.id, node.id, 'boundVariables');
      setOverrideFlag(overrides, instance.id, node.id, bindingName(field), node.boundVariables[field] ?? null);
      // The last one counts: a variable takes the place of what was set by hand.
      if (!valueFields.has(field) || !node.boundVariables[field]) return;
      if (node === instance) overrides.self.delete(field);
      else overrides.descendants.get(node.id)?.delete(field);
    });
  }
}

/** Where a value that was set by hand counts more than the variable of a component. */
const valueFields: ReadonlySet<string> = new Set<NodeField>(['width', 'height', 'text', 'visible']);
