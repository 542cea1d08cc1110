import { isDeepEqual } from '#basics';
import { defaultVariableValue, type SceneGraph, type Variable, type VariableValue } from '#design/scene';

export type TokenFields = Partial<
  Pick<Variable, 'unit' | 'expressions' | 'scopes' | 'codeSyntax' | 'description' | 'hiddenFromPublishing'>
>;

/** Whether the value is of the variable's type. That of another one is, unless it comes from this variable or from nowhere. */
export function fitsVariable(graph: SceneGraph, { id, type }: Variable, modeId: string, value: VariableValue): boolean {
  if (typeof value === 'object' && 'aliasId' in value) {
    const isOfType = graph.variables.get(value.aliasId)?.type === type;
    return isOfType && graph.resolveVariable(value.aliasId, modeId, new Set([id])) !== undefined;
  }
  return typeof value === typeof defaultVariableValue(type);
}

/** Gives a variable another value in a mode. What CSS says there stays, with the number that it comes to now. */
export function writeVariableValue(variable: Variable, modeId: string, value: VariableValue): void {
  const { [modeId]: expression, ...expressions } = variable.expressions ?? {};
  const kept = expression && typeof value === 'number' ? { [modeId]: { ...expression, resolved: value } } : {};
  Object.assign(variable, { valuesByMode: { ...variable.valuesByMode, [modeId]: structuredClone(value) } });
  if (expression) writeOptional(variable, { expressions: orNothing({ ...expressions, ...kept }) });
}

/** A field without a value goes. The description is always there. */
export function writeOptional(record: object, fields: Readonly<Record<string, unknown>>): void {
  for (const [field, value] of Object.entries(fields)) {
    if (isDeepEqual(value, Reflect.get(record, field))) continue;
    if (value === undefined && field !== 'description') Reflect.deleteProperty(record, field);
    else Reflect.set(record, field, value ?? '');
  }
}

function orNothing<Table extends object>(table: Table): Table | undefined {
  return Object.keys(table).length ? table : undefined;
}
