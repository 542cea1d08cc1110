/** The JSON value with every number in it rounded to so many decimals. */
export function roundLottieNumbers<Value>(value: Value, digits: number): Value {
  return roundNumbers(value, digits) as Value; // the same form, with other numbers
}

function roundNumbers(value: unknown, digits: number): unknown {
  if (typeof value === 'number') {
    if (!Number.isFinite(value)) throw new Error('Animation contains non-finite numbers.');
    const rounded = Number.isInteger(value) ? value : Number(value.toFixed(digits));
    return rounded === 0 ? 0 : rounded; // never −0
  }
  if (Array.isArray(value)) return value.map((each) => roundNumbers(each, digits));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([name, each]) => [name, roundNumbers(each, digits)]));
}
