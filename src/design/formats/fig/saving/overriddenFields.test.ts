/*
 * Checks that what an instance changes of its component's layers outlives saving, opening and
 * syncing. The first test is the broad one: it puts a layer of each kind from the table `layers`
 * into components, gives instance and component opposite values, and compares the fields picked by
 * `fieldsOf` before and after. `usualFields` and `otherFields` supply the two sets of values, and
 * the order of the table must agree with the order in which `shownLayers` walks the instance. The
 * tests after it take up single cases, such as sizes in percent, fields that a file keeps
 * together, thicker strokes, variables and equal ids.
 */
import { expect, test } from 'vitest';
import {
  applyBoundVariables,
  createDesignNode,
  type DesignNode,
  type FontFeature,
  markInstanceOverrides,
  type NodeChanges,
  OVERRIDABLE_FIELDS,
  SceneGraph,
  TEXT_OVERRIDE_FIELDS,
} from '#design/scene';
import { createRichDocument, layerNamed, solid, stroke } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { openFigArchive } from '../container/openFigArchive';
import { readDesign } from '../import/readDesign';
import type * as Fig from '../schema/FigRecords';
import { serializeDesign } from './serializeDesign';

type Field = (typeof OVERRIDABLE_FIELDS)[number];

/**
 * Goes through the bytes of a file and returns another graph. Nodes held from the old one don't
 * belong to it, so look layers up again afterwards.
 */
const reopen = async (graph: SceneGraph) => readDesign(await serializeDesign(graph)).graph;

// The flag says which values the component has, and the instance gets the opposite. So it is also
// tested that an instance can go back to usual values where its component has others. The number
// is the scale of the instance.
test.each([
  ['has it as usual', false, 1],
  ['has it otherwise', true, 1],
  ['is smaller', false, 2],
])('an instance keeps all that it changes of any layer where its component %s', async (_, isOtherwise, scale) => {
  let count = 0;
  // Ids are handed out as 1:1, 1:2 and so on, so no two nodes get the same.
  const graph = new SceneGraph(() => `1:${++count}`);
  const [{ id: pageId }] = graph.getPages();
  const others = otherFields(graph, pageId);
  // The variable's value is 0.5, the same as the opacity in `otherFields`, so the bound opacity
  // and the plain one agree. The only key of `variableModes` is the collection made there.
  const half = graph.createVariable('Half', 'FLOAT', Object.keys(others.variableModes)[0], 0.5).id;

  // Used for layers of the components and of the instance alike. With usual values the variable is
  // taken off before the opacity is set, and with the others it is bound after that, so only
  // layers with the other values are left with it. All fields are marked, even those whose value
  // happens to equal the component's.
  const change = ({ id }: DesignNode, name: string, isOther: boolean) => {
    // What a shared style says has one size.
    const fields = fieldsOf(name).filter((field) => scale === 1 || !field.endsWith('StyleId'));
    if (!isOther) graph.unbindVariable(id, 'opacity');
    graph.updateNode(id, pick(isOther ? others : usualFields(name), fields));
    if (isOther) graph.bindVariable(id, 'opacity', half);
    markInstanceOverrides(graph, id, fields);
  };
  // The text goes into `icon` and the rest into `card`, which holds an instance of `icon`. For the
  // instance on the page, the text is thus a layer within a nested instance.
  const icon = graph.createNode('COMPONENT', pageId);
  const card = graph.createNode('COMPONENT', pageId);
  for (const name of Object.keys(layers)) {
    const { type, layoutMode, text } = usualFields(name);
    const parent = name === 'TEXT' ? icon : card;
    // INSTANCE comes before TEXT in the table, so the nested instance is made while `icon` is
    // still empty.
    const layer =
      type === 'INSTANCE'
        ? graph.createInstance(icon.id, card.id)
        : graph.createNode(type, parent.id, { layoutMode, text });
    if (layer) change(layer, name, isOtherwise);
  }
  // Brings the text, which was added later, into the nested instance. It has to happen before the
  // card is instantiated, or the instance on the page would lack its last layer.
  graph.syncInstances(icon.id);
  graph.createInstance(card.id, pageId, { componentScale: scale });
  // Entry 0 is the instance itself, where `k - 1` finds no name and the fallback is used. Entry 1
  // is FRAME, and entry 13 is TEXT.
  for (const [k, layer] of shownLayers(graph).entries())
    change(layer, Object.keys(layers)[k - 1] ?? 'INSTANCE', !isOtherwise);
  applyBoundVariables(graph);

  const opened = await reopen(graph);
  expect(shownFields(opened)).toEqual(shownFields(graph));
  // The second time the file has it from before.
  expect(shownFields(await reopen(opened))).toEqual(shownFields(graph));
  const components = [...opened.getAllNodes()].filter(({ type }) => type === 'COMPONENT');
  // Syncing lays the components' values over their instances again. A field that was read with the
  // right value but not as the instance's own would be overwritten here.
  opened.syncInstancesTogether(components.map((component) => component.id));
  expect(shownFields(opened)).toEqual(shownFields(graph));
});

// The file gives line height and distance in percent. For the component that is 120 percent of 80
// = 96 and 10 percent of 80 = 8. The instance only says size 20, and must get 24 and 2 rather than
// 96 and 8.
test('lines and letters whose height and distance are parts of their size keep to the size that an instance gives them', async () => {
  const percent = (value: number): Fig.Number => ({ value, units: 'PERCENT' });
  const records = createFigRecords(
    layer('SYMBOL', 10, 1, { name: 'Card', size: { x: 300, y: 100 } }),
    layer('TEXT', 11, 10, {
      name: 'Title',
      fontSize: 80,
      lineHeight: percent(120),
      letterSpacing: percent(10),
      textData: { characters: 'Hi' },
    }),
    layer('INSTANCE', 12, 1, {
      name: 'Shown',
      symbolData: { symbolID: guid(10), symbolOverrides: [{ guidPath: path(11), fontSize: 20 }] },
    }),
  );
  const { graph } = readDesign(createFigFile(records));
  // Gives size, line height and letter spacing of the component's title and then of the
  // instance's, which `flat` joins into the six numbers of each step.
  const titles = (each: SceneGraph) =>
    ['Card', 'Shown'].map((name) => {
      const { fontSize, lineHeight, letterSpacing } = layerNamed(each, layerNamed(each, each.rootId, name).id, 'Title');
      return [fontSize, lineHeight, letterSpacing];
    });
  // Syncs after each change, so a value that wrongly follows the component shows up at once in the
  // instance.
  const change = (name: string, changes: NodeChanges) => {
    const { id } = layerNamed(graph, layerNamed(graph, graph.rootId, name).id, 'Title');
    graph.updateNode(id, changes);
    markInstanceOverrides(graph, id, Object.keys(changes));
    for (const { id } of [...graph.getAllNodes()].filter(({ type }) => type === 'COMPONENT')) graph.syncInstances(id);
  };
  // The steps build on each other. Once opened, the values are plain numbers: size 40 leaves the
  // component's line height at 96 instead of making it 48, and size 30 leaves the instance's at 24
  // instead of 36. The first two steps change something unrelated, which must not disturb these
  // numbers either.
  const steps: [string, NodeChanges, unknown][] = [
    ['Card', { opacity: 0.5 }, [80, 96, 8, 20, 24, 2]],
    ['Card', { text: 'Hello' }, [80, 96, 8, 20, 24, 2]],
    ['Card', { fontSize: 40 }, [40, 96, 8, 20, 24, 2]],
    ['Card', { lineHeight: 50 }, [40, 50, 8, 20, 24, 2]],
    ['Shown', { fontSize: 30 }, [40, 50, 8, 30, 24, 2]],
  ];
  for (const [name, changes, expected] of steps) {
    change(name, changes);
    expect(titles(graph).flat()).toEqual(expected);
    // The reopened graph is only looked at; the next step goes on with the one that was edited.
    expect(titles(await reopen(graph)).flat()).toEqual(expected);
  }
});

test('a layer that came otherwise from its file can have all its usual values again', async () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const others = otherFields(graph, pageId);
  // An instance can't be made by type alone as the others are here, since it needs a component.
  const names = Object.keys(layers).filter((name) => name !== 'INSTANCE');
  // The shared styles from `otherFields` lie on the same page and are internal. Without the filter
  // they would shift the layers against `names`.
  const layersOf = (from: SceneGraph) => from.getChildren(from.getPages()[0].id).filter((each) => !each.internalOnly);
  for (const name of names) graph.createNode(usualFields(name).type, pageId, pick(others, fieldsOf(name)));
  const opened = await reopen(graph);
  // Their shared style has given them strokes.
  for (const [k, { id }] of layersOf(opened).entries())
    opened.updateNode(id, pick(usualFields(names[k]), [...fieldsOf(names[k]), 'strokes']));
  const said = (from: SceneGraph) =>
    layersOf(from).map((layer, k) => [names[k], asInFiles(pick(layer, fieldsOf(names[k])))]);
  // What the first file had said must not come back: a save that kept an old value because the
  // usual one seemed not worth saying would differ here.
  expect(said(await reopen(opened))).toEqual(said(opened));
});

// Each row pairs fields that lie close together in a file. Width and height are the two halves of
// one `size`, and family and style are both in `fontName`. To save a width of 33, the height has
// to be written as well, yet it must still follow when the component's becomes 70.
test.each<[Field, Partial<DesignNode>]>([
  ['width', { height: 70 }],
  ['minWidth', { minHeight: 7 }],
  ['italic', { fontWeight: 700, fontFamily: 'Lato' }],
  ['layoutDirection', { textDirection: 'RTL' }],
])('a layer that has a %s of its own in an instance still follows its component in %o', async (field, changes) => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.button, 'Label');
  const own = { width: 33, minWidth: 3, italic: true, layoutDirection: 'RTL' };
  graph.updateNode(label.id, pick(own, [field]));
  markInstanceOverrides(graph, label.id, [field]);
  // The second time the file has it from before.
  const opened = await reopen(await reopen(graph));
  const component = layerNamed(opened, opened.rootId, 'Style=Plain');
  opened.updateNode(layerNamed(opened, component.id, 'Label').id, changes);
  opened.syncInstances(component.id);
  const list = layerNamed(opened, opened.rootId, 'List');
  // The field that was marked keeps its own value, and the changes made to the component have
  // arrived beside it.
  expect(layerNamed(opened, list.id, 'Label')).toMatchObject({ ...changes, ...pick(own, [field]) });
});

test('patterns and noise are as large in an enlarged instance once it comes from its file', async () => {
  const graph = new SceneGraph();
  const [{ id: pageId }] = graph.getPages();
  const component = graph.createNode('COMPONENT', pageId);
  const sizes = { scale: 0.5, spacing: 3, patternSpacing: { x: 1, y: 2 }, noiseSize: { x: 4, y: 5 } };
  graph.createNode('RECTANGLE', component.id, { fills: [{ ...solid(0, 0, 0), type: 'PATTERN', ...sizes }] });
  // At scale 2 the instance shows a pattern scale of 0.5 * 2 = 1, a spacing of 3 * 2 = 6 and noise
  // of 8 by 10. If these were enlarged once more on opening, they would be 2, 12 and 16 by 20.
  graph.createInstance(component.id, pageId, { componentScale: 2 });
  // Layer 0 is the instance itself and layer 1 its rectangle.
  const fillsOf = (from: SceneGraph) => shownLayers(from)[1].fills;
  expect(fillsOf(graph)).toMatchObject([{ scale: 1, spacing: 6, noiseSize: { x: 8, y: 10 } }]);
  expect(fillsOf(await reopen(graph))).toMatchObject(fillsOf(graph));
});

// The graph keeps weight and colour together in `strokes`, while a file has `strokeWeight` apart
// from `strokePaints`. An instance may therefore own half of what is one field in the graph.
test('strokes that a file makes thicker in an instance take over the colour of their component', async () => {
  const strokePaints = [{ type: 'SOLID', color: { r: 1, g: 0, b: 0, a: 1 } }] as const;
  const symbolOverrides = [{ guidPath: path(11), strokeWeight: 5 }];
  const { graph } = readDesign(
    createFigFile(
      createFigRecords(
        layer('SYMBOL', 10, 1, { name: 'Card' }),
        layer('RECTANGLE', 11, 10, { name: 'Line', strokePaints: [...strokePaints], strokeWeight: 1 }),
        layer('INSTANCE', 12, 1, { name: 'Shown', symbolData: { symbolID: guid(10), symbolOverrides } }),
      ),
    ),
  );
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  // Exactly the old override must come out again. If the red paint were written along with the
  // weight, the instance would stop following the component's colour.
  expect(nodeChanges.find(({ name }) => name === 'Shown')?.symbolData?.symbolOverrides).toEqual(symbolOverrides);
  const card = layerNamed(graph, graph.rootId, 'Card').id;
  graph.updateNode(layerNamed(graph, card, 'Line').id, { strokes: [stroke(2)] });
  graph.syncInstances(card);
  const shownLine = (from: SceneGraph) => layerNamed(from, layerNamed(from, from.rootId, 'Shown').id, 'Line');
  const line = shownLine(graph);
  // The weight of 5 is the instance's own, and the colour, no longer red, has come from the
  // component's new stroke.
  expect(line.strokes).toMatchObject([{ weight: 5, color: { r: 0 } }]);
  // As thick as in the component again, they no longer are what the file had said.
  graph.updateNode(line.id, { strokes: [stroke(2)] });
  markInstanceOverrides(graph, line.id, ['strokes']);
  expect(shownLine(await reopen(graph)).strokes).toMatchObject([{ weight: 2 }]);
});

test('an instance that has colours of its own, also in its layers, doesn’t take over the variables of its component', () => {
  const colour = (r: number): Fig.Paint => ({ type: 'SOLID', color: { r, g: 0, b: 0, a: 1 } });
  const alias = { dataType: 'ALIAS', resolvedDataType: 'COLOR', value: { alias: { guid: guid(61) } } } as const;
  // Only the red channel tells the colours apart: 0 is the instance's own, 1 is what the component
  // and its variable say. The overrides name both the component itself, 10, and its layer 11, and
  // the instance has the fill in its own record too.
  const own = { fillPaints: [colour(0)] };
  const symbolData = { symbolID: guid(10), symbolOverrides: [10, 11].map((id) => ({ guidPath: path(id), ...own })) };
  const followed = { fillPaints: [{ ...colour(1), colorVar: alias }] };
  const { graph } = readDesign(
    createFigFile(
      createFigRecords(
        layer('VARIABLE_SET', 60, 1, { name: 'Theme', variableSetModes: [{ id: guid(62), name: 'Light' }] }),
        layer('VARIABLE', 61, 1, {
          name: 'Ink',
          variableSetID: { guid: guid(60) },
          variableResolvedType: 'COLOR',
          variableDataValues: {
            entries: [
              {
                modeID: guid(62),
                variableData: {
                  dataType: 'COLOR',
                  resolvedDataType: 'COLOR',
                  value: { colorValue: { r: 1, g: 0, b: 0, a: 1 } },
                },
              },
            ],
          },
        }),
        layer('SYMBOL', 10, 1, { name: 'Icon', ...followed }),
        layer('RECTANGLE', 11, 10, { name: 'Line', ...followed }),
        layer('INSTANCE', 12, 1, { name: 'Shown', ...own, symbolData }),
      ),
    ),
  );
  const icon = layerNamed(graph, graph.rootId, 'Icon').id;
  // An unrelated change gives the sync something to bring over. That it arrives, as checked at the
  // end, shows that the empty `boundVariables` aren't merely due to a sync that did nothing.
  graph.updateNode(layerNamed(graph, icon, 'Line').id, { opacity: 0.5 });
  graph.syncInstances(icon);
  const shown = layerNamed(graph, graph.rootId, 'Shown');
  const line = layerNamed(graph, shown.id, 'Line');
  const looks = [shown, line].map(({ boundVariables, fills }) => [boundVariables, fills[0].color.r]);
  expect(looks).toEqual([
    [{}, 0],
    [{}, 0],
  ]);
  expect(line.opacity).toBe(0.5);
});

test('an instance keeps the ring that it shows, and a component’s property its name, also where a layer has the same', async () => {
  const arc = (endingAngle: number) => ({ arcData: { startingAngle: 0, endingAngle, innerRadius: 0.5 } });
  // The property has the same guid as the ring, layer 11. A lookup by guid alone would mix the two
  // up, giving the arc to the property or the text to the ring.
  const definition: Fig.ComponentPropDef = { id: guid(11), name: 'Label', type: 'TEXT' };
  const refs: Fig.ComponentPropRef[] = [{ defID: guid(11), componentPropNodeField: 'TEXT_DATA' }];
  const { graph } = readDesign(
    createFigFile(
      createFigRecords(
        layer('SYMBOL', 10, 1, { name: 'Progress', componentPropDefs: [definition] }),
        layer('ELLIPSE', 11, 10, { name: 'Ring', ...arc(1) }),
        layer('TEXT', 12, 10, { name: 'Share', textData: { characters: '25 %' }, componentPropRefs: refs }),
        layer('INSTANCE', 20, 1, {
          name: 'Shown',
          symbolData: { symbolID: guid(10), symbolOverrides: [{ guidPath: path(11), ...arc(3) }] },
          componentPropAssignments: [{ defID: guid(11), value: { textValue: { characters: '50 %' } } }],
        }),
      ),
    ),
  );
  // The same checks run on the graph as first read, after one save and after two, since the
  // override and the assignment are written out anew each time.
  for (const design of [graph, await reopen(graph), await reopen(await reopen(graph))]) {
    const progress = layerNamed(design, design.rootId, 'Progress').id;
    for (const { id } of design.getChildren(progress)) design.updateNode(id, { opacity: 0.5 });
    design.syncInstances(progress);
    const shown = design.getChildren(layerNamed(design, design.rootId, 'Shown').id);
    // The component itself has an arc that ends at 1 and the text '25 %'. Seeing 3 and '50 %'
    // means that the instance's values withstood the sync, while the opacity did come through.
    expect(shown).toMatchObject([
      { ...arc(3), opacity: 0.5 },
      { text: '50 %', opacity: 0.5 },
    ]);
  }
});

test('what is kept with the fills of a layer in an instance, such as a shader, stays with them', async () => {
  const { graph, ids } = createRichDocument();
  const pluginData = [{ pluginId: 'quire-field', key: 'shader', value: '{}' }];
  const slot = layerNamed(graph, ids.button, 'Slot').id;
  // The plugin data is set together with the fills but only the fills are marked, so it has to be
  // kept on their account. It is compared loosely, as the layer may have other data besides.
  graph.updateNode(slot, { fills: [solid(0, 1, 0)], pluginData });
  markInstanceOverrides(graph, slot, ['fills']);
  const opened = await reopen(graph);
  opened.syncInstances(layerNamed(opened, opened.rootId, 'Style=Plain').id);
  const list = layerNamed(opened, opened.rootId, 'List').id;
  expect(layerNamed(opened, list, 'Slot').pluginData).toEqual(expect.arrayContaining(pluginData));
});

/**
 * Lists a layer before what lies in it, and its children before the next layer at its own level.
 * The index arithmetic over `layers` depends on this order.
 */
function layersWithin(graph: SceneGraph, id: string): readonly DesignNode[] {
  return graph.getChildren(id).flatMap((child) => [child, ...layersWithin(graph, child.id)]);
}

/**
 * Names that the object doesn't have are passed over without an error, so a misspelt field simply
 * isn't compared.
 */
function pick(fields: object, names: readonly string[]): object {
  return Object.fromEntries(Object.entries(fields).filter(([name]) => names.includes(name)));
}

/** What each layer of the instance has, as files can say it. */
function shownFields(graph: SceneGraph): object {
  // Shifted by one against the table, as the instance comes first. One more layer in the instance
  // without its row in `layers` would make the later ones be compared by the wrong fields.
  const shown = shownLayers(graph).map((layer, k) =>
    asInFiles(pick(layer, fieldsOf(Object.keys(layers)[k - 1] ?? 'INSTANCE'))),
  );
  // Labels each entry with the name of its kind, so a failing comparison tells which layer
  // differs.
  return Object.fromEntries(['itself', ...Object.keys(layers)].map((name, k) => [name, shown[k]]));
}

/**
 * Brings both sides to what a file can hold. Numbers are rounded to 32 bits, so 0.1 becomes
 * 0.10000000149011612 while 0.5 stays as it is, and fields that are undefined drop out in the
 * JSON. Of the font features, those stay whose state is unusual: LIGA only when it is off, DLIG
 * only when it is on.
 */
function asInFiles(fields: object): object {
  const rounded = JSON.stringify(fields, (name, value) => {
    // What is on anyway, and off, needn't be said.
    if (name === 'fontFeatures')
      return value.filter(({ tag, enabled }: FontFeature) => enabled !== /LIGA|CALT/.test(tag));
    return typeof value === 'number' ? Math.fround(value) : value;
  });
  return JSON.parse(rounded);
}

/** The instance on the page, and all layers in it. */
function shownLayers(graph: SceneGraph): readonly DesignNode[] {
  // Counts on a single instance on the first page. A second one would stand ahead of the inner
  // layers in the result and shift their places.
  const top = graph.getChildren(graph.getPages()[0].id).filter(({ type }) => type === 'INSTANCE');
  return [...top, ...layersWithin(graph, top[0].id)];
}

/** In the order in which an instance has them. */
const layers: Readonly<Record<string, Partial<DesignNode>>> = {
  FRAME: {},
  ROW: { type: 'FRAME', layoutMode: 'HORIZONTAL' },
  GRID: { type: 'FRAME', layoutMode: 'GRID' },
  RECTANGLE: {},
  ELLIPSE: {},
  LINE: {},
  STAR: {},
  POLYGON: {},
  VECTOR: {},
  GROUP: {},
  BOOLEAN_OPERATION: { booleanOperation: 'UNION' },
  INSTANCE: {},
  TEXT: { text: 'Text' },
};

/**
 * The name must be a key of `layers`. Fills and stroke alignment are set for all kinds alike, in
 * place of the defaults that `createDesignNode` has for each type, but a row of the table can
 * still replace them.
 */
function usualFields(name: string): DesignNode {
  const { type = name as DesignNode['type'], ...fields } = layers[name]; // the others are called like their type
  return createDesignNode(() => '', type, { name, fills: [], strokeAlign: 'CENTER', ...fields });
}

/** What can be changed of a layer with this name and shows there. */
function fieldsOf(name: string): readonly Field[] {
  // Each pair holds a pattern for fields and one for the kinds of layer that may have them; a
  // field that matches no first pattern is open to all. So `paddingTop` is left to ROW, and
  // `strokeWeight` to any kind but LINE and VECTOR, for which `strokes` is compared instead.
  const only: readonly [RegExp, RegExp][] = [
    [/^(?:item|counter|padding|primary|layoutWrap|strokesInc)/, /ROW/],
    [/^grid.*(?:Gap|Template)/, /GRID/],
    [/^layoutMode/, /FRAME/],
    [/^(?:clips|layoutGrids|gridStyle)/, /FRAME|ROW|GRID|INSTANCE/],
    // Files say it once for all strokes.
    [/^strokes$/, /LINE|VECTOR/],
    [/^(?:stroke(?:W|A|C|J)|dash)/, /^(?!LINE|VECTOR)/],
    [/^(?:text)/, /TEXT/],
    [/^arcData/, /ELLIPSE/],
    [/^pointCount/, /STAR|POLYGON/],
    [/^starInner/, /STAR/],
    [/^boolean/, /BOOLEAN/],
  ];
  // The name is treated as a field of any layer, even if it is listed among those of texts.
  const isOfText = (field: Field) => field !== 'name' && TEXT_OVERRIDE_FIELDS.some((each) => each === field);
  return OVERRIDABLE_FIELDS.filter(
    (field) =>
      field !== 'boundVariables' &&
      (name === 'TEXT' || !isOfText(field)) &&
      only.every(([fields, names]) => !fields.test(field) || names.test(name)),
  );
}

/** Another value than usual for every field that an instance can change. */
function otherFields(graph: SceneGraph, pageId: string): Pick<DesignNode, Field> {
  // Creates a collection and styles in the graph that is passed in, so call it once for each graph
  // and use its result only there.
  const theme = graph.createCollection('Theme').id;
  const ink = { r: 0, g: 0, b: 0, a: 1 };
  const paint = { ...solid(1, 0, 0), blendMode: 'NORMAL' } as const;
  // The type demands a value for each overridable field except the style ids. If a field is added
  // to `OVERRIDABLE_FIELDS`, type checking fails here until it has one. Choose a value that
  // differs from the usual one, or the tests can't notice when it gets lost.
  const fields: Omit<Pick<DesignNode, Field>, `${string}StyleId`> = {
    width: 31,
    height: 37,
    minWidth: 5,
    maxWidth: 500,
    minHeight: 6,
    maxHeight: 600,
    targetAspectRatio: { x: 2, y: 1 },
    fills: [paint],
    strokes: [{ ...paint, weight: 3, align: 'INSIDE', cap: 'ROUND', join: 'BEVEL', dashPattern: [4, 2] }],
    effects: [
      {
        type: 'DROP_SHADOW',
        color: ink,
        offset: { x: 1, y: 2 },
        radius: 4,
        spread: 0,
        visible: true,
        blendMode: 'NORMAL',
        showShadowBehindNode: true,
      },
    ],
    opacity: 0.5,
    cornerRadius: 3,
    cornerSmoothing: 0.5,
    independentCorners: true,
    topLeftRadius: 4,
    topRightRadius: 5,
    bottomRightRadius: 6,
    bottomLeftRadius: 7,
    layoutMode: 'VERTICAL',
    layoutDirection: 'RTL',
    layoutWrap: 'WRAP',
    primaryAxisAlign: 'MAX',
    counterAxisAlign: 'CENTER',
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
    itemSpacing: 9,
    counterAxisSpacing: 8,
    paddingTop: 1,
    paddingRight: 2,
    paddingBottom: 3,
    paddingLeft: 4,
    gridTemplateColumns: [{ sizing: 'FR', value: 2 }],
    gridTemplateRows: [{ sizing: 'FIXED', value: 20 }],
    gridColumnGap: 3,
    gridRowGap: 4,
    gridPosition: { column: 1, row: 1, columnSpan: 1, rowSpan: 1 },
    clipsContent: true,
    itemReverseZIndex: true,
    strokesIncludedInLayout: true,
    blendMode: 'MULTIPLY',
    layoutGrids: [
      {
        type: 'STRETCH',
        axis: 'X',
        visible: true,
        numSections: 1,
        offset: 0,
        sectionSize: 10,
        gutterSize: 0,
        color: ink,
        pattern: 'GRID',
      },
    ],
    strokeWeight: 2,
    strokeAlign: 'OUTSIDE',
    strokeCap: 'SQUARE',
    strokeJoin: 'ROUND',
    strokeMiterLimit: 7,
    dashPattern: [3, 4],
    independentStrokeWeights: true,
    borderTopWeight: 1,
    borderRightWeight: 2,
    borderBottomWeight: 3,
    borderLeftWeight: 4,
    boundVariables: {},
    variableModes: { [theme]: graph.createMode(theme, 'Dark') ?? '' },
    name: 'Other',
    text: 'Other',
    fontSize: 20,
    fontWeight: 700,
    fontFamily: 'Lato',
    italic: true,
    textDirection: 'RTL',
    letterSpacing: 2,
    lineHeight: 30,
    textCase: 'UPPER',
    textDecoration: 'UNDERLINE',
    textDecorationStyle: 'DOTTED',
    textDecorationThickness: 3,
    textUnderlineOffset: 4,
    textDecorationFills: [paint],
    textDecorationSkipInk: false,
    textAlignHorizontal: 'RIGHT',
    textAlignVertical: 'BOTTOM',
    textAutoResize: 'HEIGHT',
    textTruncation: 'ENDING',
    maxLines: 3,
    leadingTrim: 'CAP_HEIGHT',
    paragraphSpacing: 5,
    paragraphIndent: 6,
    listSpacing: 7,
    hangingList: true,
    fontVariations: [{ axis: 'wght', value: 500 }],
    fontFeatures: ['DLIG', 'SMCP', 'SS01'].map((tag) => ({ tag, enabled: true })),
    styleRuns: [{ start: 0, length: 1, style: { fontSize: 30 } }],
    textParagraphs: [{ listType: 'ORDERED', indentation: 1, paragraphSpacing: 8 }],
    layoutGrow: 1,
    layoutAlignSelf: 'STRETCH',
    locked: true,
    visible: false,
    guides: [{ id: 'guide:0', axis: 'x', position: 5 }],
    arcData: { startingAngle: 1, endingAngle: 2, innerRadius: 0.5 },
    pointCount: 7,
    starInnerRadius: 0.5,
    booleanOperation: 'EXCLUDE',
  };
  // Each style carries the same fields as the layers that will use it, so the look of a layer
  // agrees with its style. The nodes are internal, which lets `layersOf` leave them out.
  const styleOf = (sharedStyleType: DesignNode['sharedStyleType']) =>
    graph.createNode('TEXT', pageId, { ...fields, sharedStyleType, internalOnly: true }).id;
  return {
    ...fields,
    fillStyleId: styleOf('FILL'),
    strokeStyleId: styleOf('FILL'),
    textStyleId: styleOf('TEXT'),
    effectStyleId: styleOf('EFFECT'),
    gridStyleId: styleOf('GRID'),
  };
}
