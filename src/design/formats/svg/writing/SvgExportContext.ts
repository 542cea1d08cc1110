import {
  type Bounds,
  type Color,
  type ColorSpace,
  colorToCss,
  colorToHex,
  type DesignNode,
  type IconTint,
  type Paint,
  type Point,
  type Rect,
  roundTo,
  type SceneGraph,
  type Size,
  type VectorNetwork,
  type WindingRule,
} from '#design/scene';
import type { SvgElement } from './SvgElement';

export interface SvgLook {
  readonly colorSpace?: ColorSpace;
  /** Which plain colours of a layer come from the page that shows the SVG. */
  readonly tint?: (node: DesignNode) => readonly IconTint[];
  /** For a document that is to fall apart into layers again: takes them, by their elements' ids, without shadows that are shapes there. Clips are only where they cut something off. */
  readonly layers?: Map<string, DesignNode>;
  /** Smaller pictures that stand for the design's own, by their hashes. */
  readonly smallPictures?: ReadonlyMap<string, Uint8Array>;
  /** What only the canvas can work out. Strokes that lie on one side of their outline need it. */
  readonly outlines?: SvgOutlines;
}

/** Areas as path data, in a layer's own coordinates. The letters and pictures are for documents that are to look just as the canvas does. */
export interface SvgOutlines {
  /** The letters of a text, apart by their fills; nothing for one that has letters without an outline. */
  text?(node: DesignNode): readonly TextArea[] | undefined;
  /** What stands among these letters without an outline. */
  emoji?(node: DesignNode): readonly SvgPicture[];
  /** The lines of a text; nothing while its fonts are missing. */
  lines?(node: DesignNode): readonly TextLine[] | undefined;
  /** The box around the letters of a text, which may stick out of its own, or around the one shape of a boolean one. */
  ink?(node: DesignNode): Bounds | null;
  /** What the strokes of a layer cover, each on its side of the outline. */
  stroke(node: DesignNode): StrokeArea | undefined;
  /** The same with the arrows at its ends, for a line that has some. */
  arrow?(node: DesignNode): StrokeArea | undefined;
  /** The one shape that the children of a boolean shape come to; nothing where the layer's own outline holds. */
  combined?(node: DesignNode): VectorNetwork | undefined;
  /** What a layer itself shows, where SVG can't draw it. */
  picture?(node: DesignNode): SvgPicture | undefined;
  /** An image of the design in a format that all readers of SVG know. */
  image?(file: Uint8Array): Uint8Array;
}

/** The characters from `start` to `end`, and where the first of them stands. */
export interface TextLine extends Point {
  readonly start: number;
  readonly end: number;
  /** What is added to each space of a justified line. */
  readonly wordSpacing?: number;
  /** What stands in place of the rest of a text that is cut off. */
  readonly ending?: string;
}

export interface StrokeArea {
  readonly d: string;
  readonly windingRule: WindingRule;
}

export interface SvgPicture extends Rect {
  /** PNG, JPEG or WebP. */
  readonly file: Uint8Array;
}

export interface TextArea {
  readonly d: string;
  /** The fills of the characters, where they aren't the text's own. */
  readonly fills: readonly Paint[] | undefined;
}

/** What all elements of one document share. */
export interface SvgExportContext extends SvgLook {
  readonly graph: SceneGraph;
  readonly colorSpace: ColorSpace;
  /** Gradients, patterns, filters, masks and clips, which elements name by their ids. */
  readonly defs: SvgElement[];
  /** Pictures that are there already, by hash. */
  readonly images: Map<string, EmbeddedImage>;
  /** And the patterns that show them, by all that they say. */
  readonly patternIds: Map<string, string>;
  nextId: number;
}

export interface EmbeddedImage extends Size {
  readonly id: string;
}

export function createSvgExportContext(graph: SceneGraph, { colorSpace = 'srgb', ...look }: SvgLook): SvgExportContext {
  return { ...look, graph, colorSpace, defs: [], images: new Map(), patternIds: new Map(), nextId: 0 };
}

export function nextSvgDefId(context: SvgExportContext, kind: 'grad' | 'img' | 'fx' | 'clip' | 'mask'): string {
  return `${kind}${context.nextId++}`;
}

/** An id by which the layer is found again. Names repeat themselves, and ids can't. */
export function svgLayerId({ layers }: SvgExportContext, node: DesignNode): string | null {
  if (!layers) return null;
  const id = `layer${layers.size}`;
  layers.set(id, node);
  return id;
}

/** A colour without its transparency, for which each place has an attribute of its own. */
export function svgColor({ colorSpace, graph }: SvgExportContext, color: Color): string {
  if (colorSpace === 'srgb' && graph.documentColorSpace === 'srgb') return colorToHex(color);
  return colorToCss({ ...color, a: 1 }, { documentColorSpace: graph.documentColorSpace, colorSpace });
}

/** Nothing for what is opaque. */
export function svgOpacity(opacity: number): number | null {
  const rounded = roundTo(opacity, 2);
  return rounded < 1 ? rounded : null;
}
