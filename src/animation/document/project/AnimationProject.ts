import type { Track } from '../keyframes/Keyframe';

/** The document of the animation studio and its root composition. Plain data that maps one to one onto JSON and never changes in place. */
export interface AnimationProject extends CompositionFrame {
  schemaVersion: 1;
  id: string;
  title: string;
  /** The library of nested compositions, shown by layers with a `compositionId`. */
  compositions?: Composition[];
  /** ISO 8601 in UTC with milliseconds, like `updatedAt`. */
  createdAt: string;
  updatedAt: string;
}

/** A nested composition. */
export interface Composition extends CompositionFrame {
  id: string;
  name: string;
}

/** What a root and a nested composition have in common. */
export interface CompositionFrame {
  /** Whole pixels, like `height`. */
  width: number;
  height: number;
  fps: number;
  /** Seconds. */
  duration: number;
  background: string;
  /** Bottom first: the last layer is drawn last, on top. */
  layers: Layer[];
}

export const layerKinds = ['rectangle', 'ellipse', 'triangle', 'star', 'polygon', 'path'] as const;

export type LayerKind = (typeof layerKinds)[number];

/** The numeric layer fields that can carry keys, in the order that every loop over properties follows. */
export const animatableProperties = [
  'x',
  'y',
  'width',
  'height',
  'rotation',
  'scaleX',
  'scaleY',
  'opacity',
  'strokeWidth',
  'cornerRadius',
  'anchorX',
  'anchorY',
] as const;

export type AnimatableProperty = (typeof animatableProperties)[number];

/**
 * One layer. Its outline is built around the centre of its own box; the anchor point lands on (`x`, `y`), and rotation and scale turn about it.
 * Times are seconds of the composition that holds the layer, sizes and positions its pixels.
 */
export interface Layer extends Record<AnimatableProperty, number> {
  id: string;
  name: string;
  kind: LayerKind;
  visible: boolean;
  locked: boolean;
  /** "#" with 3, 4, 6 or 8 hexadecimal digits, "none" or "transparent"; so is `stroke`. */
  fill: string;
  stroke: string;
  /** The first contour of a path; a polygon may have points too. */
  points: PathPoint[];
  closed: boolean;
  /** Further contours of a path. */
  subpaths?: Subpath[];
  /** "nonzero" when absent. */
  fillRule?: FillRule;
  /** Each cuts everything that the layer draws. */
  clips?: LayerClip[];
  /** Corners of a polygon, points of a star. */
  sides: number;
  inPoint: number;
  outPoint: number;
  /** The layer is no longer shown at exactly `outPoint`. */
  exclusiveEnd?: boolean;
  sourceTime?: SourceTime;
  /** A property has an entry only while it has keys; then its static value takes no part in the picture. */
  tracks: Partial<Record<AnimatableProperty, Track>>;
  /** Applied in order. */
  effects?: LayerEffect[];
  svg?: PreservedSvg;
  fillGradient?: LayerGradient;
  strokeGradient?: LayerGradient;
  /** "round" when absent. */
  strokeLinecap?: 'butt' | 'round' | 'square';
  /** "round" when absent. */
  strokeLinejoin?: 'miter' | 'round' | 'bevel';
  /** 4 when absent. */
  strokeMiterlimit?: number;
  image?: EmbeddedImage;
  /** Cuts an instance, a picture or artwork to its box with the corners of `cornerRadius`. */
  clipToRoundedBounds?: boolean;
  /** Makes the layer an instance that shows this composition of the library. */
  compositionId?: string;
}

/** A vertex around the layer's centre. Tangents are relative to the vertex and 0 when absent. */
export interface PathPoint {
  x: number;
  y: number;
  inX?: number;
  inY?: number;
  outX?: number;
  outY?: number;
}

export interface Subpath {
  points: PathPoint[];
  closed: boolean;
}

export type FillRule = 'nonzero' | 'evenodd';

/** A clip made for a layer box of `width` × `height`; it is scaled with the box. */
export interface LayerClip {
  width: number;
  height: number;
  shapes: ClipShape[];
}

/** Clip contours always count as closed. */
export interface ClipShape {
  contours: Subpath[];
  fillRule: FillRule;
}

/** A gradient made for a layer box of `width` × `height`; it is scaled with the box. */
export interface LayerGradient {
  type: 'linear' | 'radial';
  /** x1, y1, x2, y2 of a linear gradient; cx, cy, r, fx, fy, fr of a radial one. */
  coordinates: number[];
  /** An affine transform: a, b, c, d, e, f. */
  matrix: number[];
  width: number;
  height: number;
  spread: 'pad' | 'reflect' | 'repeat';
  /** By offset. */
  stops: GradientStop[];
}

export interface GradientStop {
  /** 0 to 1, like `opacity`. */
  offset: number;
  /** "#" with 6 or 8 hexadecimal digits; the last two of 8 multiply the opacity. */
  color: string;
  opacity: number;
}

/** A PNG, JPEG or WebP picture as a Base64 data URL with its own pixel size. */
export interface EmbeddedImage {
  source: string;
  width: number;
  height: number;
}

/** How the time of an instance runs inside its composition. */
export interface SourceTime {
  /** Seconds of the composition at the instance's in point. */
  offset: number;
  rate: number;
  repeat: 'once' | 'loop' | 'ping-pong';
}

/** Artwork kept as an element tree, never as markup text. */
export interface PreservedSvg {
  root: PreservedSvgElement;
  width: number;
  height: number;
}

export interface PreservedSvgElement {
  tag: string;
  attrs: Record<string, string>;
  children: (PreservedSvgElement | string)[];
}

/** One effect of a layer's stack. */
export interface LayerEffect {
  id: string;
  type: string;
  /** A disabled effect stays in the stack and is not drawn. */
  enabled: boolean;
  /** Exactly the parameters of the effect's type: numbers and colours. */
  params: Record<string, number | string>;
  /** Keys of number parameters; a parameter without keys has no entry. */
  tracks: Record<string, Track>;
}
