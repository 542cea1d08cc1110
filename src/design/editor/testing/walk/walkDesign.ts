import { createChance } from '#platform/testing';
import { type Choices, createChoices } from './Choices';
import { editingCommands, selectingCommands } from './commands';
import { type Acts, type Call, DesignWalk } from './DesignWalk';
import { longerActs } from './longerActs';
import { shortestFailure } from './shortestFailure';

/**
 * Does this many things by chance to a little design, and goes back and forth through its history between. Now and then the design is saved,
 * and goes on as it was opened again. Fails when anything is lost or comes back otherwise, and tells the few steps that it takes.
 * `acts` are this share of what changes the design.
 */
export async function walkDesign(seed: number, steps: number, acts: Acts = longerActs, share = 0.05): Promise<void> {
  const chance = createChance(seed);
  const walk = await DesignWalk.open(acts);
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
      const choices = () => createChoices(walk.editor, chance);
      if (chance.is(0.1)) {
        // One right after the other, without a rest that would end what the first has begun.
        await play({ ...editingCall(choices(), acts, 0.3), isChecked: false });
        await play(editingCall(choices(), acts, 0.3));
        for (const name of ['undoAction', 'undoAction', 'redoAction', 'redoAction'])
          await play({ name, args: [], isChecked: true });
      } else for (const call of nextCalls(choices(), acts, share)) await play(call);
      if (chance.is(0.02)) await play(reopen(chance.is(0.3)));
    }
    await play(reopen(false));
  } catch (failure) {
    const reason = `WALK_SEED=${seed} WALK_STEPS=${count}`;
    throw await shortestFailure(acts, walk.file, calls, failure, reason);
  } finally {
    walk.editor.dispose();
  }
}

type ChosenCall = Omit<Call, 'number'>;

const reopen = (endsEarly: boolean): ChosenCall => ({ name: 'reopen', args: [endsEarly], isChecked: true });

function nextCalls(any: Choices, acts: Acts, share: number): ChosenCall[] {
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
  return [editingCall(any, acts, share)];
}

function editingCall(any: Choices, acts: Acts, share: number): ChosenCall {
  if (any.chance.is(share)) {
    const name = any.chance.pick(keysOf(acts));
    return { name, args: acts[name].choose(any), isChecked: true };
  }
  const name = any.chance.pick(keysOf(editingCommands));
  return { name, args: editingCommands[name](any), isChecked: true };
}

function keysOf<Table extends object>(table: Table): (keyof Table & string)[] {
  return Object.keys(table) as (keyof Table & string)[]; // no others are in them
}
