import type { Matrix } from '#basics';
import type { BlendMode, Paint, Rect, Stroke, TextDecoration, VectorNetwork } from '#design/scene';

/** What an SVG shows, before any layer is made of it. Everything lies in the drawing's box, from (0, 0) to (width, height). */
export interface PreparedSvgImport {
  readonly width: number;
  readonly height: number;
  readonly name: string | null;
  /** Whether the SVG says its size itself. */
  readonly sized: boolean;
  /** In the order in which they are drawn. */
  readonly paths: readonly SvgImportPath[];
  readonly texts: readonly SvgImportText[];
  /** The box around all paths that have an area; all 0 for none. */
  readonly contentBounds: Rect;
  /** The pictures that paints name, by their hashes. */
  readonly images: ReadonlyMap<string, Uint8Array>;
  /** What shows in the SVG and has no counterpart here. */
  readonly omitted: ReadonlySet<SvgOmission>;
}

/**
 * Masks with texts in them, patterns of anything but a picture, arrowheads or whatever else stands on a line's points, and pieces of web pages, with
 * which Figma blurs what lies behind a shape.
 */
export type SvgOmission = 'masks' | 'patterns' | 'filters' | 'markers' | 'pages';

export interface SvgImportPath extends SvgPlace {
  readonly vectorNetwork: VectorNetwork;
  readonly fills: readonly Paint[];
  readonly strokes: readonly Stroke[];
}

export interface SvgImportText extends SvgPlace {
  readonly pieces: readonly SvgTextPiece[];
  readonly strokes: readonly Stroke[];
  /** From the text's own coordinates to the drawing's box. */
  readonly matrix: Matrix;
  /** How many paths lie below it. */
  readonly pathIndex: number;
}

interface SvgPlace {
  /** What cuts it, by the elements that say so, the outermost first. */
  readonly clips?: readonly SvgClip[];
  /** The groups around it, from the outermost on, and its own element. */
  readonly elements: readonly SvgElementRecord[];
}

/** Characters that follow one another from one point on. */
export interface SvgTextPiece {
  readonly x: number;
  readonly y: number;
  /** Whether `x` counts from where the piece before ends. */
  readonly isBehind: boolean;
  readonly anchor: SvgTextAnchor;
  /** Whether the piece runs to the left, from its right end. */
  readonly isRightToLeft: boolean;
  readonly runs: readonly SvgTextRun[];
}

export type SvgTextAnchor = 'start' | 'middle' | 'end';

export interface SvgTextRun {
  readonly text: string;
  /** As written; null for none. */
  readonly fill: string | null;
  readonly fillOpacity: number;
  readonly fontFamily: string | null;
  readonly fontSize: number;
  readonly fontWeight: number;
  readonly italic: boolean;
  readonly letterSpacing: number;
  readonly textDecoration: TextDecoration;
  readonly fills: readonly Paint[];
}

export interface SvgElementRecord {
  /** One of its own for each, in the order in which they were read. */
  readonly key: number;
  readonly kind: 'group' | 'shape';
  readonly name: string | null;
  readonly opacity: number;
  readonly visible: boolean;
  readonly blendMode: BlendMode;
  /** Which of the clips it says, the outermost first. */
  readonly clips: readonly number[];
}

export interface SvgClip {
  readonly id: string;
  /** None where nothing can be cut, and where a mask also fades what it covers. */
  readonly shapes: readonly VectorNetwork[];
  readonly fading?: SvgFadingMask;
}

/** What a mask shows, which lets others show as far as it is bright, or opaque. */
export interface SvgFadingMask {
  readonly paths: readonly SvgImportPath[];
  readonly maskType: 'LUMINANCE' | 'ALPHA';
}
