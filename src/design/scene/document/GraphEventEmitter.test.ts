/*
 * Checks how events are held back and delivered. What is emitted inside a batch waits in a buffer
 * until the outermost batch has succeeded, and a batch that throws drops its own. Plain functions
 * subscribed to 'node:deleted' record what reached them, and in which order.
 */
import { expect, test, vi } from 'vitest';
import { GraphEventEmitter } from './GraphEventEmitter';

test('what nested batches tell comes in its order, after everything is done', () => {
  const emitter = new GraphEventEmitter();
  const heard: string[] = [];
  emitter.on('node:deleted', (id) => heard.push(id));
  emitter.batch(() => {
    emitter.emit('node:deleted', 'a', null);
    emitter.batch(() => emitter.emit('node:deleted', 'b', null));
    emitter.emit('node:deleted', 'c', null);
    // The inner batch is over by now, yet 'b' still waits: its delivery moved to the outer buffer,
    // between 'a' and 'c'.
    expect(heard).toEqual([]);
  });
  expect(heard).toEqual(['a', 'b', 'c']);
});

test('a batch that fails tells nothing, and the next one works', () => {
  const emitter = new GraphEventEmitter();
  const handler = vi.fn();
  emitter.on('node:deleted', handler);
  const failure = new Error('no');
  const failing = () =>
    emitter.batch(() => {
      emitter.emit('node:deleted', 'a', null);
      throw failure;
    });
  expect(failing).toThrow(failure);
  // Had the failed batch left its buffer on the stack, 'b' would land there and never be told.
  emitter.batch(() => emitter.emit('node:deleted', 'b', null));
  expect(handler.mock.calls).toEqual([['b', null]]);
});

test('handlers that fail stop neither the batch nor the events after theirs', () => {
  const emitter = new GraphEventEmitter();
  const second = vi.fn();
  emitter.on('node:deleted', (id) => {
    throw new Error(id);
  });
  emitter.on('node:deleted', second);
  const run = () => emitter.batch(() => ['a', 'b', 'c'].map((id) => emitter.emit('node:deleted', id, null)));
  expect(run).toThrow(
    expect.objectContaining({
      name: 'CommittedGraphEventError',
      message: 'Committed graph event delivery failed',
      committed: true,
      errors: [new Error('a'), new Error('b'), new Error('c')],
    }),
  );
  // A throw ends the round of its own event, so the second handler hears none of the three.
  expect(second).not.toHaveBeenCalled();
});

test('an event reaches those who had subscribed when it began', () => {
  const emitter = new GraphEventEmitter();
  const heard: string[] = [];
  const late = () => heard.push('late');
  const removed = () => heard.push('removed');
  emitter.on('node:deleted', () => {
    emitter.on('node:deleted', late);
    forget();
  });
  emitter.on('node:deleted', removed);
  const forget = emitter.on('node:deleted', removed);
  emitter.emit('node:deleted', 'a', null);
  expect(heard).toEqual(['removed', 'removed']);
  // One `forget` dropped both subscriptions of `removed`, which share a function, so only 'late'
  // is added now.
  emitter.emit('node:deleted', 'a', null);
  expect(heard).toEqual(['removed', 'removed', 'late']);
});
