import { hostPreferences, isNativeShell } from '../host/HostShell';
import { isOnHomeScreen } from '../host/isOnHomeScreen';
import { losesLateRequests } from './losesLateRequests';

/**
 * Has the browser keep what lies on this device also when it runs short of room: what guests make is nowhere else. Some browsers ask people about it, so
 * this waits until there is work that could be lost.
 */
export function keepStorage(): void {
  asking ??= globalThis.navigator?.storage?.persist?.().catch(() => false); // it goes on keeping it as long as there is room
}

let asking: Promise<boolean> | undefined;

/**
 * Whether the browser deletes what lies here once people use it for a week without coming back. Safari does, but not with what it has promised to keep, nor
 * with pages on the home screen or in an app. Where nobody is asked about that promise, it is taken first.
 */
export async function forgetsWorks(): Promise<boolean> {
  // Firefox alone asks, and names no vendor.
  if (globalThis.navigator?.vendor) keepStorage();
  if (!losesLateRequests() || isNativeShell() || hostPreferences() || isOnHomeScreen()) return false;
  return !(await asking);
}
