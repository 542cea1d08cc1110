import type { Paint } from './Paint';

/** Whether a paint hides all that lies below it. */
export function isOpaque({ visible, type, opacity, blendMode = 'NORMAL' }: Paint): boolean {
  return visible && type === 'SOLID' && opacity >= 1 && blendMode === 'NORMAL';
}
