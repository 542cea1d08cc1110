/*
 * Closes the drag held in `openEdits.canvas`, either keeping what it did or undoing it. Undoing
 * puts back pen points from the gesture's own record, and layers from there or from the session.
 */
import { isSessionClosed, takeSessionProject } from '../collaboration/sessionState';
import type { Editor } from '../Editor';
import type { CanvasGesture } from './CanvasGesture';

/** Ends the open drag and puts back what it changed. */
export function cancelCanvasGesture(editor: Editor): void {
  const { store, openEdits } = editor;
  const gesture = openEdits.canvas;
  if (!gesture) return;
  // Comes first, so that store listeners called by the writes below find no open drag.
  forgetCanvasGesture(editor);
  if (gesture.mode === 'draw') store.setState({ penPoints: gesture.penPoints });
  if (!gesture.layer) return;
  if (isSessionClosed(editor)) takeSessionProject(editor);
  else restoreLayers(editor, gesture);
}

/** Ends the open drag and leaves everything as it is now. */
export function forgetCanvasGesture({ store, openEdits }: Editor): void {
  openEdits.canvas = null;
  if (store.getState().snapGuides) store.setState({ snapGuides: null });
}

function restoreLayers({ state: { view }, document }: Editor, { movingLayers }: CanvasGesture): void {
  // Goes through the current layers, so one removed during the drag stays removed.
  const layers = view.layers.map((layer) => {
    const before = movingLayers.find(({ id }) => id === layer.id) ?? layer;
    // A lock changed during the drag is kept.
    return before.locked === layer.locked ? before : { ...before, locked: layer.locked };
  });
  if (layers.some((layer, k) => layer !== view.layers[k])) document.showView({ ...view, layers });
}
