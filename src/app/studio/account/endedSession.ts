import type { Studio } from '../Studio';
import type { StudioServices } from '../StudioServices';

/** Why somebody is no longer signed in who didn't sign out; "" when nobody is missing. */
export function readEndedSession(storage: StudioServices['storage']): string {
  try {
    return storage.getItem(key) ?? '';
  } catch {
    return '';
  }
}

/** Keeps the reason until somebody signs in, also for the next visits. */
export function noteEndedSession({ store, services }: Studio, endedSession: string): void {
  store.setState({ endedSession });
  try {
    if (endedSession) services.storage.setItem(key, endedSession);
    else services.storage.removeItem(key);
  } catch {
    // This page says it.
  }
}

const key = 'vux-ended-session:v1';
