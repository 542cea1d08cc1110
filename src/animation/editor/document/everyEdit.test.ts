/*
 * Walks an editor through random user steps drawn from a seed. In the first test, plain steps mix
 * with steps run under the undo checks, checkEditor follows each one, and a new editor begins
 * after 200 steps. The second walks a read-only editor and expects the identical project object
 * after each step. The seed goes into the failure messages, so that a failed walk can be run again
 * with the same WALK_SEED.
 */
import { setImmediate as letOthersWork } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { createChance } from '#platform/testing';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { checkEditor } from '../testing/walk/checkEditor';
import { checkPair, checkUndo } from '../testing/walk/checkUndo';
import { takeStep } from '../testing/walk/takeStep';
import type { Walker } from '../testing/walk/Walker';

const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 1000);

test(
  'whatever a user does, the project can be read from its file, and one undo takes it back',
  async () => {
    const chance = createChance(seed);
    let changes = 0;
    // The inner loop advances `step`, so the count runs on from one editor to the next: 1000 steps
    // make five editors of 200.
    for (let step = 0; step < steps; ) {
      const { editor, clock, mended } = createTestEditor(keyedProject());
      const walker: Walker = { editor, chance, clipboard: '', letGo: null };
      const log: string[] = [];
      // `push` returns the new length, so the index less one is the entry just logged.
      const act = () => log[log.push(takeStep(walker)) - 1];
      for (const end = Math.min(steps, step + 200); step < end; step++) {
        const before = editor.state.project;
        try {
          if (chance.is(0.3)) checkUndo(editor, act);
          else if (chance.is(0.25)) checkPair(editor, act);
          else act();
          clock.pass(chance.pick([0, 20, 700]));
          await letOthersWork();
          checkEditor(editor);
          if (mended.length) throw new Error(mended[0]);
        } catch (failure) {
          throw new Error(`WALK_SEED=${seed}, step ${step}, after ${log.slice(-6).join(', ')}`, { cause: failure });
        }
        if (editor.state.project !== before) changes++;
      }
    }
    console.log(`WALK_SEED=${seed}: ${steps} steps, ${changes} changed the project`);
    // A walk of steps that do nothing would pass the checks above; 1000 steps must change the
    // project more than 250 times.
    expect(changes).toBeGreaterThan(steps / 4);
  },
  30_000 + steps * 50,
);

test('whoever may only look changes nothing, whatever they try', async () => {
  const { editor, clock } = createTestEditor(keyedProject());
  const { project } = editor.state;
  editor.store.setState({ isReadOnly: true });
  const walker: Walker = { editor, chance: createChance(seed), clipboard: '', letGo: null };
  for (let step = 0; step < 300; step++) {
    const act = takeStep(walker);
    clock.pass(20);
    await letOthersWork();
    expect(editor.state.project, `WALK_SEED=${seed}, step ${step}: ${act}`).toBe(project);
  }
});
