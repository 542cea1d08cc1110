/** A contour as the drawing, the measuring and the writers of files use it. */
export interface BezierContour {
  /** Vertices, around the centre of the layer's box. */
  v: Vector[];
  /** In tangents, each relative to its vertex. */
  i: Vector[];
  /** Out tangents, each relative to its vertex. */
  o: Vector[];
  /** Closed. */
  c: boolean;
}

export type Vector = [x: number, y: number];
