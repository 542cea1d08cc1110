import type { Point } from '#design/scene';

/** A name or a number that is typed on the canvas, where it shows. */
export interface CanvasField {
  readonly kind: 'name' | 'gap' | 'padding';
  readonly text: string;
  /** Its top left corner in the canvas element, and how wide it is at least, in CSS pixels. Follows the view. */
  place(): Point & { readonly width: number };
  change(text: string): void;
  commit(text: string): void;
  cancel(): void;
}

/** Shows the field, or none. */
export type OpenField = (field: CanvasField) => void;
