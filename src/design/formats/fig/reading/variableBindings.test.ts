/*
 * Pins down how a record's variable bindings become two tables keyed by scene field: the id of the
 * variable, and the factor by which its number is multiplied. Small builders make the variable
 * data by hand and `bound` wraps it into a record, so the readers run without a file. The cases
 * cover expressions that resolve, ones that throw, bindings remembered from before and the scales
 * of enlarged instances.
 */
import { expect, test } from 'vitest';
import type * as Fig from '../schema/FigRecords';
import { assignmentScalesFor, readBindingScales, readBoundVariables } from './variableBindings';

/**
 * The session is fixed at 5, so `alias(6)` is expected back as '5:6'.
 */
const alias = (localID: number): Fig.VariableData => ({
  dataType: 'ALIAS',
  value: { alias: { guid: { sessionID: 5, localID } } },
});
const number = (floatValue: number): Fig.VariableData => ({ dataType: 'FLOAT', value: { floatValue } });
const calculated = (
  expressionFunction: Fig.ExpressionFunction,
  ...expressionArguments: Fig.VariableData[]
): Fig.VariableData => ({
  dataType: 'EXPRESSION',
  value: { expressionValue: { expressionFunction, expressionArguments } },
});

const bound = (variableField: Fig.VariableField, variableData: Fig.VariableData): Fig.NodeChange => ({
  variableConsumptionMap: { entries: [{ variableField, variableData }] },
});

// Parameter entries are merged after variable entries, so 5:7 replaces 5:6. The unbound field
// carries an ADDITION, which would throw if it were resolved: the field has to be looked up first.
test.each<[string, Fig.NodeChange, object, object]>([
  ['an opacity in percent', bound('OPACITY', alias(6)), { opacity: '5:6' }, { opacity: 0.01 }],
  ['twice a variable', bound('WIDTH', calculated('MULTIPLY', number(2), alias(6))), { width: '5:6' }, { width: 2 }],
  ['what the studio doesn’t bind', bound('FONT_VARIATIONS', calculated('ADDITION')), {}, {}],
  [
    'the later of two',
    {
      ...bound('STACK_SPACING', alias(6)),
      parameterConsumptionMap: bound('STACK_SPACING', alias(7)).variableConsumptionMap as Fig.VariableDataMap,
    },
    { itemSpacing: '5:7' },
    { itemSpacing: 1 },
  ],
  ['the colour of a paint', { fillPaints: [{}, { colorVar: alias(6) }] }, { 'fills/1/color': '5:6' }, {}],
])('a layer follows %s', (_, record, variables, scales) => {
  expect(readBoundVariables(record)).toEqual(variables);
  expect(readBindingScales(record)).toEqual(scales);
});

// The first case resolves to a plain 6 and fails only afterwards, for want of a reference; the
// others fail while the expression is being resolved.
test.each([
  ['no variable', calculated('MULTIPLY', number(2), number(3)), 'must contain one alias'],
  ['two variables', calculated('MULTIPLY', alias(1), alias(2)), 'not a constant multiplied by one alias'],
  ['a sum', calculated('ADDITION', number(1), alias(2)), 'Unsupported variable expression ADDITION'],
  ['two texts', calculated('STRINGIFY', alias(1), alias(2)), 'STRINGIFY must wrap one alias'],
])('a calculation with %s ends the import, or the design would change unnoticed', (_, data, message) => {
  expect(() => readBoundVariables(bound('WIDTH', data))).toThrow(message);
});

test('a fixed value in the file wins over a binding that the studio remembered', () => {
  // A FLOAT entry without an alias deletes the remembered width; height has no entry and stays.
  expect(readBoundVariables(bound('WIDTH', number(120)), { width: '5:6', height: '5:6' })).toEqual({ height: '5:6' });
  const remembered = { 'fills/0/color': '5:6', 'fills/1/color': '5:6' };
  const fillPaints: Fig.Paint[] = [{ type: 'SOLID' }, { type: 'SOLID', colorVar: alias(7) }];
  // Paint 0 is solid without a variable and loses its binding, while paint 1 has its id replaced.
  expect(readBoundVariables({ fillPaints }, remembered)).toEqual({ 'fills/1/color': '5:7' });
  // An instance without paints can take over what its component remembers.
  expect(readBoundVariables({ fillPaints: [] }, remembered)).toEqual({});
});

test('instances that are shown larger follow their variables at that scale', () => {
  expect(assignmentScalesFor(2)).toMatchObject({ opacity: 0.01, width: 2 });
  // Rotation keeps the factor 1 at any scale, and factors of 1 are left out.
  expect(assignmentScalesFor(2)).not.toHaveProperty('rotation');
});
