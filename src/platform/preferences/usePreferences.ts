import { useSyncExternalStore } from 'react';
import type { Preferences } from './Preferences';
import { getPreferences, subscribePreferences } from './preferencesStore';

/** The current preferences; the component is drawn again when they change. */
export function usePreferences(): Preferences {
  return useSyncExternalStore(subscribePreferences, getPreferences);
}
