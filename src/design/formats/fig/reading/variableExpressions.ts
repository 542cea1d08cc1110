import type * as Fig from '../schema/FigRecords';

/** A variable's value as the studio can follow it: a number times at most one other variable. */
export interface VariableReference {
  readonly multiplier: number;
  readonly reference?: Fig.VariableID;
}

const deepest = 64;

/** Nothing for values that are no numbers and no aliases. Throws for calculations that the studio can't do, or a design would change unnoticed. */
export function resolveVariableExpression(data: Fig.VariableData, depth = 0): VariableReference | undefined {
  if (depth > deepest) throw new Error('Variable expression exceeds maximum depth');
  const { value, dataType } = data;
  if (dataType === 'EXPRESSION' && !value?.expressionValue) throw new Error('Missing variable expression value');
  if (value?.alias) return { multiplier: 1, reference: value.alias };
  if (Number.isFinite(value?.floatValue)) return { multiplier: value?.floatValue as number }; // it is finite
  return value?.expressionValue && resolveFunction(value.expressionValue, depth);
}

function resolveFunction(expression: Fig.Expression, depth: number): VariableReference {
  const { expressionFunction, expressionArguments = [] } = expression;
  if (expressionFunction === 'STRINGIFY') {
    const [only, ...others] = expressionArguments;
    if (!only?.value?.alias || others.length) throw new Error('Variable expression STRINGIFY must wrap one alias');
    return { multiplier: 1, reference: only.value.alias };
  }
  if (expressionFunction !== 'MULTIPLY' || !expressionArguments.length)
    throw new Error(`Unsupported variable expression ${expressionFunction}`);
  const product = expressionArguments.reduce<VariableReference>(
    (result, argument) => {
      const factor = resolveVariableExpression(argument, depth + 1);
      if (!factor || (result.reference && factor.reference))
        throw new Error('Variable expression is not a constant multiplied by one alias');
      const reference = factor.reference ?? result.reference;
      return { multiplier: result.multiplier * factor.multiplier, ...(reference && { reference }) };
    },
    { multiplier: 1 },
  );
  if (!Number.isFinite(product.multiplier)) throw new Error('Variable expression has a non-finite multiplier');
  return product;
}

/** Shows every alias in the data to `visit`, those within expressions included. */
export function visitVariableAliases(data: Fig.VariableData, visit: (alias: Fig.VariableID) => void, depth = 0): void {
  if (depth > deepest) throw new Error('Variable expression exceeds maximum depth');
  const { alias, expressionValue } = data.value ?? {};
  if (alias) visit(alias);
  for (const argument of expressionValue?.expressionArguments ?? []) visitVariableAliases(argument, visit, depth + 1);
}
