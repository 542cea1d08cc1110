/*
 * Ties what a layer is, what it is called and where it hangs in the tree to the record fields that
 * say so. Rows with `notInFiles` hold only a reason, and `figFieldRows` drops them. The others
 * spread a base of nulls or are written out whole.
 */
import { type FigFieldRows, node } from './FigFieldRow';

/**
 * Spread first, so that keys written after it replace the nulls: `name` gets a `changed`,
 * `exportSettings` a `part`.
 */
const own = { part: null, changed: null, variable: null } as const;

/**
 * `satisfies` checks the rows without widening them, as `FieldOfPart` and `LayerRecordField` are
 * computed from their literal types.
 */
export const identity = {
  id: { notInFiles: 'Each design counts its layers anew. What the file calls them stays in the source.' },
  type: { ...own, from: ['type', 'resizeToFit', 'pluginData'] },
  name: { ...own, from: ['name'], changed: { name: node() } },
  parentId: { ...own, from: ['parentIndex'] },
  childIds: { ...own, from: ['parentIndex'] },
  locked: {
    part: 'base',
    from: ['locked'],
    changed: { locked: node(false) },
    variable: null,
  },
  expanded: { notInFiles: 'Which layers are open in the list is the business of whoever looks at it.' },
  autoRename: { ...own, part: 'autoRename', from: ['autoRename'] },
  internalOnly: { ...own, part: 'publishing', from: ['internalOnly', 'styleType'] },
  source: { notInFiles: 'It is what the file says.' },
  exportSettings: { ...own, part: 'exports', from: ['exportSettings', 'pluginData'] },
  pluginData: { ...own, part: 'plugins', from: ['pluginData'] },
  pluginRelaunchData: { ...own, part: 'relaunch', from: ['pluginRelaunchData'] },
} satisfies Partial<FigFieldRows>;
