import { createChance } from '#platform/testing';
import { type Choices, createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';
import { type Call, DesignWalk } from './DesignWalk';
import { longerActs } from './longerActs';
import { shortestFailure } from './shortestFailure';

/**
 * Does this many things by chance to a little design, and goes back and forth through its history between. Now and then the design is saved,
 * and goes on as it was opened again. Fails when anything is lost or comes back otherwise, and tells the few steps that it takes.
 */
export async function walkDesign(seed: number, steps: number): Promise<void> {
  const chance = createChance(seed);
  const walk = await DesignWalk.open();
  /** Since the design was opened. */
  let calls: Call[] = [];
  let count = 0;
  async function play(chosen: ChosenCall): Promise<void> {
    const call = { ...chosen, number: ++count + 1 };
    calls.push(call);
    await walk.play(call);
    if (call.name === 'reopen') calls = [];
  }
  try {
    while (count < steps) {
      for (const call of nextCalls(createChoices(walk.editor, chance))) await play(call);
      if (chance.is(0.02)) await play(reopen);
    }
    await play(reopen);
  } catch (failure) {
    const reason = `WALK_SEED=${seed} WALK_STEPS=${count}`;
    throw await shortestFailure(walk.file, calls, failure, reason);
  } finally {
    walk.editor.dispose();
  }
}

type ChosenCall = Omit<Call, 'number'>;

const reopen: ChosenCall = { name: 'reopen', args: [], isChecked: true };

function nextCalls(any: Choices): ChosenCall[] {
  const { chance } = any;
  if (chance.is(0.15)) {
    const name = chance.is(0.6) ? 'undoAction' : 'redoAction';
    const calls = Array.from({ length: chance.whole(1, 6) }, () => ({ name, args: [], isChecked: chance.is(0.7) }));
    return calls.with(-1, { name, args: [], isChecked: true });
  }
  if (chance.is(0.4)) {
    const name = chance.pick(keysOf(selectingCommands));
    return [{ name, args: selectingCommands[name](any), isChecked: false }];
  }
  if (chance.is(0.05)) {
    const name = chance.pick(keysOf(longerActs));
    return [{ name, args: longerActs[name].choose(any), isChecked: true }];
  }
  const name = chance.pick(keysOf(editingCommands));
  return [{ name, args: editingCommands[name](any), isChecked: true }];
}

function keysOf<Table extends object>(table: Table): (keyof Table & string)[] {
  return Object.keys(table) as (keyof Table & string)[]; // no others are in them
}
