/*
 * Opens a file in the manner of old ones, where frames have backgrounds in place of fills and
 * styles are named by inherited ids, and checks which colours the graph shows. The records are
 * built once, packed with the old schema, then read directly and again after a save. Both graphs
 * must meet the same expectations, so a save may neither lose nor change what was made of the old
 * fields.
 */
import { expect, test } from 'vitest';
import type { SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { NULL_FIG_GUID } from '../identifiers/figGuid';
import { readDesign } from '../import/readDesign';
import type * as Fig from '../schema/FigRecords';
import { FIG_SCHEMA_TEXT } from '../schema/figSchema';
import { serializeDesign } from './serializeDesign';

/** What old files call the styles of a layer. */
const oldSchema = parseKiwiSchema(
  FIG_SCHEMA_TEXT.replace(
    'message NodeChange {',
    `message NodeChange { GUID inheritFillStyleID = 900; GUID inheritFillStyleIDForBackground = 901;
    GUID inheritTextStyleID = 902; GUID inheritFillStyleIDForStroke = 903;`,
  ),
);

/**
 * Opacity is a field apart from the colour's alpha, and both are 1 here, so any other opacity in a
 * result came from a background colour.
 */
const solid = (r: number, g: number, b: number): Fig.Paint => ({ type: 'SOLID', color: { r, g, b, a: 1 }, opacity: 1 });
const [red, green, blue] = [solid(1, 0, 0), solid(0, 1, 0), solid(0, 0, 1)];
const text: Fig.NodeChange = { fontSize: 12, fontName: { family: 'Inter', style: 'Regular', postscript: '' } };
const page = { r: 0.5, g: 0.5, b: 0.5, a: 1 };

/**
 * Where a layer names a style and also has paints, the two disagree on purpose: Styled has a green
 * background but names the red style. A green result would mean that the style was ignored.
 */
const records = createFigRecords(
  layer('RECTANGLE', 2, 1, { name: 'Red', styleType: 'FILL', fillPaints: [red] }),
  layer('TEXT', 3, 1, { ...text, name: 'Large', styleType: 'TEXT', fontSize: 40 }),
  layer('FRAME', 10, 1, { name: 'Coloured', backgroundColor: { r: 0, g: 0, b: 1, a: 0.5 }, backgroundEnabled: true }),
  layer('FRAME', 11, 1, { name: 'Bare', backgroundColor: page, backgroundEnabled: false }),
  layer('FRAME', 12, 1, { name: 'Styled', backgroundPaints: [green], inheritFillStyleIDForBackground: guid(2) }),
  layer('SYMBOL', 20, 1, { name: 'Tag' }),
  layer('FRAME', 21, 20, { name: 'Body', backgroundPaints: [red], inheritFillStyleIDForBackground: guid(2) }),
  layer('TEXT', 22, 20, { ...text, name: 'Word', fillPaints: [red], inheritFillStyleID: guid(2) }),
  layer('INSTANCE', 23, 1, {
    name: 'Green tag',
    symbolData: {
      symbolID: guid(20),
      symbolOverrides: [
        { guidPath: path(21), backgroundPaints: [green], inheritFillStyleIDForBackground: NULL_FIG_GUID },
        { guidPath: path(22), fillPaints: [green], inheritFillStyleID: NULL_FIG_GUID },
      ],
    },
  }),
  layer('TEXT', 13, 1, {
    ...text,
    name: 'Note',
    fillPaints: [blue],
    textData: {
      characters: 'abcd',
      characterStyleIDs: [0, 1, 2, 3],
      styleOverrideTable: [
        { styleID: 1, inheritFillStyleID: guid(2) },
        { styleID: 2, styleIdForFill: { guid: guid(2) }, fillPaints: [green] },
        { styleID: 3, inheritTextStyleID: guid(3) },
      ],
    },
  }),
);
// The canvases get a background colour too, which must not become a fill of the page as it does
// for the frame Coloured.
for (const record of records) if (record.type === 'CANVAS') record.backgroundColor = page;

const fillsOf = (graph: SceneGraph, name: string) =>
  layerNamed(graph, graph.rootId, name).fills.map(({ color, opacity }) => [color.r, color.g, color.b, opacity]);

test('frames and letters of old files have the colours of their backgrounds and styles, also once they are saved', async () => {
  await loadLayoutEngine();
  const file = createFigFile(records, {}, [], oldSchema);
  const saved = await serializeDesign(readDesign(file).graph);
  for (const { graph } of [readDesign(file), readDesign(saved)]) {
    // The alpha of the background colour, 0.5, has become the opacity of the fill.
    expect(fillsOf(graph, 'Coloured')).toEqual([[0, 0, 1, 0.5]]);
    expect(fillsOf(graph, 'Bare')).toEqual([]);
    expect(fillsOf(graph, 'Styled')).toEqual([[1, 0, 0, 1]]);
    const style = layerNamed(graph, graph.rootId, 'Red').source.id;
    expect(layerNamed(graph, graph.rootId, 'Styled').fillStyleId).toBe(style);
    // The first of the four letters has style 0, so it forms no run. The next two are red, once by
    // the old field and once by the newer one over a green paint, and the last takes size 40 from
    // the text style.
    const styles = layerNamed(graph, graph.rootId, 'Note').styleRuns.map(({ style }) => style);
    const isRed = { fillStyleId: style, fills: [{ color: red.color }] };
    expect(styles).toMatchObject([isRed, isRed, { fontSize: 40 }]);
    expect(graph.getPages().map(({ fills }) => fills)).toEqual([[]]);
    // Its component follows the style, which the instance has left.
    const tag = graph.getChildren(layerNamed(graph, graph.rootId, 'Green tag').id);
    // Body and Word name the null guid in place of a style, so each keeps its own green and has no
    // style id.
    expect(tag).toMatchObject([green, green].map(({ color }) => ({ fillStyleId: null, fills: [{ color }] })));
  }
});
