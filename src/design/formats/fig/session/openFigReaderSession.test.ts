/*
 * Builds small .fig files in memory from records, opens them as reader sessions and checks the
 * scene graph that comes out. Each test has a session of its own, and most load page 1:1 and then
 * compare layers, components, variables or images with what the records say. Ids in the graph are
 * strings such as 1:40, which stands for the record made with guid(40). Several tests go on to
 * edit or sync the graph, or make a page fail, since a design must stay right after reading as
 * well.
 */
import { expect, test } from 'vitest';
import type { SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import type * as Fig from '../schema/FigRecords';
import { openFigReaderSession, type SessionOptions } from './openFigReaderSession';

const red = { r: 1, g: 0, b: 0, a: 1 };

/** A button and a page of its own with two of them, of which one is changed. */
const records = createFigRecords(
  layer('CANVAS', 2, 0, { name: 'Components' }),
  layer('CANVAS', 3, 0, { name: 'Styles', internalOnly: true }),
  layer('FRAME', 5, 1, { name: 'First', size: { x: 50, y: 50 } }),
  layer('INSTANCE', 6, 1, { name: 'Plain', symbolData: { symbolID: guid(30) } }),
  layer('INSTANCE', 7, 1, {
    name: 'Changed',
    symbolData: { symbolID: guid(30), symbolOverrides: [{ guidPath: path(31), textData: { characters: 'Go' } }] },
  }),
  layer('FRAME', 8, 1, { name: 'Last' }),
  layer('FRAME', 20, 2, { name: 'Section' }),
  layer('SYMBOL', 30, 20, { name: 'Button', size: { x: 90, y: 30 } }),
  layer('TEXT', 31, 30, { name: 'Label', textData: { characters: 'Press' }, styleIdForFill: { guid: guid(40) } }),
  layer('TEXT', 32, 20, { name: 'Note', textData: { characters: 'About buttons' } }),
  layer('ROUNDED_RECTANGLE', 40, 3, { name: 'Red', styleType: 'FILL', fillPaints: [{ type: 'SOLID', color: red }] }),
);

/**
 * Passes no blobs, so the test of pictures calls openFigReaderSession itself.
 */
const open = (nodeChanges: Fig.NodeChange[], options?: SessionOptions) =>
  openFigReaderSession(createFigFile(nodeChanges), options);

/** The layers by name, each with those in it. */
function outline(graph: SceneGraph, id: string = graph.rootId): unknown {
  const { name, text } = graph.getNode(id) ?? {};
  const children = graph.getChildren(id).map((child) => outline(graph, child.id));
  // Text wins over the name, so the layer Label shows as "Press" or "Go", which tells an
  // overridden instance from a plain one. A layer with children becomes an object with one key,
  // its name.
  return children.length ? { [name ?? '']: children } : text || name;
}

test('a file opens with empty pages, and a loaded page brings the components that it shows', () => {
  const session = open(records);
  expect(outline(session.graph)).toEqual({ Document: ['Page', 'Components', 'Styles'] });
  session.loadPage('1:1');
  // Page 1:1 has two instances of Button, so Button comes along inside its Section on the page
  // Components, and Red comes as the style of its label. Note lies in the same Section but isn't
  // shown by an instance, so it must be absent until its own page is loaded.
  expect(outline(session.graph)).toEqual({
    Document: [
      { Page: ['First', { Plain: ['Press'] }, { Changed: ['Go'] }, 'Last'] },
      { Components: [{ Section: [{ Button: ['Press'] }] }] },
      { Styles: ['Red'] },
    ],
  });
  // Page 1:1 is loaded already, so its second call returns at once.
  for (const { id } of session.pages) session.loadPage(id);
  expect(layerNamed(session.graph, session.graph.rootId, 'Section')).toBeDefined();
  // Section and Button were made with the first page. Loading their own page must add the missing
  // Note behind Button and not make either a second time.
  expect(JSON.stringify(outline(session.graph))).toContain('{"Section":[{"Button":["Press"]},"About buttons"]}');
});

test('layers of an instance follow its component’s, keep what was changed, and have their shared styles', () => {
  const { graph, loadPage } = open(records);
  loadPage('1:1');
  const at = (name: string, parent = graph.rootId) => layerNamed(graph, parent, name);
  const [button, changed] = [at('Button'), at('Changed')];
  // The record of Changed has no size, so the width of 90 can come only from Button.
  expect(changed).toMatchObject({ type: 'INSTANCE', componentId: button.id, width: 90 });
  const label = at('Label', changed.id);
  // The label links to its counterpart within Button, not to Button itself. Its record has no
  // paints, so the red comes from the shared style 1:40.
  expect(label).toMatchObject({ componentId: at('Label', button.id).id, fills: [{ color: red }], fillStyleId: '1:40' });
  graph.updateNode(at('Label', button.id).id, { text: 'Send', opacity: 0.5 });
  graph.syncInstances(button.id);
  // The text "Go" is an override and outlives the sync, while the opacity, which Changed doesn't
  // override, follows the component. Plain overrides nothing and takes both.
  expect([label, at('Label', at('Plain').id)]).toMatchObject([
    { text: 'Go', opacity: 0.5 },
    { text: 'Send', opacity: 0.5 },
  ]);
});

test('layers of an instance stay where the file has them when their component is edited', () => {
  const at = (x: number, y: number) => ({ m00: 1, m01: 0, m02: x, m10: 0, m11: 1, m12: y });
  const scaled = { horizontalConstraint: 'SCALE', verticalConstraint: 'SCALE' } as const;
  // Wide is 133 wide where its component is 100, a factor of 1.33. The file's derived layout thus
  // has Group at 10 × 1.33 = 13.3 with a width of 40 × 1.33 = 53.2, though nothing in Group's
  // record says that it scales. Icon is switched to component 41, which is 20 by 15, yet the file
  // gives it 20 by 20.
  const { graph, loadPage } = open(
    createFigRecords(
      layer('SYMBOL', 30, 1, { size: { x: 100, y: 100 } }),
      // Old files give groups no constraints.
      layer('FRAME', 31, 30, { name: 'Group', resizeToFit: true, size: { x: 40, y: 40 }, transform: at(10, 10) }),
      layer('ELLIPSE', 32, 31, { name: 'Dot', size: { x: 40, y: 40 }, ...scaled }),
      layer('INSTANCE', 33, 30, { name: 'Icon', symbolData: { symbolID: guid(40) }, size: { x: 20, y: 20 } }),
      layer('SYMBOL', 40, 1, { size: { x: 20, y: 20 } }),
      layer('SYMBOL', 41, 1, { size: { x: 20, y: 15 } }),
      layer('INSTANCE', 6, 1, {
        name: 'Wide',
        size: { x: 133, y: 100 },
        symbolData: {
          symbolID: guid(30),
          symbolOverrides: [
            { guidPath: path(30), size: { x: 133, y: 100 } },
            { guidPath: path(33), overriddenSymbolID: guid(41) },
          ],
        },
        derivedSymbolData: [
          { guidPath: path(31), size: { x: 53.2, y: 40 }, transform: at(13.3, 10) },
          { guidPath: path(32), size: { x: 53.2, y: 40 } },
          { guidPath: path(33), size: { x: 20, y: 20 } },
        ],
      }),
    ),
    { derivedBounds: true },
  );
  loadPage('1:1');
  const wide = layerNamed(graph, graph.rootId, 'Wide');
  // Looks the layers up anew on each call, so the comparison holds even if a sync replaces nodes.
  const places = () =>
    ['Group', 'Dot', 'Icon'].map((name) => {
      const { x, y, width, height } = layerNamed(graph, wide.id, name);
      return [x, y, width, height];
    });
  const before = places();
  // Sizes and positions come back as 32-bit floats, so 13.3 and 53.2 must be rounded likewise to
  // be equal. Icon keeps its height of 20, not the 15 of the component it shows.
  expect(before).toEqual([[13.3, 10, 53.2, 40].map(Math.fround), [0, 0, Math.fround(53.2), 40], [0, 0, 20, 20]]);
  const components = [...graph.getAllNodes()].filter(({ type }) => type === 'COMPONENT');
  // Syncs the three components of the page in one go, so that both Wide and the Icon nested in it
  // are recomputed.
  graph.syncInstancesTogether(components.map(({ id }) => id));
  expect(places()).toEqual(before);
});

test('a page that can’t be read leaves the design as it was, and the others open', () => {
  // An instance of component 30 inside component 30 itself. Opening the file still works, as the
  // cycle is met only when a page that shows Button is read.
  const circle = layer('INSTANCE', 33, 30, { symbolData: { symbolID: guid(30) } });
  const session = open([
    ...records,
    layer('CANVAS', 4, 0, { name: 'Sound' }),
    layer('FRAME', 50, 4, { name: 'A' }),
    circle,
  ]);
  const before = outline(session.graph);
  const heard: unknown[] = [];
  // Listeners must hear nothing of a page that fails, neither of layers made before the error nor
  // of their removal.
  session.graph.onNodeEvents({ created: (node) => heard.push(node), deleted: (id) => heard.push(id) });
  expect(() => session.loadPage('1:1')).toThrow('Cyclic');
  // The failed page isn't counted as loaded either, so a later call would try it again.
  expect([outline(session.graph), heard, session.loadedPageIds.size]).toEqual([before, [], 0]);
  session.loadPage('1:4');
  expect(JSON.stringify(outline(session.graph))).toContain('{"Sound":["A"]}');
  expect(() => session.loadPage('1:9')).toThrow('Unknown page 1:9');
});

test('variables come with their collections, and layers show what they say', () => {
  const alias = (localID: number): Fig.VariableData => ({
    dataType: 'ALIAS',
    value: { alias: { guid: guid(localID) } },
  });
  // The fields are spread last, so a caller can replace the collection, as variable 64 does.
  const variable = (id: number, value: Fig.VariableData, fields: Fig.NodeChange): Fig.NodeChange =>
    layer('VARIABLE', id, 3, {
      variableSetID: { guid: guid(60) },
      variableDataValues: { entries: [{ modeID: guid(61), variableData: value }] },
      ...fields,
    });
  const binding = { variableField: 'OPACITY', variableData: alias(63) } as const;
  const unsupported: unknown[] = [];
  const { graph, loadPage } = open(
    [
      ...records,
      layer('VARIABLE_SET', 60, 3, { name: 'Theme', variableSetModes: [{ id: guid(61), name: 'Light' }] }),
      variable(62, { dataType: 'FLOAT', value: { floatValue: 50 } }, { name: 'Half', variableResolvedType: 'FLOAT' }),
      variable(63, alias(62), { name: 'Dim', variableResolvedType: 'FLOAT' }),
      variable(64, alias(99), { name: 'Lost', variableResolvedType: 'FLOAT', variableSetID: { guid: guid(98) } }),
      layer('FRAME', 9, 1, { name: 'Bound', variableConsumptionMap: { entries: [binding] } }),
    ],
    { onUnsupportedResource: ({ name }) => unsupported.push(name) },
  );
  loadPage('1:1');
  // Variable 64 names a collection and an alias target that have no records, so it is left out
  // here and reported as unsupported below.
  expect([...graph.variableCollections.values()]).toMatchObject([
    { id: '1:60', name: 'Theme', modes: [{ modeId: '1:61', name: 'Light' }], variableIds: ['1:62', '1:63'] },
  ]);
  // The opacity is found through the alias: 63 points to 62, whose 50 is a percentage and gives
  // 0.5. The binding still names 1:63, the variable that the layer uses, not the end of the chain.
  expect(layerNamed(graph, graph.rootId, 'Bound')).toMatchObject({ opacity: 0.5, boundVariables: { opacity: '1:63' } });
  expect(unsupported).toEqual(['Lost']);
});

test('variables stay where they have values for modes that their collection lacks', () => {
  // Each mode's number is also its value, so the result shows which mode a value came from.
  const valuesIn = (id: number, ...modes: number[]): Fig.NodeChange =>
    layer('VARIABLE', id, 3, {
      variableSetID: { guid: guid(60) },
      variableResolvedType: 'FLOAT',
      variableDataValues: {
        entries: modes.map((mode) => ({
          modeID: guid(mode),
          variableData: { dataType: 'FLOAT', value: { floatValue: mode } },
        })),
      },
    });
  // No page is loaded here, as variables are in the graph once the file is open.
  const { graph } = open([
    ...records,
    layer('VARIABLE_SET', 60, 3, { variableSetModes: [{ id: guid(61) }, { id: guid(62) }] }),
    valuesIn(63, 69, 62),
    valuesIn(64, 69),
  ]);
  // Mode 69 isn't in the collection. Variable 63 has a value for the known mode 62 and loses the
  // one for 69, while 64 has nothing else, so its value moves to the first mode, 1:61.
  expect(Array.from(graph.variables.values(), ({ valuesByMode }) => valuesByMode)).toEqual([
    { '1:62': 62 },
    { '1:61': 69 },
  ]);
});

test('pictures of an old document are found among its blobs, if need be as small ones', () => {
  // The second picture has no blob for its full size, only for its thumbnail.
  const pictures: Fig.Paint[] = [
    { type: 'IMAGE', image: { hash: Uint8Array.of(0xab, 1), dataBlob: 0 } },
    { type: 'IMAGE', image: { hash: Uint8Array.of(2) }, imageThumbnail: { hash: Uint8Array.of(3), dataBlob: 1 } },
  ];
  const records = createFigRecords(layer('ROUNDED_RECTANGLE', 5, 1, { fillPaints: pictures }));
  const [large, small] = [Uint8Array.of(1, 2, 3), Uint8Array.of(4)];
  const { graph, loadPage } = openFigReaderSession(createFigFile(records, {}, [large, small]));
  loadPage('1:1');
  // Keys are the hashes in hex, two digits a byte, so 0xab and 1 give ab01. The hash 02 gets no
  // entry, as no bytes belong to it.
  expect(Object.fromEntries(graph.images)).toEqual({ ab01: large, '03': small });
  const [page] = graph.getPages();
  // The second fill must name the thumbnail's hash, or it would point to an image that the graph
  // doesn't have.
  expect(graph.getChildren(page.id)[0].fills.map(({ imageHash }) => imageHash)).toEqual(['ab01', '03']);
});
