import { randomBelow } from './randomValues';

// Drawn on the first use: no module asks for random values while it loads.
let instanceNumber: number | undefined;
let count = 0;

/** Identifiers as design files have them: a number of this running studio, a colon and a count, shared by all its documents. */
export function defaultIdGenerator(): string {
  instanceNumber ??= 2 + randomBelow(2147483646);
  count++;
  return `${instanceNumber}:${count}`;
}
