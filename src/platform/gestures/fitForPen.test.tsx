/*
 * Plays pens and fingers on a canvas and a button, and compares what their listeners hear with
 * what `fitForPen` should let through. Its handlers on the window come first, so an ignored event
 * is missing from `heard`. The pen's capture is imitated by `held`, which follows the pen events
 * that reach the elements.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fitForPen } from './fitForPen';

let canvas: HTMLElement;
let button: HTMLElement;
let heard: string[];
let end: () => void;
const takeBack = vi.fn();

beforeEach(() => {
  canvas = document.body.appendChild(document.createElement('div'));
  button = document.body.appendChild(document.createElement('button'));
  heard = [];
  takeBack.mockClear();
  // Pointers that no hand moves can't be captured.
  let held: number | undefined;
  canvas.hasPointerCapture = (id) => id === held;
  end = fitForPen(canvas, takeBack);
  const hear = (event: Event) => {
    const { type, pointerId } = event as PointerEvent;
    // The pen's own events only switch its capture; `heard` tells of the other pointers.
    if (pointerId === pen.pointerId) held = type === 'pointerup' ? undefined : pointerId;
    else heard.push(`${type.replace('pointer', '')} ${pointerId}`);
  };
  for (const place of [canvas, button])
    for (const type of ['pointerdown', 'pointermove', 'pointerup', 'click', 'contextmenu'])
      place.addEventListener(type, hear);
});
afterEach(() => {
  // Handlers left on the window would go on ignoring events and calling `takeBack` in later tests.
  end();
  canvas.remove();
  button.remove();
});

const pen = { pointerId: 1, pointerType: 'pen' };
const touch = (pointerId: number) => ({ pointerId, pointerType: 'touch' });

function send(type: string, pointer: PointerEventInit, at = 0, target: HTMLElement = canvas): void {
  const event = new PointerEvent(type, { bubbles: true, cancelable: true, clientX: 100, ...pointer });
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
  // Lifting the pen doesn't free finger 2, which became a palm when the pen came down.
  send('pointermove', touch(2));
  send('pointerup', touch(2));
  expect(heard).toEqual(['down 2']);
});

test('the hand that comes while the pen draws presses nothing, wherever it lies', () => {
  send('pointerdown', pen);
  // The click is ignored even after the pointerup, because a palm is remembered beyond its
  // lifting.
  for (const place of [canvas, button])
    for (const type of ['pointerdown', 'pointermove', 'pointerup', 'click']) send(type, touch(2), 0, place);
  expect([heard, takeBack.mock.calls]).toEqual([[], []]);
});

test('a hand that rolls off after a stroke leaves no mark; buttons and later fingers are heard', () => {
  send('pointerdown', pen);
  send('pointerup', pen, 1000);
  send('pointerdown', touch(2), 1050);
  send('pointerdown', touch(3), 1100, button);
  send('pointerup', touch(2), 1200);
  // The palm at 1050 renewed the wait, its lifting at 1200 didn't: 450 ms have passed, more than
  // the 300 needed.
  send('pointerdown', touch(4), 1500);
  send('pointermove', touch(4), 1500);
  expect(heard).toEqual(['down 3', 'down 4', 'move 4']);
});

test('a pen that draws opens no menu, and one that is held still does', () => {
  send('pointerdown', pen);
  send('contextmenu', { ...pen, pointerId: 9, clientX: 150 });
  expect(heard).toEqual([]);
  // Back at 100, where the pen came down: the distance is 0, within the slack of 6, so the menu
  // may open though the pen is still captured.
  send('contextmenu', { ...pen, pointerId: 9 });
  expect(heard).toEqual(['contextmenu 9']);
});
