import type { LayerEffect } from '#animation/document';
import { type Matrix, Matrix2D } from '#basics';
import type { Size } from '#design/scene';

/** A part of a design's drawing that becomes one layer, or a group of them. */
export interface DrawnPart {
  readonly name: string;
  readonly isText?: boolean;
  /** A frame's own box, the first of its parts. */
  readonly isBox?: boolean;
  /** The canvas's own ground, of which nobody means to take hold. */
  readonly isGround?: boolean;
  /** Draws all of it where it lies in the group around it. */
  readonly source: Element;
  /** Draws it in its own coordinates, without what stands below. */
  readonly element: Element;
  /** From its own coordinates to those of the group around it. */
  readonly place: Matrix;
  /** The size of the layer's box, which begins at its own origin; absent where there is none. */
  readonly size?: Size;
  readonly opacity: number;
  readonly effects: readonly LayerEffect[];
  /** What a group holds, the first at the bottom. */
  readonly parts?: readonly DrawnPart[];
  /** The shapes that cut a group, in its own coordinates. */
  readonly clip?: Element;
  /** Its frame shows its edge and cuts there what it holds, also while nothing sticks out. */
  readonly cutsContent?: boolean;
  /** The canvas cuts it, and neither its own frame nor a mask, with which it would move. */
  readonly isCutByCanvas?: boolean;
  /** It mixes its colours with what lies below it. */
  readonly isBlended: boolean;
}

/** A part that is drawn where it lies. */
export function plainPart(name: string, source: Element): DrawnPart {
  return { name, source, element: source, place: Matrix2D.identity(), opacity: 1, effects: [], isBlended: false };
}

/** Whether a part is all that a frame holds, cut by its box. Other cuts are those of masks. */
export function isCutContent({ source, clip }: DrawnPart): boolean {
  return clip !== undefined && source.getAttribute('clip-path')?.startsWith('url(#clip') === true;
}

export function makeGroup(elements: readonly Element[]): Element {
  const group = document.createElementNS('http://www.w3.org/2000/svg', 'g');
  group.append(...elements.map((element) => element.cloneNode(true)));
  return group;
}

/** Neighbours as one part, which can only be a picture. */
export function joinParts(parts: readonly DrawnPart[]): DrawnPart {
  return parts.length > 1 ? plainPart(parts[0].name, makeGroup(parts.map(({ source }) => source))) : parts[0];
}
