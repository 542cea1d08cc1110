/*
 * Saves designs, opens the bytes again and compares what has become of layers, instances, slots,
 * variables and texts. The graphs come from createRichDocument or new SceneGraph, or from records
 * packed by createFigFile where a test has to state what a file said. The round trip is reopen;
 * edit puts a change between the reading and the save, and named finds layers in the result, since
 * ids of the graph before aren't relied on. Where the written records themselves matter,
 * openFigArchive reads them without building a graph. A change within an instance usually takes
 * two calls, updateNode and then markInstanceOverrides with the same fields.
 */
import { expect, test } from 'vitest';
import {
  applyBoundVariables,
  type CharacterStyle,
  claimSlotContent,
  clearSlotContent,
  type DesignNode,
  geometryBounds,
  getSlotEditContext,
  markInstanceOverrides,
  type NodeChanges,
  resetSlotContent,
  SceneGraph,
  type SlotEditContext,
  setInstancePropertyValue,
  type Variable,
} from '#design/scene';
import { createRichDocument, layerNamed, packPath, solid } from '#design/scene/testing';
import { applyVariablesWithLayout, computeAllLayouts, loadLayoutEngine } from '#design/text';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { designDifferences } from '../../testing/designDifferences';
import { openFigArchive } from '../container/openFigArchive';
import { readDesign } from '../import/readDesign';
import type * as Fig from '../schema/FigRecords';
import { createDesignBytes, serializeDesign } from './serializeDesign';

/**
 * Only the graph is handed on, so warnings of the reading go unnoticed in tests that use this.
 */
const reopen = async (graph: SceneGraph) => readDesign(await serializeDesign(graph)).graph;
/**
 * Searches from the root, thus on every page. To reach the copy of a layer within one instance,
 * pass that instance's id to layerNamed instead.
 */
const named = (graph: SceneGraph, name: string) => layerNamed(graph, graph.rootId, name);

/** What each layer is, with what it has in common with others in a file. */
function outline(graph: SceneGraph): object[] {
  // The lists of all pages are joined in order, so a layer that changed its place among the others
  // shows as a difference too.
  const pages = graph.getPages().flatMap(({ id }) => graph.flattenTree(id));
  return pages.map(({ node }) => {
    const { name, type, rotation, flipX, text, layoutMode, clipsContent, componentPropertyReferences } = node;
    // Places and angles are rounded to thousandths, as they go through a matrix in the file:
    // 20.00001 becomes 20.
    const box = [node.x, node.y, rotation].map((each) => Math.round(each * 1000) / 1000);
    // Of paints only the types are taken, and of properties only the fields, so that the outlines
    // of two graphs can be equal although their ids differ.
    const paints = [...node.fills, ...node.strokes].map(({ type }) => type);
    const properties = componentPropertyReferences.map(({ field }) => field);
    return { name, type, box, flipX, text, layoutMode, clipsContent, properties, paints };
  });
}

test('a design with layers of every kind opens as it was saved', async () => {
  const { graph, ids, variables } = createRichDocument();
  // The binding alone doesn't change the paint; applyBoundVariables writes the colour into it, so
  // that the graph shows what the file will say.
  graph.bindVariable(ids.button, 'fills/0/color', variables.ink);
  applyBoundVariables(graph);
  const opened = await reopen(graph);
  expect(outline(opened)).toEqual(outline(graph));
  // The second trip is compared with the first, not with the original: whatever the first one
  // settles has to stay as it is from then on.
  expect(designDifferences(opened, await reopen(opened))).toEqual([]);
});

test('what auto layout has moved in an opened design is saved where it lies now', async () => {
  const graph = await reopen(createRichDocument().graph);
  const moved = { x: 7, y: 90, width: 150, height: 20 };
  // withLayoutMutations makes this a change by layout and not an edit by the user. The place that
  // the layer had in its file must give way all the same.
  graph.withLayoutMutations(() => graph.updateNode(named(graph, 'Row').id, moved));
  expect(named(await reopen(graph), 'Row')).toMatchObject(moved);
});

test('an outline that auto layout has stretched in an opened design is saved as it is', async () => {
  // computeAllLayouts needs the engine, so it has to be loaded before.
  await loadLayoutEngine();
  const { graph, ids } = createRichDocument();
  // The stretch takes effect once the outline lies in List, a column, where it goes across the
  // width. The turn is taken away so that its own width is the one stretched.
  graph.updateNode(ids.vector, { layoutAlignSelf: 'STRETCH', rotation: 0 });
  graph.reparentNode(ids.vector, ids.list);
  const opened = await reopen(graph);
  // With a fixed width of 400 the column no longer follows what it holds, so the outline has a
  // definite width to fill.
  opened.updateNode(named(opened, 'List').id, { counterAxisSizing: 'FIXED', width: 400 });
  computeAllLayouts(opened);
  // Takes the width from three places that must agree: the box, the second vertex of the network,
  // and the outline worked out from it.
  const widthsIn = (design: SceneGraph) => {
    const { width, vectorNetwork, fillGeometry } = named(design, 'Vector');
    return [width, vectorNetwork?.vertices[1].x, geometryBounds(fillGeometry)?.width];
  };
  // The corner there is round.
  for (const design of [opened, await reopen(opened)])
    expect(widthsIn(design)).toEqual([400, 400, expect.closeTo(397.3, 0)]);
});

test('a turned layer that auto layout has resized in an opened design stays in its place', async () => {
  const { graph: created, ids } = createRichDocument();
  // An angle that is no multiple of 90 makes both coordinates of the saved corner depend on both
  // width and height.
  created.updateNode(ids.row, { rotation: 105 });
  const graph = await reopen(created);
  const { x, y } = named(graph, 'Row');
  graph.withLayoutMutations(() => graph.updateNode(named(graph, 'Row').id, { width: 50, height: 90 }));
  const { x: left, y: top, width } = named(await reopen(graph), 'Row');
  // x and y belong to the box before it is turned, while a file holds where its corner lies after
  // the turn. That corner has to be worked out from 50 × 90; with the old size, x and y would come
  // back otherwise.
  expect([left, top, width]).toEqual([x, y, 50].map((value) => expect.closeTo(value, 3)));
});

test.each([
  { layoutMode: 'GRID', gridColumnGap: 6 },
  { layoutMode: 'GRID', gridColumnGap: 6, gridRowGap: 7, gridTemplateColumns: [], gridTemplateRows: [] },
  { layoutMode: 'VERTICAL', itemSpacing: 6 },
] as const)("an instance's own layout stays its own after opening: $layoutMode", async (layout) => {
  const { graph, ids } = createRichDocument();
  // The layout is set on the instance alone and marked field by field. The second case has empty
  // lists of columns and rows, which count as the instance's own values too.
  graph.updateNode(ids.button, layout);
  markInstanceOverrides(graph, ids.button, Object.keys(layout));
  const opened = await reopen(graph);
  const button = layerNamed(opened, named(opened, 'List').id, 'Style=Plain');
  // Syncing takes over from the component whatever the instance doesn't claim. If the file had
  // brought the values without their marks, they would be lost here.
  opened.syncInstance(button.id);
  expect(button).toMatchObject(layout);
});

test.each([
  ['NONE', { layoutMode: 'GRID', gridColumnGap: 6, gridTemplateColumns: [{ sizing: 'FR', value: 2 }] }],
  ['HORIZONTAL', { layoutMode: 'GRID', gridRowGap: 6 }],
  ['NONE', { layoutMode: 'VERTICAL', itemSpacing: 6 }],
  ['GRID', { layoutMode: 'NONE' }],
  ['NONE', { layoutMode: 'GRID', gridColumnGap: 6, gridRowGap: 7, gridTemplateColumns: [], gridTemplateRows: [] }],
] as const)(
  'a layer of an instance keeps a layout of its own where its component has %s: %o',
  async (layoutMode, layout) => {
    const { graph, ids } = createRichDocument();
    // The component's layer gets its mode first, and the sync brings it to the instance. Only then
    // does the instance choose otherwise, so that the file has to hold a difference between the
    // two.
    graph.updateNode(layerNamed(graph, ids.plain, 'Slot').id, { layoutMode });
    graph.syncInstances(ids.plain);
    const slot = layerNamed(graph, ids.button, 'Slot').id;
    graph.updateNode(slot, layout);
    markInstanceOverrides(graph, slot, Object.keys(layout));
    const opened = await reopen(graph);
    // The sync runs from the component in the opened design, so the layout survives only if its
    // fields came back as overrides.
    opened.syncInstances(layerNamed(opened, named(opened, 'Button').id, 'Style=Plain').id);
    expect(layerNamed(opened, named(opened, 'List').id, 'Slot')).toMatchObject(layout);
  },
);

test('sizes and places are saved as variables give them in the mode that counts in files, whichever shows', async () => {
  await loadLayoutEngine();
  const { graph, ids, variables } = createRichDocument();
  const label = layerNamed(graph, ids.plain, 'Label').id;
  // The width of the label and the spacing of List both follow the gap, so one variable gives a
  // size and a place to check.
  graph.bindVariable(label, 'width', variables.gap);
  // The gap is 12 in the default mode and 7 in the dark one, which is made the active mode next.
  Object.assign(graph.variables.get(variables.gap)?.valuesByMode ?? {}, { [variables.dark]: 7 });
  graph.setActiveMode(variables.theme, variables.dark);
  graph.syncInstances(ids.plain);
  applyVariablesWithLayout(graph);
  const [title, row] = graph.getChildren(ids.list);
  // The row's y less the title's height is the space between the two. Both numbers being 7 shows
  // that the dark mode was applied before the save.
  expect([layerNamed(graph, ids.button, 'Label').width, row.y - title.height]).toEqual([7, 7]);
  const opened = await reopen(graph);
  const [openedTitle, openedRow, openedButton] = opened.getChildren(named(opened, 'List').id);
  // The active mode isn't what a file is laid out in, so both are back at 12, the value of the
  // default mode.
  expect([layerNamed(opened, openedButton.id, 'Label').width, openedRow.y - openedTitle.height]).toEqual([12, 12]);
});

test('a layer whose mode was removed shows the default one, also when its design is opened again', async () => {
  const { graph, ids, variables } = createRichDocument();
  const { theme, dark, gap } = variables;
  const wide = graph.createMode(theme, 'Wide') ?? '';
  Object.assign(graph.variables.get(gap)?.valuesByMode ?? {}, { [wide]: 40 });
  // The page chooses the new mode with 40 and List the dark one, so there are two modes that List
  // could fall back to.
  graph.updateNode(ids.pageId, { variableModes: { [theme]: wide } });
  graph.updateNode(ids.list, { variableModes: { [theme]: dark } });
  graph.removeMode(theme, dark);
  const opened = await reopen(graph);
  for (const design of [graph, opened]) {
    applyVariablesWithLayout(design);
    // Once the dark mode is removed, List has the gap's default of 12, not the 40 that the page's
    // choice would give.
    expect(named(design, 'List').itemSpacing).toBe(12);
  }
});

test('characters of an instance have the size and weight that their variables give them in its mode, also when its design is opened again', async () => {
  const { graph, ids, variables } = createRichDocument();
  const { theme, dark, gap } = variables;
  Object.assign(graph.variables.get(gap)?.valuesByMode ?? {}, { [dark]: 7 });
  // Only the first letter has a style. Its size and weight are bound to the same variable, and no
  // weight is written beside the binding, so it can come only from the variable.
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, {
    styleRuns: [{ start: 0, length: 1, style: { fontSize: 12, boundVariables: { fontSize: gap, fontWeight: gap } } }],
  });
  // List chooses the dark mode and Group doesn't, so the same style has to give 7 in one and 12 in
  // the other.
  graph.updateNode(ids.list, { variableModes: { [theme]: dark } });
  graph.syncInstances(ids.plain);
  const opened = await reopen(graph);
  // The style is read from the first run of the label in the instance, not from the component,
  // which has no mode of its own here.
  const styleIn = (name: string) => layerNamed(opened, named(opened, name).id, 'Label').styleRuns[0].style;
  expect(styleIn('List')).toMatchObject({ fontSize: 7, fontWeight: 7 });
  expect(styleIn('Group')).toMatchObject({ fontSize: 12, fontWeight: 12 });
});

test('a layer of an instance keeps the value of a variable that took it from a removed one, also when its design is opened again', async () => {
  const { graph, ids, variables } = createRichDocument();
  const { theme, dark, gap, wideGap } = variables;
  // Gap has 30 in the dark mode and stays at 12 in the default one. The label is bound to wideGap,
  // which takes its value from gap.
  Object.assign(graph.variables.get(gap)?.valuesByMode ?? {}, { [dark]: 30 });
  graph.updateNode(ids.list, { variableModes: { [theme]: dark } });
  graph.bindVariable(layerNamed(graph, ids.plain, 'Label').id, 'fontSize', wideGap);
  graph.syncInstances(ids.plain);
  // The sizes are applied while gap is still there. After its removal wideGap has to hold both
  // values itself, one for each mode.
  applyBoundVariables(graph);
  graph.removeVariable(gap);
  const opened = await reopen(graph);
  // Three stages are compared: the graph itself, its first trip and its second. List shows the
  // dark 30 and Group the default 12 in each.
  for (const design of [graph, opened, await reopen(opened)]) {
    const sizes = ['List', 'Group'].map((name) => layerNamed(design, named(design, name).id, 'Label').fontSize);
    expect(sizes).toEqual([30, 12]);
  }
});

// Each case gives a change to the variable and the bindings that should be left. A variable
// without a value keeps its binding, while a removed one takes it along; the spacing is 30 either
// way.
test.each<[string, (graph: SceneGraph, variable: Variable) => void, string[]]>([
  [
    'has no value',
    (graph, variable) => void graph.variables.set(variable.id, { ...variable, valuesByMode: {} }),
    ['itemSpacing'],
  ],
  ['is gone', (graph, { id }) => graph.removeVariable(id), []],
])('a column keeps the spacing of a variable that %s, though its file had said another', async (_, change, bound) => {
  const opened = await reopen(createRichDocument().graph);
  // preserveSourceMetadataDuring leaves what is remembered of the file untouched. The layer says
  // 30 while its record still says the old spacing, and the save must go by the layer.
  opened.preserveSourceMetadataDuring(() => opened.updateNode(named(opened, 'List').id, { itemSpacing: 30 }));
  // The variable is found by its name, since the ids in the opened design needn't be those of the
  // rich document.
  for (const variable of opened.variables.values()) if (variable.name === 'Wide gap') change(opened, variable);
  const { boundVariables, itemSpacing } = named(await reopen(opened), 'List');
  // The binding of the second fill is listed as well, to show that the bindings that have nothing
  // to do with the spacing stay.
  expect([Object.keys(boundVariables), itemSpacing]).toEqual([[...bound, 'fills/1/color'], 30]);
});

test('a text in an instance keeps the words of a variable that is gone, though its file had said others', async () => {
  const { graph, ids, variables } = createRichDocument();
  const { id } = layerNamed(graph, ids.button, 'Label');
  graph.bindVariable(id, 'text', variables.label);
  // The text is marked as the instance's own, so it is written among the overrides and not taken
  // from the component.
  markInstanceOverrides(graph, id, ['text']);
  const opened = await reopen(graph);
  const textIn = (design: SceneGraph) => layerNamed(design, named(design, 'List').id, 'Label');
  // As the metadata of the source are preserved, the record still holds the old words beside the
  // new ones on the layer.
  opened.preserveSourceMetadataDuring(() => opened.updateNode(textIn(opened).id, { text: 'Mine' }));
  // The id is read from the opened layer, not from variables.label, which belongs to the graph
  // before the save.
  opened.removeVariable(textIn(opened).boundVariables.text);
  expect(textIn(await reopen(opened)).text).toBe('Mine');
});

test('guides of a new page, dashes of a stroke, and who is locked or a mask come back', async () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.pageId, { guides: [{ id: 'guide', axis: 'x', position: 40 }] });
  for (const id of [ids.plain, ids.button]) graph.updateNode(id, { locked: true });
  // Only the lock of this one instance is marked. The mask below is set on the component alone and
  // isn't synced.
  markInstanceOverrides(graph, ids.button, ['locked']);
  graph.updateNode(ids.plain, { isMask: true });
  const opened = await reopen(graph);
  // The kinds are listed in the order of the layers, so one instance too many would show: neither
  // the lock nor the mask may pass from the component to instances that didn't have it.
  const locked = [...opened.getAllNodes()].filter((node) => node.locked).map(({ type }) => type);
  const masks = [...opened.getAllNodes()].filter((node) => node.isMask).map(({ type }) => type);
  expect(opened.getPages()[0].guides).toMatchObject([{ axis: 'x', position: 40 }]);
  expect([named(opened, 'Line').strokes[0].dashPattern, locked, masks]).toEqual([
    [4, 2],
    ['COMPONENT', 'INSTANCE'],
    ['COMPONENT'],
  ]);
});

test('an instance stands in its parent as it did, however its component stands', async () => {
  const { graph, ids } = createRichDocument();
  // These fields say how a layer stands in its parent or shares out its lines. The instance has
  // these values before its component gets others.
  const usual = { layoutPositioning: 'AUTO', layoutGrow: 0, counterAxisAlignContent: 'AUTO' } as const;
  graph.updateNode(ids.plain, {
    layoutPositioning: 'ABSOLUTE',
    layoutGrow: 1,
    counterAxisAlignContent: 'SPACE_BETWEEN',
  });
  // There is no sync before the save, so the graph holds an instance that differs from its
  // component without any mark. The file has to say so, or opening it would take over the
  // component's values.
  const opened = await reopen(graph);
  expect(layerNamed(opened, named(opened, 'List').id, 'Style=Plain')).toMatchObject(usual);
});

test('an instance inside another one stands in its parent as it did, whichever component it shows', async () => {
  const { graph, ids } = createRichDocument();
  const usual = { isMask: false, layoutPositioning: 'AUTO', layoutGrow: 0, horizontalConstraint: 'MIN' } as const;
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  // Inner lies in Card, and Shown holds a copy of it. The copy is the one that changes its
  // component below.
  graph.createInstance(ids.plain, card.id, { name: 'Inner' });
  const shown = graph.createInstance(card.id, ids.pageId, { name: 'Shown' });
  graph.updateNode(ids.icon, {
    isMask: true,
    layoutPositioning: 'ABSOLUTE',
    layoutGrow: 1,
    horizontalConstraint: 'MAX',
  });
  // The icon was made an absolute mask before the swap. Taking it as the component must bring its
  // content and not these fields.
  graph.swapInstanceComponent(layerNamed(graph, shown?.id ?? '', 'Inner').id, ids.icon);
  const opened = await reopen(graph);
  const [inner] = opened.getChildren(named(opened, 'Shown').id);
  // Both are checked together: the component is Icon, so the swap did come back, and yet the
  // instance stands in its parent as usual.
  expect([opened.getNode(inner.componentId ?? '')?.name, inner]).toMatchObject(['Icon', usual]);
});

test('a new design has one page in the colour of the theme', async () => {
  // The bytes of a new design go through readDesign like those of any file.
  const { graph } = readDesign(await createDesignBytes('dark'));
  const [page, ...others] = graph.getPages(true);
  expect([page.name, others]).toEqual(['Page 1', []]);
  // The colour is looked up among the raw fields of the page. Red is 30 / 255, about 0.118, and
  // closeTo allows for the precision of the file.
  expect(page.source.fig.rawNodeFields.backgroundColor).toMatchObject({ r: expect.closeTo(30 / 255), a: 1 });
});

/**
 * These fields have the form of the file, with a suffix and an imageType, unlike the scale and
 * format that a layer of the studio has for its exports.
 */
const kept: Fig.NodeChange = {
  sectionStatusInfo: { status: 'BUILD' },
  exportSettings: [{ suffix: '@2x', imageType: 'PNG' }],
};
/**
 * The arguments of layer are the type, the layer's number, its parent's number and the fields.
 * Label lies in Card, Shown is an instance of Card that says "Go" for it, and Lost names component
 * 99, for which there is no record. Number 10 comes back as the id 1:10.
 */
const records = createFigRecords(
  layer('FRAME', 5, 1, { name: 'Box', size: { x: 40, y: 40 }, stackMode: 'GRID', gridRows: { entries: [] }, ...kept }),
  layer('SYMBOL', 10, 1, { name: 'Card', size: { x: 90, y: 30 } }),
  layer('TEXT', 11, 10, { name: 'Label', textData: { characters: 'Press' } }),
  layer('INSTANCE', 12, 1, {
    name: 'Shown',
    symbolData: { symbolID: guid(10), symbolOverrides: [{ guidPath: path(11), textData: { characters: 'Go' } }] },
  }),
  layer('INSTANCE', 13, 1, { name: 'Lost', symbolData: { symbolID: guid(99) } }),
);

/**
 * Opens the records, changes one layer and makes the trip. The graph is read afresh in every call,
 * so tests that use the shared records don't see each other's edits.
 */
async function edit(name: string, changes: NodeChanges, nodeChanges: Fig.NodeChange[] = records): Promise<SceneGraph> {
  const { graph } = readDesign(createFigFile(nodeChanges));
  graph.updateNode(named(graph, name).id, changes);
  return reopen(graph);
}

test('what the studio doesn’t model comes back, unless it was edited', async () => {
  // The fill has nothing to do with the kept fields, so editing it mustn't cost the layer any of
  // them.
  const graph = await edit('Box', { fills: [solid(1, 0, 0)] });
  const { source } = named(graph, 'Box');
  expect(source).toMatchObject({ id: '1:5', fig: { layout: { stackMode: 'GRID' }, rawNodeFields: kept } });
  expect(named(await edit('Box', { exportSettings: [{ scale: 2, format: 'svg' }] }), 'Box')).toMatchObject({
    exportSettings: [{ scale: 2, format: 'svg' }],
  });
});

test('an instance keeps its component and what was changed in it, also one whose component was never there', async () => {
  // The edit is made in the component and not in Shown, whose own text must still be "Go"
  // afterwards.
  const graph = await edit('Label', { opacity: 0.5 });
  const shown = named(graph, 'Shown');
  expect(shown.componentId).toBe(named(graph, 'Card').id);
  // The copy has both its own text and a link to the layer in the component from which it comes.
  expect(layerNamed(graph, shown.id, 'Label')).toMatchObject({ text: 'Go', componentId: named(graph, 'Label').id });
  // The id of a component that has no record is kept as it was, so that the instance still says
  // what it belongs to.
  expect(named(graph, 'Lost')).toMatchObject({ type: 'INSTANCE', componentId: '1:99' });
  // Other records and other files know them by these.
  expect(['Card', 'Label', 'Shown'].map((name) => named(graph, name).source.id)).toEqual(['1:10', '1:11', '1:12']);
});

test('a layer of an instance lies where its component has it, though the file says it with another last digit', () => {
  // Builds a place without a turn, with y fixed at 5, so that only x differs between the two
  // records.
  const at = (m02: number) => ({ transform: { m00: 1, m01: 0, m02, m10: 0, m11: 1, m12: 5 } });
  const { graph } = readDesign(
    createFigFile(
      createFigRecords(
        layer('SYMBOL', 10, 1, { name: 'Card', size: { x: 90, y: 30 } }),
        layer('RECTANGLE', 11, 10, { name: 'Box', size: { x: 9, y: 9 }, ...at(20) }),
        layer('INSTANCE', 12, 1, {
          name: 'Shown',
          size: { x: 90, y: 30 },
          symbolData: { symbolID: guid(10) },
          derivedSymbolData: [{ guidPath: path(11), ...at(20.00001) }],
        }),
      ),
    ),
  );
  // toBe asks for exactly 20. The difference of 0.00001 counts as rounding and must not leave the
  // instance with a place other than its component's.
  expect(layerNamed(graph, named(graph, 'Shown').id, 'Box').x).toBe(20);
});

/**
 * Label shows the property 20 of Button. Card holds Inner, an instance of Button that makes the
 * label half transparent. Chosen sets the property of Inner by way of path 13, while Plain chooses
 * nothing, so their labels read "Go" and "OK". A path lists the layers to go through: 13 is Inner,
 * and 13 then 11 is the label in it.
 */
const nested = createFigRecords(
  layer('SYMBOL', 10, 1, {
    name: 'Button',
    componentPropDefs: [
      { id: guid(20), name: 'Text', type: 'TEXT', initialValue: { textValue: { characters: 'OK' } } },
    ],
  }),
  layer('TEXT', 11, 10, {
    name: 'Label',
    textData: { characters: 'OK' },
    componentPropRefs: [{ defID: guid(20), componentPropNodeField: 'TEXT_DATA' }],
  }),
  layer('SYMBOL', 12, 1, { name: 'Card' }),
  layer('INSTANCE', 13, 12, {
    name: 'Inner',
    symbolData: { symbolID: guid(10), symbolOverrides: [{ guidPath: path(11), opacity: 0.5 }] },
  }),
  layer('INSTANCE', 14, 1, {
    name: 'Chosen',
    symbolData: {
      symbolID: guid(12),
      symbolOverrides: [
        {
          guidPath: path(13),
          componentPropAssignments: [{ defID: guid(20), value: { textValue: { characters: 'Go' } } }],
        },
      ],
    },
  }),
  layer('INSTANCE', 15, 1, { name: 'Plain', symbolData: { symbolID: guid(12) } }),
);

test('what an instance has chosen for one inside it comes back', async () => {
  const opened = await reopen(readDesign(createFigFile(nested)).graph);
  // Both instances are read, so that a choice kept by Chosen but leaking into the shared component
  // would be noticed in Plain.
  const labels = ['Chosen', 'Plain'].map((name) => layerNamed(opened, named(opened, name).id, 'Label').text);
  expect(labels).toEqual(['Go', 'OK']);
});

// The same words get into the instance in two ways, by the value of a property and by the text
// itself.
test.each<[string, Partial<Fig.NodeChange>]>([
  ['chosen', { componentPropAssignments: [{ defID: guid(20), value: { textValue: { characters: 'Go on' } } }] }],
  ['written', { textData: { characters: 'Go on' } }],
])('%s words that were never laid out have no size of other words after the design was saved', async (_, words) => {
  // An assignment belongs to the instance that has the property, so its path ends at Inner. A text
  // belongs to the layer that shows it, so its path goes on to the label.
  const guidPath = words.textData ? path(13, 11) : path(13);
  // The records are copied, not changed, because other tests read the same list.
  const records = nested.map((record) => {
    if (record.name === 'Label')
      return { ...record, textAutoResize: 'WIDTH_AND_HEIGHT' as const, size: { x: 18, y: 16 } };
    // The size of 18 × 16 given to the label fits "OK". Only Chosen gets other words, and no size
    // comes with them.
    if (record.name !== 'Chosen') return record;
    return { ...record, symbolData: { symbolID: guid(12), symbolOverrides: [{ ...words, guidPath }] } };
  });
  const { graph } = readDesign(createFigFile(records));
  // Two trips are made, since a size that the first save invents would be read as one from a file
  // in the second.
  const opened = await reopen(await reopen(graph));
  const label = layerNamed(opened, named(opened, 'Chosen').id, 'Label');
  // With derivedLayout null nothing claims to know the size of "Go on". The size of "OK" mustn't
  // be passed on as its own.
  expect(label).toMatchObject({ text: 'Go on', derivedLayout: null });
});

test('an edit in a component that was opened reaches its instances, also where an instance in it had changed the layer', () => {
  const { graph } = readDesign(createFigFile(nested));
  const card = named(graph, 'Card').id;
  // The label here is the copy in Card's Inner, whose opacity Inner had set to 0.5. The edit isn't
  // marked, just as when it is made in the component itself.
  graph.updateNode(layerNamed(graph, card, 'Label').id, { opacity: 0.25 });
  graph.syncInstances(card);
  // Plain gets 0.25. If the 0.5 from the file counted as its own override, the sync would leave
  // it.
  expect(layerNamed(graph, named(graph, 'Plain').id, 'Label').opacity).toBe(0.25);
});

test('instances of a deleted component are saved with all that they show', async () => {
  const { graph } = readDesign(createFigFile(records));
  // The component goes before the save, so the file has to get the layers of Shown from somewhere
  // else than a living component.
  graph.deleteNode(named(graph, 'Card').id);
  const opened = await reopen(graph);
  expect(named(opened, 'Shown').type).toBe('INSTANCE');
  // Both the layer and the text that only this instance had must be there, not merely the
  // instance.
  expect(layerNamed(opened, named(opened, 'Shown').id, 'Label').text).toBe('Go');
});

test('layers of a deleted component keep the key by which its library knows them', async () => {
  // The key 90 differs from the layer's own number 6, so a key made from the number can't be
  // mistaken for it.
  const keyed = layer('TEXT', 6, 5, { name: 'Keyed', overrideKey: guid(90) });
  const shown = layer('INSTANCE', 7, 1, { name: 'Shown', symbolData: { symbolID: guid(5) } });
  const { graph } = readDesign(createFigFile(createFigRecords(layer('SYMBOL', 5, 1, { name: 'Card' }), keyed, shown)));
  graph.deleteNode(named(graph, 'Card').id);
  const opened = await reopen(graph);
  // Shown holds only a copy of the layer once its component is deleted, so the key has to be found
  // by way of that copy.
  expect(layerNamed(opened, named(opened, 'Shown').id, 'Keyed').overrideKey).toBe('1:90');
});

// The style has number 6 and follows the component that uses it, so the reference can be resolved
// only once all records are known.
test('a component of a library keeps its styles, also where these come after it', async () => {
  // Component and style lie on an internal page, while the instance is on the ordinary one.
  const hidden = layer('CANVAS', 2, 0, { name: 'Hidden', internalOnly: true });
  const card = layer('SYMBOL', 5, 2, { name: 'Card', styleIdForStrokeFill: { guid: guid(6) } });
  const style = layer('ROUNDED_RECTANGLE', 6, 2, { name: 'Ink', styleType: 'FILL' });
  const shown = layer('INSTANCE', 7, 1, { name: 'Shown', symbolData: { symbolID: guid(5) } });
  const opened = await reopen(readDesign(createFigFile(createFigRecords(hidden, card, style, shown))).graph);
  // The link is compared with the id that the style has in the file, not with the id of its node
  // in the graph.
  expect(named(opened, 'Card').strokeStyleId).toBe(named(opened, 'Ink').source.id);
});

test('what an instance shows stays in another variant when its component is deleted', async () => {
  const { graph, ids } = createRichDocument();
  // The instance lies in the bold variant and shows the plain one, so deleting the plain one
  // leaves its sibling with an instance that has lost its component.
  graph.createInstance(ids.plain, ids.bold, { name: 'Inner' });
  const opened = await reopen(graph);
  // The same steps run on the graph that was built and on one that was opened, where layers also
  // carry what their file said.
  for (const document of [graph, opened]) {
    const inner = named(document, 'Inner');
    // The text is changed without a mark. The save must go by what the instance shows, as there is
    // no component left to compare it with.
    document.updateNode(layerNamed(document, inner.id, 'Label').id, { text: 'Go' });
    document.deleteNode(inner.componentId ?? '');
    const saved = await reopen(document);
    expect(layerNamed(saved, named(saved, 'Inner').id, 'Label').text).toBe('Go');
    // Another trip must change nothing, so what stands in for the deleted component has to be
    // stable.
    expect(designDifferences(saved, await reopen(saved))).toEqual([]);
  }
});

test('an instance inside another one still shows the component that was chosen for it when that is deleted', async () => {
  const { graph, ids } = createRichDocument();
  const chosen = graph.createNode('COMPONENT', ids.pageId, { name: 'Chosen', width: 20, height: 20 });
  graph.createNode('TEXT', chosen.id, { name: 'Words', text: 'One' });
  // The second graph is opened before the first pass of the loop changes the first one, so both
  // start from the same design.
  for (const document of [graph, await reopen(graph)]) {
    const component = named(document, 'Chosen').id;
    const list = named(document, 'List').id;
    // The name isn't kept in this swap, so the layer is called Chosen from here on and is looked
    // up by that name below.
    document.swapInstanceComponent(layerNamed(document, list, 'Icon').id, component);
    const words = layerNamed(document, list, 'Words').id;
    // The words differ from the component's "One", so the check tells the instance's own text from
    // that of whatever replaces the component.
    document.updateNode(words, { text: 'Two' });
    markInstanceOverrides(document, words, ['text']);
    document.deleteNode(component);
    const opened = await reopen(document);
    // It must still be an instance, not a frame with the same layers.
    expect(layerNamed(opened, named(opened, 'List').id, 'Chosen').type).toBe('INSTANCE');
    expect(layerNamed(opened, named(opened, 'List').id, 'Words').text).toBe('Two');
    expect(designDifferences(opened, await reopen(opened))).toEqual([]);
  }
});

test('what an instance hides within one that has lost its component stays hidden', async () => {
  const { graph, ids } = createRichDocument();
  // Inner is an instance of the bold variant within the plain one. The sync gives the button a
  // copy of it, and then its component is deleted, so the loss is two levels deep for the button.
  graph.createInstance(ids.bold, ids.plain, { name: 'Inner' });
  graph.syncInstances(ids.plain);
  graph.deleteNode(ids.bold);
  // Goes through Inner first, because the button has an icon of its own with the same name.
  const iconIn = (document: SceneGraph, id: string) =>
    layerNamed(document, layerNamed(document, id, 'Inner').id, 'Icon');
  const icon = iconIn(graph, ids.button);
  // The icon is hidden after the component was deleted. The override therefore has to be written
  // against layers whose component isn't in the design.
  graph.updateNode(icon.id, { visible: false });
  markInstanceOverrides(graph, icon.id, ['visible']);
  const opened = await reopen(graph);
  expect(iconIn(opened, layerNamed(opened, named(opened, 'List').id, 'Style=Plain').id).visible).toBe(false);
});

test('what a slot holds is saved once, also when its instance has lost its component', async () => {
  const { graph, ids } = createRichDocument();
  // The entry under 'slot Plain' gives this instance a choice of its own for the slot, so its
  // content is written for it and not only inherited.
  graph.updateNode(ids.other, { componentPropertyAssignments: { 'slot Plain': '' } });
  // The instance then has to bring the layers of its component as well, and the filler must come
  // with one of the two and not with both.
  graph.deleteNode(ids.plain);
  expect(named(await reopen(graph), 'Filler').type).toBe('RECTANGLE');
});

test('an instance names no content of a slot that isn’t in its file, for another record may get that name', async () => {
  // The value points at content number 70, for which the records hold no layer.
  const varValue: Fig.VariableData = { value: { slotContentIdValue: { guid: guid(70) } }, dataType: 'SLOT_CONTENT_ID' };
  const shown = { symbolData: { symbolID: guid(10) }, componentPropAssignments: [{ defID: guid(50), varValue }] };
  const { graph } = readDesign(
    createFigFile(createFigRecords(layer('SYMBOL', 10, 1), layer('INSTANCE', 12, 1, { name: 'Shown', ...shown }))),
  );
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  // All records are searched, as the assignment mustn't turn up anywhere. Those without
  // assignments count as an empty list.
  expect(nodeChanges.flatMap(({ componentPropAssignments = [] }) => componentPropAssignments)).toEqual([]);
});

test('a slot that was reset in an instance within another one is saved with what the component has there', async () => {
  const { graph, ids } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  graph.createInstance(ids.plain, card.id, { name: 'In card' });
  graph.createInstance(card.id, ids.pageId, { name: 'Shown' });
  // Limits the search to one holder, since both Card and Shown have a layer called Slot.
  const slotIn = (design: SceneGraph, name: string) => layerNamed(design, named(design, name).id, 'Slot');
  // Asks for the slot's context at the moment of the change and hands it on only if the layer
  // really is a slot. Its result must not be kept from one design to the next, as it belongs to
  // the graph it was asked of.
  const edit = (
    design: SceneGraph,
    name: string,
    change: (slot: Extract<SlotEditContext, { kind: 'slot' }>) => void,
  ) => {
    const place = getSlotEditContext(design, slotIn(design, name).id);
    if (place.kind === 'slot') change(place);
  };
  for (const name of ['Card', 'Shown']) {
    // The slot is claimed before anything is put into it, so that the ellipse counts as the
    // holder's own content. Each one is named after its holder, to tell them apart later.
    edit(graph, name, (slot) => claimSlotContent(graph, slot));
    graph.createNode('ELLIPSE', slotIn(graph, name).id, { name });
  }
  const opened = await reopen(graph);
  // The reset gives up what Shown had put there, so that the slot follows Card again.
  edit(opened, 'Shown', (slot) => resetSlotContent(opened, slot));
  const again = await reopen(opened);
  const [before, after] = [opened, again].map((each) =>
    each.getChildren(slotIn(each, 'Shown').id).map(({ name }) => name),
  );
  // Checked before the two are compared: the ellipse of Card has to be there, otherwise two
  // equally wrong lists would pass.
  expect(before).toContain('Card');
  expect(after).toEqual(before);
});

test('an instance inside another one still shows the empty component that was chosen for it when that is deleted', async () => {
  const { graph, ids } = createRichDocument();
  // The component has no layers, only a red fill, so there are no children by which the save could
  // notice what the instance shows.
  const empty = graph.createNode('COMPONENT', ids.pageId, { fills: [solid(1, 0, 0)] }).id;
  const icon = layerNamed(graph, ids.other, 'Icon').id;
  // The name is kept, so the layer is still found as Icon though it shows another component.
  graph.swapInstanceComponent(icon, empty, { keepName: true });
  graph.deleteNode(empty);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const group = layerNamed(opened, opened.rootId, 'Group').id;
  expect(layerNamed(opened, group, 'Icon').fills).toMatchObject([solid(1, 0, 0)]);
});

test('an instance in a slot keeps what was hidden in it when the component around is deleted', async () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.other, { componentPropertyAssignments: { 'slot Plain': '' } });
  // This instance belongs to the content of the slot and not to the plain variant. Its own
  // component, the icon, stays in the design.
  const chosen = graph.createInstance(ids.icon, layerNamed(graph, ids.other, 'Slot').id, { name: 'Chosen' });
  const { id } = layerNamed(graph, chosen?.id ?? '', 'Shape');
  graph.updateNode(id, { visible: false });
  // The mark is made for a layer two instances deep: Shape lies in Chosen, which lies in the slot
  // of the other button.
  markInstanceOverrides(graph, id, ['visible']);
  // Only the component around the slot goes. What stands in for it must leave the overrides of
  // Chosen where they can be found.
  graph.deleteNode(ids.plain);
  const opened = await reopen(graph);
  expect(layerNamed(opened, named(opened, 'Chosen').id, 'Shape').visible).toBe(false);
});

test('what is put into a slot whose component was deleted is saved', async () => {
  const { graph, ids } = createRichDocument();
  graph.createInstance(ids.bold, ids.plain, { name: 'Inner' });
  // The button gets Inner by this sync. It must run before the deletion, as there is nothing to
  // copy from afterwards.
  graph.syncInstances(ids.plain);
  graph.deleteNode(ids.bold);
  // Puts a text into the slot of Inner and counts how often it is there after a trip. Zero would
  // mean that it was lost, and two that it was written both as content and as an override.
  const holds = async (document: SceneGraph, buttonId: string, holderId: string) => {
    const slot = layerNamed(document, layerNamed(document, buttonId, 'Inner').id, 'Slot');
    // The property's id is read from the slot, because it needn't be the same in the opened design
    // as in the rich one.
    const [{ propertyId: property }] = slot.componentPropertyReferences;
    // The assignment comes before the text, so that the slot is the holder's own by the time
    // something is put into it.
    document.updateNode(holderId, { componentPropertyAssignments: { [property]: '' } });
    document.createNode('TEXT', slot.id, { name: 'Words' });
    return [...(await reopen(document)).getAllNodes()].filter(({ name }) => name === 'Words').length;
  };
  // The design is opened before holds changes the graph, so the two runs don't mix. One starts
  // from an opened design and one from the graph as it was built.
  const opened = await reopen(graph);
  const button = layerNamed(opened, named(opened, 'List').id, 'Style=Plain').id;
  expect(await holds(opened, button, layerNamed(opened, button, 'Inner').id)).toBe(1);
  expect(await holds(graph, ids.button, layerNamed(graph, ids.button, 'Inner').id)).toBe(1);
});

test('what a component has put into a slot is followed by its instances when it is opened, and keeps what they change', async () => {
  const { graph, ids } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  const inner = graph.createInstance(ids.plain, card.id);
  const slot = layerNamed(graph, inner?.id ?? '', 'Slot');
  // Here it is the component Card that fills the slot of an instance within it.
  graph.updateNode(inner?.id ?? '', { componentPropertyAssignments: { 'slot Plain': '' } });
  graph.createNode('TEXT', slot.id, { name: 'Words' });
  // Shown is made last, so it starts with a copy of the words.
  graph.createInstance(card.id, ids.pageId, { name: 'Shown' });
  const wordsIn = (document: SceneGraph, name: string) => layerNamed(document, named(document, name).id, 'Words');
  const opened = await reopen(graph);
  const words = wordsIn(opened, 'Shown');
  // The copy must be linked to the layer in Card's slot, or later edits of the component wouldn't
  // reach it.
  expect(words.componentId).toBe(wordsIn(opened, 'Card').id);
  opened.updateNode(words.id, { opacity: 0.5 });
  // The override now concerns a layer that came by way of a slot, and it has to find its way
  // through another trip.
  markInstanceOverrides(opened, words.id, ['opacity']);
  expect(wordsIn(await reopen(opened), 'Shown').opacity).toBe(0.5);
});

test('an instance that its component has put into a slot keeps what was put into its own', async () => {
  const { graph, ids } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  const inner = graph.createInstance(ids.plain, card.id)?.id ?? '';
  graph.updateNode(inner, { componentPropertyAssignments: { 'slot Plain': '' } });
  // Badge has a slot too, so there is a slot within the content of a slot.
  graph.createInstance(ids.bold, layerNamed(graph, inner, 'Slot').id, { name: 'Badge' });
  const shown = graph.createInstance(card.id, ids.pageId, { name: 'Shown' })?.id ?? '';
  // Takes the copy in Shown and not the one in Card; the choice made next is Shown's alone.
  const badge = layerNamed(graph, shown, 'Badge').id;
  graph.updateNode(badge, { componentPropertyAssignments: { 'slot Bold': '' } });
  graph.createNode('TEXT', layerNamed(graph, badge, 'Slot').id, { name: 'Words' });
  const opened = await reopen(graph);
  // The parents are looked at, not just the names, because Words could be saved and yet land
  // beside the slot instead of in it.
  const holders = ['Badge', 'Words'].map((name) => layerNamed(opened, named(opened, 'Shown').id, name).parentId ?? '');
  expect(holders.map((id) => opened.getNode(id)?.name)).toEqual(['Slot', 'Slot']);
});

test('what was hidden in a slot from further outside stays hidden when something else is put there', async () => {
  const { graph, ids } = createRichDocument();
  // Badge lies in the slot of the component itself, as what the slot holds unless an instance
  // fills it.
  graph.createInstance(ids.icon, layerNamed(graph, ids.plain, 'Slot').id, { name: 'Badge' });
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  graph.createInstance(ids.plain, card.id);
  const shown = graph.createInstance(card.id, ids.pageId, { name: 'Shown' });
  const shapeIn = (document: SceneGraph, id: string) =>
    layerNamed(document, layerNamed(document, id, 'Badge').id, 'Shape');
  const { id } = shapeIn(graph, shown?.id ?? '');
  graph.updateNode(id, { visible: false });
  // The override is written straight to Shown, the outermost instance, as a map from the layer's
  // id to its fields. It reaches through the instance in Card and through Badge, neither of which
  // says anything about the shape.
  const descendants = new Map([[id, new Map([['visible', false]])]]);
  graph.updateNode(shown?.id ?? '', { instanceOverrides: { self: new Map(), descendants } });
  const place = getSlotEditContext(graph, layerNamed(graph, shown?.id ?? '', 'Slot').id);
  // Claiming the slot makes its content Shown's own. The override must go on to that content, as
  // the path by which it was reached changes.
  if (place.kind === 'slot') claimSlotContent(graph, place);
  const opened = await reopen(graph);
  expect(shapeIn(opened, named(opened, 'Shown').id).visible).toBe(false);
});

test('a layer whose width an instance has changed becomes a grid with its component, also in a design that was opened', async () => {
  const { graph, ids } = createRichDocument();
  const { id } = layerNamed(graph, ids.button, 'Slot');
  // The only thing the instance says for itself is the width of 70.
  graph.updateNode(id, { width: 70 });
  markInstanceOverrides(graph, id, ['width']);
  const opened = await reopen(graph);
  // The variant is found by way of the instance, as its id may be another one after opening.
  const variant = named(opened, 'Style=Plain').componentId ?? '';
  const fr = { sizing: 'FR', value: 1 } as const;
  // The component is changed after the instance was opened, so the grid can come to the instance
  // only by the sync.
  opened.updateNode(layerNamed(opened, variant, 'Slot').id, {
    layoutMode: 'GRID',
    gridTemplateColumns: [fr, fr],
    gridTemplateRows: [fr],
  });
  opened.syncInstances(variant);
  const saved = await reopen(opened);
  const slot = layerNamed(saved, named(saved, 'List').id, 'Slot');
  // The width stays the instance's, and the mode and columns are the component's. An override of
  // one field of the layout mustn't hold on to the others.
  expect([slot.width, slot.layoutMode, slot.gridTemplateColumns]).toEqual([70, 'GRID', [fr, fr]]);
});

test('a slot within what another one holds is saved once', async () => {
  const { graph, ids } = createRichDocument();
  const [outer, inner] = ['slot Plain', 'inner'];
  const definitions = graph.getNode(ids.plain)?.componentPropertyDefinitions ?? [];
  const definition = { id: inner, name: 'Inner', type: 'SLOT', defaultValue: '' } as const;
  graph.updateNode(ids.plain, { componentPropertyDefinitions: [...definitions, definition] });
  // The instance has a choice of its own for both properties, so each of the two slots is written
  // as its own content.
  graph.updateNode(ids.other, { componentPropertyAssignments: { [outer]: '', [inner]: '' } });
  // The frame fills the outer slot and is itself the slot of the inner property.
  const frame = graph.createNode('FRAME', layerNamed(graph, ids.other, 'Slot').id, {
    name: 'Within',
    componentPropertyReferences: [{ propertyId: inner, field: 'SLOT_CONTENT' }],
  });
  graph.createNode('TEXT', frame.id, { name: 'Words' });
  const { graph: opened } = readDesign(await serializeDesign(graph));
  // The words belong to the inner slot and, through the frame, to the outer one as well. They must
  // be written for one of them only.
  expect([...opened.getAllNodes()].filter(({ name }) => name === 'Words')).toHaveLength(1);
});

test('an instance inside another one keeps its name when the component that was chosen for it gets a new one', async () => {
  const { graph, ids } = createRichDocument();
  const chosen = graph.createNode('COMPONENT', ids.pageId, { name: 'Chosen' });
  // The swap gives the layer the name of its new component, so it is called Chosen without anyone
  // having named it.
  graph.swapInstanceComponent(layerNamed(graph, ids.list, 'Icon').id, chosen.id);
  const opened = await reopen(graph);
  const { componentId } = layerNamed(opened, named(opened, 'List').id, 'Chosen');
  // Renames only the component, and nothing is synced. The save must not conclude that the
  // instance follows this name.
  opened.updateNode(componentId ?? '', { name: 'Renamed' });
  const saved = await reopen(opened);
  // The layer is still found as Chosen, and it is an instance.
  expect(layerNamed(saved, named(saved, 'List').id, 'Chosen').type).toBe('INSTANCE');
});

test('what an instance says in a slot that its component has filled stays when that is deleted', async () => {
  const { graph, ids } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  const inner = graph.createInstance(ids.plain, card.id)?.id ?? '';
  graph.updateNode(inner, { componentPropertyAssignments: { 'slot Plain': '' } });
  // Card has filled the slot, and Shown changes a text in there. The layer lies in Badge, in the
  // slot, in the instance within Card.
  graph.createInstance(ids.bold, layerNamed(graph, inner, 'Slot').id, { name: 'Badge' });
  const shown = graph.createInstance(card.id, ids.pageId, { name: 'Shown' })?.id ?? '';
  // Names Badge on the way, as the instance of the plain variant has a label of its own.
  const label = (document: SceneGraph, id: string) =>
    layerNamed(document, layerNamed(document, id, 'Badge').id, 'Label');
  const { id } = label(graph, shown);
  graph.updateNode(id, { text: 'Go' });
  markInstanceOverrides(graph, id, ['text']);
  const opened = await reopen(graph);
  // Deleted after a trip, so what Shown has from its file speaks of a component that is no longer
  // there.
  opened.deleteNode(named(opened, 'Card').id);
  const saved = await reopen(opened);
  expect(label(saved, named(saved, 'Shown').id).text).toBe('Go');
});

test('an instance still shows the component that a property has chosen in an opened design when that is deleted', async () => {
  const { graph, ids } = createRichDocument();
  const chosen = graph.createNode('COMPONENT', ids.pageId, { name: 'Chosen' });
  graph.createNode('TEXT', chosen.id, { name: 'Words', text: 'Go' });
  // The definition is written out with the id 'icon', by which the layers of the button refer to
  // it.
  const property = { id: 'icon', type: 'INSTANCE_SWAP', name: 'Icon', defaultValue: ids.icon } as const;
  setInstancePropertyValue(graph, ids.button, property, chosen.id);
  const opened = await reopen(graph);
  // The component is reached through the instance that shows it. Only the value of the property
  // had led to it, so the value now names a deleted component.
  opened.deleteNode(layerNamed(opened, named(opened, 'List').id, 'Chosen').componentId ?? '');
  const saved = await reopen(opened);
  expect(layerNamed(saved, named(saved, 'List').id, 'Words').text).toBe('Go');
});

test('instances in those of a deleted component keep what was changed in them', async () => {
  // The path goes through Inner to the label, so it names a layer of Button by way of one in Card.
  const symbolOverrides = [{ guidPath: path(13, 11), textData: { characters: 'Go' } }];
  const records = createFigRecords(
    layer('SYMBOL', 10, 1, { name: 'Button' }),
    layer('TEXT', 11, 10, { name: 'Label', textData: { characters: 'Press' } }),
    layer('SYMBOL', 12, 1, { name: 'Card' }),
    layer('INSTANCE', 13, 12, { name: 'Inner', symbolData: { symbolID: guid(10) } }),
    layer('INSTANCE', 14, 1, { name: 'Shown', symbolData: { symbolID: guid(12), symbolOverrides } }),
  );
  const { graph } = readDesign(createFigFile(records));
  // Card goes and Button stays. The outer step of the path loses its component while the inner one
  // still has its own.
  graph.deleteNode(named(graph, 'Card').id);
  const opened = await reopen(graph);
  expect(layerNamed(opened, named(opened, 'Shown').id, 'Label').text).toBe('Go');
});

test('a component that was deleted while others show it stays in these', async () => {
  const { graph, ids } = createRichDocument();
  graph.deleteNode(ids.icon);
  const opened = await reopen(graph);
  // The first child is skipped; the icon comes second, so its place among the layers is checked
  // along with its name and type.
  const [, icon] = opened.getChildren(named(opened, 'Style=Plain').id);
  expect(icon).toMatchObject({ name: 'Icon', type: 'INSTANCE' });
  // The instance must still hold its shape, although the component that had it is deleted.
  expect(opened.getChildren(icon.id)).toMatchObject([{ name: 'Shape' }]);
});

test('layers for which one property chooses the component all look as before when that is deleted', async () => {
  const { graph, ids, variables } = createRichDocument();
  const first = layerNamed(graph, ids.plain, 'Icon');
  // The copy keeps the references of the first, so one property chooses the component for both.
  graph.cloneTree(first.id, ids.plain, { name: 'Second' });
  const shape = layerNamed(graph, first.id, 'Shape');
  // The width of 90 and the binding below belong to the first layer only.
  graph.updateNode(shape.id, { width: 90 });
  markInstanceOverrides(graph, shape.id, ['width']);
  graph.bindVariable(first.id, 'itemSpacing', variables.gap);
  graph.deleteNode(ids.icon);
  const opened = await reopen(graph);
  const plain = layerNamed(opened, named(opened, 'Button').id, 'Style=Plain');
  const icons = ['Icon', 'Second'].map((name) => layerNamed(opened, plain.id, name));
  // The second still has the component's 20. Whatever is saved in place of the deleted component
  // must not be made from the first layer with its changes.
  expect(icons.map(({ id }) => layerNamed(opened, id, 'Shape').width)).toEqual([90, 20]);
  // The binding likewise stays with the one that has it.
  expect(icons.map(({ boundVariables }) => Object.keys(boundVariables))).toEqual([['itemSpacing'], []]);
});

test('a new grid keeps its padding and sizing, and the spacing that it would have as a row', async () => {
  const { graph, ids } = createRichDocument();
  const padding = { paddingTop: 1, paddingRight: 2, paddingBottom: 3, paddingLeft: 4 };
  const layout: NodeChanges = { layoutMode: 'GRID', itemSpacing: 7, primaryAxisSizing: 'HUG', ...padding };
  // The spacing is bound to a variable in the rich document. Unless it is set free, the variable
  // would decide it instead of the 7.
  graph.unbindVariable(ids.list, 'itemSpacing');
  // A grid has gaps of its own, so the spacing has no effect for now. It must come back all the
  // same, for when the layer becomes a row again.
  graph.updateNode(ids.list, layout);
  expect(named(await reopen(graph), 'List')).toMatchObject(layout);
});

test('a row that fills its parent still hugs what it holds when it no longer does, however often it was opened', async () => {
  const graph = new SceneGraph();
  const parent = graph.createNode('FRAME', graph.getPages()[0].id, { name: 'Parent', layoutMode: 'HORIZONTAL' });
  const hugging = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  // layoutGrow makes the row fill its parent along the very axis on which it hugs. The wish to hug
  // then has no effect but has to be remembered.
  graph.createNode('FRAME', parent.id, { name: 'Row', ...hugging, layoutGrow: 1 });
  // It is opened twice, as the remembered sizing has to be written again by a design that only
  // read it.
  const opened = await reopen(await reopen(graph));
  expect(named(opened, 'Row')).toMatchObject({ ...hugging, layoutGrow: 1 });
  // The sizing is now chosen anew along with the end of the filling.
  opened.updateNode(named(opened, 'Row').id, { layoutGrow: 0, primaryAxisSizing: 'FIXED' });
  // The new choice counts and not the remembered one, while the other axis still hugs.
  expect(named(await reopen(opened), 'Row')).toMatchObject({ ...hugging, primaryAxisSizing: 'FIXED' });
});

test('what a component shows was edited, and its properties don’t bring the old values back', async () => {
  // The component has a text property that starts as "OK" and is shown by the label. The edit
  // changes the words on the layer without touching the property.
  const graph = await edit(
    'Label',
    { text: 'Send' },
    createFigRecords(
      layer('SYMBOL', 10, 1, {
        name: 'Card',
        size: { x: 90, y: 30 },
        componentPropDefs: [
          { id: guid(20), name: 'Label', type: 'TEXT', initialValue: { textValue: { characters: 'OK' } } },
        ],
      }),
      layer('TEXT', 11, 10, {
        name: 'Label',
        textData: { characters: 'OK' },
        componentPropRefs: [{ defID: guid(20), componentPropNodeField: 'TEXT_DATA' }],
      }),
    ),
  );
  // On opening, the property's first value is applied to the label, so the save has to bring the
  // two into agreement, or "OK" would be back.
  expect(named(graph, 'Label').text).toBe('Send');
});

test('a variant that got another value keeps it, also where the file had said the old one', async () => {
  // One definition serves the set, and the variant refers to it by its id in variantPropSpecs.
  const property = { id: guid(50), name: 'Size', type: 'VARIANT' as const };
  const file = createFigRecords(
    layer('FRAME', 5, 1, { name: 'Set', isStateGroup: true, componentPropDefs: [property] }),
    layer('SYMBOL', 10, 5, { name: 'Size=S', variantPropSpecs: [{ propDefId: guid(50), value: 'S' }] }),
  );
  // The name and the values change together, while the record of the file still says "S".
  const graph = await edit('Size=S', { name: 'Size=XL', componentPropertyValues: { Size: 'XL' } }, file);
  expect(named(graph, 'Size=XL').componentPropertyValues).toEqual({ Size: 'XL' });
});

test('the values of a variant come back whatever signs they and their properties have', async () => {
  const { graph, ids } = createRichDocument();
  // The signs that part names and values occur within them. Split at commas and equals signs, the
  // layer's name would give "Size", "max=L", "a=b=1" and "2" instead of the two pairs here.
  const values = { 'Size, max': 'L', 'a=b': '1, 2' };
  const definitions = Object.entries(values).map(([name, defaultValue], k) => ({
    id: `variant ${k}`,
    name,
    type: 'VARIANT' as const,
    defaultValue,
    variantOptions: [defaultValue],
  }));
  // The set gets the definitions first, so that the names in the values are known when the design
  // is saved.
  graph.updateNode(ids.variants, { componentPropertyDefinitions: definitions });
  graph.updateNode(ids.plain, { name: 'Size, max=L, a=b=1, 2', componentPropertyValues: values });
  expect(named(await reopen(graph), 'Size, max=L, a=b=1, 2').componentPropertyValues).toEqual(values);
});

test('a stroke to which an instance gave a variable comes back with its variant, also in a design that was opened again', async () => {
  const { graph, ids, variables } = createRichDocument();
  const strokes = [{ ...solid(0, 0, 0), weight: 2, align: 'CENTER' as const }];
  // The stroke comes from the bold variant, not from the instance, which adds only the variable
  // for its colour.
  graph.updateNode(ids.bold, { strokes });
  const chip = graph.createInstance(ids.bold, ids.pageId, { name: 'Chip' })?.id ?? '';
  graph.bindVariable(chip, 'strokes/0/color', variables.ink);
  // The plain variant has no stroke, so the binding has nothing to act on at the time of the save.
  graph.swapInstanceComponent(chip, ids.plain, { keepName: true });
  const opened = await reopen(graph);
  for (const document of [graph, opened]) {
    const { id } = named(document, 'Chip');
    expect(named(document, 'Chip').strokes).toEqual([]);
    // The id of the set holds in the first graph. Where it isn't found, the set is looked up by
    // its name.
    const set = document.getNode(ids.variants) ?? named(document, graph.getNode(ids.variants)?.name ?? '');
    // The variant is searched among the set's children only, by the name it has in the first
    // graph.
    const bold = document.getChildren(set.id).find(({ name }) => name === graph.getNode(ids.bold)?.name);
    document.swapInstanceComponent(id, bold?.id ?? '', { keepName: true });
    // The swap back brings the stroke again, in both designs.
    expect(named(document, 'Chip').strokes).toHaveLength(1);
  }
  // Compared in the first graph, to which the id in variables.ink belongs.
  expect(named(graph, 'Chip').boundVariables['strokes/0/color']).toBe(variables.ink);
});

test('an instance inside another one looks like the component that was chosen for it', async () => {
  const { graph, ids, variables } = createRichDocument();
  const nested = graph.getChildren(ids.button).find(({ type }) => type === 'INSTANCE');
  graph.updateNode(ids.icon, { fills: [solid(1, 0, 0)] });
  graph.bindVariable(ids.icon, 'minWidth', variables.gap);
  // Both components are synced together, so the icon's fill and binding get through to the
  // instance within the button before it is swapped.
  graph.syncInstancesTogether([ids.icon, ids.plain]);
  const empty = graph.createNode('COMPONENT', ids.section, { name: 'Empty', width: 20, height: 20 });
  graph.swapInstanceComponent(nested?.id ?? '', empty.id);
  const opened = await reopen(graph);
  const [shown] = opened.getChildren(named(opened, 'List').id).filter(({ type }) => type === 'INSTANCE');
  // Nothing of the icon may be left: no fill, no binding and no minimum width, as the empty
  // component has none and the instance never chose any.
  expect(layerNamed(opened, shown.id, 'Empty')).toMatchObject({ fills: [], boundVariables: {}, minWidth: null });
});

test('an instance inside another one keeps what the component chose for that place, whichever component it shows', async () => {
  const { graph, ids } = createRichDocument();
  // This is the icon's place in the component, and the grid is chosen there for whatever stands in
  // it.
  const place = layerNamed(graph, ids.plain, 'Icon').id;
  const grid = { layoutMode: 'GRID', gridColumnGap: 6, layoutDirection: 'RTL' } as const;
  graph.updateNode(place, grid);
  markInstanceOverrides(graph, place, Object.keys(grid));
  const icons = [ids.icon, graph.createNode('COMPONENT', ids.section, { name: 'Chosen' }).id];
  // Both components have a text of the same name, so the override of the word has a counterpart
  // after each swap.
  for (const icon of icons) graph.createNode('TEXT', icon, { name: 'Word', text: 'OK' });
  graph.syncInstancesTogether([ids.icon, ids.plain]);
  const word = layerNamed(graph, place, 'Word').id;
  graph.updateNode(word, { text: 'Send' });
  // The text is the second choice made in the component for this place, this time for a layer in
  // the instance.
  markInstanceOverrides(graph, word, ['text']);
  graph.syncInstances(ids.plain);
  const shown = layerNamed(graph, ids.button, 'Icon');
  // Chosen comes first and then Icon, so the instance is swapped away from its component and back
  // again.
  for (const icon of icons.toReversed()) {
    graph.swapInstanceComponent(shown.id, icon);
    const opened = await reopen(graph);
    // Uses the name that the instance has at this moment, as the swap may have given it a new one.
    const openedIcon = layerNamed(opened, named(opened, 'List').id, shown.name);
    // The graph and its copy are both checked. The swap itself has to keep the choices, and so
    // does the trip.
    for (const [design, icon] of [
      [graph, shown],
      [opened, openedIcon],
    ] as const) {
      expect(icon).toMatchObject(grid);
      expect(layerNamed(design, icon.id, 'Word').text).toBe('Send');
    }
  }
});

test('what a component chooses for a place later isn’t chosen for those that were swapped there, however often the design is saved', async () => {
  let graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const button = graph.createNode('COMPONENT', pageId, { name: 'Button' });
  const card = graph.createNode('COMPONENT', pageId, { name: 'Card' });
  // The ids are 9:0 and 9:1, and the default of each property is its own name.
  const definitions = ['Label', 'Note'].map((name, k) => {
    const definition = { id: `9:${k}`, name, type: 'TEXT', defaultValue: name } as const;
    const componentPropertyReferences = [{ propertyId: definition.id, field: 'TEXT' }] as const;
    graph.createNode('TEXT', button.id, { name, text: name, componentPropertyReferences });
    return definition;
  });
  graph.updateNode(button.id, { componentPropertyDefinitions: definitions });
  graph.createInstance(button.id, card.id, { name: 'In card' });
  graph.createInstance(card.id, pageId, { name: 'Shown' });
  // Looks everything up again in each call, since the variable graph is replaced by the opened
  // design in every round.
  const shownTexts = () => graph.getChildren(layerNamed(graph, named(graph, 'Shown').id, 'In card').id);
  const swapped = layerNamed(graph, named(graph, 'Shown').id, 'In card').id;
  // The component is the same as before. What counts is that Shown has now chosen it for itself,
  // and so no longer takes over what Card says for this place.
  graph.swapInstanceComponent(swapped, button.id);
  // Shown sets the label only. The note has no choice of its own and has to stay at its default.
  setInstancePropertyValue(graph, swapped, definitions[0], 'Send');
  for (const [k, definition] of definitions.entries()) {
    graph = await reopen(graph);
    // Round 0 sets the label of the instance in Card to "Later 0", and round 1 its note to "Later
    // 1". The first collides with a choice of Shown's, and the second meets none.
    setInstancePropertyValue(graph, layerNamed(graph, named(graph, 'Card').id, 'In card').id, definition, `Later ${k}`);
    graph.syncInstances(named(graph, 'Card').id);
    // In the second round the note is the critical one: it must read "Note" though nothing in
    // Shown says so.
    expect(shownTexts().map(({ text }) => text)).toEqual(['Send', 'Note']);
  }
  graph = await reopen(graph);
  // Once more after the last change, which until now was checked only before a save.
  expect(shownTexts().map(({ text }) => text)).toEqual(['Send', 'Note']);
});

test('an instance that was swapped shows neither what the one in its place is filled with later, nor how that looks', async () => {
  const { graph, ids } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' });
  graph.createInstance(ids.plain, card.id, { name: 'In card' });
  graph.createInstance(card.id, ids.pageId, { name: 'Shown' });
  const inside = (design: SceneGraph, name: string) => layerNamed(design, named(design, name).id, 'In card');
  // A swap to the same component again, so Shown decides for itself what stands in this place.
  graph.swapInstanceComponent(inside(graph, 'Shown').id, ids.plain);
  const opened = await reopen(graph);
  const place = inside(opened, 'Card');
  const slot = getSlotEditContext(opened, layerNamed(opened, place.id, 'Slot').id);
  // The slot is cleared in Card after opening, so the file had not yet said anything about it.
  if (slot.kind === 'slot') clearSlotContent(opened, slot);
  const columns: DesignNode['gridTemplateColumns'] = [{ sizing: 'FR', value: 1 }];
  // The look and the layout of the place change as well, each of which would reach an instance
  // that wasn't swapped.
  opened.updateNode(place.id, { opacity: 0.5, layoutMode: 'GRID', gridTemplateColumns: columns });
  opened.syncInstances(named(opened, 'Card').id);
  const again = await reopen(opened);
  // Shown has the plain values of the component and not those that Card chose later.
  expect(inside(again, 'Shown')).toMatchObject({ opacity: 1, layoutMode: 'NONE' });
  // The filler is still there and linked to its component, so Shown follows the plain variant and
  // not the emptied slot.
  expect(layerNamed(again, inside(again, 'Shown').id, 'Filler').componentId).not.toBeNull();
});

test('a deleted component isn’t taken for another layer, however often the design is saved', async () => {
  const { graph } = readDesign(await serializeDesign(createRichDocument().graph));
  // The type is checked too, as instances of the icon have the same name.
  const icon = [...graph.getAllNodes()].find(({ type, name }) => type === 'COMPONENT' && name === 'Icon');
  graph.deleteNode(icon?.id ?? '');
  // Two trips, because the id of the deleted component could be given to another layer in the
  // first and be taken for it in the second.
  const opened = await reopen(await reopen(graph));
  const definitions = [...opened.getAllNodes()].flatMap((node) => node.componentPropertyDefinitions);
  const swaps = definitions.filter(({ type }) => type === 'INSTANCE_SWAP');
  const defaults = swaps.map(({ defaultValue }) => opened.getNode(defaultValue));
  // The defaults of the two properties must lead to a component called Icon, not to nothing and
  // not to another kind of layer.
  expect(defaults.map((node) => [node?.type, node?.name])).toEqual(Array(2).fill(['COMPONENT', 'Icon']));
});

test('what nobody edited is in the file as it was', async () => {
  // The page divider, the slice and the finer fields of the font are all things that have to pass
  // through the graph without being edited.
  const page = layer('CANVAS', 2, 0, { name: 'Divider', isPageDivider: true });
  const text: Fig.NodeChange = {
    fontName: { family: 'Inter', style: 'Bold', postscript: 'Inter-Bold' },
    textUserLayoutVersion: 2,
    lineHeight: { value: 90, units: 'PERCENT' },
    textData: { characters: 'a' },
  };
  const { graph } = readDesign(
    createFigFile(createFigRecords(page, layer('SLICE', 5, 1), layer('TEXT', 6, 1, { fontSize: 20, ...text }))),
  );
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  // Records are found by the number that the layers had, so it also matters that these numbers are
  // kept.
  const recordOf = (localID: number) => nodeChanges.find((record) => record.guid?.localID === localID);
  expect(recordOf(2)).toMatchObject({ isPageDivider: true });
  expect(recordOf(5)).toMatchObject({ type: 'SLICE' });
  // Everything has to be equal except the line height, which may differ slightly after being read
  // and written as a number.
  expect(recordOf(6)).toMatchObject({ ...text, lineHeight: { value: expect.closeTo(90), units: 'PERCENT' } });
});

// The name and the place don't touch the shape, so what was worked out stays. A new size,
// rounding, number of corners or inner radius makes it wrong, and it has to be left out.
test.each<[Fig.NodeType, NodeChanges, isKept: boolean]>([
  ['FRAME', { name: 'a', x: 9 }, true],
  ['FRAME', { width: 80 }, false],
  ['ROUNDED_RECTANGLE', { cornerRadius: 4 }, false],
  ['ROUNDED_RECTANGLE', { topLeftRadius: 4 }, false],
  ['ROUNDED_RECTANGLE', { cornerSmoothing: 0.6 }, false],
  ['REGULAR_POLYGON', { pointCount: 7 }, false],
  ['STAR', { starInnerRadius: 0.2 }, false],
])(
  'what a file has worked out of a %s’s shape goes back to it only while it is right: after %j',
  async (type, edit, isKept) => {
    // Fill and stroke point to the same path, blob 0 for the layers themselves and blob 1 for the
    // copy in the instance.
    const shapeIn = (commandsBlob: number) => ({
      fillGeometry: [{ commandsBlob }],
      strokeGeometry: [{ commandsBlob }],
    });
    const shape = shapeIn(0);
    const box = { size: { x: 40, y: 20 }, transform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 } };
    const component = layer('SYMBOL', 5, 1, { name: 'Card', ...box });
    // The instance has the shape of its copy in derivedSymbolData and not in a record for that
    // layer, so there are two places from which it has to go.
    const instance = layer('INSTANCE', 7, 1, {
      ...box,
      name: 'Instance',
      symbolData: { symbolID: guid(5) },
      derivedSymbolData: [{ guidPath: path(6), ...box, ...shapeIn(1) }],
    });
    const inside = layer(type, 6, 5, { name: 'Inside', ...box, ...shape });
    const records = createFigRecords(
      component,
      inside,
      instance,
      layer(type, 8, 1, { name: 'Alone', ...box, ...shape }),
    );
    const { graph } = readDesign(
      createFigFile(
        records,
        {},
        [0, 1].map((x) => packPath([1, x, 0], [2, x + 40, 20], [0])),
      ),
    );
    const [copy] = graph.getChildren(named(graph, 'Instance').id);
    // The same edit is made on a layer of its own and on the copy in the instance. The component
    // stays as it was.
    for (const { id } of [named(graph, 'Alone'), copy]) graph.updateNode(id, edit);
    const { nodeChanges } = openFigArchive(await serializeDesign(graph));
    const written = (localID: number) => nodeChanges.find((record) => record.guid?.localID === localID);
    // If a record weren't there at all, the values would be undefined and not false, so the check
    // fails instead of taking it for a shape left out.
    for (const saved of [written(8), written(7)?.derivedSymbolData?.[0]])
      expect([saved && 'fillGeometry' in saved, saved && 'strokeGeometry' in saved]).toEqual([isKept, isKept]);
  },
);

test('a frame that auto layout has resized loses what its file had worked out of its shape', async () => {
  const box = { size: { x: 40, y: 20 }, transform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 } };
  const frame = layer('FRAME', 5, 1, { name: 'Frame', ...box, fillGeometry: [{ commandsBlob: 0 }] });
  const { graph } = readDesign(createFigFile(createFigRecords(frame), {}, [Uint8Array.of(0)]));
  // The width changes by layout and not by an edit; the outline for a width of 40 is wrong at 60
  // either way.
  graph.withLayoutMutations(() => graph.updateNode(named(graph, 'Frame').id, { width: 60 }));
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  expect(nodeChanges.find(({ name }) => name === 'Frame')).not.toHaveProperty('fillGeometry');
});

/**
 * Takes a point (x, y) of the layer to (50 − y, 10 + x). The middle of 40 × 20, at (20, 10), lands
 * on (40, 30), so before the turn the box lies at (20, 20). Made 80 wide, it keeps x and y, and
 * its middle moves to (60, 30). The saved offset therefore has to become (70, −10); left at (50,
 * 10), the layer would move.
 */
const quarterTurn = { m00: 0, m01: -1, m02: 50, m10: 1, m11: 0, m12: 10 };

// Each case gives what the file said, the edit, and what has to come back. Fields of the file that
// contradict the edit must give way: the mode that is chosen no longer and the dashes of the old
// stroke. Bindings to variables that aren't in the design go, while the colour they stood beside
// stays.
test.each<[string, Fig.NodeChange, NodeChanges, Partial<DesignNode>]>([
  [
    'a turned layer stays where it was made wider',
    { size: { x: 40, y: 20 }, transform: quarterTurn },
    { width: 80 },
    { x: expect.closeTo(20), y: expect.closeTo(20), width: 80, rotation: expect.closeTo(90) },
  ],
  ['an outline as a mask', {}, { isMask: true, maskType: 'VECTOR' }, { isMask: true, maskType: 'VECTOR' }],
  [
    'a mode that is chosen no longer',
    { variableModeBySetMap: { entries: [{ variableSetID: { guid: guid(60) }, variableModeID: guid(61) }] } },
    { variableModes: {} },
    { variableModes: {} },
  ],
  [
    'a colour whose variable isn’t there',
    {},
    { fills: [solid(0, 1, 0)], boundVariables: { 'fills/0/color': '9:9', opacity: '9:8' } },
    { fills: [expect.objectContaining({ color: { r: 0, g: 1, b: 0, a: 1 } })], boundVariables: {} },
  ],
  [
    'a grid',
    {},
    { layoutMode: 'GRID', gridTemplateColumns: [{ sizing: 'FR', value: 2 }], gridColumnGap: 8 },
    { layoutMode: 'GRID', gridTemplateColumns: [{ sizing: 'FR', value: 2 }], gridColumnGap: 8 },
  ],
  [
    'a row that keeps its size',
    { size: { x: 40, y: 20 } },
    { layoutMode: 'HORIZONTAL' },
    { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'FIXED' },
  ],
  [
    'lines that share their space',
    {},
    { counterAxisAlignContent: 'SPACE_BETWEEN' },
    { counterAxisAlignContent: 'SPACE_BETWEEN' },
  ],
  [
    'the pointed corners of an outline whose vertices say that they are round',
    {},
    {
      vectorNetwork: { vertices: [{ x: 0, y: 0, strokeJoin: 'ROUND' }], segments: [], regions: [] },
      strokeJoin: 'MITER',
    },
    { strokeJoin: 'MITER' },
  ],
  [
    'a new stroke without the dashes of the one before it',
    { strokePaints: [{ type: 'SOLID', visible: true, opacity: 1 }], dashPattern: [4, 2] },
    { strokes: [{ ...solid(0, 1, 0), weight: 1, align: 'INSIDE' }] },
    { strokes: [expect.objectContaining({ dashPattern: [] })] },
  ],
])('saved after an edit: %s', async (_, fields, changes, expected) => {
  // The frame is the only layer besides its page, so whatever differs comes from the fields and
  // the edit of the case.
  const graph = await edit('Shape', changes, createFigRecords(layer('FRAME', 5, 1, { name: 'Shape', ...fields })));
  expect(named(graph, 'Shape')).toMatchObject(expected);
});

test('characters keep all of their style', async () => {
  // Required makes the compiler ask for every field of the style, so one that is added to
  // CharacterStyle has to be added here and is then checked too.
  const style: Required<CharacterStyle> = {
    fontFamily: 'Lora 18pt',
    fontWeight: 700,
    italic: true,
    fontSize: 30,
    letterSpacing: 2,
    lineHeight: 40,
    textCase: 'UPPER',
    textDecoration: 'UNDERLINE',
    textDecorationStyle: 'WAVY',
    textDecorationThickness: 3,
    textUnderlineOffset: 4,
    textDecorationSkipInk: false,
    textDecorationFills: [solid(0, 1, 0)],
    fills: [solid(1, 0, 0)],
    fontVariations: [{ axis: 'wght', value: 650 }],
    fontFeatures: [{ tag: 'SMCP', enabled: true }],
    textLanguage: 'uk',
    hyperlink: { type: 'URL', value: 'https://example.org/' },
    textStyleId: '9:1',
    fillStyleId: '9:2',
    boundVariables: {},
  };
  const { graph, ids } = createRichDocument();
  // The run covers "bcd" and leaves letters on both sides without it, so a shift in either
  // direction would show.
  const styleRuns = [{ start: 1, length: 3, style }];
  // The layer's own family ends in a word that could be taken for a kind of font, and it has to
  // come back whole.
  graph.createNode('TEXT', ids.pageId, { name: 'Words', text: 'abcdef', fontFamily: 'Acme Variable', styleRuns });
  const {
    fontFamily,
    styleRuns: [run],
  } = named(await reopen(graph), 'Words');
  expect(fontFamily).toBe('Acme Variable');
  expect([run.start, run.length]).toEqual([1, 3]);
  // A style without bindings may come back without the field, so an empty one is put in before the
  // comparison.
  expect({ boundVariables: {}, ...run.style }).toMatchObject(style);
});

// The word is looked at in an instance within a component and again in an instance of that
// component, one level further out.
test.each(['Shown', 'Outer'])('a text within "%s" leaves the letters that an old file had set', async (name) => {
  const glyphs = [{ commandsBlob: 0, position: { x: 1, y: 9 }, fontSize: 10 }];
  // The letters are in textData itself here, not in derivedTextData as in the tests below.
  const textData = { characters: 'b', glyphs, layoutSize: { x: 5, y: 9 }, baselines: [{ lineHeight: 9 }] };
  const symbolData = { symbolID: guid(5), symbolOverrides: [{ guidPath: path(6), textData }] };
  const records = createFigRecords(
    layer('SYMBOL', 5, 1, { name: 'Card' }),
    layer('TEXT', 6, 5, { name: 'Word', fontSize: 10, textData: { characters: 'a' } }),
    layer('SYMBOL', 7, 1, { name: 'Cards' }),
    layer('INSTANCE', 8, 7, { name: 'Shown', symbolData }),
    layer('INSTANCE', 9, 1, { name: 'Outer', symbolData: { symbolID: guid(7) } }),
  );
  const { graph } = readDesign(createFigFile(records, {}, [Uint8Array.of(0)]));
  const wordIn = (design: SceneGraph) => layerNamed(design, named(design, name).id, 'Word');
  // Nobody has edited anything yet, so the one letter has to be kept.
  expect(wordIn(await reopen(graph)).derivedTextGlyphs).toHaveLength(1);
  const changes = { fontSize: 30, lineHeight: 20 };
  // The letter was set at size 10. At 30 it would be drawn wrong, so it has to go while the new
  // size is saved.
  graph.updateNode(wordIn(graph).id, changes);
  markInstanceOverrides(graph, wordIn(graph).id, Object.keys(changes));
  expect(wordIn(await reopen(graph))).toMatchObject({ ...changes, derivedTextGlyphs: [] });
});

test('a text that is set in capitals leaves the letters that its file had set', async () => {
  const glyph = { commandsBlob: 0, position: { x: 1, y: 9 }, fontSize: 10, rotation: 1 };
  const text = layer('TEXT', 5, 1, {
    name: 'Word',
    textData: { characters: 'a' },
    derivedTextData: { glyphs: [glyph], layoutSize: { x: 5, y: 9 } },
  });
  const { graph } = readDesign(createFigFile(createFigRecords(text), {}, [Uint8Array.of(0)]));
  // Shows that the letter does survive a trip without edits, so that its absence below is due to
  // the capitals.
  expect(named(await reopen(graph), 'Word').derivedTextGlyphs).toHaveLength(1);
  // The characters stay "a", but the shape that was set is that of the small letter.
  graph.updateNode(named(graph, 'Word').id, { textCase: 'UPPER' });
  expect(named(await reopen(graph), 'Word')).toMatchObject({ textCase: 'UPPER', derivedTextGlyphs: [] });
});

test('an emoji among the letters of a file is still one in that file once its text is aligned anew', async () => {
  // Two code points make one emoji, the hand and its skin tone, so one glyph stands for more than
  // one character.
  const emojiCodePoints = [0x1f44b, 0x1f3fc];
  const letter = { commandsBlob: 0, position: { x: 0, y: 9 }, fontSize: 10, advance: 1, firstCharacter: 0 };
  const text = layer('TEXT', 5, 1, {
    name: 'Hello',
    size: { x: 50, y: 12 },
    textData: { characters: 'a👋🏼' },
    derivedTextData: {
      glyphs: [letter, { ...letter, position: { x: 10, y: 9 }, firstCharacter: 1, emojiCodePoints }],
      layoutSize: { x: 50, y: 12 },
    },
  });
  const square = packPath([1, 0, 0], [2, 1, 0], [2, 1, 1], [0]);
  const { graph } = readDesign(createFigFile(createFigRecords(text), {}, [square]));
  // The second letter starts at 10 and takes its size of 10 times an advance of 1, so the line
  // ends at 20. In a box of 50 it moves right by 30, which takes the letters from 0 and 10 to 30
  // and 40.
  graph.updateNode(named(graph, 'Hello').id, { textAlignHorizontal: 'RIGHT' });
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  const glyphs = nodeChanges.find(({ name }) => name === 'Hello')?.derivedTextData?.glyphs;
  // The first letter must have no code points and the second the same as before, so moving them
  // doesn't turn the emoji into a mere outline.
  expect(glyphs?.map((glyph) => [glyph.position?.x, glyph.emojiCodePoints])).toEqual([
    [30, undefined],
    [40, emojiCodePoints],
  ]);
});

test.each<[string, Partial<DesignNode>]>([
  ['only a space less than', { text: 'A' }],
  ['the letters of another weight than', { text: 'A ', fontWeight: 700 }],
])('a text of an instance that has %s its component keeps the letters that were set', async (_, own) => {
  const { graph, ids } = createRichDocument();
  // Component and instance get equal letters, so only the text or the weight tells them apart.
  const derivedTextGlyphs = [{ commandsBlob: Uint8Array.of(0), x: 0, y: 9, fontSize: 10, firstCharacter: 0 }];
  for (const [id, fields] of [
    [ids.plain, { text: 'A ', fontWeight: 400 }],
    [ids.button, own],
  ] as const) {
    const label = layerNamed(graph, id, 'Label').id;
    // The letters are set in the same call as the fields. They aren't marked below, as they follow
    // from the text and aren't chosen.
    graph.updateNode(label, { ...fields, derivedTextGlyphs });
    markInstanceOverrides(graph, label, Object.keys(fields));
  }
  const opened = await reopen(graph);
  // The letters must be there although the ones in the component are the same and could be left
  // out as inherited.
  expect(layerNamed(opened, named(opened, 'List').id, 'Label')).toMatchObject({ ...own, derivedTextGlyphs });
});

test('a text keeps the letters that were set where two instances, one in the other, chose the same words', async () => {
  const { graph, ids } = createRichDocument();
  const property = { id: 'label', name: 'Label', type: 'TEXT', defaultValue: 'OK' } as const;
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inCard = graph.createInstance(ids.plain, card)?.id ?? '';
  // The instance in Card chooses "A", and Shown chooses "A" again for its copy. Two levels thus
  // say the same, and either could be taken as superfluous.
  setInstancePropertyValue(graph, inCard, property, 'A');
  const shown = graph.createInstance(card, ids.pageId, { name: 'Shown' })?.id ?? '';
  setInstancePropertyValue(graph, graph.getChildren(shown)[0].id, property, 'A');
  // A text that comes later follows their choices, too.
  const { componentPropertyReferences } = layerNamed(graph, ids.plain, 'Label');
  // The new text refers to the same property as the label, so nobody has set its words directly.
  graph.createNode('TEXT', ids.plain, { name: 'Later', text: 'OK', componentPropertyReferences });
  // The order matters: the plain variant gives the text to the instance in Card first, and only
  // then can Card pass it on to Shown.
  for (const id of [ids.plain, card]) graph.syncInstances(id);
  const derivedTextGlyphs = [{ commandsBlob: Uint8Array.of(0), x: 0, y: 9, fontSize: 10, firstCharacter: 0 }];
  // Both copies get their letters after the syncs, when they exist and read "A".
  for (const id of [inCard, shown]) graph.updateNode(layerNamed(graph, id, 'Later').id, { derivedTextGlyphs });
  // What fills a slot is written together with all that its instance chose.
  const place = getSlotEditContext(graph, layerNamed(graph, shown, 'Slot').id);
  if (place.kind === 'slot') claimSlotContent(graph, place);
  const opened = await reopen(graph);
  // Text and letters are checked together, since the letters are right only for the words they
  // were set for.
  expect(layerNamed(opened, named(opened, 'Shown').id, 'Later')).toMatchObject({ text: 'A', derivedTextGlyphs });
});

test('pages that changed places keep their new order', async () => {
  const pages = ['A', 'B', 'C'].map((name, k) => layer('CANVAS', k + 2, 0, { name }));
  const { graph } = readDesign(createFigFile(createFigRecords(...pages)));
  // The list is copied before it is reversed, because reverse would otherwise change the array of
  // the root itself.
  graph.updateNode(graph.rootId, { childIds: [...(graph.getNode(graph.rootId)?.childIds ?? [])].reverse() });
  // The page that createFigRecords adds itself goes from first to last with the others.
  expect((await reopen(graph)).getPages().map(({ name }) => name)).toEqual(['C', 'B', 'A', 'Page']);
});

test('a library that was turned off stays off', async () => {
  const graph = new SceneGraph();
  graph.enabledLibraries.set('icons', { libraryId: 'icons', revisionId: '1', enabled: true });
  const opened = await reopen(graph);
  // The library must have come through the first trip, or its absence after the second would prove
  // nothing.
  expect([...opened.enabledLibraries.keys()]).toEqual(['icons']);
  // The entry is removed and not marked as disabled, so the save has to notice that something its
  // file had is no longer there.
  opened.enabledLibraries.clear();
  expect((await reopen(opened)).enabledLibraries.size).toBe(0);
});

test('export settings that were removed stay removed', async () => {
  const graph = new SceneGraph();
  graph.createNode('FRAME', graph.getPages()[0].id, {
    name: 'Shape',
    exportSettings: [{ scale: 2, format: 'png' }],
  });
  const opened = await reopen(graph);
  // One setting is in the file, so the empty list below is an edit against what the file says.
  expect(named(opened, 'Shape').exportSettings).toHaveLength(1);
  // An empty list is a value and has to be saved as one; taken for "not edited", it would bring
  // back the old setting.
  opened.updateNode(named(opened, 'Shape').id, { exportSettings: [] });
  expect(named(await reopen(opened), 'Shape').exportSettings).toEqual([]);
});

test('a text of many letters in one line and a path of many parts are saved', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  // So many items can't be counted on to fit into the arguments of one call, as the stack of the
  // engine is limited. Code on the way that spreads such a list into a call would throw.
  const many = Array.from({ length: 150_000 }, (_, k) => k);
  const none = { x: 0, y: 0 };
  graph.createNode('TEXT', page.id, {
    name: 'Long',
    text: 'a'.repeat(many.length),
    derivedTextGlyphs: many.map((x) => ({ commandsBlob: Uint8Array.of(0), x, y: 9, fontSize: 10, firstCharacter: x })),
  });
  // The path has only one segment, which its loop names 150,000 times, so it is the list that is
  // long and not the drawing.
  graph.createNode('VECTOR', page.id, {
    name: 'Path',
    vectorNetwork: {
      vertices: [none, { x: 1, y: 1 }],
      segments: [{ start: 0, end: 1, tangentStart: none, tangentEnd: none }],
      regions: [{ windingRule: 'NONZERO', loops: [many.map(() => 0)] }],
    },
  });
  const opened = await reopen(graph);
  expect(named(opened, 'Long').derivedTextGlyphs).toHaveLength(many.length);
  // The length of the loop is compared, so repeated parts mustn't be merged on the way.
  expect(named(opened, 'Path').vectorNetwork?.regions[0].loops[0]).toHaveLength(many.length);
});

test('a design that is too large for its file isn’t saved', async () => {
  const graph = new SceneGraph();
  graph.updateNode(graph.getPages()[0].id, { x: Number.NaN });
  await expect(serializeDesign(graph)).rejects.toThrow('некорректные координаты');
});

// The order is left, right, top, bottom. In version 3 the horizontal padding of 20 counts for both
// sides and the vertical 12 for top and bottom. In version 101 they count for left and top only,
// so right and bottom are 0. The override of 7 follows the same rule.
test.each([
  [3, [20, 20, 12, 12], [7, 7, 12, 12]],
  [101, [20, 0, 12, 0], [7, 0, 12, 0]],
])('paddings of a file of version %i are %j, also once it is saved', async (figKiwiVersion, whole, own) => {
  const padded: Fig.NodeChange = { stackMode: 'HORIZONTAL', stackHorizontalPadding: 20, stackVerticalPadding: 12 };
  // Only the horizontal padding of the row in the instance is overridden, so its vertical one has
  // to come from the component.
  const symbolOverrides = [{ guidPath: path(11), stackHorizontalPadding: 7 }];
  const file = createFigFile(
    createFigRecords(
      layer('SYMBOL', 10, 1, { name: 'Button', ...padded }),
      layer('FRAME', 11, 10, { name: 'Row', ...padded }),
      layer('INSTANCE', 12, 1, { name: 'Shown', symbolData: { symbolID: guid(10), symbolOverrides } }),
    ),
    { figKiwiVersion },
  );
  // Gives four lists: Button, the row in it, Shown, and the row in that. Only the last has the
  // override.
  const paddings = (graph: SceneGraph) =>
    ['Button', 'Shown'].flatMap((name) => {
      const node = named(graph, name);
      return [node, layerNamed(graph, node.id, 'Row')].map((each) => [
        each.paddingLeft,
        each.paddingRight,
        each.paddingTop,
        each.paddingBottom,
      ]);
    });
  const { graph } = readDesign(file);
  expect(paddings(graph)).toEqual([whole, whole, whole, own]);
  // The layer has nothing to do with paddings; it makes sure that an edited design is saved and
  // not one that is just as it was read.
  graph.createNode('RECTANGLE', graph.getPages()[0].id);
  // The meaning was settled when the file was read, so the save has to write it in a way that
  // doesn't depend on the old version.
  expect(paddings(await reopen(graph))).toEqual([whole, whole, whole, own]);
});

// In version 3 the field on Inner says how Inner stands in its row, so it centres itself and its
// content stays at the start. In version 101 the same field is about what Inner holds, and its own
// place is left to the parent.
test.each([
  [3, ['CENTER', 'MIN']],
  [101, ['AUTO', 'CENTER']],
])(
  'in a file of version %i an alignment means the layer or what it holds, also once it is saved',
  async (figKiwiVersion, expected) => {
    // Inner is both a child of a row and a column itself, so either meaning of the field would
    // have an effect.
    const inner: Fig.NodeChange = { name: 'Inner', stackMode: 'VERTICAL', stackCounterAlign: 'CENTER' };
    const file = createFigFile(
      createFigRecords(layer('FRAME', 10, 1, { name: 'Row', stackMode: 'HORIZONTAL' }), layer('FRAME', 11, 10, inner)),
      { figKiwiVersion },
    );
    // Reads both sides of the choice, so a value that turned up in both fields would fail as well.
    const alignments = (graph: SceneGraph) => {
      const { layoutAlignSelf, counterAxisAlign } = named(graph, 'Inner');
      return [layoutAlignSelf, counterAxisAlign];
    };
    const { graph } = readDesign(file);
    expect(alignments(graph)).toEqual(expected);
    graph.createNode('RECTANGLE', graph.getPages()[0].id);
    // After the save the same pair has to come back, although the file that is now read is a new
    // one.
    expect(alignments(await reopen(graph))).toEqual(expected);
  },
);
