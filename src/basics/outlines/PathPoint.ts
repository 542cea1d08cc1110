/** A vertex around the layer's centre. Tangents are relative to the vertex and 0 when absent. */
export interface PathPoint {
  readonly x: number;
  readonly y: number;
  readonly inX?: number;
  readonly inY?: number;
  readonly outX?: number;
  readonly outY?: number;
}

export interface Subpath {
  readonly points: readonly PathPoint[];
  readonly closed: boolean;
}
