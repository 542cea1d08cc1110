import type { DesignNode } from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideProperty, overrideClaimCounts } from '../components/overrideProperties';
import { followPath, isFound } from '../instances/occurrencePaths';
import { mergedConsumptionEntries, SCENE_FIELD_OF_VARIABLE_FIELD } from '../reading/variableBindings';
import type { NodeChange, Paint } from '../schema/FigRecords';
import type { MaterializedLayers } from './componentRegistry';
import type { OverrideDrafts } from './OverrideDrafts';

const overrideProperties = Object.entries(FIG_OVERRIDE_PROPERTIES) as [keyof NodeChange, OverrideProperty][];

/** Lets each instance keep what its record changes in it. */
export function applyPropertyClaims(nodes: MaterializedLayers['nodes'], drafts: OverrideDrafts): void {
  for (const [occurrence, instance] of nodes) {
    // A copy shows what its model in the component does, and changes nothing itself.
    if (instance.type !== 'INSTANCE' || occurrence.isCopy) continue;
    for (const { path, properties } of occurrence.propertyClaims) {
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
  if (!overrideClaimCounts(property, claimed, target)) return;
  for (const field of property.scene) {
    keep(field, target[field]);
    if (property.kind !== 'paint') continue;
    for (const [k, { colorVar }] of (claimed as readonly Paint[]).entries()) // the file's type of such fields
      if (colorVar?.value?.alias) keepBinding(`${field}/${k}/color`, target, keep);
  }
}

function keepBindings(properties: NodeChange, target: DesignNode, keep: Keep): void {
  for (const { variableField = '', variableData } of mergedConsumptionEntries(properties)) {
    const field = SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField);
    const { dataType = 'ALIAS' } = variableData ?? {};
    if (field && (dataType === 'ALIAS' || dataType === 'EXPRESSION')) keepBinding(field, target, keep);
  }
}

function keepBinding(field: string, { boundVariables }: DesignNode, keep: Keep): void {
  keep(`boundVariables/${field}`, boundVariables[field] ?? null);
  keep('boundVariables');
}
