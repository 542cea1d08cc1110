import { cloneEach } from '../nodes/cloneRecords';
import { type FieldRows, plain } from './FieldRow';

const tree = { ...plain, layout: 'tree' } as const;
const records = { ...plain, copy: cloneEach, isAlwaysThere: true } as const;

/** What a layer is in its document. Copies get an id, a parent and children of their own. */
export const identity = {
  id: plain,
  type: { ...tree, instances: 'special', outline: 'shape' },
  name: { ...plain, instances: 'layers', stays: 'place' },
  parentId: tree,
  childIds: tree,
  locked: { ...plain, instances: 'layers', stays: 'place' },
  expanded: plain,
  autoRename: plain,
  internalOnly: plain,
  source: { ...plain, copy: structuredClone },
  exportSettings: records,
  /** Exact colours and shaders of the paints lie there. */
  pluginData: { ...records, instances: 'special', refers: true },
  pluginRelaunchData: records,
} satisfies Partial<FieldRows>;
