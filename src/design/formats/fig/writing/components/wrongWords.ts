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
  readonly told: ReadonlySet<string>;
  /** What the instance, and those nested in it, keep of it when its component changes. */
  readonly own: ReadonlyMap<string, unknown>;
  /** What the instance's record says of it so far. */
  readonly word: Fig.NodeChange;
  /** The fields of that record that were written by now. */
  readonly written: ReadonlySet<string>;
  /** The records of the instance's layers, each worked out once. */
  readonly fieldsOf: (target: DesignNode) => Fig.NodeChange;
}

interface WrongWords {
  /** The layer's fields that the file would show or keep otherwise. */
  readonly fields: ReadonlySet<string>;
  /** The record's fields that are no change of the layer any more. */
  readonly surplus: readonly OverrideField[];
  /** Whether the layer is an instance that would choose otherwise for its component's properties. */
  readonly hasOtherChoices: boolean;
}

/** What an instance's record says wrongly of a layer, or leaves out. */
export function wrongWords(context: FigWriteContext, layer: ShownLayer): WrongWords {
  const { instance, target, shown, occurrence, own, word, written } = layer;
  const surplus = surplusFields(layer);
  const fields = new Set(
    surplus.flatMap((field) => FIG_OVERRIDE_PROPERTIES[field]?.scene.filter((each) => own.has(each)) ?? []) as string[],
  );
  const isSwapped = occurrence.choices.includes('symbolData');
  if (!shown.hasSameComponent(occurrence, target)) {
    if (target.type !== 'INSTANCE') return { fields: new Set(), surplus: [], hasOtherChoices: false };
    if (own.has('componentId') || !word.overriddenSymbolID) fields.add('componentId');
    else surplus.push('overriddenSymbolID');
  } else {
    if (own.has('componentId') && !isSwapped) fields.add('componentId');
    if (isSwapped && !own.has('componentId') && word.overriddenSymbolID) surplus.push('overriddenSymbolID');
    const differing = differingFields(context, layer);
    // What only the studio knows is said of a layer as a whole, also what follows the component.
    const isDataOld = word.pluginData !== undefined && differing.some(isInPluginData) && !written.has('pluginData');
    if (isDataOld) fields.add('pluginData');
    for (const field of differing) if (!isDataOld || own.has(field) || !isInPluginData(field)) fields.add(field);
    for (const field of own.keys()) if (!isTold(layer, field)) fields.add(field);
  }
  const isNested = target !== instance && target.type === 'INSTANCE';
  return {
    fields,
    surplus,
    hasOtherChoices: isNested && !fields.has('componentId') && choosesOtherwise(context, layer),
  };
}

/** What is said of a layer and is no change of it any more, unless it was written just now. */
function surplusFields({ told, own, word, written }: ShownLayer): OverrideField[] {
  const surplus = new Set([...told].filter((field) => !own.has(field)).flatMap(recordFieldsSaying));
  return [...surplus].filter((field) => field in word && !written.has(field));
}

function differingFields(context: FigWriteContext, layer: ShownLayer): readonly string[] {
  const { instance, target, shown, occurrence, own, fieldsOf } = layer;
  const read = shown.read(occurrence, target);
  const now = resolveNodeForWrite(context, target);
  const differing = comparedFields.filter((field) => !saysTheSame(field, said(read, field), said(now, field)));
  const bound = new Set([...Object.keys(read.boundVariables), ...Object.keys(now.boundVariables)]);
  const bindings = [...bound]
    .filter((field) => read.boundVariables[field] !== now.boundVariables[field])
    .map(bindingName);
  const sizes = (['width', 'height'] as const).filter(
    (field) => own.has(field) && !saysTheSame(field, read[field], now[field]),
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
  const wrong = differing.filter((field) => !saysTheSame(field, said(read, field), said(anew, field)));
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
function said(node: DesignNode, field: NodeField): unknown {
  return field === 'pluginData' ? removeEngineMetadata(node.pluginData, ofOtherFields) : node[field];
}

const ofOtherFields = Object.values(NodeMetadataKeys).filter(({ role }) => role !== 'content');

const isInPluginData = (field: string) => recordFieldsOf(field).includes('pluginData');

const layoutFields: readonly string[] = FIG_OVERRIDE_PROPERTIES.stackMode.scene;

/** Whether the file says that a layer keeps this field, be it by other words than an override. */
function isTold({ instance, target, occurrence, told }: ShownLayer, field: string): boolean {
  const isSwapped = occurrence.choices.includes('symbolData');
  switch (field) {
    // Files know by the way to a layer which one it follows.
    case 'sourceComponentId':
      return true;
    case 'componentId':
      return isSwapped;
    case 'visible':
      return told.has(field) || occurrence.choices.includes('visible');
    case 'width':
    case 'height':
      return told.has(field) || isSwapped;
    default:
      return told.has(field) || (target === instance && layoutFields.includes(field));
  }
}

/** The fields of an instance's words by which it keeps a layer's field. */
function recordFieldsSaying(field: string): readonly OverrideField[] {
  const binding = boundFieldOf(field);
  if (!binding) return overrideFieldsFor(field);
  const paint = paintOfBinding(binding);
  if (paint) return [paint.list === 'fills' ? 'fillPaints' : 'strokePaints'];
  return ['parameterConsumptionMap', 'variableConsumptionMap'];
}
