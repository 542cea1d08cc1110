/*
 * Lets random steps run in one editor, then again in a second editor that starts from a copy of
 * the first one's result. The second version goes back into the first editor, which then undoes
 * all it can. After each undo, what the second person changed must still read as they left it.
 */
import { setImmediate as letOthersWork } from 'node:timers/promises';
import { expect, test } from 'vitest';
import type { AnimationProject } from '#animation/document';
import { diffProjects, readPath, toCollaborationDocument } from '#collaboration/document';
import { type Chance, createChance } from '#platform/testing';
import { createTestEditor } from '../../testing/createTestEditor';
import { keyedProject } from '../../testing/keyedProject';
import { checkEditor } from '../../testing/walk/checkEditor';
import { takeStep } from '../../testing/walk/takeStep';
import type { Walker } from '../../testing/walk/Walker';

test('whatever two people do at two devices, nobody’s undo takes back what the other one has made', async () => {
  const chance = createChance(1);
  let undone = 0;
  for (let pair = 0; pair < 40; pair++) {
    const { editor } = await workOn(keyedProject(), chance);
    const left = editor.state.project;
    // The second person starts where the first one ended, so the difference from `left` is their
    // work alone.
    const newer = (await workOn(structuredClone(left), chance)).editor.state.project;
    // Their orders are merged.
    const theirs = diffProjects(left, newer).filter(({ path }) => !path.at(-1)?.endsWith('Order'));
    editor.document.takeSaved(structuredClone(newer));
    // `keepFitting` holds `canUndo` at false while it loads what it needs, so a loop begun at once
    // could end before its first undo.
    await letOthersWork();
    for (; editor.state.canUndo; undone++) {
      editor.document.undoEdit();
      checkEditor(editor);
      const document = toCollaborationDocument(editor.state.project);
      for (const { path, afterExists, after } of theirs)
        expect(readPath(document, path)).toEqual({ exists: afterExists, value: afterExists ? after : undefined });
    }
  }
  // Without this the test would also pass if no step outlived the merge.
  expect(undone).toBeGreaterThan(40);
});

/** An editor in which somebody has done a few things. */
async function workOn(project: AnimationProject, chance: Chance) {
  const { editor, clock } = createTestEditor(project);
  const walker: Walker = { editor, chance, clipboard: '', letGo: null };
  for (let step = 0; step < 8; step++) {
    takeStep(walker);
    clock.pass(700);
    await letOthersWork();
  }
  walker.letGo?.();
  clock.pass(700);
  return { editor };
}
