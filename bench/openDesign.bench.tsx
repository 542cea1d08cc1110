/*
 * Measures how long opening a large .fig file blocks the page, and what outlines cost when layers
 * are duplicated. The files are built before the measuring starts, and the pages of icons are
 * opened by then too.
 */
import { createEditor } from '#design/editor';
import { parseDesignBytes } from '#design/formats';
import type { Comparison } from './Comparison';
import { largeDesignFile, pageOfIcons } from './largeDesignFile';
import { longestPause } from './longestPause';

const file = largeDesignFile();
const { nodes } = await parseDesignBytes(file);

/** Duplicates the 300 layers of an opened page. */
async function duplicating(drawing?: Uint8Array) {
  const editor = createEditor({ graph: await parseDesignBytes(pageOfIcons(drawing)) });
  editor.selectAll();
  const icons = [...editor.state.selectedIds];
  return () => {
    // Selects the same 300 layers whatever the last run left selected; the undo then keeps the
    // page from growing with each run.
    editor.select(icons);
    editor.duplicateSelected();
    editor.undoAction();
  };
}

export default [
  {
    what: 'longest pause of the page while a .fig file of 10,000 layers opens beside it',
    run: () => parseDesignBytes(file),
    time: longestPause,
    reference: { what: 'copy the design once with structuredClone', run: () => structuredClone(nodes) },
    goal: 0.5,
  },
  {
    what: 'duplicate 300 icons of an opened .fig file',
    run: await duplicating(new Uint8Array(9000)),
    reference: { what: 'the same of layers without outlines', run: await duplicating() },
    goal: 2,
  },
] satisfies Comparison[];
