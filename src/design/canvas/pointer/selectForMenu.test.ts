import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { selectForMenu } from './selectForMenu';

const renderer = await createTestRenderer();

test.each([
  ['the right button, for the layer under it', 2, 'first', 120, 'other'],
  ['a key, for what is selected', -1, 'first', 120, 'first'],
  ['the right button on what a selected card holds, for the card', 2, 'card', 20, 'card'],
  ['the right button on what a selected screen holds, for that', 2, 'screen', 20, 'card'],
])('the menu is opened by %s', (_, button, selected, x, expected) => {
  const editor = createEditor();
  editor.attachCanvasRenderer(renderer);
  const screen = editor.createShape('FRAME', 0, 0, 100, 100, undefined, 'screen');
  const card = editor.createShape('FRAME', 0, 0, 60, 60, screen, 'card');
  editor.createShape('RECTANGLE', 0, 0, 50, 50, card, 'first');
  editor.createShape('RECTANGLE', 110, 0, 50, 50, undefined, 'other');
  editor.select([...editor.graph.getAllNodes()].flatMap(({ id, name }) => (name === selected ? id : [])));
  const canvas = { getBoundingClientRect: () => ({ left: 0, top: 0 }) } as HTMLElement;
  selectForMenu(editor, canvas, { clientX: x, clientY: 20, button } as MouseEvent);
  expect([...editor.state.selectedIds].map((id) => editor.getNode(id)?.name)).toEqual([expected]);
});
