/*
 * Sends made-up mouse, key and paste events through the page and reads from `dispatchEvent`
 * whether they were held back: false means that somebody called `preventDefault`.
 */
import { expect, test } from 'vitest';
import { holdMiddlePaste } from './holdMiddlePaste';
import { keepPageDuringDrags } from './keepPage';

const send = (event: Event, target: EventTarget = document.body) => target.dispatchEvent(event);
/**
 * Without `cancelable`, `preventDefault` would do nothing and each answer would be true.
 */
const mouse = (type: string, button: number, buttons = 0) =>
  new MouseEvent(type, { button, buttons, bubbles: true, cancelable: true });

test('what the middle button pastes reaches only a text field that it was pressed on', () => {
  const end = holdMiddlePaste();
  const field = document.body.appendChild(document.createElement('textarea'));
  const heard: string[] = [];
  const hear = () => heard.push('paste');
  field.addEventListener('paste', hear);
  const paste = () => send(new ClipboardEvent('paste', { bubbles: true, cancelable: true }), field);
  send(mouse('auxclick', 1));
  expect([paste(), heard]).toEqual([false, []]);
  // Ctrl+V right after it is meant.
  send(new KeyboardEvent('keydown', { key: 'v', ctrlKey: true }));
  expect([paste(), heard]).toEqual([true, ['paste']]);
  // Pressed on the field itself, the button starts no wait, so the paste passes.
  send(mouse('auxclick', 1), field);
  expect([paste(), heard]).toEqual([true, ['paste', 'paste']]);
  end();
  field.remove();
});

test('the buttons at a mouse’s side lead nowhere while the main one holds something', () => {
  const end = keepPageDuringDrags();
  // `buttons` is 8 for the side button alone, which is even; 9 adds the main one and makes it odd.
  expect([send(mouse('mousedown', 3, 8)), send(mouse('mouseup', 3))]).toEqual([true, true]);
  expect(send(mouse('mousedown', 3, 9))).toBe(false);
  // The drag has ended first.
  expect(send(mouse('mouseup', 3))).toBe(false);
  end();
});
