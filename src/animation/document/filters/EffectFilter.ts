import type { Box } from '../outline/Box';

/** How one type of effect is drawn. Each family of effects is a table from the effect's type to one of these. */
export interface EffectFilter {
  /** With these values the effect changes nothing and is left out. */
  isNeutral?(values: EffectValues): boolean;
  /** How far, in pixels, the effect reaches beyond what it receives; 0 when absent. */
  expandMargin?(values: EffectValues): number;
  /** How much room, in pixels, it needs around the shape while it works; 0 when absent. */
  workingMargin?(values: EffectValues): number;
  /** A `mask` element with this id and what it uses. An effect with a mask has no filter. */
  mask?(values: EffectValues, region: FilterRegion, id: string): string;
  /** Elements that the filter draws through `feImage`; their ids begin with `id`. */
  definitions?(values: EffectValues, region: FilterRegion, id: string): string;
  /** The content of the effect's `filter` element, or of several that are applied one after the other. */
  primitives?(values: EffectValues, region: FilterRegion, id: string): string | string[];
}

/** An effect's parameters at one time, each within its range. */
export interface EffectValues {
  numbers: Record<string, number>;
  /** As stored: "#" and six hexadecimal digits, unless the project is damaged. */
  colors: Record<string, string>;
}

/** The part of the layer's own coordinates that every filter of its stack works in: its bounds with a margin all around. */
export interface FilterRegion {
  bounds: Box;
  margin: number;
  width: number;
  height: number;
}
