import { expect, test } from 'vitest';
import { parseProjectFile } from '#animation/document';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { createChance } from '../testing/walk/Chance';
import { checkEditor } from '../testing/walk/checkEditor';
import { checkUndo } from '../testing/walk/checkUndo';
import { takeStep } from '../testing/walk/walkEditor';

const seed = Number(process.env.WALK_SEED ?? Math.floor(Math.random() * 1e6));
const steps = Number(process.env.WALK_STEPS ?? 1000);

test('whatever a user does, the project can be read from its file and an undo takes it back', () => {
  const chance = createChance(seed);
  const done: Record<string, number> = {};
  let step = 0;
  let changes = 0;
  while (step < steps) {
    const { editor, clock } = createTestEditor(keyedProject());
    const walker = { editor, chance, clipboard: '', letGo: null };
    const last: string[] = [];
    for (let k = 0; k < 100 && step < steps; k++, step++) {
      const before = editor.state.project;
      try {
        const name = chance.is(0.3) ? checkUndo(editor, () => takeStep(walker)) : takeStep(walker);
        last.push(name);
        clock.pass(chance.pick([0, 20, 700]));
        checkEditor(editor);
        if (editor.state.project !== before) {
          changes++;
          done[name] = (done[name] ?? 0) + 1;
        }
      } catch (failure) {
        throw new Error(`WALK_SEED=${seed}, step ${step}, after ${last.slice(-4).join(', ')}`, { cause: failure });
      }
    }
  }
  console.log(`WALK_SEED=${seed}: ${changes} of ${steps} steps changed the project`);
  expect(changes).toBeGreaterThan(steps / 4);
  console.log(done, parseProjectFile.length);
});
