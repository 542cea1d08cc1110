/*
 * Measures two ways of reading one large .fig file against a plain decoding of it. The file is
 * made once, but checkFigFile is called inside each run, so its time counts in both entries.
 */
import { checkFigFile, decodeWholeRecord, openFigArchive, openFigReaderSession } from '#design/formats';
import { decodeFigFile } from '#design/formats/testing';
import type { Comparison } from './Comparison';
import { largeDesignFile } from './largeDesignFile';

const file = largeDesignFile();
const reference = { what: 'unpack it and read all its values once', run: () => decodeFigFile(file) };

export default [
  {
    what: 'check a .fig file of 10,000 layers and read each record',
    run: () => {
      // Three fields of a record are asked for by name here; the loop then has each record decoded
      // whole.
      const { nodeChanges } = openFigArchive(file, { NodeChange: ['guid', 'type', 'name'] }, checkFigFile(file));
      for (const node of nodeChanges) decodeWholeRecord(node);
    },
    reference,
    goal: 3,
  },
  {
    what: 'open it as a design',
    run: () => {
      const { pages, loadPage } = openFigReaderSession(file, { message: checkFigFile(file), readsAllPages: true });
      for (const { id } of pages) loadPage(id);
    },
    reference,
    goal: 5,
    reason:
      'each record also finds its parent, its styles and its component, and becomes a layer that stays in memory with all its fields: none of this stands out',
  },
] satisfies Comparison[];
