/*
 * Feeds made-up wheel turns to the classifier: single ones from a table, each to a fresh
 * classifier, then a timed series to one classifier, which remembers the last notch.
 */
import { expect, test } from 'vitest';
import { createWheelClassifier, type WheelTurn } from './createWheelClassifier';

const turn = (changes: Partial<WheelTurn>): WheelTurn => ({
  deltaX: 0,
  deltaY: 0,
  deltaMode: 0,
  ctrlKey: false,
  metaKey: false,
  shiftKey: false,
  timeStamp: 0,
  ...changes,
});
const zoom = (scale: number) => ({ kind: 'zoom', scale: expect.closeTo(scale, 4) });

test.each<[string, Partial<WheelTurn>, object]>([
  ['a trackpad’s pinch', { ctrlKey: true, deltaY: -10 }, zoom(1.1487)],
  ['a long pinch', { ctrlKey: true, deltaY: 1000 }, zoom(0.1)],
  ['the wheel with Meta', { metaKey: true, deltaY: 100 }, zoom(0.6065)],
  ['the wheel with Shift', { shiftKey: true, deltaY: 30 }, { kind: 'pan', dx: 60, dy: 0 }],
  ['a slanted swipe with Shift', { shiftKey: true, deltaX: 40, deltaY: 30 }, { kind: 'pan', dx: 80, dy: 60 }],
  ['a whole page', { deltaMode: 2, deltaY: 1 }, { kind: 'pan', dx: 0, dy: 120 }],
])('%s', (_, changes, intent) => expect(createWheelClassifier('mac')(turn(changes))).toEqual(intent));

test('notches in a row reach further each, until the wheel turns back', () => {
  const classify = createWheelClassifier('windows');
  const pans = [120, 120, 120, 120, 120, -120].map((notch, k) => {
    const intent = classify(turn({ deltaY: notch, wheelDeltaX: 0, wheelDeltaY: -notch, timeStamp: k * 20 }));
    return intent.kind === 'pan' && Math.round(intent.dy);
  });
  // The steps 8, 20 and 50 are doubled to 16, 40 and 100; the next, 125, is cut to 120, and the
  // turn back starts at 8 again.
  expect(pans).toEqual([16, 40, 100, 120, 120, -16]);
  // More than 50 ms have passed, so the step is 8 again; the third, 50, is cut to 40 for a zoom:
  // exp(-40 * 0.005) = 0.8187.
  const [first, second, third] = [0, 20, 40].map((timeStamp) =>
    classify(turn({ ctrlKey: true, deltaY: 120, timeStamp: 9000 + timeStamp })),
  );
  expect([first, second, third]).toEqual([zoom(0.9608), zoom(0.9048), zoom(0.8187)]);
  expect(createWheelClassifier('other')(turn({ ctrlKey: true, deltaY: 120 }))).toEqual(first);
  // A fraction is no notch, so its pixels are just doubled.
  expect(classify(turn({ deltaY: 12.5, timeStamp: 20_000 }))).toEqual({ kind: 'pan', dx: 0, dy: 25 });
});
