import type { DesignNode } from '#design/scene';
import { type FigGuid, parseGuid } from '../../identifiers/figGuid';
import {
  mergedConsumptionEntries,
  OPACITY_VARIABLE_SCALE,
  SCENE_FIELD_OF_VARIABLE_FIELD,
  TEXT_RUN_VARIABLE_FIELDS,
  VARIABLE_FIELD_OF_SCENE_FIELD,
  WEIGHT_VARIABLE_FIELD,
} from '../../reading/variableBindings';
import { resolveVariableExpression } from '../../reading/variableExpressions';
import type * as Fig from '../../schema/FigRecords';
import type { FigWriteContext } from '../FigWriteContext';
import { changedFields } from '../source/layerInFile';

type Entry = Fig.VariableDataMapEntry;
type Variables = Pick<FigWriteContext, 'graph' | 'varIdToGuid'>;

/** A library's variable goes by its key, which other files know too. */
export function variableAliasReference({ graph, varIdToGuid }: Variables, variableId: string): Fig.VariableID {
  const { key, version } = graph.variables.get(variableId) ?? {};
  if (key) return { assetRef: { key, ...(version && { version }) } };
  return { guid: guidOf(varIdToGuid, variableId) };
}

export function guidOf(guids: ReadonlyMap<string, FigGuid>, id: string): FigGuid {
  return guids.get(id) ?? parseGuid(id);
}

/** How a field follows a variable that the design has. A number is multiplied on its way, by one too when `forceExpression` is set. */
function variableBindingRecord(
  context: Variables,
  variableField: Fig.VariableField,
  variableId: string,
  multiplier = 1,
  forceExpression = false,
): Entry {
  const variable = context.graph.variables.get(variableId);
  if (!variable) throw new Error(`Missing bound variable ${variableId}`);
  if (!Number.isFinite(multiplier)) throw new Error('Non-finite variable binding multiplier');
  const alias: Fig.VariableData = {
    dataType: 'ALIAS',
    resolvedDataType: variable.type,
    value: { alias: variableAliasReference(context, variableId) },
  };
  if (variableField === 'TEXT_DATA' && variable.type !== 'STRING')
    return { variableField, variableData: expression('STRING', 'STRINGIFY', [alias]) };
  if (variable.type !== 'FLOAT' || (multiplier === 1 && !forceExpression))
    return { variableField, variableData: alias };
  const factor: Fig.VariableData = { dataType: 'FLOAT', resolvedDataType: 'FLOAT', value: { floatValue: multiplier } };
  return { variableField, variableData: expression('FLOAT', 'MULTIPLY', [factor, alias]) };
}

function expression(
  resolvedDataType: Fig.VariableResolvedDataType,
  expressionFunction: Fig.ExpressionFunction,
  expressionArguments: Fig.VariableData[],
): Fig.VariableData {
  return {
    dataType: 'EXPRESSION',
    resolvedDataType,
    value: { expressionValue: { expressionFunction, expressionArguments } },
  };
}

/** The file's name for a bound field; nothing for the colours of paints, which say it themselves. */
function variableFieldOf(field: string): Fig.VariableField | undefined {
  const fields: Readonly<Record<string, Fig.VariableField | undefined>> = VARIABLE_FIELD_OF_SCENE_FIELD;
  return Object.hasOwn(fields, field) ? fields[field] : undefined;
}

/** The entries that the layer's old record had. Whoever writes them anew says which of them still hold. */
export function keptConsumptionEntries(node: Pick<DesignNode, 'source'>): readonly Entry[] {
  const { variableConsumptionMap, parameterConsumptionMap } = node.source.fig.rawNodeFields as Fig.NodeChange; // kept as it was read
  return mergedConsumptionEntries({
    ...(variableConsumptionMap && { variableConsumptionMap }),
    ...(parameterConsumptionMap && { parameterConsumptionMap }),
  });
}

/** What a node's fields follow. A field that has left its variable since says so by an entry without one. */
export function nodeVariableBindingEntries(context: Variables, node: DesignNode): readonly Entry[] {
  const { boundVariables, variableBindingScales, type, componentScale } = node;
  const kept = new Map(keptConsumptionEntries(node).map((entry) => [entry.variableField ?? '', entry]));
  const boundBefore = [...kept.values()].flatMap(({ variableField, variableData }) => {
    const isBound = variableData?.dataType === 'ALIAS' || variableData?.dataType === 'EXPRESSION';
    return (isBound && SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField ?? '')) || [];
  });
  /** Nobody could take it off here, for its variable is in a library that the file doesn't hold. Another value does. */
  const isAbsent = (field: string, entry: Entry | undefined) =>
    entry?.variableData !== undefined &&
    !resolveVariableExpression(entry.variableData)?.reference?.guid &&
    !changedFields(context.graph, node).has(field);
  return [...new Set([...Object.keys(boundVariables), ...boundBefore])].flatMap((field) => {
    const variableField = variableFieldOf(field);
    if (!variableField) return [];
    const variableId = boundVariables[field];
    const before = kept.get(variableField);
    if (!variableId) return before && isAbsent(field, before) ? [before] : [{ variableField }];
    // Its variable is in a library that the file doesn't hold, or was deleted.
    if (!context.graph.variables.has(variableId)) return before ?? [];
    const multiplier = (variableBindingScales[field] ?? 1) / (field === 'opacity' ? OPACITY_VARIABLE_SCALE : 1);
    const isScaledInstance = type === 'INSTANCE' && componentScale !== 1;
    return [variableBindingRecord(context, variableField, variableId, multiplier, isScaledInstance)];
  });
}

/** The same for a single field of a layer inside an instance. */
export function overrideBindingEntry(
  context: Variables,
  field: string,
  target: DesignNode,
  instance: DesignNode,
): Entry | undefined {
  const variableField = variableFieldOf(field);
  if (!variableField) return undefined;
  const variableId = target.boundVariables[field];
  if (!variableId || !context.graph.variables.has(variableId)) return { variableField };
  const usual = field === 'rotation' ? 1 : instance.componentScale;
  const scale = target.variableBindingScales[field];
  const multiplier = scale === undefined ? 1 : scale / (field === 'opacity' ? OPACITY_VARIABLE_SCALE : usual);
  return variableBindingRecord(context, variableField, variableId, multiplier);
}

export function textRunBindingEntries(
  context: Variables,
  boundVariables: Readonly<Record<string, string>> = {},
): readonly Entry[] {
  const fields: Readonly<Record<string, Fig.VariableField | undefined>> = TEXT_RUN_VARIABLE_FIELDS;
  return Object.entries(boundVariables).flatMap(([field, variableId]) => {
    const variableField = field === 'fontWeight' ? WEIGHT_VARIABLE_FIELD : fields[field];
    return variableField && context.graph.variables.has(variableId)
      ? [variableBindingRecord(context, variableField, variableId)]
      : [];
  });
}
