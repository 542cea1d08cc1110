import type { Editor } from '#design/editor';
import { picturedBounds } from '../files/designFile';
import type { DesignPlace } from './placesLeft';

/** Where the user is in the open design. */
export function placeIn(editor: Editor): DesignPlace {
  const { currentPageId, panX, panY, zoom } = editor.state;
  const pageIndex = editor.graph.getPages().findIndex(({ id }) => id === currentPageId);
  return { pageIndex, view: { panX, panY, zoom }, pictured: picturedBounds(editor) };
}
