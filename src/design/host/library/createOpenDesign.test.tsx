import { expect, test } from 'vitest';
import { createStore } from 'zustand/vanilla';
import type { DesignDocument } from '../designs/DesignDocument';
import { createOpenDesign, type OpenLibrary } from './createOpenDesign';

const date = '2030-01-01T00:00:00Z';
const open: DesignDocument = { id: 'a', title: 'Лого', createdAt: date, updatedAt: date, bytes: new Uint8Array([1]) };
const edits = { before: new Uint8Array(), after: new Uint8Array() };

test.each([
  ['edits since both states that the device may hold by then', [1, 2], ['after']],
  ['the whole design where those since the last save aren’t told', [1], ['file']],
  ['the whole design where only those since the last save are told', [2], ['file']],
])('a page that ends during a save leaves %s', async (_, told, expected) => {
  const library = { store: createStore(() => ({ open })), app: () => ({ scope: 'guest' }), isCurrent: () => true };
  const design = createOpenDesign(library as unknown as OpenLibrary); // all that is asked for here
  const saving = design.save(new Uint8Array([2]), 'Лого').catch(() => {});
  design.putAside({
    title: 'Лого',
    editsSince: ([file]) => (told.includes(file) ? edits : undefined),
    file: () => new Uint8Array([3]),
  });
  const left = Object.keys(localStorage).filter((key) => key.startsWith('frestovane-left-designs'));
  const texts = left.map((key) => localStorage.getItem(key));
  expect(['after', 'file'].filter((field) => texts.some((text) => text?.includes(`"${field}":`)))).toEqual(expected);
  for (const key of left) localStorage.removeItem(key);
  await saving;
});
