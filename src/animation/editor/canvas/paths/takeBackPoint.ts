import type { Editor } from '../../Editor';

/** Takes back the last point of the path that is being drawn, or the stroke that is still in the hand. Tells whether there was one. */
export function takeBackPoint({ state: { penPoints }, store, document }: Editor): boolean {
  if (!penPoints.length) return false;
  document.endEditorGestures();
  // What was in the hand has gone with it.
  store.setState((now) => (now.penPoints === penPoints ? { penPoints: penPoints.slice(0, -1) } : now));
  return true;
}
