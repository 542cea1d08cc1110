import { filterFamily } from '../filterFamily';

/** What the extended effects are written with; their numbers have five decimals. */
export const { svg, boxOf, mixWithBase, channelTables } = filterFamily(5);
