import { localeTags } from '../preferences/Preferences';
import { getPreferences } from '../preferences/preferencesStore';

/** A short date with the time, in the interface language; "" for what is no date. */
export function shortDate(isoDate: string): string {
  const date = new Date(isoDate);
  if (Number.isNaN(date.getTime())) return '';
  return date.toLocaleString(localeTags[getPreferences().language], {
    month: 'short',
    day: 'numeric',
    hour: '2-digit',
    minute: '2-digit',
  });
}
