/*
 * A library source is put on one node, first unlocked and then read-only, to show that the lock
 * reaches a node inside it but not one elsewhere.
 */
import { expect, test } from 'vitest';
import { createRichDocument } from '../testing/createRichDocument';
import { assertEditable, getEditability, ReadOnlyLibraryDefinitionError } from './editability';

test('what lies in a read-only component of a library is not edited here', () => {
  const { graph, ids } = createRichDocument();
  const identity = { libraryId: 'kit', assetKey: 'button', revisionId: '1' };
  const lock = (readOnly: boolean) =>
    graph.updateNode(ids.variants, { librarySource: { identity, sourceNodeId: null, readOnly } });
  // Coming from a library is not enough to block edits; this call must pass before the lock is
  // set.
  lock(false);
  assertEditable(graph, ids.plain);
  lock(true);
  expect(getEditability(graph, ids.plain)).toEqual({
    editable: false,
    reason: 'library-definition',
    libraryId: 'kit',
    assetKey: 'button',
  });
  expect(() => assertEditable(graph, ids.plain)).toThrow(new ReadOnlyLibraryDefinitionError('kit', 'button'));
  expect(getEditability(graph, ids.button)).toEqual({ editable: true });
});
