import {
  bindingName,
  boundFieldOf,
  type DesignNode,
  type NodeField,
  NodeMetadataKeys,
  paintOfBinding,
  removeEngineMetadata,
} from '#design/scene';
import { FIG_OVERRIDE_PROPERTIES, type OverrideField, overrideFieldsFor } from '../../components/overrideProperties';
import { convertComponentPropertyAssignments } from '../../components/readComponentProperties';
import { figFieldRows } from '../../fields/figFields';
import type { Occurrence } from '../../instances/Occurrence';
import { scaledRecord } from '../../instances/scaleOccurrences';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { strokePaintsWithBindings } from '../look/figPaints';
import { resolveNodeForWrite } from '../resolveNodeForWrite';
import { inFileNames, saysTheSame } from '../source/layerInFile';
import { recordFieldsOf } from '../source/staleFields';
import type { ShownLayers } from '../unfolding/ShownLayers';
import { writePluginData } from '../writePluginData';
import { atSizeInComponent, uniformScaleOf } from './overrideNodeFields';
import { isPlaceField } from './ownPlace';

/** A layer of an instance, with what the file would show in its place. */
export interface ShownLayer {
  readonly instance: DesignNode;
  readonly target: DesignNode;
  readonly shown: ShownLayers;
  readonly occurrence: Occurrence;
  /** What the file will count as changed of it. */
  readonly changed: ReadonlySet<string>;
  /** What the instance, and those nested in it, keep of it when its component changes. */
  readonly kept: ReadonlyMap<string, unknown>;
  /** Its override so far. */
  readonly override: Fig.NodeChange;
  /** The fields of that record that were written by now. */
  readonly written: ReadonlySet<string>;
  /** The records of the instance's layers, each worked out once. */
  readonly fieldsOf: (target: DesignNode) => Fig.NodeChange;
}

interface WrongOverrides {
  /** The layer's fields that the file would show or keep otherwise. */
  readonly fields: ReadonlySet<string>;
  /** The record's fields that are no change of the layer any more. */
  readonly surplus: readonly OverrideField[];
  /** Whether the layer is an instance that would choose otherwise for its component's properties. */
  readonly hasOtherChoices: boolean;
}

/** What is wrong in an instance's override of a layer, or missing. */
export function wrongOverrides(context: FigWriteContext, layer: ShownLayer): WrongOverrides {
  const { instance, target, shown, occurrence, kept, override, written } = layer;
  const surplus = surplusFields(layer);
  const fields = new Set(
    surplus.flatMap(
      (field) => FIG_OVERRIDE_PROPERTIES[field]?.scene.filter((each) => kept.has(each)) ?? [],
    ) as string[],
  );
  const isSwapped = occurrence.choices.includes('symbolData');
  if (!shown.hasSameComponent(occurrence, target)) {
    if (target.type !== 'INSTANCE') return { fields: new Set(), surplus: [], hasOtherChoices: false };
    if (kept.has('componentId') || !override.overriddenSymbolID) fields.add('componentId');
    else surplus.push('overriddenSymbolID');
  } else {
    if (kept.has('componentId') && !isSwapped) fields.add('componentId');
    if (isSwapped && !kept.has('componentId') && override.overriddenSymbolID) surplus.push('overriddenSymbolID');
    const differing = differingFields(context, layer);
    // What only the studio knows is said of a layer as a whole, also what follows the component.
    const isDataOld = override.pluginData !== undefined && differing.some(isInPluginData) && !written.has('pluginData');
    if (isDataOld) fields.add('pluginData');
    for (const field of differing) if (!isDataOld || kept.has(field) || !isInPluginData(field)) fields.add(field);
    for (const field of kept.keys()) if (!isKeptInFile(layer, field)) fields.add(field);
  }
  const isNested = target !== instance && target.type === 'INSTANCE';
  return {
    fields,
    surplus,
    hasOtherChoices: isNested && !fields.has('componentId') && choosesOtherwise(context, layer),
  };
}

/** What an override has and is no change of the layer any more, unless it was written just now. */
function surplusFields({ changed, kept, override, written }: ShownLayer): OverrideField[] {
  const surplus = new Set([...changed].filter((field) => !kept.has(field)).flatMap(overrideFieldsKeeping));
  return [...surplus].filter((field) => field in override && !written.has(field));
}

function differingFields(context: FigWriteContext, layer: ShownLayer): readonly string[] {
  const { instance, target, shown, occurrence, kept, fieldsOf } = layer;
  const read = shown.read(occurrence, target);
  const now = resolveNodeForWrite(context, target);
  const differing = comparedFields.filter(
    (field) => !saysTheSame(field, comparedValue(read, field), comparedValue(now, field)),
  );
  const bound = new Set([...Object.keys(read.boundVariables), ...Object.keys(now.boundVariables)]);
  const bindings = [...bound]
    .filter((field) => read.boundVariables[field] !== now.boundVariables[field])
    .map(bindingName);
  const sizes = (['width', 'height'] as const).filter(
    (field) => kept.has(field) && !saysTheSame(field, read[field], now[field]),
  );
  if (!differing.length) return [...bindings, ...sizes];
  // Files can say the same in other ways.
  const record = scaledRecord(
    {
      ...fieldsOf(target),
      strokePaints: strokePaintsWithBindings(context, now),
      ...writePluginData(context, atSizeInComponent(now, instance)),
    },
    uniformScaleOf(instance),
  );
  const anew = shown.readRecord(record, target);
  const wrong = differing.filter(
    (field) => !saysTheSame(field, comparedValue(read, field), comparedValue(anew, field)),
  );
  return [...wrong, ...bindings, ...sizes];
}

function choosesOtherwise({ graph }: FigWriteContext, { occurrence, target }: ShownLayer): boolean {
  const { componentPropertyAssignments } = inFileNames(graph, target);
  return !saysTheSame(
    'componentPropertyAssignments',
    convertComponentPropertyAssignments(occurrence.properties),
    componentPropertyAssignments,
  );
}

/** What the layers of an instance take from their component or have of their own, but for where they lie. */
const comparedFields = figFieldRows
  .filter(
    ([field, { changed }]) =>
      (changed !== null && field !== 'width' && field !== 'height') ||
      isPlaceField(field) ||
      field === 'exportSettings' ||
      field === 'pluginData',
  )
  .map(([field]) => field);

/** What the studio says in plugin data of other fields is compared with these. */
function comparedValue(node: DesignNode, field: NodeField): unknown {
  return field === 'pluginData' ? removeEngineMetadata(node.pluginData, ofOtherFields) : node[field];
}

const ofOtherFields = Object.values(NodeMetadataKeys).filter(({ role }) => role !== 'content');

const isInPluginData = (field: string) => recordFieldsOf(field).includes('pluginData');

const layoutFields: readonly string[] = FIG_OVERRIDE_PROPERTIES.stackMode.scene;

/** Whether the file says that a layer keeps this field, be it by something else than an override. */
function isKeptInFile({ instance, target, occurrence, changed }: ShownLayer, field: string): boolean {
  const isSwapped = occurrence.choices.includes('symbolData');
  switch (field) {
    // Files know by the way to a layer which one it follows.
    case 'sourceComponentId':
      return true;
    case 'componentId':
      return isSwapped;
    case 'visible':
      return changed.has(field) || occurrence.choices.includes('visible');
    case 'width':
    case 'height':
      return changed.has(field) || isSwapped;
    default:
      return changed.has(field) || (target === instance && layoutFields.includes(field));
  }
}

/** The fields of an override by which an instance keeps a layer's field. */
function overrideFieldsKeeping(field: string): readonly OverrideField[] {
  const binding = boundFieldOf(field);
  if (!binding) return overrideFieldsFor(field);
  const paint = paintOfBinding(binding);
  if (paint) return [paint.list === 'fills' ? 'fillPaints' : 'strokePaints'];
  return ['parameterConsumptionMap', 'variableConsumptionMap'];
}
