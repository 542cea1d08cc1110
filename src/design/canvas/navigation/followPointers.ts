import type { Editor } from '#design/editor';
import type { Point } from '#design/scene';

/** Moves the view with the mouse and with fingers, two of which also zoom. A tap chooses what lies there. The result ends that. */
export function followPointers(canvas: HTMLElement, editor: Editor, isEnabled: () => boolean): () => void {
  const pointers = new Map<number, Point>();
  /** Where a press that may still be a tap began. */
  let tap: Point | undefined;

  const placeOf = ({ clientX, clientY }: PointerEvent): Point => {
    const { left, top } = canvas.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };
  /** The middle of all fingers, and how far they are from it. */
  function grip(): Point & { spread: number } {
    const points = [...pointers.values()];
    const x = points.reduce((sum, point) => sum + point.x, 0) / points.length;
    const y = points.reduce((sum, point) => sum + point.y, 0) / points.length;
    return { x, y, spread: Math.hypot(points[0].x - x, points[0].y - y) };
  }

  function press(event: PointerEvent): void {
    if (!isEnabled() || event.button > 1) return;
    canvas.setPointerCapture(event.pointerId);
    pointers.set(event.pointerId, placeOf(event));
    tap = pointers.size === 1 && event.button === 0 ? placeOf(event) : undefined;
  }

  function move(event: PointerEvent): void {
    if (!pointers.has(event.pointerId)) return;
    const place = placeOf(event);
    if (tap && Math.hypot(place.x - tap.x, place.y - tap.y) < slack) return;
    tap = undefined;
    const before = grip();
    pointers.set(event.pointerId, place);
    const now = grip();
    editor.setNavigationPhase(pointers.size > 1 ? 'zoom' : 'pan', event.timeStamp);
    if (before.spread && now.spread)
      editor.setZoomAroundPoint((editor.state.zoom * now.spread) / before.spread, before.x, before.y);
    editor.pan(now.x - before.x, now.y - before.y);
  }

  function release(event: PointerEvent): void {
    if (!pointers.delete(event.pointerId)) return;
    if (tap && event.type === 'pointerup') {
      const { x, y } = editor.screenToCanvas(tap.x, tap.y);
      editor.selectAtPoint(x, y);
    }
    tap = undefined;
    if (!pointers.size) editor.setNavigationPhase('idle');
  }

  const reactions = { pointerdown: press, pointermove: move, pointerup: release, pointercancel: release } as const;
  const names = Object.keys(reactions) as (keyof typeof reactions)[]; // these and no others
  for (const name of names) canvas.addEventListener(name, reactions[name]);
  return () => {
    for (const name of names) canvas.removeEventListener(name, reactions[name]);
  };
}

/** Pixels that a finger may move in a tap. */
const slack = 6;
