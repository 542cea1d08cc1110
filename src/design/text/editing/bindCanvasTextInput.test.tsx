import { expect, test } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { createTinyEmitter } from '#design/scene';
import { createTypingHost } from '../testing/createTypingHost';
import { bindCanvasTextInput } from './bindCanvasTextInput';
import { createTextEditing } from './createTextEditing';

test('keys, keyboards on the screen and input methods write into the text that is edited', async () => {
  const emitter = createTinyEmitter<{ change: [] }>();
  const host = createTypingHost(null, () => emitter.emit('change'));
  const { graph, state } = host;
  const node = graph.createNode('TEXT', graph.getPages()[0].id, { text: '' });
  const editing = createTextEditing(host);
  const canvas = document.body.appendChild(document.createElement('button'));
  const unbind = bindCanvasTextInput(canvas, editing, {
    onEditingChange: (listener) => emitter.on('change', listener),
  });
  expect(document.querySelector('textarea')).toBeNull();
  editing.startTextEditing(node.id);

  await userEvent.keyboard('Hi{Enter}you{Backspace}');
  expect(node.text).toBe('Hi\nyo');
  await cdp().send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 });
  expect(node.text).toBe('Hi\nyoni');
  await cdp().send('Input.insertText', { text: '你' });
  expect(node.text).toBe('Hi\nyo你');
  document
    .querySelector('textarea')
    ?.dispatchEvent(new InputEvent('beforeinput', { inputType: 'deleteContentBackward' }));
  expect(node.text).toBe('Hi\nyo');

  await userEvent.keyboard('{Escape}');
  expect([state.editingTextId, document.querySelector('textarea'), document.activeElement]).toEqual([
    null,
    null,
    canvas,
  ]);
  unbind();
  canvas.remove();
});
