import type { EditorState } from '#design/editor';
import type { Bounds, CanvasView } from '#design/scene';

/** Where a user is in a design. */
export interface DesignPlace {
  pageIndex: number;
  view: CanvasView & ViewSettings;
  /** The part of this page that the design's picture shows, if it shows it. */
  pictured: Bounds | null;
  /** What the design lacks of its file. Once it is saved, nothing else tells that. */
  warnings?: readonly string[];
}

/** What shows around the design, and what layers snap to. */
type ViewSettings = Partial<Pick<EditorState, 'showRulers' | 'showPixelGrid' | 'snappingPreferences'>>;

const storageKey = 'frestovane-design-places';

/**
 * Where designs were left by whoever comes back there, by their ids: for the animation that was made of them, or because the page was
 * loaded anew.
 */
export const placesLeft = new Map<string, DesignPlace>(readStored());

/** For a page that ends with the design open, which it may do at any moment. */
export function storePlaceLeft(id: string, place: DesignPlace): void {
  try {
    sessionStorage.setItem(storageKey, JSON.stringify([[id, place]]));
  } catch {
    // The design then opens as a whole.
  }
}

/** For a design that was closed: it opens as a whole. */
export function forgetPlaceLeft(): void {
  try {
    sessionStorage.removeItem(storageKey);
  } catch {
    // Nothing was stored, either.
  }
}

function readStored(): [string, DesignPlace][] {
  try {
    const stored = sessionStorage.getItem(storageKey);
    forgetPlaceLeft();
    return stored ? JSON.parse(stored) : []; // the studio alone writes there
  } catch {
    return [];
  }
}
