import type { Paint } from './Paint';

/** Whether some of the fills can be seen. One that is wholly transparent is there as little as one that is switched off. */
export function hasGround(fills: readonly Pick<Paint, 'visible' | 'opacity'>[]): boolean {
  return fills.some(({ visible, opacity }) => visible && opacity > 0);
}
