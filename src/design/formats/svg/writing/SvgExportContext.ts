import {
  type Color,
  type ColorSpace,
  colorToCss,
  colorToHex,
  type DesignNode,
  type IconTint,
  roundTo,
  type SceneGraph,
  type Size,
} from '#design/scene';
import type { SvgElement } from './SvgElement';

export interface SvgLook {
  readonly colorSpace?: ColorSpace;
  /** Which plain colours of a layer come from the page that shows the SVG. */
  readonly tint?: (node: DesignNode) => readonly IconTint[];
  /** For a document that is to fall apart into layers again: takes their names, by their elements' ids. Clips are only where they cut something off. */
  readonly layerNames?: Map<string, string>;
  /** Smaller pictures that stand for the design's own, by their hashes. */
  readonly smallPictures?: ReadonlyMap<string, Uint8Array>;
  /** The letters of a text as path data, where they are to look the same without its font. */
  readonly textOutline?: (node: DesignNode) => string | undefined;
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

/** An id by which the layer's name is found again. Names repeat themselves, and ids can't. */
export function svgLayerId({ layerNames }: SvgExportContext, { name }: DesignNode): string | null {
  if (!layerNames) return null;
  const id = `layer${layerNames.size}`;
  layerNames.set(id, name);
  return id;
}

/** A colour without its transparency, for which each place has an attribute of its own. */
export function svgColor({ colorSpace, graph }: SvgExportContext, color: Color): string {
  if (colorSpace === 'srgb' && graph.documentColorSpace === 'srgb') return colorToHex(color);
  return colorToCss({ ...color, a: 1 }, { documentColorSpace: graph.documentColorSpace, colorSpace });
}

/** Nothing for what is opaque. */
export function svgOpacity(own: number, other = 1): number | null {
  const opacity = roundTo(own * other, 2);
  return opacity < 1 ? opacity : null;
}
