/*
 * Draws a text once from the outlines of `textAreas` and once with the renderer, and compares the
 * heights at which the lines end. This is done for a new text and for the same one after export
 * and reading, whose path strings must also be equal. The last test follows the lines that
 * `storedDecorations` remembers when a font arrives late. The drawing library and its fonts are
 * loaded once for all tests.
 */
import type { Canvas } from 'canvaskit-wasm';
import { expect, test } from 'vitest';
import { exportFigFile } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import type { SceneGraph } from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager } from '#design/text';
import { loadTestFonts, readTestFont } from '#design/text/testing';
import { loadDrawingLibrary, releasing } from '#platform/drawing';
import { drawPixels } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { exportTextShaping } from '../export/exportTextShaping';
import { createDesign, type TestLayer } from '../testing/sketchLayers';
import { storedDecorations } from './storedGlyphs';
import { textAreas } from './textAreas';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);

/**
 * Three characters are one line of the text below. With its line break each line takes four, so 0
 * and 4 start the first two lines, and the third keeps the size of the node.
 */
const run = (start: number, fontSize: number) => ({ start, length: 3, style: { fontSize } });

/** Where each line ends below, in pixels. The library puts letters on whole ones, so all is drawn in quarters. */
function lineEnds(draw: (canvas: Canvas) => void): number[] {
  const pixels = drawPixels(drawing, 400, 640, (canvas) => {
    canvas.scale(4, 4);
    draw(canvas);
  });
  // A row counts once one of its pixels is above 100 in what follows the sixth character, so a
  // faint edge doesn't make a line longer.
  const isInked = (y: number) =>
    Array.from({ length: pixels.width }, (_, x) => pixels.at(x, y)).some(
      (color) => Number.parseInt(color.slice(6), 16) > 100,
    );
  const rows = Array.from({ length: pixels.height }, (_, y) => isInked(y));
  // A line ends at an inked row with none below it: if row 79 is inked and row 80 isn't, the end
  // is 80 / 4 = 20.
  return rows.flatMap((inked, y) => (inked && !rows[y + 1] ? [(y + 1) / 4] : []));
}

test.each<[string, TestLayer]>([
  ['of an odd size', { fontSize: 17 }],
  ['cut to the height of its capitals', { fontSize: 24, lineHeight: 48, leadingTrim: 'CAP_HEIGHT' }],
  ['of several sizes', { fontSize: 15, styleRuns: [run(0, 19), run(4, 21)] }],
  ['in the middle', { fontSize: 17, textAlignVertical: 'CENTER' }],
  ['half a pixel further down', { fontSize: 24, lineHeight: 30, textAlignVertical: 'CENTER' }],
])('a text %s has its outline where its letters are drawn, also once it is saved', async (_, fields) => {
  // H has a flat foot and nothing below the baseline, so empty rows part the lines and each gives
  // one end.
  const text: TestLayer = { type: 'TEXT', text: 'HHH\nHHH\nHHH', width: 90, height: 155, fills: [solid(0, 0, 0)] };
  const written = createDesign([{ ...text, ...fields }]);
  const { graph: opened } = readDesign(await exportFigFile(written, { runtime: await exportTextShaping(written) }));
  const [before, after] = [written, opened].map(outlineBesideLetters);
  expect(after).toEqual(before);
});

function outlineBesideLetters(graph: SceneGraph): readonly string[] {
  const [page] = graph.getPages();
  const [node] = graph.getChildren(page.id);
  return releasing((own) => {
    const surface = drawing.MakeSurface(1, 1) ?? expect.fail();
    const renderer = new CanvasRenderer(drawing, surface);
    // Without areas nothing is outlined, and the count of three lines below fails.
    const areas = textAreas({ renderer, graph }, node) ?? [];
    const outlined = lineEnds((canvas) => {
      const paint = own(new drawing.Paint());
      paint.setAntiAlias(true);
      for (const { d } of areas) canvas.drawPath(own(drawing.Path.MakeFromSVGString(d) ?? expect.fail()), paint);
    });
    const drawn = lineEnds((canvas) => renderer.renderSceneToCanvas(canvas, graph, page.id));
    renderer.destroy();
    expect(drawn).toHaveLength(3);
    expect(outlined).toHaveLength(3);
    // One row of quarter pixels is allowed, since edges may be smoothed differently.
    for (const [line, end] of outlined.entries()) expect(Math.abs(end - drawn[line])).toBeLessThanOrEqual(0.25);
    return areas.map(({ d }) => d);
  });
}

test('the line under letters that came with their file lies where their font says, also when that comes later', () => {
  const graph = createDesign([
    {
      type: 'TEXT',
      text: 'H',
      fontFamily: 'Late',
      textDecoration: 'UNDERLINE',
      derivedTextGlyphs: [
        { commandsBlob: new Uint8Array([0]), x: 0, y: 100, fontSize: 100, advance: 70, firstCharacter: 0 },
      ],
    },
  ]);
  const [text] = graph.getChildren(graph.getPages()[0].id);
  // This first call also fills the memory, so it must come before the font is loaded.
  const [guessed] = storedDecorations(text);
  fontManager.markLoaded(
    'Late',
    'Regular',
    readTestFont('noto-naskh-arabic/400Regular/NotoNaskhArabic_400Regular.ttf'),
  );
  const [line] = storedDecorations(text);
  expect(line.y).not.toBe(guessed.y);
  // The same object, not just an equal one: with no new font the remembered lines are handed out
  // again.
  expect(storedDecorations(text)[0]).toBe(line);
});
