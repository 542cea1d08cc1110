import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { selectForMenu } from './selectForMenu';

const renderer = await createTestRenderer();

test.each([
  ['the right button, for the layer under it', 2, 'other'],
  ['a key, for what is selected', -1, 'first'],
])('the menu is opened by %s', (_, button, selected) => {
  const editor = createEditor();
  editor.attachCanvasRenderer(renderer);
  const ids = ['first', 'other'].map((name, k) => editor.createShape('RECTANGLE', k * 100, 0, 50, 50, undefined, name));
  editor.select([ids[0]]);
  const canvas = { getBoundingClientRect: () => ({ left: 0, top: 0 }) } as HTMLElement;
  selectForMenu(editor, canvas, { clientX: 120, clientY: 20, button } as MouseEvent);
  expect([...editor.state.selectedIds].map((id) => editor.getNode(id)?.name)).toEqual([selected]);
});
