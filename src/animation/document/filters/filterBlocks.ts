import { clamp } from '#basics';
import { roundedMarkupNumber } from '../drawing/markup';
import { isEffectColor } from '../effects/isEffectColor';
import type { FilterRegion } from './EffectFilter';

/**
 * A template tag that writes one family's markup: its numbers with `decimals`, lists of numbers with spaces between, texts as they are.
 * Make it once for a family: ``const svg = filterMarkup(5)``, then ``svg`<feOffset dx="${x}" dy="${y}"/>` ``.
 */
export function filterMarkup(decimals: number): FilterMarkup {
  function write(part: MarkupPart): string {
    if (typeof part === 'string') return part;
    if (typeof part === 'number') return roundedMarkupNumber(part, decimals);
    return part.map(write).join(' ');
  }
  return (texts, ...parts) => String.raw({ raw: texts }, ...parts.map(write));
}

export type FilterMarkup = (texts: TemplateStringsArray, ...parts: MarkupPart[]) => string;

type MarkupPart = string | number | readonly number[];

/** The place and size of a filter region as attributes. */
export function regionBox(
  { x, y, width, height }: Pick<FilterRegion, 'x' | 'y' | 'width' | 'height'>,
  decimals: number,
): string {
  return filterMarkup(decimals)`x="${x}" y="${y}" width="${width}" height="${height}"`;
}

/** The colour itself when it is "#" and six hexadecimal digits, otherwise `fallback`. */
export function safeHexColor(color: unknown, fallback = '#000000'): string {
  return isEffectColor(color) ? color : fallback;
}

/** Red, green and blue from 0 to 1. */
export function hexColorChannels(color: string): [red: number, green: number, blue: number] {
  const value = Number.parseInt(safeHexColor(color).slice(1), 16);
  return [(value >> 16) / 255, ((value >> 8) & 255) / 255, (value & 255) / 255];
}

/** Joins results, the first lowest. With one input it gives that input the whole filter region. */
export function filterMerge(inputs: string[], result?: string): string {
  const nodes = inputs.map((input) => `<feMergeNode in="${input}"/>`).join('');
  return `<feMerge${result ? ` result="${result}"` : ''}>${nodes}</feMerge>`;
}

/** The values of a colour matrix that keeps the colours and makes everything opaque. */
export const opaqueMatrix = '1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 0 1';

/** Begins an effect that needs the layer's colours with full alpha over the whole region; they are the result "base". */
export const filterBasePrologue =
  filterMerge(['SourceGraphic'], 'paddedSource') +
  `<feColorMatrix in="paddedSource" type="matrix" values="${opaqueMatrix}" result="base"/>`;

/** Gives the current colours the layer's own coverage. */
export const filterAlphaEpilogue =
  '<feComponentTransfer><feFuncA type="linear" slope="0" intercept="1"/></feComponentTransfer>' +
  '<feComposite in2="SourceAlpha" operator="in"/>';

/**
 * How much the colours of "base" change within `radius`. Browsers make whole pixels of a radius, WebKit by rounding down,
 * which would leave no edges on a layer that is shown smaller. So the slopes across each point count as well. They reach
 * a little further, since Firefox rounds a radius up.
 */
export function filterEdges(radius: number, { pixel }: FilterRegion, decimals: number): string {
  const svg = filterMarkup(decimals);
  const offset = (x: number, y: number) => svg`<feOffset in="base" dx="${x}" dy="${y}"`;
  const [radiusX, radiusY] = pixel.map((length) => radius * edgeGrowth(radius, length));
  const [x, y] = [radiusX, radiusY].map((length) => length * (1 + 0.15 / Math.max(1, radius)));
  return (
    svg`<feMorphology in="base" operator="dilate" radius="${[radiusX, radiusY]}" result="highest"/>` +
    svg`<feMorphology in="base" operator="erode" radius="${[radiusX, radiusY]}"/>` +
    '<feBlend in2="highest" mode="difference" result="spread"/>' +
    `${offset(x, y)} result="below"/>${offset(-x, -y)}/><feBlend in2="below" mode="difference" result="slope"/>` +
    `${offset(x, -y)} result="above"/>${offset(-x, y)}/><feBlend in2="above" mode="difference"/>` +
    '<feBlend in2="slope" mode="lighten"/><feBlend in2="spread" mode="lighten"/>'
  );
}

/**
 * How much of `filterEdges` is to be seen, from 0 to 1. Browsers make nothing of a radius below half a pixel of the picture. So such edges are drawn
 * as thick as a whole one, and fainter.
 */
export function edgeShare(radius: number, { pixel: [width, height] }: FilterRegion): number {
  return shareAlong(radius, width) * shareAlong(radius, height);
}

/** The same along one axis, where the picture shows the layer's pixels so long. */
function shareAlong(radius: number, pixel: number): number {
  return Math.min(1, 2 * Math.max(0.5, radius) * pixel);
}

/** How much the radius grows for that: to a little more than half a pixel, which all but WebKit round to a whole one. */
function edgeGrowth(radius: number, pixel: number): number {
  const share = shareAlong(radius, pixel);
  return share < 1 ? 1.2 / share : 1;
}

/** Takes the colours out of the current result. */
export const filterDesaturate = '<feColorMatrix type="saturate" values="0"/>';

/** Ends an effect that began with `filterBasePrologue`: so much (0 to 1) of the current colours, the rest from the layer, in the layer's coverage. */
export function filterMixWithBase(amount: number, decimals: number): string {
  if (amount === 1) return filterAlphaEpilogue;
  const svg = filterMarkup(decimals);
  const mix = svg`<feComposite in2="base" operator="arithmetic" k2="${amount}" k3="${1 - amount}"/>`;
  return mix + filterAlphaEpilogue;
}

/** One function, given as the attributes of `feFuncR`, for red, green and blue; alpha stays. */
export function filterRgbTransfer(attributes: string): string {
  return `<feComponentTransfer>${rgbFunctions(attributes)}</feComponentTransfer>`;
}

/** The content of a transfer that does the same to red, green and blue. */
export function rgbFunctions(attributes: string): string {
  return ['R', 'G', 'B'].map((channel) => `<feFunc${channel} ${attributes}/>`).join('');
}

/** A table of values for each colour channel, evenly spread over 0 to 1; alpha stays. */
export function filterChannelTables(
  red: readonly number[],
  green: readonly number[],
  blue: readonly number[],
  decimals: number,
): string {
  const svg = filterMarkup(decimals);
  const functions = svg`<feFuncR type="table" tableValues="${red}"/><feFuncG type="table" tableValues="${green}"/><feFuncB type="table" tableValues="${blue}"/>`;
  return `<feComponentTransfer>${functions}</feComponentTransfer>`;
}

/** `valueAt` at `count` places evenly spread over 0 to 1, both ends included. */
export function sampleUnitInterval(count: number, valueAt: (place: number) => number): number[] {
  return Array.from({ length: count }, (_, k) => valueAt(k / (count - 1)));
}

/** Like `sampleUnitInterval`, with each value held within 0 to 1. */
export function sampleUnitIntervalClamped(count: number, valueAt: (place: number) => number): number[] {
  return sampleUnitInterval(count, (place) => clamp(valueAt(place), 0, 1));
}
