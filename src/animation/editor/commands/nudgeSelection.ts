/*
 * Turns an arrow key into one edit of the document, or into a move of the chosen path point when
 * there is one. Layers that can't be dragged at the present time are left out, and playback stops
 * only once something is left to move.
 */
import { layerPoseAt } from '#animation/document';
import { keyName, type Vector } from '#basics';
import type { KeyPress } from '#platform';
import type { Editor } from '../Editor';
import { chosenLayers } from '../layers/chosenLayers';
import { isDraggable } from '../layers/isShown';

/** Moves the chosen layers, or the chosen point of a path, by one unit in the arrow's direction, or by ten with Shift. */
export function nudgeSelection(editor: Editor, press: KeyPress): void {
  const { view, time, selectedPointIndex } = editor.state;
  const moved = new Set(chosenLayers(editor.state).filter((layer) => isDraggable(layer, time)));
  if (!moved.size) return;
  editor.playback.stopPlayback();
  const step = press.shiftKey ? 10 : 1;
  // Only arrow keys may come here: another name finds no entry and the destructuring throws.
  const [right, down] = directions[keyName(press)];
  if (selectedPointIndex !== null) {
    editor.canvas.moveSelectedPoint([right * step, down * step]);
    return;
  }
  const layers = view.layers.map((layer) => {
    if (!moved.has(layer)) return layer;
    const { x, y } = layerPoseAt(layer, time);
    // A zero in right means a vertical arrow: Shift+ArrowUp gives right 0 and down -1, so only y
    // changes, by -10.
    return editor.values.keyLayerValues(layer, right ? { x: x + right * step } : { y: y + down * step });
  });
  editor.document.edit({ label: 'Изменение слоёв', change: (now) => ({ ...now, layers }) });
}

const directions: Record<string, Vector> = {
  arrowleft: [-1, 0],
  arrowright: [1, 0],
  arrowup: [0, -1],
  arrowdown: [0, 1],
};
