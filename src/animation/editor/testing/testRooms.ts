/*
 * Each room imports its modules only when it is called.
 */
import { withTexts } from '#platform';
import type { EditorRooms } from '../EditorRooms';

/** The studio's own. */
export const testRooms: EditorRooms = {
  addons: () => withTexts(import('#extensions/addons/ui')),
  assistant: () => withTexts(import('#extensions/assistant/ui')),
  joining: () => withTexts(import('#collaboration/document')),
  // Two modules make one room; a name that both export comes from the second.
  kits: async () => ({ ...(await withTexts(import('#design/host/ui'))), ...(await withTexts(import('#design/host'))) }),
  plugins: () => withTexts(import('#extensions/plugins/ui')),
};
