import type { Point } from '#design/scene';

/** Where the pointer is on the canvas, and what is held with it. */
export interface CanvasPointer extends Point {
  /** In the canvas element, in CSS pixels. */
  readonly screen: Point;
  readonly shift: boolean;
  readonly alt: boolean;
  readonly control: boolean;
  readonly meta: boolean;
  /** A finger, which covers what it is on. */
  readonly isFinger: boolean;
}

/** Something that is in the hand, from the press to the release. */
export interface CanvasDrag {
  /** Moves, resizes or turns layers. */
  readonly transforms?: boolean;
  /** At the edge of the canvas the view moves on. */
  readonly scrolls?: boolean;
  readonly cursor?: string;
  /** Makes something new: once it is under way, other fingers aren't heard. */
  readonly draws?: boolean;
  /** Wants every place where the hand was, and not only where it is in each frame. */
  readonly isLine?: boolean;
  /** Follows the pointer from the press on. Others wait until that is clearly no click. */
  readonly movesAtOnce?: boolean;
  move(pointer: CanvasPointer): void;
  commit(): void;
  /** Everything is as it was before the press. */
  cancel(): void;
  /** Space is held or let go of. Answers whether the drag has a use for it. */
  holdSpace?(isHeld: boolean): boolean;
}
