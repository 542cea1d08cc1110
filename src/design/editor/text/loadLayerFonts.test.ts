/*
 * Checks what loading fonts reports and leaves behind, with a host font loader that each test sets
 * for itself instead of real font files. That loader and the fake timers are shared state, so both
 * are put back after every test. Two tests ask for the fonts of layers directly, while the last
 * one goes through a page switch.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { faceDemand, fontManager, fontResolver, loadLayoutEngine } from '#design/text';
import type { PageProgress } from '../pages/createPages';
import { openRichEditor } from '../testing/testCommands';

await loadLayoutEngine();

afterEach(() => {
  fontManager.setHostFontLoader(null);
  vi.useRealTimers();
});

/** A page with a text in a font that nothing else has. */
function openWithText(fontFamily: string) {
  const { editor, graph, otherPageId } = openRichEditor();
  const { id } = graph.createNode('TEXT', otherPageId, { text: 'Hi', fontFamily });
  return { editor, id, otherPageId };
}

test('the fonts of new texts come, and those that can’t be had are named', async () => {
  const { editor, id } = openWithText('Here');
  const missing = openWithText('Nowhere');
  // One loader serves both editors: it has a file for the first family and null for the second,
  // which is what makes a font count as failed.
  fontManager.setHostFontLoader(async (family) => (family === 'Here' ? new Uint8Array([1]) : null));
  expect(await editor.loadFontsForNodes([id])).toEqual([]);
  expect(await missing.editor.loadFontsForNodes([missing.id])).toEqual([['Nowhere', 'Regular']]);
  // Otherwise a picture that is made now would lack the text: the canvas would still wait for its font.
  expect(fontResolver.state(faceDemand('Nowhere', 'Regular')).state).toBe('exhausted');
});

test('a font that can’t be had is replaced in its own weight', async () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('TEXT', ids.pageId, { text: 'Hi', fontFamily: 'Lost', fontWeight: 100 });
  fontManager.setHostFontLoader(async (family) => (family === 'Inter' ? new Uint8Array([1]) : null));
  // Without this check, the one at the end could pass because the style had been loaded before.
  expect(fontManager.isStyleLoaded('Inter', 'Thin')).toBe(false);
  expect(await editor.loadFontsForNodes([id])).toEqual([['Lost', 'Thin']]);
  expect(fontManager.isStyleLoaded('Inter', 'Thin')).toBe(true);
});

test('a page tells which fonts it waits for, and shows without those that take long', async () => {
  vi.useFakeTimers();
  const { editor, otherPageId } = openWithText('Slow');
  // This promise never settles, so the count stays at 0 of 1 and only a limit on the waiting can
  // end the switch.
  fontManager.setHostFontLoader(() => new Promise(() => {}));
  const told: PageProgress[] = [];
  const switching = editor.switchPage(otherPageId, { onProgress: (progress) => told.push(progress) });
  // The limit must lie between 500 ms, when the old page still shows, and 1500 ms in all.
  await vi.advanceTimersByTimeAsync(500);
  expect(editor.state.currentPageId).not.toBe(otherPageId);
  expect(told.at(-1)).toEqual({ phase: 'resolving-fonts', detail: 'Other', completed: 0, total: 1 });
  await vi.advanceTimersByTimeAsync(1000);
  await switching;
  expect(editor.state.currentPageId).toBe(otherPageId);
});
