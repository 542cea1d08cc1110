import { isScaledBindingField, paintOfBinding } from '#design/scene';
import { figFieldRows } from '../fields/figFields';
import { guidToString } from '../identifiers/figGuid';
import type * as Fig from '../schema/FigRecords';
import { resolveVariableExpression } from './variableExpressions';

/** What design files call the node fields that can follow a variable. */
export const VARIABLE_FIELD_OF_SCENE_FIELD: Readonly<Record<string, Fig.VariableField>> = Object.fromEntries(
  figFieldRows.flatMap(([field, { variable }]) => (variable ? [[field, variable]] : [])),
);

export const SCENE_FIELD_OF_VARIABLE_FIELD: ReadonlyMap<string, string> = new Map(
  Object.entries(VARIABLE_FIELD_OF_SCENE_FIELD).map(([field, variableField]) => [variableField, field]),
);

/** The same for what a part of a text can follow. */
export const TEXT_RUN_VARIABLE_FIELDS = {
  fontFamily: 'FONT_FAMILY',
  fontStyle: 'FONT_STYLE',
  fontSize: 'FONT_SIZE',
  letterSpacing: 'LETTER_SPACING',
  lineHeight: 'LINE_HEIGHT',
  paragraphSpacing: 'PARAGRAPH_SPACING',
  paragraphIndent: 'PARAGRAPH_INDENT',
} as const satisfies Record<string, Fig.VariableField>;

/** A number there is the weight of the letters, a text the name of their style. */
export const WEIGHT_VARIABLE_FIELD = 'FONT_STYLE';

/** Variables say opacity in percent. */
export const OPACITY_VARIABLE_SCALE = 0.01;

type Entry = Fig.VariableDataMapEntry;

/** A record's bindings, of which the last for each field counts. */
export function mergedConsumptionEntries(record: Fig.NodeChange): readonly Entry[] {
  const { variableConsumptionMap, parameterConsumptionMap } = record;
  if (!variableConsumptionMap && !parameterConsumptionMap) return [];
  const entries = [...(variableConsumptionMap?.entries ?? []), ...(parameterConsumptionMap?.entries ?? [])];
  const byField = new Map(entries.flatMap((entry) => (entry.variableField ? [[entry.variableField, entry]] : [])));
  return [...entries.filter(({ variableField }) => !variableField), ...byField.values()];
}

/** The bindings of a node and of what overrides it, together; nothing when it overrides none. */
export function mergeConsumptionMaps(
  base: Fig.NodeChange,
  override: Fig.NodeChange,
): Pick<Fig.NodeChange, 'parameterConsumptionMap'> | undefined {
  const added = mergedConsumptionEntries(override);
  if (!added.length) return undefined;
  const entries = mergedConsumptionEntries({
    variableConsumptionMap: { entries: [...mergedConsumptionEntries(base)] },
    parameterConsumptionMap: { entries: [...added] },
  });
  return { parameterConsumptionMap: { entries: entries.map((entry) => structuredClone(entry)) } };
}

export interface FieldBinding {
  readonly field: string;
  readonly variableId: string;
  readonly multiplier: number;
}

/** Which node field follows which variable; nothing for what the studio doesn't bind. */
function readFieldBinding({
  variableField = '' as Fig.VariableField,
  variableData = {},
}: Entry): FieldBinding | undefined {
  const field = SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField);
  if (!field) return undefined;
  const resolved = resolveVariableExpression(variableData);
  if (variableData.value?.expressionValue && !resolved?.reference)
    throw new Error('Variable expression must contain one alias');
  const guid = resolved?.reference?.guid;
  return guid && resolved && { field, variableId: guidToString(guid), multiplier: resolved.multiplier };
}

/** Variable ids by node field. `remembered` are the bindings that the studio itself left in the file. */
export function readBoundVariables(
  record: Fig.NodeChange,
  remembered: Readonly<Record<string, string>> = {},
): Readonly<Record<string, string>> {
  const bound: Record<string, string> = { ...remembered };
  for (const entry of mergedConsumptionEntries(record)) {
    const binding = readFieldBinding(entry);
    const { dataType } = entry.variableData ?? {};
    if (binding) bound[binding.field] = binding.variableId;
    else if (entry.variableField && dataType !== 'ALIAS' && dataType !== 'EXPRESSION')
      // The file has a fixed value there by now.
      delete bound[SCENE_FIELD_OF_VARIABLE_FIELD.get(entry.variableField) ?? ''];
  }
  bindColors(bound, 'fills', record.fillPaints);
  bindColors(bound, 'strokes', record.strokePaints);
  return bound;
}

function bindColors(bound: Record<string, string>, field: 'fills' | 'strokes', paints?: readonly Fig.Paint[]): void {
  if (!paints) return;
  for (const path of Object.keys(bound)) {
    const paint = paintOfBinding(path);
    if (paint?.list === field && !paints[paint.index]) delete bound[path];
  }
  for (let k = 0; k < paints.length; k++) {
    const { type, colorVar } = paints[k];
    const guid = colorVar?.value?.alias?.guid;
    if (guid) bound[`${field}/${k}/color`] = guidToString(guid);
    // An instance or another program has chosen a colour of its own there.
    else if (type === 'SOLID' && !colorVar) delete bound[`${field}/${k}/color`];
  }
}

export function readBindingScales(record: Fig.NodeChange): Readonly<Record<string, number>> {
  return Object.fromEntries(
    mergedConsumptionEntries(record).flatMap((entry) => {
      const binding = readFieldBinding(entry);
      if (!binding || !isScaledBindingField(binding.field)) return [];
      const { field, multiplier } = binding;
      return [[field, field === 'opacity' ? multiplier * OPACITY_VARIABLE_SCALE : multiplier]];
    }),
  );
}

/**
 * The scales of the bindings that a record or an override brings. The file has calculated ones for the size at which an instance is shown, so
 * they are divided by that before everything in the instance is scaled.
 */
export function readOverrideBindingScales(record: Fig.NodeChange, uniformScale = 1): Readonly<Record<string, number>> {
  const entries = mergedConsumptionEntries(record);
  if (!entries.length) return noScales;
  return Object.fromEntries(
    entries.flatMap(({ variableField = '', variableData = {} }) => {
      const field = SCENE_FIELD_OF_VARIABLE_FIELD.get(variableField);
      if (!field) return [];
      const resolved = resolveVariableExpression(variableData);
      const multiplier = resolved?.reference ? resolved.multiplier : 1;
      if (field === 'opacity') return [[field, multiplier * OPACITY_VARIABLE_SCALE]];
      const isCalculated = Boolean(variableData.value?.expressionValue) && field !== 'rotation';
      return [[field, isCalculated ? multiplier / uniformScale : multiplier]];
    }),
  );
}

const noScales: Readonly<Record<string, number>> = {};

/** Variable ids by what a part of a text takes from them. */
export function readRunBindings(style: Fig.NodeChange): Readonly<Record<string, string>> {
  const fields = Object.entries(TEXT_RUN_VARIABLE_FIELDS);
  return Object.fromEntries(
    mergedConsumptionEntries(style).flatMap(({ variableField, variableData = {} }) => {
      const [field] = fields.find(([, name]) => name === variableField) ?? [];
      const guid = field && resolveVariableExpression(variableData)?.reference?.guid;
      const isWeight = variableField === WEIGHT_VARIABLE_FIELD && variableData.resolvedDataType === 'FLOAT';
      return guid ? [[isWeight ? 'fontWeight' : field, guidToString(guid)]] : [];
    }),
  );
}

/** Mode ids by collection. */
export function readVariableModes({ variableModeBySetMap }: Fig.NodeChange): Readonly<Record<string, string>> {
  return Object.fromEntries(
    (variableModeBySetMap?.entries ?? []).flatMap(({ variableSetID, variableModeID }) =>
      variableSetID?.guid && variableModeID ? [[guidToString(variableSetID.guid), guidToString(variableModeID)]] : [],
    ),
  );
}

/** By how much a variable's number is multiplied in a field of something that is shown `scale` times as large. */
function defaultBindingScale(field: string, scale: number): number {
  if (field === 'opacity') return OPACITY_VARIABLE_SCALE;
  return field === 'rotation' ? 1 : scale;
}

export function bindingScalesFor(
  boundVariables: Readonly<Record<string, string>>,
  scale: number,
  existing: Readonly<Record<string, number>> = {},
): Readonly<Record<string, number>> {
  const fields = Object.keys(boundVariables).filter(isScaledBindingField);
  return Object.fromEntries(fields.map((field) => [field, existing[field] ?? defaultBindingScale(field, scale)]));
}

/** The scales of all fields that could be bound later. */
export function assignmentScalesFor(scale = 1): Readonly<Record<string, number>> {
  if (scale === 1) return {};
  const fields = Object.keys(VARIABLE_FIELD_OF_SCENE_FIELD).filter(isScaledBindingField);
  const scales = fields.map((field) => [field, defaultBindingScale(field, scale)] as const);
  return Object.fromEntries(scales.filter(([, each]) => each !== 1));
}
