import type { Screen } from './Screen';

/** What the browser's history holds of a screen. */
export interface HistoryEntry {
  position: number;
  /** null for the way out of the studio. */
  screen: Screen | null;
  before?: Screen | null;
}

export function entryIn(state: unknown): HistoryEntry | undefined {
  return typeof state === 'object' && state !== null && 'position' in state && 'screen' in state
    ? (state as HistoryEntry) // the studio alone writes there
    : undefined;
}

export function isOpenWork(screen: Screen | null | undefined): screen is Screen {
  return screen?.projectId !== undefined || screen?.designId !== undefined;
}
