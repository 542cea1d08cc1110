/*
 * Takes a snapshot of the page, the view and the part that the picture shows, picking from the
 * editor's state just the fields that a DesignPlace holds.
 */
import type { Editor } from '#design/editor';
import { picturedBounds } from '../files/designFile';
import type { DesignPlace } from './placesLeft';

/** Where the user is in the open design, above which `warnings` stand. */
export function placeIn(editor: Editor, warnings: readonly string[]): DesignPlace {
  const { currentPageId, panX, panY, zoom, showRulers, showPixelGrid, snappingPreferences } = editor.state;
  const pageIndex = editor.graph.getPages().findIndex(({ id }) => id === currentPageId);
  const view = { panX, panY, zoom, showRulers, showPixelGrid, snappingPreferences };
  return { pageIndex, view, pictured: picturedBounds(editor), warnings };
}
