import { readEngineMetadataEntries } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import type { DesignNode } from '../nodes/DesignNode';
import type { Color, ColorSpace } from '../paints/Color';
import type { Paint } from '../paints/Paint';
import { convertChannels, getDefaultColorSpace, isInGamut, oklchToColor } from './colorSpaces';
import { cssColorOf } from './colorTexts';
import { normalizeColor } from './normalizeColor';
import type { OkhclColor } from './OkhclColor';

export interface ColorSpaceOptions {
  /** The colour space of the stored channels; sRGB when absent. */
  readonly documentColorSpace?: ColorSpace | undefined;
  /** To draw or write in; the document's when absent. */
  readonly colorSpace?: ColorSpace | undefined;
}

/** A colour in the space where it is shown. */
export interface ResolvedColor {
  readonly color: Color;
  readonly cssColor: string;
  /** "oklch" for a colour that was picked so. */
  readonly sourceSpace: 'srgb' | 'oklch';
  readonly targetSpace: ColorSpace;
  /** The space can't show it as it is. */
  readonly clipped: boolean;
}

export function resolveDocumentColor(
  color: Partial<Color> | null | undefined,
  { documentColorSpace = getDefaultColorSpace(), colorSpace = documentColorSpace }: ColorSpaceOptions = {},
): ResolvedColor {
  const converted = convertChannels(normalizeColor(color), documentColorSpace, colorSpace);
  return {
    color: converted,
    cssColor: cssColorOf(converted, colorSpace),
    sourceSpace: 'srgb',
    targetSpace: colorSpace,
    clipped: documentColorSpace !== colorSpace && !isInGamut(converted),
  };
}

export function colorToCss(color: Partial<Color> | null | undefined, options?: ColorSpaceOptions): string {
  return resolveDocumentColor(color, options).cssColor;
}

export function okhclToDocumentColor(
  picked: OkhclColor,
  { documentColorSpace = getDefaultColorSpace(), colorSpace = documentColorSpace }: ColorSpaceOptions = {},
): ResolvedColor {
  const { color, clipped } = oklchToColor(picked, colorSpace);
  return { color, cssColor: cssColorOf(color, colorSpace), sourceSpace: 'oklch', targetSpace: colorSpace, clipped };
}

/** The colour of the fill at the index, as it was picked where the node remembers that. */
export function fillColorForNode(
  paint: Paint,
  index: number,
  node: DesignNode,
  options?: ColorSpaceOptions,
): ResolvedColor {
  return colorForNode(paint, fillOkhclEntry(node, index), options);
}

export function strokeColorForNode(
  paint: Paint,
  index: number,
  node: DesignNode,
  options?: ColorSpaceOptions,
): ResolvedColor {
  return colorForNode(paint, strokeOkhclEntry(node, index), options);
}

function colorForNode(paint: Paint, entry: OkhclEntry | null, options?: ColorSpaceOptions): ResolvedColor {
  return entry ? okhclToDocumentColor(entry.color, options) : resolveDocumentColor(paint.color, options);
}

/** How the colour of a paint was picked. */
export interface OkhclEntry {
  readonly version: 1;
  readonly kind: 'fill' | 'stroke';
  readonly index: number;
  readonly color: OkhclColor;
}

export function fillOkhclEntry(node: DesignNode, index: number): OkhclEntry | null {
  return okhclEntry(node, 'fill', index);
}

export function strokeOkhclEntry(node: DesignNode, index: number): OkhclEntry | null {
  return okhclEntry(node, 'stroke', index);
}

function okhclEntry({ pluginData }: DesignNode, kind: OkhclEntry['kind'], index: number): OkhclEntry | null {
  let entries = readEntries.get(pluginData);
  if (!entries) {
    entries = readEngineMetadataEntries(pluginData, NodeMetadataKeys.okhcl);
    readEntries.set(pluginData, entries);
  }
  return entries.find((entry) => entry.kind === kind && entry.index === index) ?? null;
}

/** Every drawn frame asks, and a node's list never changes in place. */
const readEntries = new WeakMap<DesignNode['pluginData'], OkhclEntry[]>();
