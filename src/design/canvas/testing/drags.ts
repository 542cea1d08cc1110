import type { CanvasDrag, CanvasPointer } from '../drags/CanvasDrag';

/** The mouse at a point of a canvas that shows the page's corner in its own. */
export function at(x: number, y: number, held: Partial<CanvasPointer> = {}): CanvasPointer {
  return { x, y, screen: { x, y }, shift: false, alt: false, control: false, meta: false, isFinger: false, ...held };
}

/** Moves what is in the hand from place to place, and lets go of it. */
export function drag(started: CanvasDrag | null, ...moves: CanvasPointer[]): void {
  for (const each of moves) started?.move(each);
  started?.commit();
}
