import { beforeAll, expect, test } from 'vitest';
import type { SceneGraph } from '#design/scene';
import { createRichDocument, graphFaults, graphState } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import { createEditor, type Editor } from '../core/createEditor';
import { createTestRenderer } from './createTestRenderer';

const renderer = await createTestRenderer();

export type CommandScene = ReturnType<typeof createRichDocument> & { editor: Editor; otherPageId: string };

/** An editor with a little document that has layers of every kind. */
export function openRichEditor(): CommandScene {
  const document = createRichDocument();
  for (const { id } of document.graph.getPages()) computeAllLayouts(document.graph, id);
  const otherPageId = document.graph.addPage('Other').id;
  return { ...document, editor: openEditor(document.graph), otherPageId };
}

export function openEditor(graph: SceneGraph): Editor {
  const editor = createEditor({ graph });
  editor.attachCanvasRenderer(renderer);
  return editor;
}

/**
 * Runs each command on a rich document and goes back and forth through the history: the whole document is as it was, each time. A row
 * answers with how many steps it makes, when that isn't one.
 */
export function testCommands(rows: Record<string, (scene: CommandScene) => unknown>): void {
  beforeAll(loadLayoutEngine);
  test.each(Object.entries(rows))('%s: undone and redone, the whole document is as it was', async (_, run) => {
    const scene = openRichEditor();
    await settled();
    const before = stateOf(scene.graph);
    const steps = (await run(scene)) ?? 1;
    expect(scene.editor.undo.undoStack).toHaveLength(Number(steps));
    await settled();
    const after = stateOf(scene.graph);
    expect(after).not.toEqual(before);
    expect(graphFaults(scene.graph)).toEqual([]);
    for (let round = 0; round < 2; round++) {
      while (scene.editor.undo.canUndo) scene.editor.undoAction();
      await settled();
      expect(stateOf(scene.graph)).toEqual(before);
      while (scene.editor.undo.canRedo) scene.editor.redoAction();
      await settled();
      expect(stateOf(scene.graph)).toEqual(after);
    }
    scene.editor.dispose();
  });
}

/** Instances follow their components soon after. */
export const settled = () => new Promise((resolve) => setTimeout(resolve));

/** Instances and their layers follow their components by themselves, also back, and that counts as an edit of theirs. */
export function stateOf(graph: SceneGraph): ReturnType<typeof graphState> {
  const state = graphState(graph);
  for (const node of Object.values(state.nodes)) {
    const isFollower = graph.closest(node.id, ({ type }) => type === 'INSTANCE');
    if (isFollower) Object.assign(node.source, { editedFields: [] });
  }
  return state;
}
