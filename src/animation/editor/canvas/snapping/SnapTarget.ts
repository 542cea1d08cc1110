/** A coordinate on one axis, in composition units, that a drag is pulled to. */
export interface SnapTarget {
  value: number;
  /** The composition's middle or edge, another layer's box, or a vertex. */
  kind: 'center' | 'edge' | 'layer' | 'point';
}

/** The target that a drag has snapped to. */
export interface SnapGuide extends SnapTarget {
  /** Which of the dragged thing's own coordinates landed on it. */
  anchor: number;
}

/** One of something for each axis. */
export type PerAxis<Value> = readonly [x: Value, y: Value];

export type SnapGuides = PerAxis<SnapGuide | null>;

export const noGuides: SnapGuides = [null, null];
