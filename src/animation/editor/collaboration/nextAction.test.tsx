/*
 * Checks where one undo step ends and the next begins, by mixing input events with edits of one
 * layer's x and then undoing. Nothing here runs the test clock, so an ending that a release has
 * put off is still waiting when the next event arrives.
 */
import { expect, test } from 'vitest';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { createTestSession } from './testing/createTestSession';

function open() {
  const { session } = createTestSession(keyedProject());
  const { editor, events } = createTestEditor(keyedProject(), { session });
  const move = (x: number) =>
    editor.document.edit({ label: 'Позиция X', change: changeLayer('b', (layer) => ({ ...layer, x })) });
  const place = () => editor.state.view.layers.find(({ id }) => id === 'b')?.x;
  return { editor, events, move, place };
}

test.each([new PointerEvent('pointerdown'), new KeyboardEvent('keydown', { key: 'x' }), new InputEvent('beforeinput')])(
  'what begins with $type is a step of its own, also where a busy page has yet to end the last one',
  (beginning) => {
    const { editor, events, move, place } = open();
    editor.document.handleEditorPointerDown(new PointerEvent('pointerdown'));
    events.dispatchEvent(new PointerEvent('pointerup'));
    move(10);
    // This event has to carry out the waiting end of the last action at once. Otherwise 10 and 20
    // would share a step, and undo would go back past 10.
    events.dispatchEvent(beginning);
    move(20);
    editor.document.undoEdit();
    expect(place()).toBe(10);
  },
);

test('a key that is pressed before the last one is up begins a step of its own, and one that is held goes on with its', () => {
  const { editor, events, move, place } = open();
  const before = place();
  const press = (key: string, repeat = false) => events.dispatchEvent(new KeyboardEvent('keydown', { key, repeat }));
  press('ArrowRight');
  move(10);
  press('ArrowRight', true);
  move(20);
  // Another key ends the arrow's step, although no keyup came. The held arrow's 10 and 20 are one
  // step, so the first undo gives 20 and the second goes back to the start.
  press('Delete');
  move(30);
  editor.document.undoEdit();
  expect(place()).toBe(20);
  editor.document.undoEdit();
  expect(place()).toBe(before);
});
