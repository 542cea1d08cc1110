import { expect, test } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { createTinyEmitter } from '#design/scene';
import { createTypingHost } from '../testing/createTypingHost';
import { bindCanvasTextInput } from './bindCanvasTextInput';
import { createTextEditing } from './createTextEditing';

/** A text that is being edited on a page. */
function openTyping() {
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
  const end = () => {
    unbind();
    canvas.remove();
  };
  return { node, state, canvas, end };
}

test('keys, keyboards on the screen and input methods write into the text that is edited', async () => {
  const { node, state, canvas, end } = openTyping();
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
  end();
});

const composition = (type: string, data = '') => new CompositionEvent(type, { data });
const input = (data: string, isComposing = false) => new InputEvent('input', { data, isComposing });
const confirm = () => new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', keyCode: 229, cancelable: true });

test.each([
  [
    'an accented letter in WebKit on Linux',
    [input('f'), input('ê', true), composition('compositionend', 'ê'), input('t'), input('ê', true), input('ê')],
    'fêtê',
  ],
  [
    'a Japanese word in Safari, confirmed by Return',
    [
      composition('compositionstart'),
      composition('compositionupdate', 'にほん'),
      input('日本', true),
      composition('compositionend', '日本'),
      confirm(),
    ],
    '日本',
  ],
])('%s is written once', (_, events, text) => {
  const { node, end } = openTyping();
  const field = document.querySelector('textarea');
  for (const event of events) field?.dispatchEvent(event);
  expect(node.text).toBe(text);
  end();
});

test('several lines that come at once are written once, and what comes next, too', async () => {
  const { node, end } = openTyping();
  document.execCommand('insertText', false, 'ab\ncd');
  expect(node.text).toBe('ab\ncd');
  await cdp().send('Input.insertText', { text: 'ef\n\ngh' });
  await userEvent.keyboard('i');
  expect(node.text).toBe('ab\ncdef\n\nghi');
  end();
});

test('undo takes back a word that is still being composed, and typing goes on', async () => {
  const { node, end } = openTyping();
  await userEvent.keyboard('Hi ');
  await cdp().send('Input.imeSetComposition', { text: 'you', selectionStart: 3, selectionEnd: 3 });
  expect(node.text).toBe('Hi you');
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(node.text).toBe('');
  await userEvent.keyboard('Oh');
  expect(node.text).toBe('Oh');
  end();
});
