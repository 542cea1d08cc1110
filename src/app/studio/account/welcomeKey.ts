import type { StudioServices } from '../StudioServices';

export const welcomeKey = 'vux-welcome:v1';

/** Remembers that this device was welcomed, where it stores anything. */
export function rememberWelcome(storage: StudioServices['storage']): void {
  try {
    storage.setItem(welcomeKey, 'done');
  } catch {
    // Being welcomed again does no harm.
  }
}
