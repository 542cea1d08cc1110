import { expect, test } from 'vitest';
import { createEditor, type Editor } from '#design/editor';
import { createRichDocument, graphState } from '#design/scene/testing';
import type { DesignShell } from '../shell/createDesignShell';
import { pressDesignKey } from './pressDesignKey';

test.each<[string, (editor: Editor) => void]>([
  ['something is in the hand', (editor) => void editor.beginInteractiveEdit()],
  ['the pen draws a path', (editor) => editor.penAddVertex(0, 0)],
])('while %s, keys change no layer', (_, begin) => {
  const { graph, ids } = createRichDocument();
  const editor = createEditor({ graph });
  const act = (command: (of: Editor) => unknown) => void command(editor);
  const shell = { act, store: { getState: () => ({ editor }) } } as unknown as DesignShell;
  const press = (key: string, code: string, more?: KeyboardEventInit) =>
    pressDesignKey(shell, new KeyboardEvent('keydown', { key, code, ...more }));
  editor.select([ids.star]);
  begin(editor);
  const before = graphState(graph);
  press('Delete', 'Delete');
  press('ArrowUp', 'ArrowUp');
  press('d', 'KeyD', { ctrlKey: true });
  press('h', 'KeyH', { ctrlKey: true, shiftKey: true });
  editor.flushNudge();
  expect(graphState(graph)).toEqual(before);
  editor.penCancel();
  editor.endInteractiveEdits();
  press('Delete', 'Delete');
  expect(graph.getNode(ids.star)).toBeUndefined();
});
