import { filterFamily } from '../filterFamily';

/** What the stylising effects are written with; their numbers have six decimals. */
export const { svg, boxOf, mixWithBase, channelTables } = filterFamily(6);
