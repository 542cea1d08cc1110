import { clamp } from '#basics';
import type { VariableValue } from './Variable';

/** How a text shows a variable's value; undefined for what has no text. */
export function variableValueToText(value: VariableValue | undefined): string | undefined {
  if (typeof value === 'string') return value;
  if (typeof value === 'boolean') return String(value);
  return typeof value === 'number' && Number.isFinite(value) ? formatVariableNumber(value) : undefined;
}

/** Whole numbers as they are, within 32 bits; all others with two decimals, ties to the even one. */
function formatVariableNumber(value: number): string {
  const whole = Math.round(value);
  if (Math.abs(value - whole) < 1e-6) return String(clamp(whole, -2147483648, 2147483647) + 0);
  const hundredfold = Math.abs(value) * 100;
  const below = Math.floor(hundredfold);
  const cents = hundredfold - below === 0.5 ? below + (below % 2) : Math.round(hundredfold);
  return `${value < 0 ? '-' : ''}${Math.floor(cents / 100)}.${String(cents % 100).padStart(2, '0')}`;
}
