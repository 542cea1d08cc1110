/*
 * Checks that a design behaves the same after it was saved and read back as it did while it was
 * being made. The tests build a graph, serialize it, open the result in a second editor and make
 * the same edit in both, then compare names, places and sizes, or single fields. Small builders
 * make the layers from plain objects, and layers are found by name because each graph is searched
 * for its own nodes. Edits are mostly followed by a wait for the editor to settle, since what
 * follows from them may come later.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { exportTextShaping } from '#design/render';
import { type DesignNode, SceneGraph } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine, recomputeTextAutoSize } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import type { Editor } from '../core/createEditor';
import { openEditor, settled } from '../testing/testCommands';

// The layout engine and the fonts are shared by all tests below. They are loaded while the module
// itself loads, so no test can measure a text or lay out a frame before they are there.
await loadLayoutEngine();
loadTestFonts(await loadDrawingLibrary());

/** A card holds a photo and a button; on a screen lies one whose button says something else. */
async function createCards(): Promise<SceneGraph> {
  const graph = new SceneGraph();
  const editor = openEditor(graph);
  const pageId = graph.getPages()[0].id;
  const hugs = { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG', itemSpacing: 8 } as const;
  const button = graph.createNode('COMPONENT', pageId, { name: 'Button', paddingLeft: 20, ...hugs });
  graph.createNode('ELLIPSE', button.id, { name: 'Icon', width: 16, height: 16 });
  const label = graph.createNode('TEXT', button.id, { name: 'Label' });
  editor.updateNodeWithUndo(label.id, { text: 'Buy', textAutoResize: 'WIDTH_AND_HEIGHT' });
  const card = graph.createNode('COMPONENT', pageId, { name: 'Card', ...hugs });
  graph.createNode('RECTANGLE', card.id, { name: 'Photo', width: 50, height: 40 });
  editor.createInstanceFromComponent(button.id, 0, 0, card.id);
  const screen = graph.createNode('FRAME', pageId, { name: 'Screen', width: 900, height: 600 });
  const shown = editor.createInstanceFromComponent(card.id, 30, 30, screen.id) ?? '';
  // This changes the label inside the button inside the card on the screen, two instances deep.
  // Its words differ from those of the component, so later edits to the component have something
  // to leave alone.
  editor.updateNodeWithUndo(layerNamed(graph, shown, 'Label').id, { text: 'Buy it now' });
  await settled();
  return graph;
}

function placesIn(graph: SceneGraph): string[] {
  // Rounding to a tenth keeps tiny differences of floating point out of the comparison: a layer at
  // 30, 30 of 50 by 40 ends in "30.0 30.0 50.0 40.0". The list follows the tree, so a changed
  // order of layers shows up too.
  return graph.flattenTree(graph.getPages()[0].id).map(({ node: { name, x, y, width, height } }) => {
    return [name, ...[x, y, width, height].map((length) => length.toFixed(1))].join(' ');
  });
}

// Each case changes a layer of a component, and the instances have to follow. The lookup takes the
// component and then the name in it, because a Label is found in the button, in the card and on
// the screen.
test.each<[string, (editor: Editor, layer: (component: string, name: string) => string) => void]>([
  ['larger letters', (editor, layer) => editor.updateNodeWithUndo(layer('Button', 'Label'), { fontSize: 40 })],
  ['a larger icon', (editor, layer) => editor.updateNodeWithUndo(layer('Button', 'Icon'), { width: 90, height: 90 })],
  [
    'larger letters in the card',
    (editor, layer) => editor.updateNodeWithUndo(layer('Card', 'Label'), { fontSize: 40 }),
  ],
  ['a photo that makes no room', (editor, layer) => editor.setLayoutPositioning([layer('Card', 'Photo')], 'ABSOLUTE')],
])('%s: all makes room in an opened design as it did before that was saved', async (_, edit) => {
  const made = await createCards();
  const { graph: opened } = readDesign(await serializeDesign(made));
  const before = placesIn(opened);
  // Opening alone must move nothing. Otherwise a difference after the edit could not be told from
  // one that was there before it.
  expect(before).toEqual(placesIn(made));
  for (const graph of [made, opened]) {
    edit(
      openEditor(graph),
      (component, name) => layerNamed(graph, layerNamed(graph, graph.rootId, component).id, name).id,
    );
    await settled();
  }
  expect(placesIn(opened)).toEqual(placesIn(made));
  // Two graphs in which the edit did nothing would be equal as well, so the edit must have moved
  // or resized something.
  expect(placesIn(opened)).not.toEqual(before);
});

test('a bold label of an instance is as large as that of its component, whose text has a shared style', async () => {
  const graph = await createCards();
  const editor = openEditor(graph);
  const fields = { fontSize: 14 };
  const { styleNodeIds } = editor.importDesignTokens({
    collections: [],
    styles: [{ kind: 'TEXT', name: 'Label', fields, bindings: {} }],
  });
  // A text refers to its style by the source id of the style's node, not by the node id that the
  // import returns.
  const textStyleId = graph.getNode(styleNodeIds[0])?.source.id ?? '';
  editor.updateNodeWithUndo(layerNamed(graph, layerNamed(graph, graph.rootId, 'Button').id, 'Label').id, {
    textStyleId,
  });
  await settled();
  const bold = layerNamed(graph, layerNamed(graph, graph.rootId, 'Screen').id, 'Label');
  editor.updateNodeWithUndo(bold.id, { fontWeight: 700 });
  await settled();
  // The file is saved after the label became bold but before the component gets larger letters, so
  // both editors start the loop from the same state.
  const opened = openEditor(readDesign(await serializeDesign(graph)).graph);
  for (const each of [editor, opened]) {
    // It searches anew at each call, so the check after the edit reads the node as it is then.
    const label = (name: string) => layerNamed(each.graph, layerNamed(each.graph, each.graph.rootId, name).id, 'Label');
    each.updateNodeWithUndo(label('Button').id, { fontSize: 40 });
    await settled();
    // The size comes from the component, 40 in place of the 14 of the style, while the weight of
    // 700 is the instance's own and must survive.
    expect(label('Screen')).toMatchObject({ fontSize: 40, fontWeight: 700 });
  }
});

test('a changed style reaches a label two instances deep that was given the style itself', async () => {
  const graph = await createCards();
  const editor = openEditor(graph);
  const style = { kind: 'TEXT', name: 'Heading', bindings: {} } as const;
  editor.importDesignTokens({ collections: [], styles: [{ ...style, fields: { fontSize: 30 } }] });
  const labelOn = ({ graph }: Editor) => layerNamed(graph, layerNamed(graph, graph.rootId, 'Screen').id, 'Label');
  const textStyleId = layerNamed(graph, graph.rootId, 'Heading').source.id;
  // The label gets the style and its size of 30 together, directly on the nested layer and not
  // through the component.
  editor.updateNodeWithUndo(labelOn(editor).id, { textStyleId, fontSize: 30 });
  await settled();
  const opened = openEditor(readDesign(await serializeDesign(graph)).graph);
  for (const each of [editor, opened]) {
    // The style is looked up in each graph, and its id tells the import which node the new fields
    // are for.
    const existingNodeId = layerNamed(each.graph, each.graph.rootId, 'Heading').id;
    each.importDesignTokens({ collections: [], styles: [{ ...style, existingNodeId, fields: { fontSize: 44 } }] });
    // Nothing is awaited here: the label must have gone from 30 to 44 by the time the import
    // returns.
    expect(labelOn(each).fontSize).toBe(44);
  }
});

/**
 * A layer written as a nested object. The name is required because the tests find layers by it;
 * without a type it becomes a frame.
 */
interface Layer extends Partial<Omit<DesignNode, 'type'>> {
  readonly type?: DesignNode['type'];
  readonly name: string;
  readonly children?: readonly Layer[];
}

function addLayer(graph: SceneGraph, parentId: string, { type = 'FRAME', children = [], ...fields }: Layer): void {
  // The fill comes before the fields, so a layer that brings its own fills keeps those.
  const node = graph.createNode(type, parentId, { fills: [solid(0.5, 0.5, 0.9)], ...fields });
  // A text that sizes itself needs its measured size before the layouts around it are computed.
  graph.updateNode(node.id, recomputeTextAutoSize(node, { text: node.text }));
  for (const child of children) addLayer(graph, node.id, child);
}

/** The design as it is made, and as it is once it was saved and opened. */
async function openTwice(layer: Layer): Promise<readonly [made: Editor, opened: Editor]> {
  const graph = new SceneGraph();
  const made = openEditor(graph);
  addLayer(graph, graph.getPages()[0].id, layer);
  // Layouts are computed once the whole tree is there and before it is saved, so that the file
  // holds the finished places.
  computeAllLayouts(graph);
  const file = await serializeDesign(graph, { runtime: await exportTextShaping(graph) });
  const opened = openEditor(readDesign(file).graph);
  await opened.switchPage(opened.graph.getPages()[0].id);
  return [made, opened];
}

const box = (name: string, width: number, height: number): Layer => ({ type: 'RECTANGLE', name, width, height });
const words = (name: string, text: string, fontSize = 14): Layer => {
  return { type: 'TEXT', name, text, fontSize, textAutoResize: 'WIDTH_AND_HEIGHT' };
};
/**
 * Has no direction of its own, unlike the one in createCards, so it can be spread into rows and
 * columns alike.
 */
const hugs = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
/**
 * The gap of 8 explains the frame that joins the flow: it lies below a layer 30 high, at y 38.
 */
const column = { layoutMode: 'VERTICAL', itemSpacing: 8 } as const;
/**
 * Three tags of 80 with gaps of 10 need 260, so they wrap at a width of 200 but fit into 300,
 * where the third starts at 180. With a width of 110, layers of 90 and 30 take two lines, and the
 * second starts at 70 + 10 = 80 once the first is 70 high.
 */
const wrapping = { layoutMode: 'HORIZONTAL', layoutWrap: 'WRAP', itemSpacing: 10, counterAxisSpacing: 10 } as const;
/**
 * The first baselines meet, so a smaller text starts lower: 38.5 - 19.3 gives 19.2 for the time.
 * The badge has a padding of 6 above its text, so it starts at 38.5 - 9.7 - 6 = 22.8.
 */
const onOneLine = { layoutMode: 'HORIZONTAL', counterAxisAlign: 'BASELINE', ...hugs } as const;
const picture = { name: 'Picture', x: 50, y: 90, width: 200, height: 100, children: [box('Sun', 20, 20)] };
/**
 * The card has no layout yet. Its title stands at x 20 and the picture at 50, so a column made of
 * them shows by the picture's move to 20 that both share one edge.
 */
const card = { name: 'Card', width: 300, height: 300, children: [{ ...box('Title', 40, 20), x: 20, y: 20 }, picture] };

/** Does something with the layers of these names. */
type Edit = (editor: Editor, id: (name: string) => string) => void;

// Each case gives the layers, one edit and some places expected after it. These fixed values catch
// a mistake that both editors make alike, which comparing them would miss. In the bubble, for
// example, the text of 171 and two paddings of 12 make 195.
test.each<[what: string, Layer, Edit, placesThen: Record<string, Partial<DesignNode>>]>([
  [
    'a frame in a card that is put in a column',
    card,
    (editor, id) => editor.arrangeInLine([id('Card')], 'VERTICAL'),
    { Picture: { x: 20 } },
  ],
  [
    'a frame that joins the flow of a column',
    { ...card, ...column, children: [box('Above', 40, 30), { ...picture, layoutPositioning: 'ABSOLUTE' }] },
    (editor, id) => editor.setLayoutPositioning([id('Picture')], 'AUTO'),
    { Picture: { x: 0, y: 38 } },
  ],
  [
    'a price, its “/month” and a badge on one line',
    {
      ...onOneLine,
      name: 'Price',
      children: [
        words('Sum', '$12', 40),
        words('Time', '/month'),
        { ...onOneLine, name: 'Badge', paddingTop: 6, paddingBottom: 6, children: [words('New', 'new', 10)] },
      ],
    },
    (editor, id) => editor.updateNodeWithUndo(id('Time'), { fontSize: 20 }),
    // The first lines of Inter stand 38.5, 19.3 and 9.7 below the tops of these texts.
    { Time: { y: expect.closeTo(19.2, 0) }, Badge: { y: expect.closeTo(22.8, 0) } },
  ],
  [
    'a text in a bubble that becomes longer than it may be wide',
    {
      ...column,
      ...hugs,
      name: 'Bubble',
      paddingLeft: 12,
      paddingRight: 12,
      children: [{ ...words('Says', 'See you at the station tomorrow morning'), maxWidth: 190 }],
    },
    (editor, id) => editor.updateNodeWithUndo(id('Says'), { text: 'See you at the station tomorrow morning at nine' }),
    { Says: { width: 171, height: 34 }, Bubble: { width: 195 } },
  ],
  [
    'tags that wrap in a column, which gets wider',
    {
      ...column,
      name: 'Column',
      width: 200,
      children: [{ ...wrapping, ...hugs, name: 'Tags', children: ['A', 'B', 'C'].map((name) => box(name, 80, 20)) }],
    },
    (editor, id) => editor.updateNodeWithUndo(id('Column'), { width: 300 }),
    { C: { x: 180, y: 0 } },
  ],
  [
    'a column as high as its line, and a layer on the next one',
    {
      ...wrapping,
      name: 'Lines',
      width: 110,
      children: [
        { ...column, counterAxisSizing: 'HUG', layoutAlignSelf: 'STRETCH', name: 'High', children: [box('A', 90, 50)] },
        box('Below', 30, 20),
      ],
    },
    (editor, id) => editor.updateNodeWithUndo(id('A'), { height: 70 }),
    { Below: { x: 0, y: 80 } },
  ],
  [
    'two rows that fill a column and come into one that is as wide as they are',
    {
      ...column,
      name: 'Columns',
      width: 300,
      children: [
        {
          ...column,
          name: 'Column',
          width: 200,
          children: ['A', 'B'].map((name) => {
            // In the column of 200 the rows stretch far beyond their content. In the narrow one,
            // which hugs its content, they must shrink to the 60 of this box and not carry the 200
            // along.
            const children = [box(`In ${name}`, 60, 20)];
            return {
              ...hugs,
              layoutMode: 'HORIZONTAL',
              primaryAxisSizing: 'FIXED',
              layoutAlignSelf: 'STRETCH',
              name,
              children,
            };
          }),
        },
        { ...column, ...hugs, name: 'Narrow', children: [box('C', 10, 10)] },
      ],
    },
    (editor, id) => editor.recordStep('Move', () => void editor.reparentNodes([id('A'), id('B')], id('Narrow'))),
    { A: { width: 60 }, B: { width: 60 } },
  ],
  [
    'a text and a photo that share a row, in a column that gets another gap',
    {
      ...column,
      ...hugs,
      name: 'Column',
      children: [
        {
          ...hugs,
          layoutMode: 'HORIZONTAL',
          layoutAlignSelf: 'STRETCH',
          name: 'Row',
          width: 300,
          children: [
            { ...words('Says', 'See you at the station'), textAutoResize: 'HEIGHT', width: 150, layoutGrow: 1 },
            { ...box('Photo', 150, 20), layoutGrow: 1 },
          ],
        },
      ],
    },
    (editor, id) => editor.updateNodeWithUndo(id('Column'), { itemSpacing: 3 }),
    { Column: { width: 300 }, Says: { width: 150 } },
  ],
])('%s: all lies in an opened design as in a new one, also after undo and redo', async (_, layer, edit, places) => {
  const editors = await openTwice(layer);
  // Only the places in the new design are kept, and the loop holds both editors against them.
  const [before] = editors.map(({ graph }) => placesIn(graph));
  for (const editor of editors) {
    const { graph } = editor;
    expect(placesIn(graph)).toEqual(before);
    edit(editor, (name) => layerNamed(graph, graph.rootId, name).id);
    await settled();
    const after = placesIn(graph);
    for (const [name, place] of Object.entries(places))
      expect(layerNamed(graph, graph.rootId, name)).toMatchObject(place);
    // One undo must take back the whole edit, which is why the case that moves two rows records
    // them as one step. Places are read without waiting, so undo and redo have to restore the
    // layout at once.
    editor.undoAction();
    expect(placesIn(graph)).toEqual(before);
    editor.redoAction();
    expect(placesIn(graph)).toEqual(after);
  }
  // Both editors are at the redone state here, so this compares the results of the edit with each
  // other.
  expect(placesIn(editors[1].graph)).toEqual(placesIn(editors[0].graph));
});

// The row is given a width of 320 although its dot needs only 60, and the menu hugs the row. One
// instance is in the file and another is made after opening, so with the component there are three
// widths to compare.
test('rows that hold a column of a file open do so in its instances, also in new ones, as long as they do in the component', async () => {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const row = { layoutMode: 'HORIZONTAL', layoutAlignSelf: 'STRETCH', width: 320 } as const;
  const children = [{ name: 'Row', ...row, children: [box('Dot', 60, 40)] }];
  addLayer(graph, pageId, { type: 'COMPONENT', name: 'Menu', ...column, ...hugs, width: 320, children });
  graph.createInstance(layerNamed(graph, pageId, 'Menu').id, pageId);
  const editor = openEditor(readDesign(await serializeDesign(graph)).graph);
  const [page] = editor.graph.getPages();
  const menu = layerNamed(editor.graph, page.id, 'Menu');
  editor.createInstanceFromComponent(menu.id, 400, 0, page.id);
  const widths = () => editor.graph.getChildren(page.id).map(({ width }) => width);
  // Only the height changes, yet it causes a new layout, in which the widths must not fall to 60.
  editor.updateNodeWithUndo(layerNamed(editor.graph, menu.id, 'Dot').id, { height: 70 });
  await settled();
  expect(widths()).toEqual([320, 320, 320]);
  // Now the row itself hugs the dot, so the component and both instances go to 60.
  editor.updateNodeWithUndo(layerNamed(editor.graph, menu.id, 'Row').id, { primaryAxisSizing: 'HUG' });
  await settled();
  expect(widths()).toEqual([60, 60, 60]);
});

test('a column of a file that only instances fill stays as wide when their component changes', async () => {
  const graph = new SceneGraph();
  const pageId = graph.getPages()[0].id;
  const row = { layoutMode: 'HORIZONTAL', width: 200 } as const;
  addLayer(graph, pageId, { type: 'COMPONENT', name: 'Item', ...row, children: [box('Dot', 60, 40)] });
  addLayer(graph, pageId, { name: 'Menu', ...column, ...hugs, width: 320 });
  const item = graph.createInstance(layerNamed(graph, pageId, 'Item').id, layerNamed(graph, pageId, 'Menu').id);
  // The instance is made wider than its component, 320 against 200, and nothing else fills the
  // menu.
  graph.updateNode(item?.id ?? '', { layoutAlignSelf: 'STRETCH', width: 320 });
  const editor = openEditor(readDesign(await serializeDesign(graph)).graph);
  const layer = (name: string) => layerNamed(editor.graph, editor.graph.getPages()[0].id, name);
  editor.updateNodeWithUndo(layer('Dot').id, { width: 70 });
  await settled();
  // The menu hugs its content, so it would shrink if the instance fell back to the 200 of its
  // component.
  expect(layer('Menu').width).toBe(320);
});
