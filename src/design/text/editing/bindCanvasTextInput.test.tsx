import { expect, onTestFinished, test, vi } from 'vitest';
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
  onTestFinished(() => {
    unbind();
    canvas.remove();
  });
  /** As a press on the canvas does. */
  const placeCaret = (place: number, anchor?: number) => {
    editing.textEditor.select(place, anchor);
    host.textSelectionChanged();
  };
  return { node, state, canvas, placeCaret, editing };
}

test('keys, keyboards on the screen and input methods write into the text that is edited', async () => {
  const { node, state, canvas } = openTyping();
  await userEvent.keyboard('Hi{Enter}you{Backspace}');
  expect(node.text).toBe('Hi\nyo');
  await cdp().send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 });
  expect(node.text).toBe('Hi\nyoni');
  await cdp().send('Input.insertText', { text: '你' });
  expect(node.text).toBe('Hi\nyo你');
  keyboard.delete();
  expect(node.text).toBe('Hi\nyo');
  // The field has nothing of what stands there.
  await userEvent.keyboard('{ArrowLeft}');
  document
    .querySelector('textarea')
    ?.dispatchEvent(new InputEvent('beforeinput', { inputType: 'deleteContentBackward' }));
  expect(node.text).toBe('Hi\no');

  await userEvent.keyboard('{Escape}');
  expect([state.editingTextId, document.querySelector('textarea'), document.activeElement]).toEqual([
    null,
    null,
    canvas,
  ]);
});

/** What a keyboard does to the field. Many tell of no key, and some replace letters that they have just written. */
const keyboard = {
  write: (text: string) => document.execCommand('insertText', false, text),
  replace(letters: number, text: string) {
    const field = document.querySelector('textarea');
    const end = field?.value.length ?? 0;
    field?.setSelectionRange(Math.max(0, end - letters), end);
    document.execCommand('insertText', false, text);
  },
  delete: () => document.execCommand('delete'),
  compose: (text: string) =>
    cdp().send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length }),
  /** A word that is there already. */
  composeAnew: (replacementStart: number, replacementEnd: number, text: string) =>
    cdp().send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
      replacementStart,
      replacementEnd,
    }),
  finish: (text: string) => cdp().send('Input.insertText', { text }),
  press: (keys: string) => userEvent.keyboard(keys),
};

type Act = { [Name in keyof typeof keyboard]: [Name, ...Parameters<(typeof keyboard)[Name]>] }[keyof typeof keyboard];

test.each<[string, string, readonly Act[]]>([
  [
    'Korean that replaces each syllable',
    '한글',
    [
      ['write', 'ㅎ'],
      ['replace', 1, '하'],
      ['replace', 1, '한'],
      ['write', 'ㄱ'],
      ['replace', 1, '그'],
      ['replace', 1, '글'],
    ],
  ],
  ['Korean that deletes each syllable first', '하', [['write', 'ㅎ'], ['delete'], ['write', '하']]],
  [
    'the accent of a held key',
    'cafés',
    [
      ['press', 'cafe'],
      ['replace', 1, 'é'],
      ['press', 's'],
    ],
  ],
  [
    'another skin of the same emoji',
    '👍🏿!',
    [
      ['write', '👍🏻'],
      ['replace', 4, '👍🏿'],
      ['press', '!'],
    ],
  ],
  [
    'a corrected word',
    'the cat',
    [
      ['press', 'teh'],
      ['replace', 3, 'the'],
      ['press', ' cat'],
    ],
  ],
  [
    'a finished word that is composed anew',
    'hello',
    [
      ['compose', 'helo'],
      ['finish', 'helo'],
      ['composeAnew', 0, 4, 'hello'],
      ['finish', 'hello'],
    ],
  ],
  [
    'a letter right after the same composed one',
    'aa',
    [
      ['compose', 'a'],
      ['finish', 'a'],
      ['press', 'a'],
    ],
  ],
  [
    'a tone that is a letter of its own',
    'é',
    [
      ['press', 'e'],
      ['write', '\u0301'],
    ],
  ],
  [
    'a letter where the arrows have led',
    'hełlo',
    [
      ['press', 'helo{ArrowLeft}{ArrowLeft}l'],
      ['replace', 1, 'ł'],
    ],
  ],
])('%s is written as it was typed', async (_, text, acts) => {
  const { node } = openTyping();
  for (const [name, ...values] of acts) await (keyboard[name] as (...values: unknown[]) => unknown)(...values);
  expect(node.text).toBe(text);
});

test('a word that is composed after Page Up stands where the caret is', async () => {
  const { node } = openTyping();
  await userEvent.keyboard('one{PageUp}');
  const field = document.querySelector('textarea');
  field?.setSelectionRange(0, 0);
  // So the key comes that an input method takes.
  field?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Process', keyCode: 229, bubbles: true }));
  await keyboard.compose('ni');
  await keyboard.finish('你');
  expect(node.text).toBe('one你');
});

test('a press elsewhere ends the word that is composed, and what comes next lands there', async () => {
  const { node, placeCaret } = openTyping();
  await keyboard.compose('Helo');
  placeCaret(3);
  await keyboard.compose('l');
  expect(node.text).toBe('Hello');
  await keyboard.finish('l');
  await userEvent.keyboard('{Backspace}p');
  expect(node.text).toBe('Helpo');
});

const composition = (type: string, data = '') => new CompositionEvent(type, { data });
const input = (isComposing = false) => new InputEvent('input', { isComposing });
const confirm = () => new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', keyCode: 229, cancelable: true });

test.each<[string, string, readonly [value: string, event: Event][]]>([
  [
    'an accented letter in WebKit on Linux',
    'fêtê',
    [
      ['f', input()],
      ['fê', input(true)],
      ['fê', composition('compositionend', 'ê')],
      ['fêt', input()],
      ['fêtê', input(true)],
      ['fêtê', input()],
    ],
  ],
  [
    'a Japanese word in Safari, confirmed by Return',
    '日本',
    [
      ['', composition('compositionstart')],
      ['', composition('compositionupdate', 'にほん')],
      ['にほん', input(true)],
      ['', input(true)],
      ['日本', input(true)],
      ['日本', composition('compositionend', '日本')],
      ['日本', confirm()],
    ],
  ],
])('%s is written once', (_, text, steps) => {
  const { node } = openTyping();
  const field = document.querySelector('textarea');
  for (const [value, event] of steps) {
    if (field && field.value !== value) field.value = value;
    field?.dispatchEvent(event);
  }
  expect(node.text).toBe(text);
});

test('a syllable that replaces selected letters is written without a pause for the keyboard', () => {
  const { node, placeCaret } = openTyping();
  document.execCommand('insertText', false, '안녕');
  placeCaret(1, 2);
  const field = document.querySelector('textarea');
  const leave = vi.fn();
  field?.addEventListener('blur', leave);
  // Some keyboards take the composed syllable back, and write it for good then.
  for (const [value, event] of [
    ['', composition('compositionstart')],
    ['가', input(true)],
    ['', input(true)],
    ['', composition('compositionend')],
    ['가', input()],
  ] as const) {
    if (field) field.value = value;
    field?.dispatchEvent(event);
  }
  expect([node.text, leave.mock.calls]).toEqual(['안가', []]);
});

test('several lines that come at once are written once, and what comes next, too', async () => {
  const { node } = openTyping();
  document.execCommand('insertText', false, 'ab\ncd');
  expect(node.text).toBe('ab\ncd');
  await cdp().send('Input.insertText', { text: 'ef\n\ngh' });
  await userEvent.keyboard('i');
  expect(node.text).toBe('ab\ncdef\n\nghi');
});

test('undo takes back a word that is still being composed, and typing goes on', async () => {
  const { node } = openTyping();
  await userEvent.keyboard('Hi ');
  await cdp().send('Input.imeSetComposition', { text: 'you', selectionStart: 3, selectionEnd: 3 });
  expect(node.text).toBe('Hi you');
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(node.text).toBe('');
  await userEvent.keyboard('Oh');
  expect(node.text).toBe('Oh');
});

const [bold, item] = [{ fontWeight: 700 }, { listType: 'UNORDERED', indentation: 1 } as const];

test.each<[string, string, keys: string, boldWords: string[], items: number]>([
  ['Ctrl+V', '', '{Control>}v{/Control}', ['sale', 'sale'], 2],
  ['Ctrl+Shift+V', '', '{Control>}{Shift>}v{/Shift}{/Control}', [], 0],
  ['Ctrl+V after another program copied the same letters', 'sale\none\n', '{Control>}v{/Control}', [], 0],
])(
  'letters and lines that were copied are pasted into the text of another design by %s',
  async (_, other, keys, words, items) => {
    const from = openTyping();
    from.editing.commitTextEdit();
    from.editing.host.graph.updateNode(from.node.id, {
      text: 'Big sale\none\nend',
      styleRuns: [{ start: 4, length: 4, style: { ...bold, textStyleId: '1:2' } }],
      textParagraphs: [item, item],
    });
    from.editing.startTextEditing(from.node.id);
    from.placeCaret(13, 4);
    await userEvent.keyboard('{Control>}c{/Control}');
    if (other) await navigator.clipboard.writeText(other);
    from.editing.commitTextEdit();

    const { node } = openTyping();
    await userEvent.keyboard('x');
    await userEvent.keyboard(keys);
    await userEvent.keyboard(keys);
    expect(node.text).toBe('xsale\none\nsale\none\n');
    expect(node.styleRuns.map(({ start, length }) => node.text.slice(start, start + length))).toEqual(words);
    expect(node.styleRuns.every(({ style }) => !style.textStyleId)).toBe(true);
    expect(node.textParagraphs.filter(({ listType }) => listType !== 'NONE').length).toBe(items);
  },
);
