import type { PathPoint, Subpath } from '#basics';
import type { PreservedSvgElement } from '#svg';
import type { Track } from '../keyframes/Keyframe';

/** The document of the animation studio and its root composition. Plain data that maps one to one onto JSON and never changes in place. */
export interface AnimationProject extends CompositionFrame {
  readonly schemaVersion: 1;
  readonly id: string;
  readonly title: string;
  /** The library of nested compositions, shown by layers with a `compositionId`. */
  readonly compositions?: readonly Composition[];
  /** ISO 8601 in UTC with milliseconds, like `updatedAt`. */
  readonly createdAt: string;
  readonly updatedAt: string;
}

/** A nested composition. */
export interface Composition extends CompositionFrame {
  readonly id: string;
  readonly name: string;
}

/** What a root and a nested composition have in common. */
export interface CompositionFrame {
  /** Whole pixels, like `height`. */
  readonly width: number;
  readonly height: number;
  readonly fps: number;
  /** Seconds. */
  readonly duration: number;
  readonly background: string;
  /** Bottom first: the last layer is drawn last, on top. */
  readonly layers: readonly Layer[];
}

export const layerKinds = ['rectangle', 'ellipse', 'triangle', 'star', 'polygon', 'path'] as const;

export type LayerKind = (typeof layerKinds)[number];

/** The properties that every layer says, since there never were layers without them. None comes to them any more. */
export const firstProperties = [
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
] as const satisfies { readonly length: 12 };

/**
 * Every property that came later, with its value where a layer doesn't say any: all that was stored before doesn't. With this value the layer
 * must look as it did.
 */
export const laterProperties = {} as const satisfies Readonly<Record<string, number>>;

export type FirstProperty = (typeof firstProperties)[number];

export type LaterProperty = keyof typeof laterProperties;

export type AnimatableProperty = FirstProperty | LaterProperty;

/** The numeric layer fields that can carry keys, in the order that every loop over properties follows. */
export const animatableProperties: readonly AnimatableProperty[] = [
  ...firstProperties,
  ...(Object.keys(laterProperties) as LaterProperty[]),
];

/**
 * One layer. Its outline is built around the centre of its own box; the anchor point lands on (`x`, `y`), and rotation and scale turn about it.
 * Times are seconds of the composition that holds the layer, sizes and positions its pixels.
 */
export interface Layer extends Readonly<Record<FirstProperty, number> & Partial<Record<LaterProperty, number>>> {
  readonly id: string;
  readonly name: string;
  readonly kind: LayerKind;
  readonly visible: boolean;
  readonly locked: boolean;
  /** "#" with 3, 4, 6 or 8 hexadecimal digits, "none" or "transparent"; so is `stroke`. */
  readonly fill: string;
  readonly stroke: string;
  /** The first contour of a path; a polygon may have points too. */
  readonly points: readonly PathPoint[];
  readonly closed: boolean;
  /** Further contours of a path. */
  readonly subpaths?: readonly Subpath[];
  /** "nonzero" when absent. */
  readonly fillRule?: FillRule;
  /** Each cuts everything that the layer draws. */
  readonly clips?: readonly LayerClip[];
  /** Corners of a polygon, points of a star. */
  readonly sides: number;
  readonly inPoint: number;
  readonly outPoint: number;
  /** The layer is no longer shown at exactly `outPoint`. */
  readonly exclusiveEnd?: boolean;
  readonly sourceTime?: SourceTime;
  /** A property has an entry only while it has keys; then its static value takes no part in the picture. */
  readonly tracks: Readonly<Partial<Record<AnimatableProperty, Track>>>;
  /** Applied in order. */
  readonly effects?: readonly LayerEffect[];
  readonly svg?: PreservedSvg;
  readonly fillGradient?: LayerGradient;
  readonly strokeGradient?: LayerGradient;
  /** "round" when absent. */
  readonly strokeLinecap?: 'butt' | 'round' | 'square';
  /** "round" when absent. */
  readonly strokeLinejoin?: 'miter' | 'round' | 'bevel';
  /** 4 when absent. */
  readonly strokeMiterlimit?: number;
  readonly image?: EmbeddedImage;
  /** Cuts an instance, a picture or artwork to its box with the corners of `cornerRadius`. */
  readonly clipToRoundedBounds?: boolean;
  /** Makes the layer an instance that shows this composition of the library. */
  readonly compositionId?: string;
}

export type FillRule = 'nonzero' | 'evenodd';

/** A clip made for a layer box of `width` × `height`; it is scaled with the box. */
export interface LayerClip {
  readonly width: number;
  readonly height: number;
  readonly shapes: readonly ClipShape[];
}

/** Clip contours always count as closed. */
export interface ClipShape {
  readonly contours: readonly Subpath[];
  readonly fillRule: FillRule;
}

/** A gradient made for a layer box of `width` × `height`; it is scaled with the box. */
export interface LayerGradient {
  readonly type: 'linear' | 'radial';
  /** x1, y1, x2, y2 of a linear gradient; cx, cy, r, fx, fy, fr of a radial one. */
  readonly coordinates: readonly number[];
  /** An affine transform: a, b, c, d, e, f. */
  readonly matrix: readonly number[];
  readonly width: number;
  readonly height: number;
  readonly spread: 'pad' | 'reflect' | 'repeat';
  /** By offset. */
  readonly stops: readonly GradientStop[];
}

export interface GradientStop {
  /** 0 to 1, like `opacity`. */
  readonly offset: number;
  /** "#" with 6 or 8 hexadecimal digits; the last two of 8 multiply the opacity. */
  readonly color: string;
  readonly opacity: number;
}

/** A PNG, JPEG or WebP picture as a Base64 data URL with its own pixel size. */
export interface EmbeddedImage {
  readonly source: string;
  readonly width: number;
  readonly height: number;
}

/** How the time of an instance runs inside its composition. */
export interface SourceTime {
  /** Seconds of the composition at the instance's in point. */
  readonly offset: number;
  readonly rate: number;
  readonly repeat: 'once' | 'loop' | 'ping-pong';
}

/** Artwork kept as an element tree, never as markup text. */
export interface PreservedSvg {
  readonly root: PreservedSvgElement;
  readonly width: number;
  readonly height: number;
}

/** One effect of a layer's stack. */
export interface LayerEffect {
  readonly id: string;
  readonly type: string;
  /** A disabled effect stays in the stack and is not drawn. */
  readonly enabled: boolean;
  /** Exactly the parameters of the effect's type: numbers and colours. */
  readonly params: Readonly<Record<string, number | string>>;
  /** Keys of number parameters; a parameter without keys has no entry. */
  readonly tracks: Readonly<Record<string, Track>>;
}
