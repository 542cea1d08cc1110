import type { Bounds, CanvasView } from '#design/scene';

/** Where a user is in a design. */
export interface DesignPlace {
  pageIndex: number;
  view: CanvasView;
  /** The part of this page that the design's picture shows, if it shows it. */
  pictured: Bounds | null;
}

/** Where designs were left for the animation that was made of them, by their ids. */
export const placesLeft = new Map<string, DesignPlace>();
