/*
 * Sends made-up pointer events to a canvas and to a button beside it, and checks which of them
 * still reach the listeners there. `fitForDrawing` listens on the window in the capture phase, so
 * what it ignores never gets into `heard`. Each test begins with new elements and an empty list,
 * and mostly compares that list, in order, with what should have come through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fitForDrawing } from './fitForDrawing';

let canvas: HTMLElement;
let button: HTMLElement;
let heard: string[];
let end: () => void;
const takeBack = vi.fn();
const isDrawing = vi.fn();

beforeEach(() => {
  canvas = document.body.appendChild(document.createElement('div'));
  button = document.body.appendChild(document.createElement('button'));
  heard = [];
  // The mock outlives a test, and calls left from an earlier one would break
  // `toHaveBeenCalledOnce`.
  takeBack.mockClear();
  isDrawing.mockReturnValue(false);
  // Pointers that no hand moves can't be captured.
  let held: number | undefined;
  // Answers from `held`, which `hear` sets when the pen comes down and empties when it is lifted.
  // A pen counts as in use only while this is true.
  canvas.hasPointerCapture = (id) => id === held;
  end = fitForDrawing(canvas, { takeBack, isDrawing });
  const hear = (event: Event) => {
    const { type, pointerId } = event as PointerEvent;
    if (pointerId === pen.pointerId) held = type === 'pointerup' ? undefined : pointerId;
    else heard.push(`${type.replace('pointer', '')} ${pointerId}`);
  };
  for (const place of [canvas, button])
    for (const type of ['pointerdown', 'pointermove', 'pointerup', 'click', 'contextmenu'])
      place.addEventListener(type, hear);
});
afterEach(() => {
  end();
  canvas.remove();
  button.remove();
});

const pen = { pointerId: 1, pointerType: 'pen' };
const touch = (pointerId: number) => ({ pointerId, pointerType: 'touch' });

function send(type: string, pointer: PointerEventInit, at = 0, target: HTMLElement = canvas): void {
  const event = new PointerEvent(type, { bubbles: true, cancelable: true, clientX: 100, ...pointer });
  // An event's time can't be assigned, and the 300 ms after a stroke are measured by it.
  Object.defineProperty(event, 'timeStamp', { value: at });
  target.dispatchEvent(event);
}

test.each([
  ['canvas', () => canvas],
  ['button', () => button],
])('the hand that came before a pen on a %s has done nothing, and isn’t heard until it is lifted', (_, place) => {
  send('pointerdown', touch(2));
  send('pointerdown', pen, 0, place());
  expect(takeBack).toHaveBeenCalledOnce();
  send('pointermove', touch(2));
  send('pointerup', pen);
  send('pointermove', touch(2));
  send('pointerup', touch(2));
  expect(heard).toEqual(['down 2']);
});

test('the hand that comes while the pen draws presses nothing, wherever it lies', () => {
  send('pointerdown', pen);
  for (const place of [canvas, button])
    for (const type of ['pointerdown', 'pointermove', 'pointerup', 'click']) send(type, touch(2), 0, place);
  expect([heard, takeBack.mock.calls]).toEqual([[], []]);
});

test('a hand that rolls off after a stroke leaves no mark; buttons and later fingers are heard', () => {
  send('pointerdown', pen);
  send('pointerup', pen, 1000);
  // Only 50 ms after the pen, so this is a palm, and the wait starts anew at 1050. Finger 4 comes
  // 450 ms later and is heard; finger 3 is heard because the button lies outside the canvas.
  send('pointerdown', touch(2), 1050);
  send('pointerdown', touch(3), 1100, button);
  send('pointerup', touch(2), 1200);
  send('pointerdown', touch(4), 1500);
  send('pointermove', touch(4), 1500);
  expect(heard).toEqual(['down 3', 'down 4', 'move 4']);
});

test('a pen that draws opens no menu, and one that is held still does', () => {
  send('pointerdown', pen);
  // 50 pixels from where the pen came down, beyond its slack of 6. The id is another one because
  // `hear` doesn't list events with the pen's own.
  send('contextmenu', { ...pen, pointerId: 9, clientX: 150 });
  expect(heard).toEqual([]);
  send('contextmenu', { ...pen, pointerId: 9 });
  expect(heard).toEqual(['contextmenu 9']);
});

test.each([
  ['amid a line isn’t heard, also when the next line begins', true, 30, ['down 2', 'move 2', 'up 2', 'down 4']],
  ['that has hardly begun may zoom', true, 5, ['down 2', 'move 2', 'down 3', 'up 2', 'move 3', 'down 4']],
  ['that drags something may zoom', false, 30, ['down 2', 'move 2', 'down 3', 'up 2', 'move 3', 'down 4']],
])('a second finger beside one %s', (_, draws, way, expected) => {
  isDrawing.mockReturnValue(draws);
  send('pointerdown', touch(2));
  // 30 pixels exceed the finger's slack of 10, and 5 don't.
  send('pointermove', { ...touch(2), clientX: 100 + way });
  send('pointerdown', touch(3));
  send('pointerup', touch(2));
  // No line is in the hand now, yet a finger 3 that was refused stays unheard: that was settled
  // when it came down.
  isDrawing.mockReturnValue(false);
  send('pointermove', touch(3));
  send('pointerdown', touch(4));
  expect(heard).toEqual(expected);
});
