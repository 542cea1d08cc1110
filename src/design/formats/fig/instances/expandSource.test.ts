/*
 * Checks how a page unfolds when its instances take their layers from components, and how
 * overrides, choices, limits and callbacks bear on that. Each test lists flat records, which are
 * indexed and unfolded from page 1:1, and then reads the tree that comes back or the error thrown.
 * Tests about which layers show compare an outline of names and texts, while those about sizes,
 * fields or letters read the properties themselves. Numbers given to the helpers become ids such
 * as 1:50, and a parent of 1 puts a record on the page.
 */
import { expect, test } from 'vitest';
import { createFigRecords, guid, layer, path } from '../../testing/createFigRecords';
import { buildSourceIndex } from '../records/SourceIndex';
import type * as Fig from '../schema/FigRecords';
import type { ExpansionOptions } from './ExpansionOptions';
import { expandSource } from './expandSource';
import type { Occurrence } from './Occurrence';

/**
 * Without options, an override that leads nowhere or a missing component throws, so a test that
 * passes none and gets a tree also shows that nothing was left unresolved.
 */
function expand(records: Fig.NodeChange[], options?: ExpansionOptions): Occurrence {
  return expandSource(buildSourceIndex(createFigRecords(...records)), '1:1', 'CANVAS', options);
}

/** What a tree shows: the name of each layer, its text, and what it holds. */
function outline({ properties, children }: Occurrence): unknown {
  const { name, textData, visible } = properties;
  // Only an explicit false counts as hidden, since most records here leave the field out. Parts
  // that are absent drop out of the title.
  const title = [name, textData?.characters, visible === false && 'hidden'].filter(Boolean).join(' ');
  // A layer with children becomes an object with its title as the only key, and a leaf a plain
  // string.
  return children.length ? { [title]: children.map(outline) } : title;
}

function shownOn(page: Occurrence): unknown {
  // Components and slot contents lie on the same page and would otherwise stand in the outline
  // beside the instances.
  return page.children.filter(({ properties }) => properties.type === 'INSTANCE').map(outline);
}

const instance = (id: number, parent: number, component: number, fields: Fig.NodeChange = {}) => {
  // Spread last below, this makes the component argument win over a symbolID in the fields, while
  // others such as uniformScaleFactor stay.
  const symbolData = { symbolID: guid(component), symbolOverrides: fields.symbolData?.symbolOverrides ?? [] };
  return layer('INSTANCE', id, parent, {
    name: 'Instance',
    ...fields,
    symbolData: { ...fields.symbolData, ...symbolData },
  });
};
const overrides = (...symbolOverrides: Fig.NodeChange[]): Fig.NodeChange => ({ symbolData: { symbolOverrides } });
/**
 * Used both for a layer and for an override. In an override it claims the name, too, which stays
 * "Text".
 */
const text = (characters: string): Fig.NodeChange => ({ name: 'Text', textData: { characters } });

/** A button with a label and an icon, and a card with such a button in it. */
const kit = [
  layer('SYMBOL', 10, 1, { name: 'Star' }),
  layer('VECTOR', 11, 10, { name: 'Ray' }),
  layer('SYMBOL', 20, 1, { name: 'Heart' }),
  layer('VECTOR', 21, 20, { name: 'Curve' }),
  layer('SYMBOL', 30, 1, { name: 'Button', componentPropDefs: [{ id: guid(90), name: 'Label', type: 'TEXT' }] }),
  layer('TEXT', 31, 30, {
    ...text('Press'),
    componentPropRefs: [{ defID: guid(90), componentPropNodeField: 'TEXT_DATA' }],
  }),
  instance(32, 30, 10, { name: 'Icon' }),
  layer('SYMBOL', 40, 1, { name: 'Card' }),
  layer('FRAME', 41, 40, { name: 'Row' }),
  instance(42, 41, 30, { name: 'Action', ...overrides({ guidPath: path(31), ...text('Buy') }) }),
];

/**
 * Property 90 is the one that Button declares and its text layer 31 refers to, so this reaches the
 * text without naming the layer.
 */
const label = (characters: string): Fig.ComponentPropAssignment => ({
  defID: guid(90),
  value: { textValue: { characters } },
});

// Paths name the instances on the way and the layer at the end, but not plain frames: 42, 31 skips
// Row, which is 41. In the case with Heart, icon 32 turns from component 10 to 20, so "Beam" for
// layer 11 is void without an error, and "Arc" for 21 counts. In the last case, Action is given
// the component it already has, 30, and that alone drops its own "Buy" and brings back "Press".
test.each<[string, Fig.NodeChange, unknown]>([
  ['as its component', {}, { Instance: [{ Row: [{ Action: ['Text Buy', { Icon: ['Ray'] }] }] }] }],
  [
    'with a text deep inside, over what the component says there',
    overrides({ guidPath: path(42, 31), ...text('Sell') }),
    { Instance: [{ Row: [{ Action: ['Text Sell', { Icon: ['Ray'] }] }] }] },
  ],
  [
    'with its characters in another style, and the same ones',
    overrides({ guidPath: path(42, 31), textData: { characterStyleIDs: [1, 1, 1] } }),
    { Instance: [{ Row: [{ Action: ['Text Buy', { Icon: ['Ray'] }] }] }] },
  ],
  [
    'with a choice for a nested instance, which counts more than what is said inside',
    overrides({ guidPath: path(42), componentPropAssignments: [label('Rent')] }),
    { Instance: [{ Row: [{ Action: ['Text Rent', { Icon: ['Ray'] }] }] }] },
  ],
  [
    'with another component deep inside, and what was meant for the former one forgotten',
    overrides(
      { guidPath: path(42, 32), overriddenSymbolID: guid(20) },
      { guidPath: path(42, 32, 11), name: 'Beam' },
      { guidPath: path(42, 32, 21), name: 'Arc' },
    ),
    { Instance: [{ Row: [{ Action: ['Text Buy', { Heart: ['Arc'] }] }] }] },
  ],
  [
    'with a nested instance chosen anew, which forgets what was changed in that one',
    overrides({ guidPath: path(42), overriddenSymbolID: guid(30) }),
    { Instance: [{ Row: [{ Action: ['Text Press', { Icon: ['Ray'] }] }] }] },
  ],
])('an instance shows its layers %s', (_, fields, expected) => {
  expect(shownOn(expand([...kit, instance(50, 1, 40, fields)]))).toEqual([expected]);
});

test('letters that an old file had set with a text go when an instance chooses other words', () => {
  const set = { glyphs: [{ position: { x: 1, y: 9 } }], layoutSize: { x: 5, y: 9 } };
  const word = layer('TEXT', 31, 30, {
    textData: { characters: 'Press', ...set },
    componentPropRefs: [{ defID: guid(90), componentPropNodeField: 'TEXT_DATA' }],
  });
  // The changed text layer now comes last in the list, which is why it is looked up by its id
  // further down and not by its position.
  const records = [...kit.filter(({ guid: id }) => id?.localID !== 31), word];
  const textOf = (characters: string) => {
    const page = expand([...records, instance(50, 1, 30, { componentPropAssignments: [label(characters)] })]);
    const shown = page.children.find(({ sourceId }) => sourceId === '1:50');
    return shown?.children.find(({ sourceId }) => sourceId === '1:31')?.properties.textData;
  };
  // Choosing the words that are there already changes nothing the layout follows from, so glyphs
  // and layout size stay.
  expect(textOf('Press')).toEqual({ characters: 'Press', ...set });
  expect(textOf('Rent')).toEqual({ characters: 'Rent' });
});

test('an override that leads nowhere is told, and the rest still counts', () => {
  // The first override has neither a swap nor assignments, so it is a claim on fields and is told
  // through onUnresolvedProperty, not through onUnresolvedAssignment.
  const lost = instance(
    50,
    1,
    30,
    overrides({ guidPath: path(99), visible: false }, { guidPath: path(31), ...text('Go') }),
  );
  expect(() => expand([...kit, lost])).toThrow('Override declared by 1:50, path [1:99]');
  const told: unknown[] = [];
  const page = expand([...kit, lost], { onUnresolvedProperty: (diagnostic) => told.push(diagnostic) });
  expect(shownOn(page)).toEqual([{ Instance: ['Text Go', { Icon: ['Ray'] }] }]);
  expect(told).toMatchObject([{ ownerId: '1:50', mainComponentId: '1:30', reason: 'missing-target' }]);
});

test('where layers lay in an instance is forgotten, too, when another one around it chooses its component', () => {
  const place = (m02: number) => ({ transform: { m00: 1, m01: 0, m02, m10: 0, m11: 1, m12: 0 } });
  const heart = { guidPath: path(32), overriddenSymbolID: guid(20) };
  // This layout is for layer 21, which lies in Heart and so is there only as long as the swap of
  // icon 32 holds.
  const derivedSymbolData = [{ guidPath: path(32, 21), ...place(5) }];
  const card = [layer('SYMBOL', 60, 1), instance(61, 60, 30, { ...overrides(heart), derivedSymbolData })];
  // Instance 61 shows 30 already, yet choosing it again voids both its overrides and its derived
  // layout. The icon is a Star again, and a layout kept for 32, 21 would find no layer.
  const chosen = instance(50, 1, 60, overrides({ guidPath: path(61), overriddenSymbolID: guid(30) }));
  // Without an answer to what leads nowhere, that is an error.
  const page = expand([...kit, ...card, chosen], { derivedBounds: true });
  expect(shownOn(page)).toEqual([{ Instance: [{ Instance: ['Text Press', { Icon: ['Ray'] }] }] }]);
});

test('an instance without its component stays, empty', () => {
  // With a callback the instance is kept without children. Without one, the missing component
  // would be an error.
  const missing: unknown[] = [];
  const page = expand([instance(50, 1, 99)], { onMissingComponent: (each) => missing.push(each) });
  expect(shownOn(page)).toEqual(['Instance']);
  expect(missing).toEqual([{ ownerId: '1:50', componentId: '1:99' }]);
});

test('an instance fills the row around it, or leaves it, only where it says so itself', () => {
  const place = { stackChildPrimaryGrow: 1, stackChildAlignSelf: 'STRETCH', stackPositioning: 'ABSOLUTE' } as const;
  const component = layer('SYMBOL', 10, 1, { ...place, stackSpacing: 8 });
  // Both instances get the spacing from the component, but the three fields of `place` are left
  // out of what they inherit. Only 13 sets one itself.
  const page = expand([component, instance(12, 1, 10), instance(13, 1, 10, { stackChildPrimaryGrow: 1 })]);
  const [plain, growing] = page.children.slice(1).map(({ properties }) => Object.keys(properties));
  expect(plain).toContain('stackSpacing');
  expect([plain, growing].map((fields) => fields.filter((field) => field in place))).toEqual([
    [],
    ['stackChildPrimaryGrow'],
  ]);
});

test('a slot shows what the instance has put into it', () => {
  const slotContentIdValue = { guid: guid(60) };
  const records = [
    layer('SYMBOL', 30, 1, { name: 'Box' }),
    layer('FRAME', 31, 30, {
      name: 'Slot',
      componentPropRefs: [{ defID: guid(90), componentPropNodeField: 'SLOT_CONTENT_ID' }],
    }),
    layer('TEXT', 32, 31, text('Empty')),
    instance(50, 1, 30, {
      componentPropAssignments: [{ defID: guid(90), varValue: { value: { slotContentIdValue } } }],
    }),
    layer('FRAME', 60, 1, { name: 'Content', isSlotContent: true }),
    layer('TEXT', 61, 60, text('Full')),
  ];
  // The children of frame 60 take the place of "Empty". The frame itself isn't shown, so "Content"
  // is missing from the outline.
  expect(shownOn(expand(records))).toEqual([{ Instance: [{ Slot: ['Text Full'] }] }]);
});

test('a scaled instance scales what it shows, but for its own size; without that, constraints place its layers', () => {
  const at = (m02: number, width: number): Fig.NodeChange => ({
    size: { x: width, y: 10 },
    transform: { m00: 1, m01: 0, m02, m10: 0, m11: 1, m12: 0 },
  });
  const component = [
    layer('SYMBOL', 30, 1, at(0, 100)),
    layer('TEXT', 31, 30, { ...at(10, 20), fontSize: 12, horizontalConstraint: 'MAX' }),
    layer('FRAME', 32, 30, { ...at(10, 20), horizontalConstraint: 'STRETCH' }),
  ];
  const layersOf = (fields: Fig.NodeChange) => {
    // The component is the first child of the page, the instance the second.
    const { children } = expand([...component, instance(50, 1, 30, fields)]).children[1];
    return children.map(({ properties: { transform, size, fontSize } }) => [transform?.m02, size?.x, fontSize]);
  };
  // With factor 2, offset 10 becomes 20, width 20 becomes 40 and font size 12 becomes 24.
  // Constraints play no part, so both layers come out alike.
  expect(layersOf({ ...at(0, 200), symbolData: { uniformScaleFactor: 2 } })).toEqual([
    [20, 40, 24],
    [20, 40, undefined],
  ]);
  // In the component, 100 wide, both layers leave 100 - 10 - 20 = 70 on the right. At 150, MAX
  // keeps that gap and moves the text to 150 - 70 - 20 = 60, while STRETCH keeps both gaps and
  // widens the frame to 150 - 10 - 70 = 70.
  expect(layersOf(at(0, 150))).toEqual([
    [60, 20, 12],
    [10, 70, undefined],
  ]);
  expect(() => layersOf({ symbolData: { uniformScaleFactor: 0 } })).toThrow('Invalid instance uniform scale');
});

test('a scaled instance in another one stays as large as it is where a file says its size before scaling', () => {
  const size = (x: number) => ({ size: { x, y: x } });
  const unscaled = { ...size(80), overrideLevel: 1 };
  const page = expand([
    layer('SYMBOL', 30, 1, size(100)),
    layer('SYMBOL', 40, 1, size(100)),
    instance(41, 40, 30, { ...size(50), symbolData: { uniformScaleFactor: 0.5 } }),
    instance(50, 1, 40, overrides({ guidPath: path(41), ...unscaled })),
  ]);
  // The inner instance keeps its own 50, and gets neither the claimed 80 nor 80 × 0.5 = 40.
  expect(page.children[2].children[0].properties.size).toEqual({ x: 50, y: 50 });
});

test('components that hold themselves, or each other many times over, are refused before they fill the memory', () => {
  const circle = [layer('SYMBOL', 30, 1), instance(31, 30, 30)];
  expect(() => expand(circle)).toThrow('Cyclic component expansion at 1:30');
  // Twelve components each hold ten instances of the next, so the last level alone would have
  // 10^12 layers. There is no cycle and the depth stays small, which leaves the count of layers to
  // stop it.
  const levels = Array.from({ length: 12 }, (_, k) => {
    const id = 100 + k * 20;
    const used = Array.from({ length: 10 }, (_, n) => instance(id + 1 + n, id, id + 20));
    return [layer('SYMBOL', id, 1), ...used];
  });
  // The innermost component has to exist: unfolding goes down first and would otherwise fail on a
  // missing source long before the limit.
  const bomb = [...levels.flat(), layer('SYMBOL', 340, 1)];
  expect(() => expand(bomb)).toThrow('больше 10 000 слоёв после раскрытия компонентов');
});

test('what was chosen in an instance can hold that instance’s component again, but not the choice itself', () => {
  const badge = [layer('SYMBOL', 30, 1), layer('SYMBOL', 40, 1), instance(41, 40, 30, { name: 'Badge' })];
  const panel = (inPanel: Fig.NodeChange) => [
    layer('SYMBOL', 50, 1),
    instance(51, 50, 40, { name: 'Card', ...inPanel }),
  ];
  const chosen = overrides({ guidPath: path(41), overriddenSymbolID: guid(50) });
  const shown = instance(60, 1, 40, { name: 'Shown', ...chosen });
  // Component 40 is still being unfolded when Card, inside the chosen 50, asks for it again. That
  // is no cycle, because a swapped component starts with an empty set of ids in progress. The
  // inner Badge shows the empty 30, so it ends there.
  expect(shownOn(expand([...badge, ...panel({}), shown]))).toEqual([{ Shown: [{ Badge: [{ Card: ['Badge'] }] }] }]);
  // Here Card makes the same choice again, so 50 leads to 51, 41 and back to 50 without end. As
  // each swap starts that set anew, the check for cycles doesn't see it, and the limit on depth
  // ends it.
  expect(() => expand([...badge, ...panel(chosen), shown])).toThrow('Вложенность дизайна превышает 64 уровня.');
});
