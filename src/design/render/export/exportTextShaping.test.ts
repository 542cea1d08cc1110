import { expect, test } from 'vitest';
import { type DesignNode, SceneGraph, solidPaint } from '#design/scene';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { textShaping } from './exportTextShaping';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);

const red = solidPaint({ r: 1, g: 0, b: 0, a: 1 });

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
    const node = { ...(graph.getNode(id) as DesignNode) };
    const runtime = textShaping(of, drawing);
    const shaped = runtime.shapeText(node);
    return { shaped, lines: runtime.textDecorations(node, shaped?.glyphs ?? []) };
  };
  for (const change of changes) {
    graph.updateNode(id, change);
    const { shaped, lines } = saved(graph);
    expect({ shaped, lines }, JSON.stringify(change)).toEqual(saved(new SceneGraph()));
    expect(saved(graph).shaped).toBe(shaped);
  }
});
