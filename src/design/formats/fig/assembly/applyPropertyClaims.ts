/*
 * Turns what the file's records claim about instances into override flags. Each claim's path leads
 * to a target layer, whose fields are checked against the claim and passed to the drafts with the
 * values that the layer has now. Colors, lost styles, font sizes and variable bindings add fields
 * that the claim itself doesn't list. The graph is only read here, so the layers and their models
 * must exist beforehand.
 */
import { isDeepEqual } from '#basics';
import {
  bindingName,
  type DesignNode,
  fieldsOfStyle,
  type NodeField,
  NodeMetadataKeys,
  type SceneGraph,
  scaledTo,
} from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideProperty, overrideClaimCounts } from '../components/overrideProperties';
import type { Occurrence } from '../instances/Occurrence';
import { followPath, isFound } from '../instances/occurrencePaths';
import { readRecordMetadata } from '../reading/readRecordMetadata';
import { isPartOfFontSize, partsOfFontSize } from '../reading/text/textUnits';
import { mergedConsumptionEntries, SCENE_FIELD_OF_VARIABLE_FIELD } from '../reading/variableBindings';
import type { NodeChange } from '../schema/FigRecords';
import type { MaterializedLayers } from './componentRegistry';
import type { Model } from './findModels';
import type { OverrideDrafts } from './OverrideDrafts';

const overrideProperties = Object.entries(FIG_OVERRIDE_PROPERTIES) as [keyof NodeChange, OverrideProperty][];

/** Lets each instance keep what its record changes in it. */
export function applyPropertyClaims(
  graph: SceneGraph,
  nodes: MaterializedLayers['nodes'],
  models: ReadonlyMap<Occurrence, Model>,
  drafts: Pick<OverrideDrafts, 'set'>,
): void {
  for (const [occurrence, instance] of nodes) {
    // A copy shows what its model in the component does, and changes nothing itself.
    if (instance.type !== 'INSTANCE' || !occurrence.record) continue;
    for (const { path, properties } of occurrence.propertyClaims) {
      const found = followPath(occurrence, path);
      const target = isFound(found) ? nodes.get(found) : undefined;
      // A path that leads to no occurrence, or to one without a layer, is skipped.
      if (!target) continue;
      const keep = (field: string, value?: unknown) => drafts.set(instance, target, field, value);
      const model = isFound(found) ? models.get(found)?.node : undefined;
      // A claim on the instance itself is measured against its main component, one on a layer
      // inside against that layer's model.
      const followed = target === instance ? graph.getNode(instance.componentId ?? '') : model;
      const named = readRecordMetadata(properties, NodeMetadataKeys.overriddenFields) ?? [];
      for (const [figField, property] of overrideProperties) {
        const claimed = properties[figField];
        if (claimed === undefined || !overrideClaimCounts(property, claimed, target, model)) continue;
        for (const field of changedFields(property, named)) {
          keep(field, target[field]);
          if (property.kind === 'paint') keepColors(field, target, followed, keep);
          // Null here means that the layer has no shared style, so the values that the style gave
          // before have to be kept one by one.
          if (followed && target[field] === null) keepWithoutStyle(field, target, followed, keep);
        }
      }
      // Values given as parts of the font size change along with it, even when the claim names
      // only fontSize.
      if (properties.fontSize !== undefined && isFound(found))
        for (const field of partsOfFontSize) if (isPartOfFontSize(found.properties[field])) keep(field, target[field]);
      keepBindings(properties, target, keep);
    }
  }
}

type Keep = (field: string, value?: unknown) => void;

/** Where a file's field stands for several, the studio names those that were changed. */
function changedFields({ kind, scene }: OverrideProperty, named: readonly string[]): readonly NodeField[] {
  // If a property stands for fields a and b and only b is named, b alone is kept. If neither is
  // named, both are, except for metadata, which then keeps none.
  const fields = scene.filter((field) => named.includes(field));
  return fields.length || kind === 'metadata' ? fields : scene;
}

/** Paints say themselves which variables they follow, and so that they have left those of the component. */
function keepColors(field: string, target: DesignNode, followed: DesignNode | undefined, keep: Keep): void {
  // Both sides are needed: a path bound only in the followed layer is kept as null, which records
  // that the target has left that variable.
  const bound = { ...followed?.boundVariables, ...target.boundVariables };
  for (const path of Object.keys(bound)) if (path.startsWith(`${field}/`)) keepBinding(path, target, keep);
}

/** A layer that has left its component's shared style shows values from below that, which its file doesn't name. */
function keepWithoutStyle(styleField: string, target: DesignNode, followed: DesignNode, keep: Keep): void {
  const fields = fieldsOfStyle(styleField);
  if (!fields.length) return;
  // Without bringing the followed layer to the target's scale, sizes in a scaled instance would
  // look changed when they aren't.
  const source = scaledTo(followed, target.componentScale);
  for (const field of fields) {
    const [own, other]: unknown[] = [Reflect.get(target, field), Reflect.get(source, field)];
    if (!isDeepEqual(own, other, shortNumberStep)) keep(field, own);
  }
}

/** Files have numbers of 32 bits. */
const shortNumberStep = 2 ** -22;

function keepBindings(properties: NodeChange, target: DesignNode, keep: Keep): void {
  for (const { variableField = '', variableData } of mergedConsumptionEntries(properties)) {
    const field = SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField);
    const { dataType = 'ALIAS' } = variableData ?? {};
    // An entry without a data type counts as an alias. Other types than these two name no variable
    // to follow, so no binding is kept for them.
    if (field && (dataType === 'ALIAS' || dataType === 'EXPRESSION')) keepBinding(field, target, keep);
  }
}

function keepBinding(field: string, { boundVariables }: DesignNode, keep: Keep): void {
  // The binding is kept under its own name, with null for none, and boundVariables is flagged as
  // well, without a value.
  keep(bindingName(field), boundVariables[field] ?? null);
  keep('boundVariables');
}
