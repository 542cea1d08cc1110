/*
 * Opens designs, edits their layers, saves them and opens them again, to see that an edit survives
 * and that the rest of the file stays as it was. Most tests start from one shared file, in which a
 * component `Card` holds a text `Title` and an instance `Shown` repeats it. Edits inside an
 * instance take two steps: `updateNode` changes the layer, and `markInstanceOverrides` names the
 * fields that are its own. After an edit to the component, `syncInstances` has to run before the
 * instances are looked at.
 */
import { expect, test } from 'vitest';
import { type DesignNode, markInstanceOverrides, type NodeChanges, SceneGraph } from '#design/scene';
import { layerNamed, stroke, triangle } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { recordDifferences } from '../../testing/recordDifferences';
import { openFigArchive } from '../container/openFigArchive';
import { readDesign } from '../import/readDesign';
import type * as Fig from '../schema/FigRecords';
import { serializeDesign, serializeDesignSync } from './serializeDesign';

const font = (style: string): Fig.FontName => ({ family: 'Inter', style, postscript: `Inter-${style}` });
const percent = (value: number): Fig.Number => ({ value, units: 'PERCENT' });

/** As another program has written it: its font in several words, lengths in parts of its size, and where its letters stood. */
const title: Fig.NodeChange = {
  name: 'Title',
  size: { x: 100, y: 40 },
  fontName: font('Regular'),
  fontVersion: '4.0',
  semanticWeight: 'NORMAL',
  semanticItalic: 'NORMAL',
  fontSize: 20,
  lineHeight: percent(150),
  letterSpacing: percent(10),
  textTracking: 0.5,
  textData: {
    characters: 'Order now',
    characterStyleIDs: [0, 0, 0, 0, 0, 0, 1, 1, 1],
    styleOverrideTable: [{ styleID: 1, fontName: font('Italic') }],
  },
  derivedTextData: {
    layoutSize: { x: 100, y: 40 },
    baselines: [0, 6].map((firstCharacter) => ({ firstCharacter, lineHeight: 30, position: { x: 0, y: 20 } })),
  },
};
/**
 * `Shown` has no overrides here, so whatever its title looks like comes from `Card`. Each test
 * reads the file into a graph of its own.
 */
const file = createFigFile(
  createFigRecords(
    layer('SYMBOL', 10, 1, { name: 'Card', size: { x: 300, y: 100 } }),
    layer('TEXT', 11, 10, title),
    layer('INSTANCE', 12, 1, { name: 'Shown', size: { x: 300, y: 100 }, symbolData: { symbolID: guid(10) } }),
  ),
);

/**
 * All the way into a file and back. What comes out is another graph, so layers have to be looked
 * up in it again.
 */
const reopen = async (graph: SceneGraph) => readDesign(await serializeDesign(graph)).graph;
/**
 * `Card` and `Shown` both have a `Title`, so the layer around it is found first.
 */
const titleIn = (graph: SceneGraph, name: string) =>
  layerNamed(graph, layerNamed(graph, graph.rootId, name).id, 'Title');
const card = (graph: SceneGraph) => layerNamed(graph, graph.rootId, 'Card').id;
/**
 * The look of a text without its ids and places, so that a graph can be compared with its reopened
 * self.
 */
const asShown = ({ fontFamily, fontWeight, italic, fontSize, lineHeight, letterSpacing, text }: DesignNode) => ({
  fontFamily,
  fontWeight,
  italic,
  fontSize,
  lineHeight,
  letterSpacing,
  text,
});

// Each edit stands beside the record fields that may differ afterwards. With a font size of 20,
// 150 percent make a line height of 30 and 10 percent a spacing of 2; at 30 the same percents
// would give 45 and 3, so a new size has to rewrite both lengths. A new weight also touches
// `textData`, whose italic row names a whole font.
test.each<[NodeChanges, readonly (keyof Fig.NodeChange)[]]>([
  [{ fontWeight: 700 }, ['fontName', 'fontVersion', 'semanticWeight', 'semanticItalic', 'textData']],
  [{ italic: true }, ['fontName', 'fontVersion', 'semanticWeight', 'semanticItalic']],
  [{ fontSize: 30 }, ['fontSize', 'lineHeight', 'letterSpacing', 'textTracking']],
  [{ letterSpacing: 4 }, ['letterSpacing', 'textTracking']],
  [{ textCase: 'UPPER' }, ['textCase']],
  [{ width: 50 }, ['size']],
])('of an opened text that gets %o, only what speaks of that is written anew', async (changes, fields) => {
  const { graph } = readDesign(file);
  graph.updateNode(titleIn(graph, 'Card').id, changes);
  const saved = await serializeDesign(graph);
  // Being sparing with fields mustn't cost anything: the text has to look the same after reopening
  // as in the edited graph.
  expect(asShown(titleIn(readDesign(saved).graph, 'Card'))).toEqual(asShown(titleIn(graph, 'Card')));
  // The places of the letters are taken out here because they have their own check at the end.
  // Without a record of that name, the fields would all count as changed and the test would fail.
  const { derivedTextData, ...record } = openFigArchive(saved).nodeChanges.find(({ name }) => name === 'Title') ?? {};
  const changed = Object.keys(title).filter(
    (field) =>
      field !== 'derivedTextData' &&
      JSON.stringify(Reflect.get(record, field)) !== JSON.stringify(Reflect.get(title, field)),
  );
  // `textCase` isn't in `title`, so for that edit the expected list is empty: none of the fields
  // that were there may change. Both sides are sorted, since only the set of names matters.
  expect(changed.sort()).toEqual(fields.filter((field) => field in title).sort());
  // Its letters stand elsewhere.
  expect(derivedTextData?.baselines).not.toEqual(title.derivedTextData?.baselines);
});

test('letters that auto layout has moved don’t come back from the file as they stood before', async () => {
  const { graph } = readDesign(file);
  const { id } = titleIn(graph, 'Card');
  // The width goes from 100 to 250 as a layout change and not as an edit of the user's, and still
  // the old baselines must not be saved.
  graph.withLayoutMutations(() => graph.updateNode(id, { width: 250 }));
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  const saved = nodeChanges.find(({ name }) => name === 'Title')?.derivedTextData;
  // Baselines that are left out altogether pass as well; only the old ones may not come back.
  expect(saved?.baselines).not.toEqual(title.derivedTextData?.baselines);
});

// `own` is set in the instance, `later` in the component. In the first row the instance is bold,
// the component then becomes Lato, and the instance has to show bold Lato.
test.each([
  ['bold', { fontWeight: 700 }, { fontFamily: 'Lato' }],
  ['of another family', { fontFamily: 'Lato' }, { fontWeight: 700 }],
] as const)(
  'a text that is %s in an instance still takes the rest of its font from the component',
  async (_, own, later) => {
    let { graph } = readDesign(file);
    const { id } = titleIn(graph, 'Shown');
    graph.updateNode(id, own);
    markInstanceOverrides(graph, id, Object.keys(own));
    // Three rounds of saving: one without an edit, one with the font edit, one with an edit that
    // has nothing to do with fonts. An override that took in the whole font on the way would hide
    // `later` from the second round on.
    for (const changes of [{}, later, { opacity: 0.5 }]) {
      graph = await reopen(graph);
      graph.updateNode(titleIn(graph, 'Card').id, changes);
      graph.syncInstances(card(graph));
    }
    // Looked at as synced and once more after saving, since the two could disagree.
    for (const each of [graph, await reopen(graph)]) {
      const shown = titleIn(each, 'Shown');
      expect(shown).toMatchObject({ ...own, ...later });
      // Its last word is italic in the component, and no more than that.
      expect(shown.styleRuns).toMatchObject([{ start: 6, length: 3, style: { italic: true } }]);
    }
  },
);

// Only `styleRuns` is marked as the instance's own, yet its text has to stay too: runs count
// characters, and 0 to 5 is the word “Order” only in the old text.
test('words whose letters were styled in an instance stay with their styles when the component says others', async () => {
  const { graph } = readDesign(file);
  const { id } = titleIn(graph, 'Shown');
  const styleRuns = [{ start: 0, length: 5, style: { fontSize: 40 } }];
  graph.updateNode(id, { styleRuns });
  markInstanceOverrides(graph, id, ['styleRuns']);
  // Both graphs exist before the loop starts, so the second is read from a file in which the
  // component still has its old text.
  for (const each of [graph, await reopen(graph)]) {
    each.updateNode(titleIn(each, 'Card').id, { text: 'Buy it at once', styleRuns: [] });
    each.syncInstances(card(each));
    expect(titleIn(each, 'Shown')).toMatchObject({ text: 'Order now', styleRuns });
  }
});

// Two strokes of different weight and side on one layer, so that neither can borrow the values of
// the other.
test('strokes that lie on one another keep their own thickness and side, also in a larger instance', async () => {
  const { graph } = readDesign(file);
  const strokes = [stroke(30), { ...stroke(8), align: 'INSIDE' as const }];
  graph.createNode('RECTANGLE', card(graph), { name: 'Box', strokes });
  // Made after the box, so that the instance contains it. The scale of 2 turns the weights 30 and
  // 8 into 60 and 16.
  graph.createInstance(card(graph), graph.getPages()[0].id, { name: 'Larger', componentScale: 2 });
  const boxIn = (each: SceneGraph, name: string) =>
    layerNamed(each, layerNamed(each, each.rootId, name).id, 'Box').strokes;
  // Twice, so that strokes which were themselves read from a file are written again.
  const opened = await reopen(await reopen(graph));
  expect(boxIn(opened, 'Card')).toMatchObject([{ weight: 30 }, { weight: 8, align: 'INSIDE' }]);
  expect(boxIn(opened, 'Larger')).toMatchObject([{ weight: 60 }, { weight: 16, align: 'INSIDE' }]);
});

test('a layer for which its instance had said that it has no strokes can get some there', async () => {
  // An empty list is a statement of its own, that there are no strokes, and differs from leaving
  // the field out. The later stroke has to win against it.
  const symbolOverrides = [{ guidPath: path(11), strokePaints: [] }];
  const shown = layer('INSTANCE', 12, 1, { name: 'Shown', symbolData: { symbolID: guid(10), symbolOverrides } });
  const records = [layer('SYMBOL', 10, 1, { name: 'Card' }), layer('TEXT', 11, 10, title), shown];
  const { graph } = readDesign(createFigFile(createFigRecords(...records)));
  const { id } = titleIn(graph, 'Shown');
  graph.updateNode(id, { strokes: [stroke(2)] });
  markInstanceOverrides(graph, id, ['strokes']);
  expect(titleIn(await reopen(graph), 'Shown').strokes).toMatchObject([stroke(2)]);
});

test.each<NodeChanges>([{ width: 50 }, { strokes: [stroke(3)] }, { x: 5 }])(
  'an opened vector that gets %o keeps its lines',
  async (changes) => {
    const graph = new SceneGraph();
    // Saved and read once before the edit, so that the edit meets a vector from a file and not one
    // made in the editor.
    graph.createNode('VECTOR', graph.getPages()[0].id, { name: 'Line', width: 100, vectorNetwork: triangle });
    const opened = await reopen(graph);
    const line = (each: SceneGraph) => layerNamed(each, each.rootId, 'Line');
    opened.updateNode(line(opened).id, changes);
    const { vectorNetwork } = line(await reopen(opened));
    // Only the number of segments is compared, as a new width may well move their points.
    expect(vectorNetwork?.segments).toHaveLength(triangle.segments.length);
  },
);

// `serializeDesignSync` has to give the same records as `serializeDesign`, also with an override
// in an instance.
test('a page that ends writes the same as one that has time', async () => {
  const { graph } = readDesign(file);
  graph.updateNode(titleIn(graph, 'Shown').id, { fontWeight: 700 });
  markInstanceOverrides(graph, titleIn(graph, 'Shown').id, ['fontWeight']);
  expect(recordDifferences(await serializeDesign(graph), serializeDesignSync(graph))).toEqual([]);
});

// The second look goes back to visible and opaque. It has to be written against the first one, or
// the instance would stay hidden after reopening; the third shows that it can change again.
test('what an instance says of itself gives way to what it is made later', async () => {
  const { graph: first } = readDesign(file);
  let graph = first;
  for (const look of [
    { visible: false, opacity: 0.5 },
    { visible: true, opacity: 1 },
    { visible: false, opacity: 0.5 },
  ]) {
    // `graph` is replaced in each round, so the instance is looked up anew.
    const { id } = layerNamed(graph, graph.rootId, 'Shown');
    graph.updateNode(id, look);
    markInstanceOverrides(graph, id, Object.keys(look));
    graph = await reopen(graph);
    expect(layerNamed(graph, graph.rootId, 'Shown')).toMatchObject(look);
  }
});

test('words typed deep in instances are saved beside letters that look otherwise than in the component', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const inner = graph.createNode('COMPONENT', page.id, { name: 'Inner' });
  const styleRuns = [{ start: 0, length: 3, style: { fontWeight: 700 } }];
  graph.createNode('TEXT', inner.id, { name: 'Title', text: 'Order now', styleRuns });
  const outer = graph.createNode('COMPONENT', page.id, { name: 'Outer' });
  // `Deep` holds an instance of `Inner` through `Outer`, so its title lies two instances down.
  graph.createInstance(inner.id, outer.id);
  graph.createInstance(outer.id, page.id, { name: 'Deep' });
  const { id } = titleIn(graph, 'Deep');
  // “Bye” is as long as the bold run of the component, 0 to 3, so a run that came back would cover
  // the whole text. Only `text` is marked, and the empty `styleRuns` has to hold with it.
  graph.updateNode(id, { text: 'Bye', styleRuns: [] });
  markInstanceOverrides(graph, id, ['text']);
  expect(titleIn(await reopen(graph), 'Deep')).toMatchObject({ text: 'Bye', styleRuns: [] });
});

test('a text that left its component’s shared style keeps the line height that its file shows there', () => {
  // A reference that points to no style, by which the instance leaves the one of its component.
  const none = { guid: { sessionID: 0xffffffff, localID: 0xffffffff } };
  const pixels = (value: number): Fig.Number => ({ value, units: 'PIXELS' });
  const baselines = [{ firstCharacter: 0, lineHeight: 25, position: { x: 0, y: 20 } }];
  const textData = { characters: 'Sell', layoutSize: { x: 40, y: 25 }, baselines };
  // The override has no `lineHeight` field. The 25 stands only in its baselines and has to be
  // taken from there.
  const symbolOverrides = [{ guidPath: path(11), styleIdForText: none, fontName: font('Bold'), textData }];
  const text = { name: 'Title', fontName: font('Regular'), fontSize: 20, textData: { characters: 'Buy' } };
  const { graph } = readDesign(
    createFigFile(
      createFigRecords(
        layer('TEXT', 9, 1, { ...text, name: 'Style', styleType: 'TEXT', lineHeight: pixels(40) }),
        layer('SYMBOL', 10, 1, { name: 'Card' }),
        layer('TEXT', 11, 10, { ...text, styleIdForText: { guid: guid(9) } }),
        layer('INSTANCE', 12, 1, { name: 'Shown', symbolData: { symbolID: guid(10), symbolOverrides } }),
      ),
    ),
  );
  // The text's own record has no line height either; the 40 comes from the shared style.
  expect(titleIn(graph, 'Card').lineHeight).toBe(40);
  graph.updateNode(titleIn(graph, 'Card').id, { fontSize: 30 });
  graph.syncInstances(card(graph));
  // The size of 30 still comes from the component, while the bold font and the line height of 25
  // are the instance's own.
  expect(titleIn(graph, 'Shown')).toMatchObject({ fontSize: 30, fontWeight: 700, lineHeight: 25 });
});
