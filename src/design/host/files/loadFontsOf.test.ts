/*
 * Runs loadFontsOf against a real SceneGraph and a stub loader, so that each refusal comes from
 * one cause: the time limit, fallbacks that can't be had, or a family that is lost. The stubs in
 * the later tests answer at once, which leaves the verdict to the check of the texts after
 * loading.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SceneGraph } from '#design/scene';
import { faceDemand, fontManager, fontResolver } from '#design/text';
import { loadFontsOf } from './loadFontsOf';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  [10, 'resolves'],
  [3600, 'rejects'],
] as const)('an export whose fonts take %i seconds %s', async (seconds, outcome) => {
  vi.useFakeTimers();
  const loadFontsForNodes = () => new Promise<[]>((resolve) => setTimeout(resolve, 1000 * seconds, []));
  // The expectation is attached before the clock moves, so the rejection at 30 seconds already has
  // a handler. Of the 60 seconds advanced, 10 lets the loader win the race, while 3600 loses it.
  const loaded = expect(loadFontsOf({ graph: new SceneGraph(), loadFontsForNodes }, []))[outcome];
  const done = outcome === 'resolves' ? loaded.toBeUndefined() : loaded.toThrow('Шрифты ещё загружаются');
  await vi.advanceTimersByTimeAsync(60_000);
  await done;
});

test('an export waits for the emoji of a text that has brought its letters from a file', async () => {
  const graph = new SceneGraph();
  const derivedTextGlyphs = [{ commandsBlob: Uint8Array.of(0), x: 0, y: 0 }];
  const [greeting, word] = ['漢 👋', '漢'].map(
    (text) => graph.createNode('TEXT', graph.getPages()[0].id, { text, derivedTextGlyphs }).id,
  );
  const loadFontsForNodes = async () => [];
  vi.spyOn(fontManager, 'isLoaded').mockReturnValue(true);
  vi.spyOn(fontManager, 'areFallbacksUnavailable').mockReturnValue(true);
  // Having glyphs and no emoji, this text is filtered out before fallbacks are asked about.
  await loadFontsOf({ graph, loadFontsForNodes }, [word]);
  await expect(loadFontsOf({ graph, loadFontsForNodes }, [greeting])).rejects.toThrow('Шрифты ещё загружаются');
});

test('an export is refused whose texts nobody would see, since no font came for them', async () => {
  const graph = new SceneGraph();
  const { id } = graph.createNode('TEXT', graph.getPages()[0].id, { text: 'Hi', fontFamily: 'Lost' });
  const loadFontsForNodes = async () => [];
  vi.spyOn(fontManager, 'isLoaded').mockReturnValue(false);
  fontResolver.exhaust(faceDemand('Lost', 'Regular'));
  await expect(loadFontsOf({ graph, loadFontsForNodes }, [id])).rejects.toThrow('Шрифты ещё загружаются');
  // With Inter loaded the same text passes, though its own family stays lost.
  vi.mocked(fontManager.isLoaded).mockImplementation((family) => family === 'Inter');
  await loadFontsOf({ graph, loadFontsForNodes }, [id]);
});
