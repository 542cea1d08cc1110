import { expect, test } from 'vitest';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { createTestSession } from './testing/createTestSession';

test.each([new PointerEvent('pointerdown'), new KeyboardEvent('keydown', { key: 'x' }), new InputEvent('beforeinput')])(
  'what begins with $type is a step of its own, also where a busy page has yet to end the last one',
  (beginning) => {
    const { session } = createTestSession(keyedProject());
    const { editor, events } = createTestEditor(keyedProject(), { session });
    const move = (x: number) =>
      editor.document.edit({ label: 'Позиция X', change: changeLayer('b', (layer) => ({ ...layer, x })) });
    const place = () => editor.state.view.layers.find(({ id }) => id === 'b')?.x;
    editor.document.handleEditorPointerDown(new PointerEvent('pointerdown'));
    events.dispatchEvent(new PointerEvent('pointerup'));
    move(10);
    events.dispatchEvent(beginning);
    move(20);
    editor.document.undoEdit();
    expect(place()).toBe(10);
  },
);
