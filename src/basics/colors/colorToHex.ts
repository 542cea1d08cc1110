import { clamp } from '../values/clamp';

/** "#" and two lowercase hexadecimal digits for each component from 0 to 1. */
export function colorToHex(components: readonly number[]): string {
  return `#${components.map((share) => hexByte(share * 255)).join('')}`;
}

/** Two hexadecimal digits for a number from 0 to 255. */
export function hexByte(value: number): string {
  return clamp(Math.round(value), 0, 255).toString(16).padStart(2, '0');
}
