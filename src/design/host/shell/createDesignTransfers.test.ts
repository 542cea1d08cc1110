/*
 * Runs paste and copy against a real editor through a stub shell that lets every action through at
 * once, so the outcome depends on how clipboard reads, pending copies and queued pastes wait for
 * each other. Both tests leave one promise unsettled for good and expect the paste to land
 * regardless.
 */
import { expect, test, vi } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { SceneGraph } from '#design/scene';
import { createDesignTransfers } from './createDesignTransfers';
import type { DesignShellHost } from './DesignShellState';

const transfersOf = (editor: Editor) =>
  createDesignTransfers({
    host: {} as DesignShellHost, // pasting tells it nothing
    title: () => '',
    isCurrent: () => true,
    isAtWork: () => false,
    // Paste returns nothing and ends in a catch that calls this, so rethrowing turns a failed
    // paste into an unhandled rejection, which Vitest reports.
    tell(failure) {
      throw failure;
    },
    flush: async () => {},
    act: (command) => void command(editor),
    runExclusiveAction: async (act) => act(),
    editExclusively: async (act) => act(editor),
  });

test('Ctrl+V pastes while the browser still asks whether a menu may', async () => {
  const editor = createEditor();
  const { operations } = transfersOf(editor);
  const text = new Blob(['Да'], { type: 'text/plain' });
  // Its turn in the queue comes only after reading, so this one never holds up the next.
  operations.paste({ read: () => new Promise(() => {}) });
  operations.paste({ read: async () => new Map([[text.type, text]]) });
  await expect.poll(() => editor.getChildren(editor.state.currentPageId)).toMatchObject([{ text: 'Да' }]);
});

test.each([
  ['copied', false],
  ['cut', true],
])(
  'the key after pasting is for what was pasted, though it was just %s and others still wait for it',
  async (_, isCut) => {
    const graph = new SceneGraph();
    const [page] = graph.getPages();
    const { id } = graph.createNode('RECTANGLE', page.id, { name: 'Лист' });
    const editor = createEditor({ graph });
    editor.select([id]);
    vi.spyOn(editor, 'encodeCopy').mockReturnValue(new Promise(() => {}));
    const { operations } = transfersOf(editor);
    operations.copy(isCut);
    operations.paste();
    // Promise callbacks run before this timer, so the paste may wait for nothing slower.
    await new Promise((nextKey) => setTimeout(nextKey));
    const [pasted] = editor.state.selectedIds;
    // Without a paste the selection would still be the old layer, and a copy would compare one id
    // with two.
    expect(editor.getChildren(page.id).map((layer) => layer.id)).toEqual([...(isCut ? [] : [id]), pasted]);
  },
);
