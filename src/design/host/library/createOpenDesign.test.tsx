import { expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { createDesignBytes, parseDesignBytes, serializeDesign } from '#design/formats';
import type { DesignDocument } from '../designs/DesignDocument';
import { getDesign, saveDesign } from '../designs/designStore';
import { newDesign } from '../designs/newDesign';
import { createOpenDesign, type OpenLibrary } from './createOpenDesign';

const date = '2030-01-01T00:00:00Z';
const open: DesignDocument = { id: 'a', title: 'Лого', createdAt: date, updatedAt: date, bytes: new Uint8Array([1]) };
const edits = { before: new Uint8Array(), after: new Uint8Array() };

// The second column lists the states, by their first byte, for which the editor can tell its
// edits.
test.each([
  ['edits since both states that the device may hold by then', [1, 2], ['after']],
  ['the whole design where those since the last save aren’t told', [1], ['file']],
  ['the whole design where only those since the last save are told', [2], ['file']],
])('a page that ends during a save leaves %s', async (_, told, expected) => {
  const library = { store: createStore(() => ({ open })), app: () => ({ scope: 'guest' }), isCurrent: () => true };
  const design = createOpenDesign(library as unknown as OpenLibrary); // all that is asked for here
  // Not awaited: the call runs up to its first wait, so the state with byte 2 is already being
  // written when `putAside` looks.
  const saving = design.save(new Uint8Array([2]), 'Лого').catch(() => {});
  design.putAside({
    title: 'Лого',
    // With [1, 2] both states get edits, so edits are kept. With [1] there is one step for two
    // states, so the whole file is.
    editsSince: ([file]) => (told.includes(file) ? edits : undefined),
    file: () => new Uint8Array([3]),
  });
  // Read without any wait: a page that ends gives no time for later writing.
  const left = Object.keys(localStorage).filter((key) => key.startsWith('frestovane-left-designs'));
  const texts = left.map((key) => localStorage.getItem(key));
  expect(['after', 'file'].filter((field) => texts.some((text) => text?.includes(`"${field}":`)))).toEqual(expected);
  // The next case must find only its own records.
  for (const key of left) localStorage.removeItem(key);
  await saving;
});

// The stored date is far ahead of the clock, so an edit dated by the clock alone would look older
// than what it changes.
test('a design that a faster clock has saved has the edits of two windows, of which one ends unsaved', async () => {
  const scope = crypto.randomUUID();
  const saved = { ...newDesign('Лого', await createDesignBytes()), updatedAt: '2090-01-01T00:00:00.000Z' };
  await saveDesign(saved, scope);
  // Both windows start from the same saved state, and each adds an ellipse with its own name.
  const [first, second] = await Promise.all(
    ['first', 'second'].map(async (name) => {
      const library = {
        store: createStore(() => ({ open: saved })),
        app: () => ({ scope, onPersist: () => {} }),
        isCurrent: () => true,
      };
      const graph = await parseDesignBytes(saved.bytes.slice());
      graph.createNode('ELLIPSE', graph.getPages()[0].id, { name });
      return { design: createOpenDesign(library as unknown as OpenLibrary), bytes: await serializeDesign(graph) };
    }),
  );
  await first.design.save(first.bytes, 'Лого');
  // No edits can be told, so the whole file is left and has to be joined with what the first
  // window saved.
  second.design.putAside({ title: 'Лого', editsSince: () => undefined, file: () => second.bytes });
  // The record disappears once its edits were taken over, which happens in the background.
  await vi.waitFor(() => expect(Object.keys(localStorage).filter((key) => key.includes('left'))).toEqual([]), 20_000);
  const graph = await parseDesignBytes((await getDesign(saved.id, scope))?.document.bytes ?? new Uint8Array());
  expect(graph.getChildren(graph.getPages()[0].id).map(({ name }) => name)).toEqual(['first', 'second']);
});
