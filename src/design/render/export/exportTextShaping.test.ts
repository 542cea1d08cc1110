/*
 * Checks that set texts are reused just as long as nothing that shapes them has changed, and that
 * a missing font yields no substitute letters. Results are compared with those of an empty graph,
 * which has nothing to reuse, and with what a saved design holds once it is read back.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type DesignNode, SceneGraph, solidPaint } from '#design/scene';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { textShaping } from './exportTextShaping';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);

const red = solidPaint({ r: 1, g: 0, b: 0, a: 1 });

/**
 * Applied one after another to the same text, so each builds on those before it: the 90 of the
 * height still holds when the alignment changes.
 */
const changes: Partial<DesignNode>[] = [
  { text: 'Two lines\nof words' },
  { fontSize: 20 },
  { height: 90 },
  { textAlignVertical: 'BOTTOM' },
  { textAlignHorizontal: 'RIGHT' },
  { textDecoration: 'UNDERLINE' },
  { styleRuns: [{ start: 0, length: 3, style: { fontSize: 40 } }] },
  { name: 'Heading' },
  { styleRuns: [{ start: 0, length: 3, style: { fills: [red] } }], fills: [red] },
  { fills: [solidPaint({ r: 0, g: 0, b: 1, a: 1 })] },
];

test('a text whose font is missing is saved without the letters of its substitute', () => {
  const graph = new SceneGraph();
  const text = { text: 'One', width: 200, height: 60 };
  const [known, unknown] = ['Inter', 'Nowhere Sans'].map((fontFamily) =>
    graph.createNode('TEXT', graph.getPages()[0].id, { ...text, fontFamily }),
  );
  const { shapeText } = textShaping(graph, drawing);
  expect([shapeText(known)?.glyphs.length, shapeText(unknown)]).toEqual([3, null]);
});

test('the letters of a saved text follow each change of it, and aren’t set anew without one', () => {
  const graph = new SceneGraph();
  const { id } = graph.createNode('TEXT', graph.getPages()[0].id, { text: 'One', width: 200, height: 60 });
  const saved = (of: SceneGraph) => {
    // A fresh copy each time, so reuse can't rest on the node being the same object.
    const node = { ...(graph.getNode(id) as DesignNode) };
    const runtime = textShaping(of, drawing);
    const shaped = runtime.shapeText(node);
    return { shaped, lines: runtime.textDecorations(node, shaped?.glyphs ?? []) };
  };
  for (const change of changes) {
    graph.updateNode(id, change);
    const { shaped, lines } = saved(graph);
    // Set texts are kept per graph. A new graph therefore has to set the same node from scratch,
    // which shows whether the kept one is out of date.
    expect({ shaped, lines }, JSON.stringify(change)).toEqual(saved(new SceneGraph()));
    // Identity, not equality: a second call without a change must hand back the very same letters.
    expect(saved(graph).shaped).toBe(shaped);
  }
});

test('a text has the lines that fit in an instance once that is saved, also where its font is missing', async () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  for (const [y, fontFamily] of ['Inter', 'Nowhere Sans'].entries()) {
    const card = graph.createNode('COMPONENT', pageId, {
      name: fontFamily,
      x: 900,
      y: 400 * y,
      width: 90,
      height: 90,
    }).id;
    const fields = { text: 'One two three four five', fontFamily, width: 90, height: 90 };
    // As its file had set it.
    const letters = [9, 21].map((y) => ({ commandsBlob: Uint8Array.of(0), x: 0, y, fontSize: 10 }));
    // Only the text with the missing font brings letters along, on two lines at 9 and 21.
    const derivedTextGlyphs = y ? letters : null;
    graph.createNode('TEXT', card, { ...fields, derivedTextGlyphs, horizontalConstraint: 'STRETCH' });
    const shown = graph.createInstance(card, pageId, { y: 400 * y });
    graph.updateNode(graph.getChildren(shown?.id ?? '')[0].id, { width: 400 });
  }
  const saved = readDesign(await serializeDesign(graph, { runtime: textShaping(graph, drawing) })).graph;
  // Letters on one line share their y, so the number of different ones is the number of lines.
  const lines = [...saved.getAllNodes()]
    .filter(({ type }) => type === 'TEXT')
    .map(({ width, derivedTextGlyphs }) => [width, new Set(derivedTextGlyphs?.map(({ y }) => y)).size]);
  // At 90, the stored letters keep their 2 lines and Inter is set in 3. At 400, the stored ones no
  // longer fit the text and are gone, while Inter needs 1 line.
  expect(lines.sort(([a, b], [c, d]) => a - c || b - d)).toEqual([
    [90, 2],
    [90, 3],
    [400, 0],
    [400, 1],
  ]);
});
