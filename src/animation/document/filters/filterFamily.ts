import type { FilterRegion } from './EffectFilter';
import { type FilterMarkup, filterChannelTables, filterMarkup, filterMixWithBase, regionBox } from './filterBlocks';

/** The shared blocks that write numbers, bound to one family's decimals. */
export function filterFamily(decimals: number): FilterFamily {
  return {
    svg: filterMarkup(decimals),
    boxOf: (region) => regionBox(region, decimals),
    mixWithBase: (amount) => filterMixWithBase(amount, decimals),
    channelTables: (tableOf) => filterChannelTables(tableOf(0), tableOf(1), tableOf(2), decimals),
  };
}

interface FilterFamily {
  svg: FilterMarkup;
  /** The region's place and size as attributes. */
  boxOf(region: FilterRegion): string;
  mixWithBase(amount: number): string;
  /** The tables of red (channel 0), green and blue. */
  channelTables(tableOf: (channel: number) => number[]): string;
}
