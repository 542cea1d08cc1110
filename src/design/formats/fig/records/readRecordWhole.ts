import { decodeWholeRecord } from '../../kiwi/lazyRecords';
import { completeLayout, laterPaddings } from '../container/olderLayouts';
import { dedupePluginData } from '../container/pluginData';
import type { NodeChange } from '../schema/FigRecords';

/** What is read of every record when a file is opened. */
export const HEADER_FIELDS = [
  'guid',
  'parentIndex',
  'type',
  'phase',
  'name',
  'internalOnly',
  'key',
  'version',
  'styleType',
  'overrideKey',
  ...laterPaddings,
] satisfies readonly (keyof NodeChange)[];

/** All of a record, in a copy of the caller's own. */
export function readRecordWhole(header: NodeChange): NodeChange {
  const record = decodeWholeRecord(header);
  if (!record) throw new Error('Record header has no archive bytes to read it whole');
  dedupePluginData(record);
  completeLayout(record, header);
  // What the head has needn't be kept twice.
  return Object.assign(record, header);
}
