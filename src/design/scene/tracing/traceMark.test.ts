/*
 * Checks that a trace makes an event and a performance mark only between the start and the stop of
 * listening.
 */
import { expect, test } from 'vitest';
import { listenToTraces, type TraceEvent, traceMark } from './traceMark';

test('a trace reaches those who listen, and leaves no mark without them', () => {
  // Marks belong to the whole process, so earlier ones would spoil the list compared at the end.
  performance.clearMarks();
  const events: TraceEvent[] = [];
  traceMark('render:requested');
  const stop = listenToTraces((event) => events.push(event));
  traceMark('render:requested', { kind: 'repaint' });
  traceMark('wheel:flush');
  stop();
  traceMark('render:end');
  expect(events).toMatchObject([
    { name: 'render:requested', detail: { kind: 'repaint' } },
    { name: 'wheel:flush', detail: {} },
  ]);
  // Equal times are allowed, as two calls may fall within one tick of the clock.
  expect(events[1].timestamp).toBeGreaterThanOrEqual(events[0].timestamp);
  const marks = performance.getEntriesByType('mark').filter(({ name }) => name.startsWith('quirefield:'));
  expect(marks.map(({ name }) => name)).toEqual(['quirefield:render:requested', 'quirefield:wheel:flush']);
});
