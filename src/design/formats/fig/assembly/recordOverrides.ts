/*
 * Collects in override drafts how instances differ from their components, working on layers that
 * have been made already. One pass goes through the claims in the records and keeps what the
 * claimed layers now show. The other links nested layers to the layers they follow and marks
 * swapped components. Both only set drafts and leave the layers as they are.
 */
import type { DesignNode } from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideProperty, overrideClaimCounts } from '../components/overrideProperties';
import type { Occurrence } from '../instances/Occurrence';
import { followPath, isFound } from '../instances/occurrencePaths';
import { mergedConsumptionEntries, SCENE_FIELD_OF_VARIABLE_FIELD } from '../reading/variableBindings';
import type { NodeChange, Paint } from '../schema/FigRecords';
import { type ComponentRegistry, componentOf, type MaterializedLayers, pairWithComponent } from './componentRegistry';
import type { OverrideDrafts } from './OverrideDrafts';

const overrideProperties = Object.entries(FIG_OVERRIDE_PROPERTIES) as [keyof NodeChange, OverrideProperty][];

/** Lets each instance keep what its record changes in it. */
export function applyPropertyClaims(nodes: MaterializedLayers['nodes'], drafts: OverrideDrafts): void {
  for (const [occurrence, instance] of nodes) {
    // A copy shows what its model in the component does, and changes nothing itself.
    if (instance.type !== 'INSTANCE' || occurrence.isCopy) continue;
    for (const { path, properties } of occurrence.propertyClaims) {
      // A claim whose path leads to no occurrence, or to one without a layer, is passed over.
      const found = followPath(occurrence, path);
      const target = isFound(found) ? nodes.get(found) : undefined;
      if (!target) continue;
      const keep = (field: string, value?: unknown) => drafts.set(instance, target, field, value);
      for (const [field, property] of overrideProperties)
        if (properties[field] !== undefined) keepProperty(property, properties[field], target, keep);
      keepBindings(properties, target, keep);
    }
  }
}

type Keep = (field: string, value?: unknown) => void;

function keepProperty(property: OverrideProperty, claimed: unknown, target: DesignNode, keep: Keep): void {
  // What is kept below is the converted value that the layer holds, not the raw claim. The claim
  // itself only decides whether the property counts and which paints are bound.
  if (!overrideClaimCounts(property, claimed, target)) return;
  for (const field of property.scene) {
    keep(field, target[field]);
    if (property.kind !== 'paint') continue;
    // Colours are bound per paint, by position: an alias on the second paint of a field `fills` is
    // kept under `fills/1/color`.
    for (const [k, { colorVar }] of (claimed as readonly Paint[]).entries()) // the file's type of such fields
      if (colorVar?.value?.alias) keepBinding(`${field}/${k}/color`, target, keep);
  }
}

function keepBindings(properties: NodeChange, target: DesignNode, keep: Keep): void {
  for (const { variableField = '', variableData } of mergedConsumptionEntries(properties)) {
    const field = SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField);
    // Consumption data without a type counts as an alias. Other types, and variable fields without
    // a counterpart in the scene, are left out.
    const { dataType = 'ALIAS' } = variableData ?? {};
    if (field && (dataType === 'ALIAS' || dataType === 'EXPRESSION')) keepBinding(field, target, keep);
  }
}

function keepBinding(field: string, { boundVariables }: DesignNode, keep: Keep): void {
  // Null says that the layer has no binding there, so that a removed binding is kept as a change
  // as well.
  keep(`boundVariables/${field}`, boundVariables[field] ?? null);
  keep('boundVariables');
}

/** Tells each instance which layers of its own component those nested in it follow, and which nested instances were swapped. */
export function recordSourceCorrespondence(
  { nodes }: Pick<MaterializedLayers, 'nodes'>,
  registry: ComponentRegistry,
  drafts: OverrideDrafts,
): void {
  for (const [occurrence, instance] of nodes) {
    if (occurrence.mainComponentId === null || instance.type !== 'INSTANCE') continue;
    const component = componentOf(registry, occurrence.mainComponentId);
    for (const [child, source, model] of pairWithComponent(occurrence, component, showsSame)) {
      const node = nodes.get(child);
      if (!node) continue;
      drafts.set(instance, node, 'sourceComponentId', source.id);
      // In a copy, a component that differs from the model's isn't enough: only a choice made on
      // the child itself counts as a swap. Elsewhere either of the two does. A child that shows B
      // where its model shows A, without a choice of its own, is thus swapped in an instance with
      // its own record, but not in a copy.
      const isSwapped = occurrence.isCopy ? isChosen(child) : !showsSame(child, model);
      if (node.type === 'INSTANCE' && isSwapped) drafts.set(instance, node, 'componentId', node.componentId);
    }
  }
}

function showsSame(child: Occurrence, model: Occurrence): boolean {
  return !isChosen(child) && child.mainComponentId === model.mainComponentId;
}

/** Also when somebody has chosen the component that it has anyway. */
function isChosen({ choices }: Occurrence): boolean {
  return choices.includes('symbolData');
}
