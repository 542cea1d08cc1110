import type { Box, Vector } from '#basics';
import type { EffectType, ParameterKey } from '../effects/EffectCatalog';
import type { FilterUnits } from './filterUnits';

/** How each type of effect is drawn. Each family of effects has a part of this table. */
export type EffectFilters = { [Type in EffectType]: EffectFilter<EffectValues<Type>> };

/** How one type of effect is drawn. */
export interface EffectFilter<Values = EffectValues> {
  /** What a damaged colour is drawn as; black when absent. */
  damagedColor?: string;
  /** With these values the effect changes nothing and is left out. */
  isNeutral?: (values: Values) => boolean;
  /** How far, in pixels, the effect reaches beyond what it receives; 0 when absent. */
  expandMargin?: (values: Values) => number;
  /** How much room, in pixels, it needs around the shape while it works; 0 when absent. */
  workingMargin?: (values: Values) => number;
  /** A `mask` element with this id and what it uses. An effect with a mask has no filter. */
  mask?: (values: Values, region: FilterRegion, id: string) => string;
  /** How far the effect first moves what it receives. One that only moves has no filter, which would leave turned edges jagged. */
  shift?: (values: Values) => Vector;
  /** By how many degrees the axes of the effect's filter are turned; 0 when absent. */
  turn?: (values: Values) => number;
  /** The units of the effect's filter; the layer's pixels when absent. */
  units?: FilterUnits;
  /** It draws with `region.pixel`. */
  seesPixel?: true;
  /** The content of the effect's `filter` element. */
  primitives?: (values: Values, region: FilterRegion, id: string) => string;
}

/** An effect's parameters at one time, each within its range. */
export type EffectValues<Type extends EffectType = EffectType> = NamedValues<
  ParameterKey<Type, 'number'>,
  ParameterKey<Type, 'color'>
>;

interface NamedValues<NumberKey extends string, ColorKey extends string> {
  numbers: Record<NumberKey, number>;
  /** Always "#" and six hexadecimal digits: safe to write into markup as they are. */
  colors: Record<ColorKey, string>;
}

/** The part of the layer's own coordinates that every filter of its stack works in: its bounds with a margin all around. */
export interface FilterRegion {
  bounds: Box;
  /** The size of the bounds, at least 1 each way. */
  boundsWidth: number;
  boundsHeight: number;
  margin: number;
  /** The region itself. A picture of `drawnImage` begins at its corner, so that the bounds lie at (`margin`, `margin`) in it. */
  x: number;
  y: number;
  width: number;
  height: number;
  /** How many units of the filter make one pixel of the layer along x and y. The lengths above are pixels. */
  units: Vector;
  /** How wide and high the picture shows one of the layer's pixels. What is much finer than a pixel of the picture may be missing in it. */
  pixel: Vector;
}
