import { type KeyPress, keyName } from '#platform';

/** The step of the canvas's zoom that is asked for, in place of the browser's own, with Shift held or not. */
export function zoomKeyStep(press: KeyPress): 'in' | 'out' | 'reset' | undefined {
  if (press.altKey || !(press.metaKey || press.ctrlKey)) return undefined;
  return steps[keyName(press)] ?? steps[press.key];
}

const steps: Record<string, 'in' | 'out' | 'reset'> = { '=': 'in', '+': 'in', '-': 'out', '0': 'reset' };
