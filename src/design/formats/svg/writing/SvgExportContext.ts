import type { Color, ColorSpace, DesignNode, IconTint, SceneGraph, Size } from '#design/scene';
import { colorToCss, colorToHex, roundTo } from '#design/scene';
import type { SvgElement } from './SvgElement';

export interface SvgLook {
  readonly colorSpace?: ColorSpace;
  /** Which plain colours of a layer come from the page that shows the SVG. */
  readonly tint?: (node: DesignNode) => readonly IconTint[];
  /** The document is to fall apart into layers again: they bring their names, as ids, and clips only where they cut something off. */
  readonly forLayers?: boolean;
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

/** A layer's name as the id of its element, unless a gradient or the like could have it. */
export function svgNameOf({ forLayers }: SvgExportContext, { name }: DesignNode): string | null {
  return forLayers && !/^(?:grad|img|fx|clip|mask)\d+$/.test(name) ? name : null;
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
