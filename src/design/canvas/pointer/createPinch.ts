import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';

/** Two fingers move and zoom the view, and the one that is left goes on moving it. Each answer tells whether the finger belongs to that. */
export function createPinch(editor: Editor) {
  const fingers = new Map<number, Point>();
  let isPinching = false;

  /** The middle of all fingers, and how far they are from it. */
  function grip(): Point & { spread: number } {
    const points = [...fingers.values()];
    const x = points.reduce((sum, point) => sum + point.x, 0) / points.length;
    const y = points.reduce((sum, point) => sum + point.y, 0) / points.length;
    return { x, y, spread: Math.hypot(points[0].x - x, points[0].y - y) };
  }

  return {
    press(id: number, place: Point): boolean {
      fingers.set(id, place);
      isPinching ||= fingers.size > 1;
      return isPinching;
    },
    move(id: number, place: Point): boolean {
      if (!fingers.has(id)) return false;
      if (!isPinching) fingers.set(id, place);
      if (!isPinching) return false;
      const before = grip();
      fingers.set(id, place);
      const now = grip();
      if (before.spread && now.spread)
        editor.setZoomAroundPoint((editor.state.zoom * now.spread) / before.spread, before.x, before.y);
      editor.pan(now.x - before.x, now.y - before.y);
      return true;
    },
    release(id: number): boolean {
      const belongs = fingers.delete(id) && isPinching;
      if (!fingers.size) isPinching = false;
      return belongs;
    },
    end(): void {
      fingers.clear();
      isPinching = false;
    },
  };
}
