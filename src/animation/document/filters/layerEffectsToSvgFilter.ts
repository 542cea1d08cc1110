import type { Box, Vector } from '#basics';
import { effectParamsAt } from '../effects/effectParamsAt';
import { getEffectDefinition } from '../effects/getEffectDefinition';
import { maxEffectsPerLayer } from '../effects/validateLayerEffects';
import type { LayerEffect } from '../project/AnimationProject';
import type { EffectFilter, EffectValues, FilterRegion } from './EffectFilter';
import { effectFilters } from './effectFilters';
import { filterMarkup, regionBox, safeHexColor } from './filterBlocks';
import { unitVector } from './unitVector';

/** Definitions for the layer's `defs`, and what stands before and after the layer's own drawing. All are empty when no effect draws. */
export interface EffectFilterMarkup {
  defs: string;
  before: string;
  after: string;
}

/** What else the filters of a layer depend on. */
interface LayerFrame {
  /** For what reaches beyond the bounds, like the tips of pointed strokes; 0 when absent. */
  margin?: number;
  /** How wide and high the frame shows one of the layer's own pixels; absent when there is no frame. */
  pixel?: Vector;
}

/**
 * A layer's effects at `time` as SVG: nested groups, the first effect innermost.
 * `bounds` holds the layer's drawing in its own coordinates.
 */
export function layerEffectsToSvgFilter(
  effects: readonly LayerEffect[] = [],
  time: number,
  namespace: string,
  bounds: Box,
  { margin = 0, pixel }: LayerFrame = {},
): EffectFilterMarkup {
  const drawn = drawnEffects(effects, time);
  const region = filterRegion(bounds, stackMargin(drawn) + margin, pixel);
  const prefix = `vuxfx-${Array.from(namespace, codePointText).join('-')}`;
  const groups = drawn.flatMap((effect, k) => {
    const units = pixel && effect.filter.units?.(pixel);
    return effectGroups(effect, units ? { ...region, units } : region, `${prefix}-${k}`);
  });
  const openingTags = groups.map((group) => group.openingTag).reverse();
  return {
    defs: groups.map((group) => group.definition).join(''),
    before: openingTags.join('') + (drawn.length > 1 ? emptyRegion(region) : ''),
    after: '</g>'.repeat(groups.length),
  };
}

/** How far a layer's effects draw beyond what it shows without them, in its own coordinates. */
export function effectsReach(effects: readonly LayerEffect[] = [], time: number): number {
  return reachOf(drawnEffects(effects, time));
}

/** Whether the effect's drawing depends on how large the frame shows the layer's pixels. */
export function dependsOnPixel({ enabled, type }: LayerEffect): boolean {
  const { units, seesPixel } = effectFilters[type] ?? {};
  return enabled && (seesPixel ?? units !== undefined);
}

interface DrawnEffect {
  filter: EffectFilter;
  values: EffectValues;
}

function drawnEffects(effects: readonly LayerEffect[], time: number): DrawnEffect[] {
  const enabled = effects.filter((effect) => effect.enabled).slice(0, maxEffectsPerLayer);
  return enabled.map((effect) => drawnEffect(effect, time)).filter((effect) => !isNeutral(effect));
}

function drawnEffect(effect: LayerEffect, time: number): DrawnEffect {
  const { params } = effectParamsAt(effect, time);
  const filter = effectFilters[effect.type];
  const numbers: Record<string, number> = {};
  const colors: Record<string, string> = {};
  for (const { kind, key } of getEffectDefinition(effect.type).parameters)
    if (kind === 'number') numbers[key] = Number(params[key]);
    else colors[key] = safeHexColor(params[key], filter.damagedColor);
  // A filter reads only what its effect has in the catalogue.
  return { filter, values: { numbers, colors } as EffectValues };
}

function isNeutral({ filter, values }: DrawnEffect): boolean {
  return filter.isNeutral?.(values) ?? false;
}

/** Effects reach out one after the other, but each has the same room to work in. */
function stackMargin(drawn: DrawnEffect[]): number {
  return 4 + reachOf(drawn) + Math.max(0, ...drawn.map(({ filter, values }) => filter.workingMargin?.(values) ?? 0));
}

function reachOf(drawn: DrawnEffect[]): number {
  return drawn.reduce((sum, { filter, values }) => sum + (filter.expandMargin?.(values) ?? 0), 0);
}

function filterRegion(bounds: Box, margin: number, pixel: Vector = [1, 1]): FilterRegion {
  const boundsWidth = atLeastOne(bounds.maxX - bounds.minX);
  const boundsHeight = atLeastOne(bounds.maxY - bounds.minY);
  return {
    bounds,
    boundsWidth,
    boundsHeight,
    margin,
    x: bounds.minX - margin,
    y: bounds.minY - margin,
    width: boundsWidth + 2 * margin,
    height: boundsHeight + 2 * margin,
    units: [1, 1],
    pixel,
  };
}

/** An outline without points has bounds that are not finite. */
function atLeastOne(length: number): number {
  return Number.isFinite(length) ? Math.max(1, length) : 1;
}

function codePointText(character: string): string {
  return (character.codePointAt(0) ?? 0).toString(16);
}

interface EffectGroup {
  definition: string;
  openingTag: string;
}

/** The groups that draw one effect, the innermost first. */
function effectGroups({ filter, values }: DrawnEffect, region: FilterRegion, id: string): EffectGroup[] {
  if (filter.mask) return [{ definition: filter.mask(values, region, id), openingTag: `<g mask="url(#${id})">` }];
  const shift = filter.shift ? [transformGroup(svg`translate(${filter.shift(values)})`)] : [];
  return filter.primitives ? [...shift, ...filterGroups({ filter, values }, region, id)] : shift;
}

function filterGroups({ filter, values }: DrawnEffect, region: FilterRegion, id: string): EffectGroup[] {
  const primitives = filter.primitives?.(values, region, id) ?? '';
  const [unitsX, unitsY] = region.units;
  if (unitsX !== 1 || unitsY !== 1) {
    const frame = {
      x: region.x * unitsX,
      y: region.y * unitsY,
      width: region.width * unitsX,
      height: region.height * unitsY,
    };
    return [
      transformGroup(exact`scale(${[unitsX, unitsY]})`),
      filterGroup(primitives, frame, id),
      transformGroup(exact`scale(${[1 / unitsX, 1 / unitsY]})`),
    ];
  }
  const turn = filter.turn?.(values) ?? 0;
  if (turn === 0) return [filterGroup(primitives, region, id)];
  return [
    transformGroup(svg`rotate(${-turn})`),
    filterGroup(primitives, turnedBox(region, turn), id),
    transformGroup(svg`rotate(${turn})`),
  ];
}

function transformGroup(transform: string): EffectGroup {
  return { definition: '', openingTag: `<g transform="${transform}">` };
}

function filterGroup(primitives: string, region: Frame, id: string): EffectGroup {
  const attributes = `id="${id}" filterUnits="userSpaceOnUse" primitiveUnits="userSpaceOnUse" ${regionBox(region, 5)} color-interpolation-filters="sRGB"`;
  return { definition: `<filter ${attributes}>${primitives}</filter>`, openingTag: `<g filter="url(#${id})">` };
}

type Frame = Pick<FilterRegion, 'x' | 'y' | 'width' | 'height'>;

/** The box around a region, along axes that are turned by so many degrees. */
function turnedBox({ x, y, width, height }: Frame, turn: number): Frame {
  const [cos, sin] = unitVector(turn);
  const [centerX, centerY] = [x + width / 2, y + height / 2];
  const turnedWidth = Math.abs(cos) * width + Math.abs(sin) * height;
  const turnedHeight = Math.abs(sin) * width + Math.abs(cos) * height;
  return {
    x: cos * centerX + sin * centerY - turnedWidth / 2,
    y: cos * centerY - sin * centerX - turnedHeight / 2,
    width: turnedWidth,
    height: turnedHeight,
  };
}

const svg = filterMarkup(5);
const exact = filterMarkup(8);

/** Draws nothing, but shows Chromium how far a stack reaches. Without it the halo of a blur is cut off as soon as other effects follow. */
function emptyRegion(region: FilterRegion): string {
  return `<rect ${regionBox(region, 5)} fill="none"/>`;
}
