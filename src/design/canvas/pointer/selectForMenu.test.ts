/*
 * Checks which layer ends up selected when the menu is opened by the right button or by a key.
 * Each row builds the same small design in a new editor, enters a container if it names one,
 * selects a layer, and then compares the names of what is selected afterwards.
 */
import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { createTestRenderer } from '#design/editor/testing';
import { selectForMenu } from './selectForMenu';

/**
 * Shared by the rows, while the editor it is attached to is new for each.
 */
const renderer = await createTestRenderer();

// After the title come the name of the selected layer, the place of the pointer, the name
// expected, and the container entered, if there is one.
test.each<[string, string, [x: number, y: number], string, entered?: string]>([
  ['the right button, for the layer under it', 'first', [120, 20], 'other'],
  ['a key, for what is selected', 'first', [120, 20], 'first'],
  ['the right button on what a selected card holds, for the card', 'card', [20, 20], 'card'],
  ['the right button on what a selected screen holds, for that', 'screen', [20, 20], 'card'],
  ['the right button on the ground of a screen, for the screen', 'other', [80, 80], 'screen'],
  ['the right button on the ground of a screen without a colour, for the screen', 'first', [280, 80], 'bare'],
  ['the right button on the ground around what is selected, for that', 'first', [80, 80], 'first'],
  ['the right button beside everything, for what is selected', 'first', [150, 180], 'first'],
  ['the right button beside the card in which one works, for what lies there', 'first', [120, 20], 'other', 'card'],
  ['the right button on the ground of that card, for what is selected', 'first', [55, 55], 'first', 'card'],
])('the menu is opened by %s', (opener, selected, [clientX, clientY], expected, entered) => {
  const editor = createEditor();
  editor.attachCanvasRenderer(renderer);
  const screen = editor.createShape('FRAME', 0, 0, 100, 100, undefined, 'screen');
  const card = editor.createShape('FRAME', 0, 0, 60, 60, screen, 'card');
  editor.createShape('RECTANGLE', 0, 0, 50, 50, card, 'first');
  editor.createShape('RECTANGLE', 110, 0, 50, 50, undefined, 'other');
  const bare = editor.createShape('FRAME', 200, 0, 100, 100, undefined, 'bare');
  editor.createShape('RECTANGLE', 0, 0, 20, 20, bare, 'dot');
  // Without a fill the frame shows nothing at 280, 80, which is also beside the dot in its corner,
  // so only its box can be found there.
  editor.updateNode(bare, { fills: [] });
  const idOf = (wanted = '') => [...editor.graph.getAllNodes()].find(({ name }) => name === wanted)?.id ?? '';
  if (entered) editor.enterContainer(idOf(entered));
  editor.select([idOf(selected)]);
  // A canvas at 0, 0 makes the client coordinates of the rows equal to those on the canvas
  // element.
  const canvas = { getBoundingClientRect: () => ({ left: 0, top: 0 }) } as HTMLElement;
  // The title decides here: a row counts as opened by key only if its words begin with "a key", so
  // rewording one can change what it tests.
  selectForMenu(editor, canvas, { clientX, clientY } as MouseEvent, opener.startsWith('a key'));
  expect([...editor.state.selectedIds].map((id) => editor.getNode(id)?.name)).toEqual([expected]);
});
