import type { StrokeCap, StrokeJoin } from '../paints/Stroke';
import type { Point } from './Point';

/** The editable outline of a vector: points, curves between any two of them, and the areas that they enclose. */
export interface VectorNetwork {
  readonly vertices: readonly VectorVertex[];
  readonly segments: readonly VectorSegment[];
  readonly regions: readonly VectorRegion[];
}

/** What a vertex doesn't say itself follows its node. */
export interface VectorVertex extends Point {
  readonly handleMirroring?: HandleMirroring;
  readonly strokeCap?: StrokeCap;
  readonly strokeJoin?: StrokeJoin;
  readonly cornerRadius?: number;
}

export type HandleMirroring = 'NONE' | 'ANGLE' | 'ANGLE_AND_LENGTH';

/** A curve between two vertices, given by their indices. Tangents are relative to their own vertex. */
export interface VectorSegment {
  readonly start: number;
  readonly end: number;
  readonly tangentStart: Point;
  readonly tangentEnd: Point;
}

export interface VectorRegion {
  readonly windingRule: WindingRule;
  /** Each closed contour as the indices of its segments. */
  readonly loops: readonly (readonly number[])[];
}

export type WindingRule = 'NONZERO' | 'EVENODD';
