/*
 * Sends made-up touch and wheel events to a small scrolling page and checks which steps between
 * tabs come of them. The clock is a variable that only the tests move, so pauses and delays are
 * exact and nothing has to wait. Each test gets a new page with new listeners.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { followHomeGestures } from './followHomeGestures';

let time: number;
let page: HTMLElement;
let button: HTMLButtonElement;
let stop: () => void;
/**
 * Answers that there is a next tab, so every step counts as taken.
 */
const stepTab = vi.fn((_step: number) => true);
const press = vi.fn();

/** A page of 300 pixels with 1000 pixels of content, scrolled to its end. */
beforeEach(() => {
  time = 10_000;
  page = document.body.appendChild(document.createElement('div'));
  page.style.cssText = 'height: 300px; overflow: auto';
  page.innerHTML = '<button style="height: 1000px"></button><div class="dropdown"></div>';
  page.scrollTop = 700;
  button = page.querySelector('button') as HTMLButtonElement;
  button.addEventListener('click', press);
  stop = followHomeGestures(page, { now: () => time, stepTab });
});

afterEach(() => {
  stop();
  page.remove();
  // Forgets the calls but keeps what `stepTab` answers.
  vi.clearAllMocks();
});

function swipe(dx: number, dy: number, target: Element = button): void {
  const touch = (x: number, y: number) => new Touch({ identifier: 1, target, clientX: x, clientY: y });
  const [start, end] = [touch(200, 200), touch(200 + dx, 200 + dy)];
  // A finger that has left is no longer among the `touches`, so the end carries it in
  // `changedTouches` alone.
  target.dispatchEvent(new TouchEvent('touchstart', { bubbles: true, touches: [start], changedTouches: [start] }));
  target.dispatchEvent(new TouchEvent('touchend', { bubbles: true, changedTouches: [end] }));
}

/**
 * False means that the page has taken the turn for itself and prevented the scrolling.
 */
function turnWheel(deltaY: number, deltaMode = 0): boolean {
  return button.dispatchEvent(new WheelEvent('wheel', { bubbles: true, cancelable: true, deltaY, deltaMode }));
}

// A step takes 70 pixels and more than 1.4 times the way sideways: 40 asks for more than 56, which
// 70 is, but 50 asks for more than 70.
test.each([
  ['a long swipe up at the end goes on', 700, [40, -70], [[1]]],
  ['a shorter one does not', 700, [0, -69], []],
  ['a slanting one does not', 700, [50, -70], []],
  ['a swipe up further above scrolls', 300, [0, -200], []],
  ['a swipe down at the top goes back', 0, [0, 90], [[-1]]],
  ['a swipe down at the end scrolls', 700, [0, 90], []],
])('%s', (_, scrollTop, [dx, dy], steps) => {
  page.scrollTop = scrollTop;
  swipe(dx, dy);
  expect(stepTab.mock.calls).toEqual(steps);
});

test('a swipe in an open menu is not for the page', () => {
  swipe(0, -200, page.querySelector('.dropdown') as Element);
  expect(stepTab).not.toHaveBeenCalled();
});

test('the click that follows a swipe opens nothing, a later one does', () => {
  // 13 pixels are more than a tap, yet far too few for a step.
  swipe(0, 13);
  button.click();
  expect(press).not.toHaveBeenCalled();
  // The delay ends at exactly 400 milliseconds.
  time += 400;
  button.click();
  expect(press).toHaveBeenCalledOnce();
});

test('the wheel goes on after 90 pixels beyond the end, once for each flick', () => {
  expect(turnWheel(50)).toBe(false);
  expect(stepTab).not.toHaveBeenCalled();
  turnWheel(50);
  expect(stepTab.mock.calls).toEqual([[1]]);
  // Turns 100 milliseconds apart remain one flick.
  for (time += 100; time < 10_600; time += 100) turnWheel(100);
  expect(stepTab).toHaveBeenCalledOnce();
  time += 200;
  // Six lines of 16 pixels make 96, enough for a step.
  turnWheel(6, 1);
  expect(stepTab).toHaveBeenCalledTimes(2);
});

test('a flick that began further above only scrolls', () => {
  page.scrollTop = 300;
  expect(turnWheel(400)).toBe(true);
  page.scrollTop = 700;
  // Too short a pause for a new gesture, so the turn still belongs to the one that began above.
  time += 100;
  turnWheel(400);
  expect(stepTab).not.toHaveBeenCalled();
});
