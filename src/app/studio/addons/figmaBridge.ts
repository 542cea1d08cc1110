import type { StudioServices } from '../StudioServices';

const savedKey = 'frestovane-figma-bridge:saved:v1';

/** Whether the user keeps the card of the Figma bridge among the saved add-ons. */
export function isFigmaBridgeSaved(storage: StudioServices['storage']): boolean {
  try {
    return storage.getItem(savedKey) === 'true';
  } catch {
    return false;
  }
}

export function storeFigmaBridgeSaved(storage: StudioServices['storage'], isSaved: boolean): void {
  storage.setItem(savedKey, String(isSaved));
}
