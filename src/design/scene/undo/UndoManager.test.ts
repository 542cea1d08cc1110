/*
 * Tests the history with small entries that change a string or a number, so that the outcome shows
 * which forward and inverse functions ran. Many expectations put calls such as undo() and redo()
 * into one array; its items are evaluated from left to right, so their order is part of the test.
 */
import { expect, test, vi } from 'vitest';
import type { UndoEntry } from './UndoEntry';
import { UndoManager } from './UndoManager';

/** A text that grows by one letter with each step. */
function writer(manager = new UndoManager()) {
  let text = '';
  const step = (letter: string, coalesceKey?: string): UndoEntry => ({
    label: letter,
    forward: () => {
      text += letter;
    },
    inverse: () => {
      text = text.slice(0, -1);
    },
    coalesceKey,
  });
  return { manager, step, text: () => text };
}

test('steps are taken back and done again by their names; new work ends redoing', () => {
  const { manager, step, text } = writer();
  manager.execute(step('a'));
  manager.execute(step('b'));
  expect([manager.undo(), text(), manager.redoLabel, manager.redo(), text()]).toEqual(['b', 'a', 'b', 'b', 'ab']);
  manager.undo();
  manager.execute(step('c'));
  // Executing c has dropped the undone b, so two undos empty the stack and the third gives null.
  expect([text(), manager.canRedo, manager.undo(), manager.undo(), manager.undo(), text()]).toEqual([
    'ac',
    false,
    'c',
    'a',
    null,
    '',
  ]);
});

test('edits with one key become one step: back to before the first, forward to the last', () => {
  const { manager } = writer();
  let value = 0;
  const set = (from: number, to: number) => {
    const entry: UndoEntry = {
      label: `to ${to}`,
      forward: () => {
        value = to;
      },
      inverse: () => {
        value = from;
      },
      coalesceKey: 'value',
    };
    manager.execute(entry);
    return entry;
  };
  const entries = [set(0, 1), set(1, 2), set(2, 3)];
  expect(manager.undoStack).toHaveLength(1);
  // The merged step is a new object with the last forward and the first inverse, so none of the
  // three entries is on a stack.
  expect(entries.map((entry) => manager.stateOf(entry))).toEqual([null, null, null]);
  expect([manager.undo(), value, manager.redo(), value]).toEqual(['to 3', 0, 'to 3', 3]);
});

test('a batch is one step, with the batches inside it in their places', () => {
  const { manager, step, text } = writer();
  manager.runBatch('all', () => {
    manager.execute(step('a'));
    manager.runBatch('inner', () => manager.execute(step('b')));
    // A batch without entries adds nothing to the outer one.
    manager.runBatch('empty', () => undefined);
    manager.execute(step('c'));
    // Entries of an open batch aren't on the undo stack yet, and no settler is there to end it.
    expect(manager.canUndo).toBe(false);
  });
  expect([manager.undoStack.length, manager.undo(), text(), manager.redo(), text()]).toEqual([
    1,
    'all',
    '',
    'all',
    'abc',
  ]);
});

test('a batch that fails is taken back, last entry first, and leaves no trace', () => {
  const onChange = vi.fn();
  const { manager, step, text } = writer(new UndoManager({ onChange }));
  const failure = new Error('no');
  const failing = () =>
    manager.runBatch('all', () => {
      manager.execute(step('a'));
      manager.execute(step('b'));
      throw failure;
    });
  expect(failing).toThrow(failure);
  // The entries never left the batch, so the stacks didn't change and onChange wasn't called.
  expect([text(), manager.canUndo, manager.isBatching, onChange.mock.calls.length]).toEqual(['', false, false, 0]);
});

test('a gesture that still runs is ended before the history moves', () => {
  const { manager, step, text } = writer();
  manager.beginBatch('drag');
  manager.execute(step('a'));
  expect(manager.canUndo).toBe(false);
  // undo() calls this before it takes a step, so the drag is committed in time to be undone. It
  // signs off first and so commits only once.
  const forget = manager.onBeforeHistory(() => {
    forget();
    manager.commitBatch();
  });
  expect(manager.canUndo).toBe(true);
  expect([manager.undo(), text()]).toEqual(['drag', '']);
});

test.each([
  [undefined, 200],
  [null, 200],
  [3, 3],
  [0, 250],
  [Number.NaN, 250],
])('with the limit %s, %s of 250 steps are kept', (limit, kept) => {
  const manager = new UndoManager({ limit });
  const { step } = writer();
  // push records without running forward.
  for (let k = 0; k < 250; k++) manager.push(step(`${k}`));
  // The oldest steps go first: with limit 3, steps 247 to 249 stay.
  expect([manager.undoStack.length, manager.undoLabel]).toEqual([kept, '249']);
});
