import type { BezierContour } from '#basics';

/** An animation as a Lottie file holds it. The fields stand in the order in which they are written. */
export interface LottieDocument {
  v: string;
  fr: number;
  ip: number;
  op: number;
  w: number;
  h: number;
  nm: string;
  ddd: 0;
  assets: LottieAsset[];
  layers: LottieLayer[];
}

/** A composition that layers show by its id. */
export interface LottieAsset {
  id: string;
  w: number;
  h: number;
  /** On which frame it ends. Players don't ask: its layers last a frame longer, for those that show it beyond its end. */
  op: number;
  layers: LottieLayer[];
}

/** Top first. Times are frames of the document. */
export interface LottieLayer {
  ddd: 0;
  ind: number;
  ty: number;
  nm: string;
  parent?: number;
  refId?: string;
  w?: number;
  h?: number;
  sr: 1;
  ks: LayerTransform;
  ao?: 0;
  shapes?: ShapeItem[];
  ip: number;
  op: number;
  st: number;
  bm: 0;
}

export interface LayerTransform {
  /** Opacity in percent. */
  o: NumberProperty;
  r: NumberProperty;
  /** The position, or one for each axis. */
  p: NumberProperty | { s: true; x: NumberProperty; y: NumberProperty };
  a: NumberProperty;
  s: NumberProperty;
}

/** A number or a list of them, still or with keys by frame. */
export type NumberProperty = { a: 0; k: number | number[] } | { a: 1; k: LottieKey<number>[] };

export type PathProperty = { a: 0; k: BezierContour } | { a: 1; k: LottieKey<BezierContour>[] };

export interface LottieKey<Held> {
  t: number;
  /** A single value stands in a list too. */
  s: Held[];
  /** Where the way from this key ends. */
  e?: Held[];
  o?: { x: number[]; y: number[] };
  i?: { x: number[]; y: number[] };
  h?: 1;
}

/** What a group draws, topmost first. */
export type ShapeItem = PathItem | PaintItem | ShapeGroup | GroupTransform;

export interface PathItem {
  ty: 'sh';
  ks: PathProperty;
}

export interface PaintItem {
  ty: 'fl' | 'st' | 'gf' | 'gs';
  [field: string]: unknown;
}

export interface ShapeGroup {
  ty: 'gr';
  it: ShapeItem[];
}

export interface GroupTransform {
  ty: 'tr';
  p: NumberProperty;
  a: NumberProperty;
  s: NumberProperty;
  r: NumberProperty;
  o: NumberProperty;
  sk: NumberProperty;
  sa: NumberProperty;
}
