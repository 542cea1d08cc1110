import { isDeepEqual } from '#design/scene';
import { graphFaults } from '#design/scene/testing';
import { createChance } from '#platform/testing';
import { openRichEditor, settled, stateOf } from '../testCommands';
import { createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';

/** Does this many things by chance to a little design. Fails, and tells what was done, when one can't be taken back or done again. */
export async function walkDesign(seed: number, steps: number): Promise<void> {
  const { editor } = openRichEditor();
  const chance = createChance(seed);
  const any = createChoices(editor, chance);
  const calls: Call[] = [];
  /** The whole design at each step of the history, by the step on top. */
  const known = new WeakMap<object, ReturnType<typeof stateOf>>();
  const atStart = {};

  async function check(): Promise<void> {
    await settled();
    const [fault] = graphFaults(editor.graph);
    if (fault) throw new Error(fault);
    const state = stateOf(editor.graph);
    const top = editor.undo.peekUndo() ?? atStart;
    const expected = known.get(top) ?? state;
    if (!isDeepEqual(state, expected)) throw new Error(firstDifference(expected, state, 'design'));
    known.set(top, state);
  }

  function call(name: string, args: readonly unknown[] = []): void {
    calls.push([name, args]);
    try {
      Reflect.get(editor, name)(...args);
    } catch (failure) {
      if (!(failure instanceof Error && refusals.test(failure.message))) throw failure;
    }
  }

  async function travel(): Promise<void> {
    const name = chance.is(0.6) ? 'undoAction' : 'redoAction';
    for (let count = chance.whole(1, 6); count > 0; count--) {
      call(name);
      if (chance.is(0.7)) await check();
    }
    await check();
  }

  try {
    await check();
    while (calls.length < steps) {
      if (chance.is(0.15)) await travel();
      else if (chance.is(0.4)) {
        const name = chance.pick(Object.keys(selectingCommands) as (keyof typeof selectingCommands)[]);
        call(name, selectingCommands[name](any));
      } else {
        const name = chance.pick(Object.keys(editingCommands) as (keyof typeof editingCommands)[]);
        call(name, editingCommands[name](any));
        editor.undo.settle();
        await check();
      }
    }
  } catch (failure) {
    throw new WalkFailure(seed, calls, failure);
  } finally {
    editor.dispose();
  }
}

type Call = readonly [name: string, args: readonly unknown[]];

export class WalkFailure extends Error {
  readonly calls: readonly Call[];

  constructor(seed: number, calls: readonly Call[], cause: unknown) {
    const steps = calls.map(([name, args]) => `${name}(${args.map((arg) => JSON.stringify(arg)).join(', ')})`);
    const reason = cause instanceof Error ? cause.message : String(cause);
    super(`${reason}\nWALK_SEED=${seed} WALK_STEPS=${steps.length}, which ended with\n${steps.slice(-40).join('\n')}`, {
      cause,
    });
    this.calls = calls;
  }
}

/** What commands say that can't do their work. */
const refusals = /^Cannot bind|^Variable .* not found|^Index \d+ out of range|locked part of an instance/;

/** Where two states part, as a path with both values. */
export function firstDifference(expected: unknown, actual: unknown, path: string): string {
  if (isRecord(expected) && isRecord(actual)) {
    const [before, after] = [new Map(entriesOf(expected)), new Map(entriesOf(actual))];
    for (const key of new Set([...before.keys(), ...after.keys()]))
      if (!isDeepEqual(before.get(key), after.get(key)))
        return firstDifference(before.get(key), after.get(key), `${path}.${key}`);
  }
  const text = (value: unknown) => JSON.stringify(value, (_, each) => (each instanceof Map ? [...each] : each));
  return `${path} was ${text(expected)} and is ${text(actual)}`;
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

function entriesOf(record: object): (readonly [unknown, unknown])[] {
  return record instanceof Map ? [...record] : Object.entries(record);
}
