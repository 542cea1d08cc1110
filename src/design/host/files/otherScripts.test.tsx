/*
 * Checks that texts in several scripts get real letters of the right weight and shape, in exported
 * pictures, on paths and in set paragraphs. The first three tests go through one helper, which
 * puts a single text in a new editor, exports it as a PNG and gives back its ink, its outline and
 * whether letters are lacking. The last two work on an editor or a scene graph directly, because
 * they look at what happens between typing or measuring and the coming of a font. Fonts that one
 * test has loaded may still be there for the next, so the test with the failing fetch has to stay
 * first.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import { CanvasRenderer, createTexts, svgOutlines } from '#design/render';
import { type DesignNode, SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { hasBoxesOnPath, loadNodeFontsAndReport } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { prepareTexts } from '../shell/prepareTexts';
import { pngOf } from './exportDesign';

beforeAll(() => prepareTexts());

/** The first picture of a text that nobody has seen yet: how much ink it has, and its outline. */
async function exported(fields: Partial<DesignNode>) {
  const editor = createEditor();
  const [page] = editor.graph.getPages();
  const look = { fontSize: 40, width: 300, height: 60, fills: [solid(0, 0, 0)] };
  const node = editor.graph.createNode('TEXT', page.id, { ...look, ...fields });
  const drawing = await loadDrawingLibrary();
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  const image = await createImageBitmap(await pngOf({ ...editor, renderer }, [node.id]));
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d');
  context?.drawImage(image, 0, 0);
  const data = Array.from(context?.getImageData(0, 0, image.width, image.height).data ?? []);
  // Every fourth byte is the alpha of a pixel, so this is the covered area in pixels, whatever the
  // colour: a full pixel adds 1, and one with alpha 51 adds 0.2. Without a context there are no
  // bytes and the ink is 0.
  const ink = data.reduce((sum, value, k) => (k % 4 === 3 ? sum + value / 255 : sum), 0);
  const [area] = svgOutlines(renderer, editor.graph).text(node) ?? [];
  // Asked while the renderer still exists, as is the outline above; it is destroyed on the next
  // line.
  const isWhole = !renderer.texts.lacksLetters(node);
  renderer.destroy();
  return { ink, isWhole, outline: area?.d ?? '' };
}

test('a picture whose letters couldn’t be fetched is refused, and has them as soon as they can be', async () => {
  // Before others have brought them.
  const { fetch } = window;
  // Font addresses with this word get a 503 and all others go to the real fetch. That was taken
  // from the window before the spy replaced it; calling `window.fetch` in here would lead back to
  // the mock without end.
  const fetched = vi
    .spyOn(window, 'fetch')
    .mockImplementation(async (address) =>
      String(address).includes('noto-sans') ? new Response('busy', { status: 503 }) : fetch(address),
    );
  await expect(exported({ text: 'שלום' })).rejects.toThrow('вместо букв были бы прямоугольники');
  // A text that brings glyphs of its own is not refused, even while the fonts still fail. The
  // glyph's outline is empty, so only the success of the export is checked.
  const derivedTextGlyphs = [{ commandsBlob: new Uint8Array(), x: 0, y: 0, fontSize: 40 }];
  await expect(exported({ text: 'שלום', derivedTextGlyphs })).resolves.toBeDefined();
  // The same text now succeeds, which shows that an earlier failure isn't kept as the answer for
  // good.
  fetched.mockRestore();
  expect((await exported({ text: 'שלום' })).isWhole).toBe(true);
});

test.each([
  ['Hebrew', 'שלום'],
  ['Hindi', 'क्षत्रिय'],
  ['Thai', 'สวัสดี'],
  ['Simplified Chinese', '汉语'],
  ['Traditional Chinese', '漢語'],
  ['Japanese', '日本語です'],
  ['Korean', '한국어'],
])('a text in %s shows in its own weight from the first picture on', async (_, text) => {
  const [thin, regular, bold] = await Promise.all([100, 400, 700].map((fontWeight) => exported({ text, fontWeight })));
  expect([thin, regular, bold].map(({ isWhole, outline }) => isWhole && outline !== '')).toEqual([true, true, true]);
  // Each weight needs over a fifth more ink than the one before: with 100 for the thin one, the
  // regular needs more than 120, and the bold then more than 144. If one font file stood in for
  // all weights, the inks would be alike and this would fail.
  expect(regular.ink).toBeGreaterThan(1.2 * thin.ink);
  expect(bold.ink).toBeGreaterThan(1.2 * regular.ink);
});

test('Chinese characters have the shapes of their text’s language, be it named or shown by other letters', async () => {
  const outlineOf = async (text: string, textLanguage: string | null = null) =>
    (await exported({ text, textLanguage })).outline;
  const chinese = await outlineOf('直');
  const japanese = await outlineOf('直', 'ja');
  expect(japanese).not.toBe(chinese);
  // The outline of a text begins with that of its first letter, so a prefix is enough to compare
  // the shared character. Here the kana after it brings the Japanese shape with no language named;
  // in the next line a named language wins over the same kana.
  expect((await outlineOf('直す')).startsWith(japanese)).toBe(true);
  expect((await outlineOf('直す', 'zh')).startsWith(chinese)).toBe(true);
});

test('letters that are typed on a path show as soon as their font has come', async () => {
  const editor = createEditor();
  const [page] = editor.graph.getPages();
  const noTangent = { x: 0, y: 0 };
  const segments = [{ start: 0, end: 1, tangentStart: noTangent, tangentEnd: noTangent }];
  const network = { vertices: [noTangent, { x: 1, y: 0 }], segments, regions: [] };
  const path = {
    textPathData: { network, normalizedSize: { x: 1, y: 1 } },
    textPathBox: { x: 0, y: 0, width: 300, height: 100 },
  };
  const node = editor.graph.createNode('TEXT', page.id, { text: 'a', width: 300, height: 100, fontSize: 30, ...path });
  const { startTextEditing, input, commitTextEdit } = editor.textEditing;
  startTextEditing(node.id);
  input.insertText('鯨');
  // Has to be asked before anything is awaited, while the font of the new letter cannot have come
  // yet.
  expect(hasBoxesOnPath(node)).toBe(true);
  commitTextEdit();
  await expect.poll(() => hasBoxesOnPath(node)).toBe(false);
  // One glyph for the "a" that was there and one for the typed character.
  expect(node.derivedTextGlyphs).toHaveLength(2);
});

test('letters that come for one text leave the others as they are set', async () => {
  const drawing = await loadDrawingLibrary();
  const texts = await createTexts();
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const [early, late] = ['你好', '麒麟'].map((text) => graph.createNode('TEXT', page.id, { text, fontSize: 40 }));
  // The spy lets the calls through and only counts them. Each paragraph that is set makes one
  // builder this way, so a difference of 0 means that the measure came from a paragraph that was
  // kept.
  const setting = vi.spyOn(drawing.ParagraphBuilder, 'MakeFromFontProvider');
  const timesSet = (node: DesignNode) => {
    const before = setting.mock.calls.length;
    const { width = 0 } = texts.measureTextNode(node) ?? {};
    return [setting.mock.calls.length - before, width];
  };
  await loadNodeFontsAndReport(graph, [early.id]);
  // Two square characters of size 40 are 80 wide. The late text is set too, but without its
  // letters, so its width says nothing yet.
  expect([timesSet(early), timesSet(late)]).toEqual([
    [1, 80],
    [1, expect.any(Number)],
  ]);
  await loadNodeFontsAndReport(graph, [late.id]);
  // Only the text whose letters have just come is set again; the early one keeps its paragraph and
  // its width.
  expect([timesSet(early), timesSet(late)]).toEqual([
    [0, 80],
    [1, 80],
  ]);
  texts.clear();
});
