/*
 * Mounts the properties panel on a shared session and has another participant delete or lock
 * layers while a number is being typed. The notice is due only when the typed field itself is gone
 * or disabled.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { AnimationProject } from '#animation/document';
import { PropertiesPanel } from '../panels/PropertiesPanel';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { EditorProvider } from '../useEditor';
import { createTestSession } from './testing/createTestSession';

const change = (id: string, act: 'delete' | 'lock') => (project: AnimationProject) => ({
  ...project,
  layers: project.layers.flatMap((layer) => {
    if (layer.id !== id) return [layer];
    // flatMap drops the layer for an empty list and puts the locked copy in its place for a list
    // of one.
    return act === 'delete' ? [] : [{ ...layer, locked: true }];
  }),
});

test.each(['delete', 'lock'] as const)('whoever types a value reads it when others %s its layer', async (act) => {
  const { session, others } = createTestSession(keyedProject());
  const { editor, notices, clock, stop } = createTestEditor(keyedProject(), { session });
  onTestFinished(stop);
  editor.layers.selectLayer('b');
  const page = await render(
    <EditorProvider value={editor}>
      <PropertiesPanel />
    </EditorProvider>,
  );
  const field = page.getByRole('spinbutton').first().element() as HTMLElement;
  field.focus();
  await userEvent.keyboard('12');
  // Layer c is lost first, while the field belongs to the selected b. It stays usable, so no
  // notice may come.
  others.edit(change('c', act));
  clock.pass(0);
  expect(notices).toEqual([]);
  others.edit(change('b', act));
  // The delayed check looks at the field in the page, so the panel must have rendered the loss
  // before the clock runs that check.
  await vi.waitFor(() => expect(!field.isConnected || field.matches(':disabled')).toBe(true));
  clock.pass(0);
  expect(notices).toEqual(['Другой участник удалил или закрепил этот слой.']);
});
