import { keyName } from '#basics';
import { isTextEntryTarget } from './isTextEntryTarget';
import { hasCommandModifier } from './palette/shortcuts';

/** Whether a key that takes something away is still held since then. Outside of texts it would go on with what nobody has chosen. */
export function isHeldDelete(event: KeyboardEvent): boolean {
  if (!event.repeat || isTextEntryTarget(event.target)) return false;
  const key = keyName(event);
  return key === 'delete' || key === 'backspace' || (key === 'x' && hasCommandModifier(event));
}
