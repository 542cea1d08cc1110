/*
 * Sends made-up pointer presses through the window's listeners and checks which of them end
 * walking by keyboard. Each row gives the properties of one press and whether walking should go on
 * after it.
 */
import { expect, test } from 'vitest';
import { isWalking } from './isWalking';

// As browsers and screen readers tell them; Safari 16.4 is the one whose mouse has no pressure.
test.each([
  ['a mouse', { pointerType: 'mouse', width: 1, height: 1, pressure: 0.5 }, false],
  ['a mouse in Safari 16.4', { pointerType: 'mouse', width: 1, height: 1, detail: 1 }, false],
  ['a finger', { pointerType: 'touch', width: 23, height: 23, pressure: 1 }, false],
  ['a finger on an iPad', { pointerType: 'touch', width: 40, height: 40 }, false],
  ['a pen', { pointerType: 'pen', width: 1, height: 1, pressure: 0.1 }, false],
  ['VoiceOver', { pointerType: 'mouse', width: 0, height: 0, pressure: 0.5 }, true],
  ['NVDA', { pointerType: 'mouse', width: 1, height: 1 }, true],
  ['TalkBack', { pointerType: 'touch', width: 0.5, height: 0.5 }, true],
])('after a press by %s', (_, press, stillWalks) => {
  // The module keeps its state between rows, so Tab followed by a focus change first brings
  // walking back, whatever the previous press did.
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }));
  document.body.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  expect(isWalking()).toBe(true);
  document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, ...press }));
  expect(isWalking()).toBe(stillWalks);
});
