/*
 * Checks that TextPreparation keeps a set text while its inputs and fonts stay the same, sets it
 * anew when they change, and frees what it held. The tests share one scene graph and one text
 * context, but each makes its own TextPreparation and clears it at the end. Fonts are searched for
 * asynchronously, so tests of missing ones wait for the readiness to change.
 */
import { expect, test, vi } from 'vitest';
import { type DesignNode, SceneGraph } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects } from '#platform/drawing/testing';
import { fontManager, fontResolver } from '../fonts/sharedFonts';
import { loadTestFonts } from '../testing';
import { TextPreparation } from './TextPreparation';

const drawing = await loadDrawingLibrary();
/**
 * Gives the current count of drawing objects at each call, so a count from before can be compared
 * with one from after.
 */
const living = countDrawingObjects(drawing);
const context = loadTestFonts(drawing);

const graph = new SceneGraph();
function createText(fields: Partial<DesignNode>): DesignNode {
  return graph.createNode('TEXT', graph.getPages()[0].id, { text: 'abc', ...fields });
}

test('a text is set once for as long as it stays the same, and nothing of it is left behind', () => {
  const before = living();
  const texts = new TextPreparation(context);
  const text = createText({ textParagraphs: [{ listType: 'ORDERED', indentation: 1 }] });
  const first = texts.preparedParagraph(text).layout;
  graph.updateNode(text.id, { x: 50, name: 'Moved' });
  // Position and name have no part in the shaping, so the very same layout comes back.
  expect(texts.preparedParagraph(text).layout).toBe(first);
  for (let edit = 0; edit < 200; edit++) {
    // Both the letters and the width change, and drawing, measuring and caret lookup each use the
    // cache, so replaced layouts have to be freed along the way too.
    graph.updateNode(text.id, { text: `abc\n${edit}`, width: 50 + (edit % 3) });
    texts.preparedParagraph(text);
    texts.measureTextNode(text, 40);
    texts.textLayout(text).getCaretRect(2);
  }
  expect(texts.preparedParagraph(text).layout).not.toBe(first);
  texts.clear();
  expect(living()).toEqual(before);
});

test('a text waits for its font, then another stands in', async () => {
  const settled = vi.fn();
  const texts = new TextPreparation(context, settled);
  const text = createText({ fontFamily: 'Nobody’s Sans' });
  // Asking for the readiness starts the search; until it ends there is no size.
  expect([texts.nodeFontReadiness(text), texts.measureTextNode(text)]).toEqual(['pending', null]);
  await vi.waitFor(() => expect(settled).toHaveBeenCalledOnce());
  expect(settled.mock.lastCall?.[1]).toEqual([text.id]);
  expect(texts.nodeFontReadiness(text)).toBe('substituted');
  expect(texts.measureTextNode(text)?.width).toBeGreaterThan(20);
  texts.clear();
});

test.each(['a中', 'שלום'])(
  'letters of %s that no font has are asked for, and shown as boxes till they come',
  async (letters) => {
    const texts = new TextPreparation(context);
    const text = createText({ text: letters });
    // The font itself is there and only letters are missing, so the text counts as loaded while
    // the search for them is pending.
    expect([texts.nodeFontReadiness(text), texts.isNodeFontLoaded(text)]).toEqual(['pending', true]);
    await vi.waitFor(() => expect(texts.nodeFontReadiness(text)).toBe('exhausted'));
    expect(texts.measureTextNode(text)?.width).toBeGreaterThan(10);
    expect(texts.lacksLetters(text)).toBe(true);
    // Puts the drawn paragraph into the cache before anyone listens. Letters are asked for only
    // when an entry is built, so the "started" notice below shows that the reset made the next
    // call build it anew.
    texts.preparedParagraph(text);
    // When the user lets the studio read the device's fonts, the next drawing asks for them.
    const asked = vi.fn();
    const stop = fontResolver.subscribe(asked);
    fontResolver.forgetFailures();
    texts.preparedParagraph(text);
    expect(asked.mock.calls.map(([notice]) => notice)).toEqual(['reset', 'started']);
    stop();
    texts.clear();
  },
);

test('other fonts make all texts new', () => {
  const texts = new TextPreparation(context);
  const text = createText({ fontFamily: 'Late', text: 'late' });
  const { layout } = texts.preparedParagraph(text);
  const font = fontManager.loadedData('Inter', 'Bold');
  // The bytes of another font stand in for the late one, which is enough to change the fonts that
  // this text can have.
  if (font) fontManager.markLoaded('Late', 'Regular', font.slice());
  expect(texts.preparedParagraph(text).layout).not.toBe(layout);
  // The old entry is dropped from the cache, and that deletes its paragraphs, so a layout must not
  // be held on to across a change of fonts.
  expect(layout.blocks[0].paragraph.isDeleted()).toBe(true);
  texts.clear();
});
