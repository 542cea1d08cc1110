/*
 * Sends real keyboard events to the window and counts the undo steps that the test session has
 * recorded.
 */
import { expect, test } from 'vitest';
import { openOnMac } from '#platform/testing';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { createTestSession } from './testing/createTestSession';

test.each(['a Mac, which tells of none that it was let go', 'any other device'])(
  'keys that are pressed one after the other under Command are a step each, and a held one is one, on %s',
  (name) => {
    if (name.startsWith('a Mac')) openOnMac();
    const { session, undoSteps } = createTestSession(keyedProject());
    const { editor, clock, stop } = createTestEditor(keyedProject(), { session, events: window });
    const press = (type: string, key: string, more?: KeyboardEventInit) =>
      window.dispatchEvent(new KeyboardEvent(type, { key, ...more }));
    press('keydown', 'Meta', { metaKey: true });
    // The second press is a repeat, so its edit joins the first one's step. The third is a new
    // press, which ends that step before its own edit: three edits, two steps.
    for (const repeat of [false, true, false]) {
      press('keydown', 'q', { metaKey: true, repeat });
      editor.document.edit({ label: 'Сдвиг', change: changeLayer('b', (layer) => ({ ...layer, x: layer.x + 1 })) });
    }
    // No keyup of "q" is sent. Meta's own release schedules the end of the last action, which the
    // clock then has to run.
    press('keyup', 'Meta');
    clock.pass(0);
    expect(undoSteps).toHaveLength(2);
    stop();
  },
);
