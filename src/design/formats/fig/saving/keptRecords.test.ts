/*
 * Builds one fig file with many kinds of records, opens it into a scene graph, saves it and
 * compares what the file says before and after. The records at the top feed `file`; the tests that
 * use it read it anew, so the edits of one test don't reach the next. Some tests look at the raw
 * records of the saved archive, because the graph alone wouldn't show what was carried over from
 * the file. Others open the saved file again, often for several rounds, to catch values that drift
 * or get lost only later. The last tests build small files of their own for like pictures,
 * variants and component sets.
 */
import { expect, test } from 'vitest';
import { type ExportSetting, markInstanceOverrides, type Paint, type SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { parseKiwiSchema } from '../../kiwi/parseKiwiSchema';
import { createFigFile } from '../../testing/createFigFile';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { recordDifferences } from '../../testing/recordDifferences';
import { openFigArchive } from '../container/openFigArchive';
import { readDesign } from '../import/readDesign';
import type * as Fig from '../schema/FigRecords';
import { FIG_SCHEMA_TEXT } from '../schema/figSchema';
import { encodeVectorNetworkBlob } from '../writing/look/encodeVectorNetwork';
import { serializeDesign } from './serializeDesign';

/** Some fields of newer files that the studio knows nothing about. */
const newerSchema = parseKiwiSchema(
  `enum ScrollBehavior { SCROLLS = 0; FIXED_WHEN_CHILD_OF_SCROLLING_FRAME = 1; }
  message PrototypeDevice { string presetIdentifier = 1; }
  ${FIG_SCHEMA_TEXT.replace(
    'message NodeChange {',
    `message NodeChange { bool proportionsConstrained = 900; PrototypeDevice prototypeDevice = 901;
    ScrollBehavior scrollBehavior = 902; Color prototypeBackgroundColor = 903;`,
  )}`,
);

/**
 * Points to a variable of this same file by its guid; `absent` below names one through a library
 * key instead. The fixtures pass 61 for colours and 62 for numbers, which must match the types of
 * those two variables.
 */
const alias = (id: number, resolvedDataType: Fig.VariableResolvedDataType): Fig.VariableData => ({
  dataType: 'ALIAS',
  resolvedDataType,
  value: { alias: { guid: guid(id) } },
});
/**
 * The transform neither turns nor scales and only moves along x: `box(200)` is a layer of 100 by
 * 60 whose origin is at x 200 and y 0.
 */
const box = (x: number, width = 100, height = 60): Fig.NodeChange => ({
  size: { x: width, y: height },
  transform: { m00: 1, m01: 0, m02: x, m10: 0, m11: 1, m12: 0 },
});

/**
 * Variable 61 has this value too, so a paint or shadow that is bound to it says the same colour as
 * its variable.
 */
const red = { r: 1, g: 0, b: 0, a: 1 };
const blue = { r: 0, g: 0, b: 1, a: 1 };

/**
 * Its rotation of 90 serves as a mark: the instance Shown overrides the picture with 180, and the
 * tests tell by this number from which of the two a saved paint took its extra fields.
 */
const picture: Fig.Paint = {
  type: 'IMAGE',
  color: red,
  opacity: 1,
  visible: true,
  blendMode: 'NORMAL',
  image: { hash: new Uint8Array(20), name: 'Sea' },
  imageScaleMode: 'FILL',
  rotation: 90,
  paintFilter: { exposure: 0.5, contrast: 0.25 },
  altText: 'The sea',
  video: { s3Url: 'sea.mp4' },
};
/**
 * Both lists give the same colours and positions, but only `stopsVar` says that the first stop
 * follows variable 61. Saving from `stops` alone would lose that binding.
 */
const gradient: Fig.Paint = {
  type: 'GRADIENT_LINEAR',
  opacity: 1,
  visible: true,
  blendMode: 'NORMAL',
  stops: [
    { color: red, position: 0 },
    { color: blue, position: 1 },
  ],
  stopsVar: [
    { color: red, colorVar: alias(61, 'COLOR'), position: 0 },
    { color: blue, position: 1 },
  ],
  transform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
};
/**
 * The radius of the shadow is 8, as is the value of variable 62 that it follows. A test below sets
 * it to 9, which must end that binding but not the one of the colour.
 */
const effects: Fig.Effect[] = [
  {
    type: 'DROP_SHADOW',
    color: red,
    offset: { x: 0, y: 4 },
    radius: 8,
    spread: 0,
    visible: true,
    blendMode: 'NORMAL',
    colorVar: alias(61, 'COLOR'),
    radiusVar: alias(62, 'FLOAT'),
    showShadowBehindNode: true,
  },
  { type: 'GLASS', radius: 4, visible: true, refractionRadius: 12, specularAngle: 45 },
  {
    type: 'NOISE',
    color: blue,
    visible: true,
    noiseType: 'MULTITONE',
    noiseSize: { x: 2, y: 2 },
    density: 0.5,
    seed: 3,
  },
];
/**
 * Leads to layer 11, the title within the component Card, so that guid must still mean the same
 * layer once the file is saved.
 */
const link: Fig.PrototypeInteraction = {
  id: guid(90),
  event: { interactionType: 'ON_CLICK' },
  actions: [{ transitionNodeID: guid(11), connectionType: 'INTERNAL_NODE', navigationType: 'SWAP_STATE' }],
};
const exportSettings: Fig.ExportSettings[] = [
  { suffix: '@2x', imageType: 'PNG', constraint: { type: 'CONTENT_WIDTH', value: 320 }, useAbsoluteBounds: true },
];
/**
 * Rows and columns are known by guid: the sizing of row 91 refers to the entry in `gridRows`, and
 * layer 12 is anchored to 91 and 92. These ids have to stay in step with each other.
 */
const grid: Fig.NodeChange = {
  gridRows: { entries: [{ id: guid(91), position: '!' }] },
  gridColumns: { entries: [{ id: guid(92), position: '!' }] },
  gridRowsSizing: { entries: [{ id: guid(91), trackSize: { maxSizing: { type: 'FLEX', value: 1 } } }] },
  gridRowGap: 12,
  gridColumnGap: 16,
};
/**
 * The units matter here, not only the result: at size 48 a line height of 150 percent is 72, but a
 * file that said 72 pixels would differ from this one.
 */
const percent: Fig.NodeChange = {
  fontSize: 48,
  fontName: { family: 'Inter', style: 'Regular', postscript: 'Inter-Regular' },
  lineHeight: { value: 150, units: 'PERCENT' },
  letterSpacing: { value: -2, units: 'PERCENT' },
};
/** A straight line. */
const curve = encodeVectorNetworkBlob(
  {
    vertices: [
      { x: 0, y: 40 },
      { x: 60, y: 40 },
    ],
    segments: [{ start: 0, end: 1, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } }],
    regions: [],
  },
  () => 0,
);
/** Its letters pass the box of the curve. */
const onPath: Fig.NodeChange = {
  ...percent,
  ...box(0, 60, 40),
  fontSize: 10,
  textData: { characters: 'ab' },
  vectorData: { vectorNetworkBlob: 0, normalizedSize: { x: 60, y: 40 } },
  textPathStart: { tValue: 0, forward: true },
  derivedTextData: {
    layoutSize: { x: 60, y: 40 },
    glyphs: [0, 1].map((firstCharacter) => ({
      commandsBlob: 1,
      position: { x: -3 + 8 * firstCharacter, y: 5 },
      fontSize: 10,
      firstCharacter,
      rotation: 1,
    })),
  },
};

/** In a library that isn't in the file. */
const absent = (resolvedDataType: Fig.VariableResolvedDataType): Fig.VariableData => ({
  dataType: 'ALIAS',
  resolvedDataType,
  value: { alias: { assetRef: { key: 'elsewhere', version: '1' } } },
});

/** All that the studio leaves to the file, on one layer. */
const unmodelled = {
  proportionsConstrained: true,
  scrollBehavior: 'FIXED_WHEN_CHILD_OF_SCROLLING_FRAME',
  fillPaints: [picture, gradient],
  effects,
  prototypeInteractions: [link],
  exportSettings,
} as Fig.NodeChange;

/**
 * The id comes first and the fields are spread over it, so an id within `fields` would win.
 */
const definition = (id: number, fields: Fig.ComponentPropDef): Fig.ComponentPropDef => ({ id: guid(id), ...fields });

/**
 * All variables made here belong to set 60 and have one value, for its mode 65. Their publish id
 * is 20 above their own, so 61 gets 81. The sort positions that the callers give run against the
 * order of the records, 'b' before 'a', which shows whether saving keeps them.
 */
const variable = (
  id: number,
  type: Fig.VariableResolvedDataType,
  value: Fig.VariableAnyValue,
  sortPosition: string,
): Fig.NodeChange =>
  layer('VARIABLE', id, 2, {
    name: `Token ${id}`,
    strokeJoin: 'BEVEL',
    variableSetID: { guid: guid(60) },
    variableResolvedType: type,
    variableDataValues: {
      entries: [{ modeID: guid(65), variableData: { value, dataType: type, resolvedDataType: type } }],
    },
    variableScopes: [],
    isPublishable: true,
    sortPosition,
    publishID: guid(id + 20),
    sourceLibraryKey: 'library',
  });

/**
 * Card (10) is used at two depths. Shown (20) is an instance of it, with overrides, and assigns
 * Moon (41) where the component has Star (40). Outer (30) holds Inner (31), another instance of
 * Card, and Deep (32) is an instance of Outer, so its overrides need paths of two steps, such as
 * 31 and then 12. New layers need ids that aren't taken, and names that the lookups below can
 * still tell apart.
 */
const records = createFigRecords(
  layer('CANVAS', 2, 0, { name: 'Shared', internalOnly: true }),
  layer('VARIABLE_SET', 60, 2, {
    name: 'Tokens',
    strokeJoin: 'BEVEL',
    isPublishable: false,
    sortPosition: 'c',
    publishID: guid(80),
    sourceLibraryKey: 'library',
    variableSetModes: [{ id: guid(65), name: 'Light', sortPosition: '!', parentModeId: guid(81) }],
  }),
  variable(61, 'COLOR', { colorValue: red }, 'b'),
  variable(62, 'FLOAT', { floatValue: 8 }, 'a'),
  layer('FRAME', 5, 1, { name: 'Frame', ...box(0), ...unmodelled, stackMode: 'GRID', ...grid }),
  layer('RECTANGLE', 6, 1, {
    name: 'Follower',
    ...box(0),
    fillPaints: [
      { type: 'SOLID', color: red, opacity: 1, visible: true, blendMode: 'NORMAL', colorVar: absent('COLOR') },
    ],
    variableConsumptionMap: { entries: [{ variableField: 'WIDTH', variableData: absent('FLOAT') }] },
    parameterConsumptionMap: { entries: [{ variableField: 'WIDTH', variableData: absent('FLOAT') }] },
  }),
  layer('SYMBOL', 10, 1, {
    name: 'Card',
    ...box(200),
    ...unmodelled,
    stackMode: 'GRID',
    ...grid,
    componentPropDefs: [
      definition(70, {
        name: 'Title',
        type: 'TEXT',
        initialValue: { textValue: { characters: 'Card' } },
        sortPosition: 'b',
      }),
      definition(71, { name: 'Shown', type: 'BOOL', initialValue: { boolValue: true }, sortPosition: 'a' }),
      definition(73, { name: 'Icon', type: 'INSTANCE_SWAP', initialValue: { guidValue: guid(40) } }),
      definition(72, { name: 'Old', type: 'BOOL', initialValue: { boolValue: true }, isDeleted: true }),
    ],
  }),
  layer('TEXT', 11, 10, {
    name: 'Title',
    ...box(0),
    ...percent,
    textData: { characters: 'Card' },
    componentPropRefs: [{ defID: guid(70), componentPropNodeField: 'TEXT_DATA' }],
  }),
  layer('ROUNDED_RECTANGLE', 12, 10, {
    name: 'Picture',
    ...box(0),
    ...unmodelled,
    gridRowAnchor: guid(91),
    gridColumnAnchor: guid(92),
    componentPropRefs: [{ defID: guid(71), componentPropNodeField: 'VISIBLE' }],
  }),
  layer('ELLIPSE', 13, 10, {
    name: 'Ring',
    ...box(0),
    arcData: { startingAngle: 0, endingAngle: 3, innerRadius: 0.5 },
  }),
  layer('TEXT_PATH', 15, 10, { name: 'Curved', ...onPath, fillPaints: [picture], effects }),
  layer('TEXT_PATH', 50, 1, { name: 'On a path', ...onPath }),
  layer('SYMBOL', 40, 1, { name: 'Star', ...box(1000, 20, 20) }),
  layer('SYMBOL', 41, 1, { name: 'Moon', ...box(1100, 24, 24) }),
  layer('INSTANCE', 14, 10, {
    name: 'Icon',
    ...box(0, 20, 20),
    symbolData: { symbolID: guid(40) },
    componentPropRefs: [{ defID: guid(73), componentPropNodeField: 'OVERRIDDEN_SYMBOL_ID' }],
  }),
  layer('INSTANCE', 20, 1, {
    name: 'Shown',
    ...box(400),
    ...unmodelled,
    symbolData: {
      symbolID: guid(10),
      symbolOverrides: [
        { guidPath: path(12), fillPaints: [{ ...picture, rotation: 180 }], prototypeInteractions: [link] },
        { guidPath: path(13), arcData: { startingAngle: 1, endingAngle: 2, innerRadius: 0.25 } },
        { guidPath: path(11), ...percent, exportSettings },
      ],
    },
    componentPropAssignments: [
      { defID: guid(70), value: { textValue: { characters: 'Own' } } },
      { defID: guid(71), value: { boolValue: false } },
      { defID: guid(73), value: { guidValue: guid(41) } },
    ],
  }),
  layer('SYMBOL', 30, 1, { name: 'Outer', ...box(600) }),
  layer('INSTANCE', 31, 30, {
    name: 'Inner',
    ...box(0),
    ...unmodelled,
    symbolData: { symbolID: guid(10), symbolOverrides: [{ guidPath: path(12), fillPaints: [gradient] }] },
  }),
  layer('INSTANCE', 32, 1, {
    name: 'Deep',
    ...box(800),
    symbolData: {
      symbolID: guid(30),
      symbolOverrides: [
        { guidPath: path(31, 12), opacity: 0.5, exportSettings },
        { guidPath: path(31, 11), fontSize: 24 },
      ],
    },
  }),
);

/** Saved documents have this name. */
const documentGuid = { sessionID: 0, localID: 0 };
// The records are changed in place, so this must run before `createFigFile` packs them. The
// document gets another guid, and each canvas has to name it as its parent in the same go, or it
// would refer to a record that no longer exists.
for (const record of records)
  if (record.type === 'DOCUMENT')
    Object.assign(record, {
      guid: documentGuid,
      annotationCategories: { version: 3, items: [{ id: guid(1), preset: 'INTERACTION' }] },
    });
  else if (record.type === 'CANVAS')
    Object.assign(record, {
      parentIndex: { guid: documentGuid, position: '!' },
      backgroundEnabled: false,
      backgroundOpacity: 0.5,
      prototypeDevice: { presetIdentifier: 'phone' },
      prototypeBackgroundColor: blue,
    });
/**
 * Blobs are referred to by their place in this list: `vectorNetworkBlob: 0` is the curve and
 * `commandsBlob: 1` the single byte. Another blob must go to the end. The newer schema is passed
 * because the default one has no place for fields such as `scrollBehavior`.
 */
const file = createFigFile(records, {}, [curve, Uint8Array.of(0)], newerSchema);

test('a file that was opened and saved says all that it did, also about components and in instances', async () => {
  await loadLayoutEngine();
  const saved = await serializeDesign(readDesign(file).graph);
  expect(recordDifferences(file, saved)).toEqual([]);
  // The second round starts from the saved file, so it finds what is written well once but read
  // back otherwise.
  expect(recordDifferences(saved, await serializeDesign(readDesign(saved).graph))).toEqual([]);
});

// The names lead from the root to the layer, and the number is the rotation that its picture must
// still have. Shown has 180 from its override. Neither Deep nor Inner says anything of Curved, so
// there the whole paint, with its 90, has to come from layer 15 of the component.
test.each([
  ['a frame', ['Frame'], 90],
  ['a component', ['Card', 'Picture'], 90],
  ['an instance', ['Shown', 'Picture'], 180],
  ['an instance that had left them to its component', ['Deep', 'Curved'], 90],
] as const)(
  'who hides a picture and changes a shadow in %s leaves all else of them as it was',
  async (_, way, rotation) => {
    const { graph } = readDesign(file);
    // Each name is looked up within the layer found before it. Searching for 'Picture' from the
    // root could end in Card, Shown or Inner.
    const id = way.reduce((parentId: string, name) => layerNamed(graph, parentId, name).id, graph.rootId);
    const [shown, ...paints] = graph.getNode(id)?.fills ?? [];
    const [shadow, ...others] = graph.getNode(id)?.effects ?? [];
    // Only one value of the first paint and one of the first effect differ, in new objects; the
    // other entries are handed back as they came from the graph.
    graph.updateNode(id, {
      fills: [{ ...shown, visible: false }, ...paints],
      effects: [{ ...shadow, radius: 9 }, ...others],
    });
    markInstanceOverrides(graph, id, ['fills', 'effects']);
    const { nodeChanges } = openFigArchive(await serializeDesign(graph));
    // An edit of a frame or component lands in the record of the layer, one within an instance in
    // an override of the instance's record. Listing both one after the other lets the same search
    // find either.
    const records = nodeChanges.flatMap((record) => [record, ...(record.symbolData?.symbolOverrides ?? [])]);
    const [edited, ...rest] = records.filter(({ fillPaints }) => fillPaints?.[0]?.visible === false);
    // The fixtures have no hidden first paint, so any second match would mean that the edit had
    // also been written to another layer or override.
    expect(rest).toEqual([]);
    // These two are taken out since they don't equal the fixture: the picture is hidden by now,
    // and its rotation depends on the row of the table.
    const { visible: _visible, rotation: _rotation, ...kept } = picture;
    expect(edited.fillPaints?.[0]).toMatchObject({ ...kept, rotation });
    // With a radius of 9 the shadow no longer has what variable 62 says, so `radiusVar` must be
    // gone. The colour wasn't touched and keeps `colorVar`. This first effect is compared in full,
    // while the others may carry further fields.
    const { radiusVar: _following, ...drop } = effects[0];
    const untouched = effects.slice(1).map((effect) => expect.objectContaining(effect));
    expect(edited.effects).toEqual([{ ...drop, radius: 9 }, ...untouched]);
  },
);

// Neither the place nor equality alone can match a fill to its record. When the lowest is gone,
// going by place would give 90 and 180 instead of 180 and 270. When one is hidden, it no longer
// equals what the file had. A copy must not take the rotation of its model either, hence
// `undefined`.
test.each([
  [
    'one was hidden',
    ([first, ...others]: readonly Paint[]) => [{ ...first, visible: false }, ...others],
    [90, 180, 270],
  ],
  ['the lowest is gone', ([, ...others]: readonly Paint[]) => others, [180, 270]],
  [
    'a copy came below them',
    (fills: readonly Paint[]) => [{ ...fills[0], opacity: 1 }, ...fills],
    [undefined, 90, 180, 270],
  ],
])('each of several like pictures stays as it was adjusted when %s', async (_, edit, rotations) => {
  // The pictures differ in opacity as well, with 0.25, 0.5 and 0.75. The copy in the last row gets
  // 1, which none of them has.
  const fillPaints = [90, 180, 270].map((rotation) => ({ ...picture, rotation, opacity: rotation / 360 }));
  const { graph } = readDesign(createFigFile(createFigRecords(layer('FRAME', 5, 1, { ...box(0), fillPaints }))));
  const [frame] = graph.getChildren(graph.getPages()[0].id);
  graph.updateNode(frame.id, { fills: edit(frame.fills) });
  const { nodeChanges } = openFigArchive(await serializeDesign(graph));
  const saved = nodeChanges.find(({ type }) => type === 'FRAME');
  expect(saved?.fillPaints?.map(({ rotation }) => rotation)).toEqual(rotations);
});

test('a text on a path stays in its place, however often it is saved, and where somebody moves it', async () => {
  const { graph } = readDesign(file);
  // Takes the box together with the letters, as a shift of one that is made up for by the other
  // would still be a change to the layer.
  const lettersOf = (design: SceneGraph, name: string) => {
    const { x, y, width, height, derivedTextGlyphs } = layerNamed(design, design.rootId, name);
    return { x, y, width, height, letters: derivedTextGlyphs?.map((letter) => [letter.x, letter.y]) };
  };
  // The first letter lies at -3 + 8 * 0 = -3, left of the box. If a save took that for the edge of
  // the layer, the text would move.
  for (const x of [-6, 20]) {
    graph.updateNode(layerNamed(graph, graph.rootId, 'On a path').id, { x });
    // Each round saves what the last one opened, so small errors add up: a shift of 3 would be 9
    // after three rounds. The comparison is with the edited graph, not with the round before.
    let opened = graph;
    for (let round = 0; round < 3; round++) {
      opened = readDesign(await serializeDesign(opened)).graph;
      for (const name of ['On a path', 'Curved']) expect(lettersOf(opened, name)).toEqual(lettersOf(graph, name));
      // Ids are looked up in each graph separately, so the test doesn't rely on their being the
      // same once the file is opened.
      const [shown, before] = [opened, graph].map((design) => layerNamed(design, design.rootId, 'Shown').id);
      expect(layerNamed(opened, shown, 'Curved').x).toBe(layerNamed(graph, before, 'Curved').x);
    }
  }
});

test('a text on a path stays on it when its letters were set anew, also once it was saved', async () => {
  const { graph } = readDesign(file);
  const { id, textPathData, derivedTextGlyphs } = layerNamed(graph, graph.rootId, 'On a path');
  // The path and the glyphs are handed back in the same update that changes the text. There are
  // still two letters, so the two glyphs keep matching them.
  graph.updateNode(id, { text: 'ba', strokeGeometry: [], textPathData, derivedTextGlyphs });
  const saved = readDesign(await serializeDesign(graph)).graph;
  expect(layerNamed(saved, saved.rootId, 'On a path')).toMatchObject({ text: 'ba', textPathData });
});

// The first list is for the title in the instance, the second for the one in its component. In the
// middle row the empty list is itself a choice: if it were saved like a missing value, the title
// would show the component's PNG setting when opened.
test.each<[string, readonly ExportSetting[], readonly ExportSetting[]]>([
  ['its own', [{ scale: 3, format: 'svg' }], [{ scale: 2, format: 'png' }]],
  ['none', [], [{ scale: 2, format: 'png' }]],
  ['none, like its component', [], []],
])(
  'a layer of an instance keeps the export settings that it got there, however often it is saved: %s',
  async (_, exports, others) => {
    let { graph } = readDesign(file);
    // Reads `graph` when it is called, so after each round it searches the newly opened one.
    const titleOf = (name: string) => layerNamed(graph, layerNamed(graph, graph.rootId, name).id, 'Title');
    // No call marks this field as overridden, unlike in the test of the hidden picture; the update
    // alone has to be enough for it to be saved as the instance's own.
    graph.updateNode(titleOf('Shown').id, { exportSettings: exports });
    graph.updateNode(titleOf('Card').id, { exportSettings: others });
    for (let round = 0; round < 2; round++) {
      graph = readDesign(await serializeDesign(graph)).graph;
      expect(['Shown', 'Card'].map((name) => titleOf(name).exportSettings)).toEqual([exports, others]);
    }
  },
);

test('variants leave to their set what it says of their properties, and say themselves only what differs', async () => {
  const textValue = { characters: 'OK' };
  const property = { id: guid(20), name: 'Label', type: 'TEXT', initialValue: { textValue } } as const;
  // The variant's definition has an id of its own, to which its text refers, and otherwise only
  // points to the set's property 20, which has the name, type and initial value.
  const own = { id: guid(21), parentPropDefId: guid(20) };
  const file = createFigRecords(
    layer('FRAME', 5, 1, { name: 'Set', isStateGroup: true, componentPropDefs: [property] }),
    layer('SYMBOL', 10, 5, { name: 'Size=S', componentPropDefs: [own] }),
    layer('TEXT', 11, 10, {
      name: 'Label',
      textData: textValue,
      componentPropRefs: [{ defID: guid(21), componentPropNodeField: 'TEXT_DATA' }],
    }),
  );
  const { graph } = readDesign(createFigFile(file));
  // Saves the graph as it is at each call, so the same function shows the definition before and
  // after the edit.
  const saved = async () => {
    const { nodeChanges } = openFigArchive(await serializeDesign(graph));
    return nodeChanges.find(({ name }) => name === 'Size=S')?.componentPropDefs;
  };
  expect(await saved()).toEqual([own]);
  // The text shows property 21, so changing it changes the variant's initial value from the set's
  // 'OK' to 'Send'. Only then has the definition something to say for itself.
  graph.updateNode(layerNamed(graph, graph.getPages()[0].id, 'Label').id, { text: 'Send' });
  expect(await saved()).toMatchObject([{ ...own, initialValue: { textValue: { characters: 'Send' } } }]);
  // `toMatchObject` accepts further fields, so it takes a check of its own to see that the name is
  // still left to the set.
  expect(Object.keys((await saved())?.[0] ?? {})).not.toContain('name');
});

test('a variant that was moved to another set has its size there, also when the file is opened again', async () => {
  // From one id come three: `set(10, 'Big')` makes the set 10, its property 11 and its variant 12.
  // The ids passed must therefore lie at least 3 apart.
  const set = (id: number, variant: string) => [
    layer('FRAME', id, 1, {
      name: `Set ${id}`,
      isStateGroup: true,
      componentPropDefs: [{ id: guid(id + 1), name: 'Size', type: 'VARIANT' }],
    }),
    layer('SYMBOL', id + 2, id, {
      name: `Size=${variant}`,
      variantPropSpecs: [{ propDefId: guid(id + 1), value: variant }],
    }),
  ];
  const { graph } = readDesign(createFigFile(createFigRecords(...set(10, 'Big'), ...set(20, 'Small'))));
  const idOf = (name: string) => layerNamed(graph, graph.getPages()[0].id, name).id;
  // The variant came with a value for property 11, which belongs to the set it leaves. Set 20 has
  // a property of the same name but with id 21, and the saved value must count for that one. The
  // moved variant comes last among the children.
  graph.reparentNode(idOf('Size=Big'), idOf('Set 20'));
  const opened = readDesign(await serializeDesign(graph)).graph;
  const variants = opened.getChildren(layerNamed(opened, opened.getPages()[0].id, 'Set 20').id);
  expect(variants.map(({ componentPropertyValues }) => componentPropertyValues)).toEqual([
    { Size: 'Small' },
    { Size: 'Big' },
  ]);
});
