import type { Layer } from '#animation/document';
import type { Editor } from '../Editor';

/** A pointer over a canvas that shows each pixel of a 512 × 512 composition as one of the screen, for tests without a page. */
export function canvasPointer({ canvas, view }: Editor, fixed: Partial<PointerEvent> = {}) {
  view.placeStage({ left: 0, top: 0, width: 512, height: 512 });
  const eventAt = (type: string, [clientX, clientY]: [x: number, y: number], held: Partial<PointerEvent>) =>
    ({
      pointerId: 1,
      isPrimary: true,
      button: 0,
      preventDefault() {},
      type,
      clientX,
      clientY,
      ...fixed,
      ...held,
    }) as PointerEvent;
  return {
    /** An event to begin with. */
    down: (x: number, y: number, held: Partial<PointerEvent> = {}) => eventAt('pointerdown', [x, y], held),
    /** Presses the canvas with the chosen tool, where a layer may lie. */
    press: (x: number, y: number, layer?: Layer, held: Partial<PointerEvent> = {}) =>
      canvas.press(eventAt('pointerdown', [x, y], held), () => layer),
    move(x: number, y: number, held: Partial<PointerEvent> = {}) {
      const event = eventAt('pointermove', [x, y], held);
      view.moveViewGesture(event);
      canvas.updateCanvasGesture(event);
    },
    /** Lifts the pointer, or loses it. */
    end(x: number, y: number, type = 'pointerup') {
      const event = eventAt(type, [x, y], {});
      view.endViewGesture(event);
      canvas.endCanvasGesture(event);
    },
  };
}
