import type { Vector } from '#basics';
import type { Editor } from '../../Editor';
import type { CanvasView, ScreenPoint } from './CanvasView';
import { zoomTo } from './zoomTo';

/** Two fingers on the canvas, which move and zoom it at once. */
export function createPinch(editor: Editor, offsetOf: (pointer: ScreenPoint) => Vector) {
  const fingers = new Map<number, Vector>();
  let start: { view: CanvasView; middle: Vector; spread: number } | null = null;

  /** Where the fingers are together, and how far apart. */
  function grip(): { middle: Vector; spread: number } {
    const [a, b] = fingers.values();
    return {
      middle: [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2],
      spread: Math.max(1, Math.hypot(a[0] - b[0], a[1] - b[1])),
    };
  }

  return {
    isOpen: () => start !== null,
    /** Whether a touch is one finger too many for anything but a pinch. */
    press(event: PointerEvent): boolean {
      if (event.pointerType !== 'touch') return false;
      // A first finger forgets those whose lifting was lost.
      if (event.isPrimary) fingers.clear();
      fingers.set(event.pointerId, offsetOf(event));
      if (fingers.size !== 2) return fingers.size > 2;
      const { zoom, pan } = editor.state;
      start = { view: { zoom, pan }, ...grip() };
      return true;
    },
    move(event: PointerEvent): void {
      if (!fingers.has(event.pointerId)) return;
      fingers.set(event.pointerId, offsetOf(event));
      if (!start) return;
      const { middle, spread } = grip();
      const { view } = start;
      const moved: Vector = [view.pan[0] + middle[0] - start.middle[0], view.pan[1] + middle[1] - start.middle[1]];
      editor.store.setState(zoomTo({ zoom: view.zoom, pan: moved }, (view.zoom * spread) / start.spread, middle));
    },
    release(pointerId?: number): void {
      if (pointerId === undefined) fingers.clear();
      else fingers.delete(pointerId);
      if (fingers.size < 2) start = null;
    },
  };
}
