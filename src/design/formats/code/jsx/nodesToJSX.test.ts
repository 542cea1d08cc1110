/*
 * Builds small scene graphs from nested tuples, exports them with `nodesToJSX` and compares the
 * printed code with exact strings. `jsxOf` does the building for the table and for most single
 * tests, and it also runs each printed piece through a real JSX parser, so code that merely looks
 * right still fails. The variable test makes its graph by hand, because it needs a collection and
 * bindings. The last test expects an error instead of code.
 */
import { tsPlugin } from '@sveltejs/acorn-typescript';
import { Parser } from 'acorn';
import { expect, test } from 'vitest';
import { type DesignNode, type DesignNodeType, type Effect, SceneGraph } from '#design/scene';
import { solid, stroke } from '#design/scene/testing';
import { nodesToJSX } from './nodesToJSX';

/**
 * A layer as a tuple: its type, the fields that matter to the case, then its children in the same
 * form, so that a tree can be written as nested arrays.
 */
type Layer = readonly [type: DesignNodeType, fields: Partial<DesignNode>, ...children: Layer[]];

/**
 * Adds the layers to the first page, parents before children, and exports the topmost ones
 * together. The parse throws on a syntax error, so a case can fail here before its text is
 * compared.
 */
function jsxOf(...layers: Layer[]) {
  let count = 0;
  // The counter starts anew with each graph, so the ids of one case don't depend on the cases that
  // ran before it.
  const graph = new SceneGraph(() => `1:${++count}`);
  const add = (parentId: string, [type, fields, ...children]: Layer): string => {
    // The empty name stands before the fields, so a case that gives a name overrides it, and the
    // others print no `name` attribute.
    const { id } = graph.createNode(type, parentId, { name: '', ...fields });
    for (const child of children) add(id, child);
    return id;
  };
  const ids = layers.map((layer) => add(graph.getPages()[0].id, layer));
  const result = nodesToJSX(ids, graph);
  // The exporter puts a blank line between chosen layers, and adjacent JSX elements are no valid
  // program together, so each is parsed alone. Empty code splits into one empty string, which
  // parses as an empty program.
  for (const code of result.code.split('\n\n'))
    Parser.extend(tsPlugin({ jsx: true })).parse(code, { ecmaVersion: 'latest', locations: true });
  return result;
}

const white = solid(1, 1, 1);
const black = solid(0, 0, 0);
const box = { width: 10, height: 20 };
/**
 * The box follows its text in both directions, so cases that spread this print neither `w` nor
 * `h`.
 */
const text = { textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
/**
 * It has no spread, so it fits the short form. The alpha of 0.5 becomes 80 in hex, which gives `0
 * 2 8 #00000080`.
 */
const shadow: Effect = {
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 0.5 },
  offset: { x: 0, y: 2 },
  radius: 8,
  spread: 0,
  visible: true,
};
/**
 * The identity matrix, for which a gradient prints no `transform`.
 */
const unitBox = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };

// Each row pairs a layer with its exact code. In the styled text the run covers characters 6 to 8,
// "big", and its font size of 14 is dropped because the text has the same. The grid has no rows,
// so its height of 40 isn't printed. The boolean operation has no element name, so it vanishes
// together with its rectangle.
test.each<[Layer, string]>([
  [
    ['FRAME', { name: 'Card', width: 320, height: 200, fills: [white] }],
    '<Frame name="Card" w={320} h={200} bg="#FFFFFF" />',
  ],
  [['TEXT', { ...text, name: 'Title', text: 'Hello' }], '<Text name="Title" color="#000000">Hello</Text>'],
  [['TEXT', { ...text, fills: [], text: 'a < {b}' }], '<Text fills={[]}>{"a < {b}"}</Text>'],
  [
    [
      'TEXT',
      {
        ...text,
        text: 'Hello big world',
        styleRuns: [{ start: 6, length: 3, style: { fontWeight: 700, fontSize: 14 } }],
      },
    ],
    '<Text color="#000000">Hello <Span weight="bold">big</Span> world</Text>',
  ],
  [
    [
      'TEXT',
      {
        ...text,
        text: 'a\nb',
        textParagraphs: [
          { listType: 'UNORDERED', indentation: 1 },
          { listType: 'ORDERED', indentation: 2 },
        ],
      },
    ],
    '<Text color="#000000">\n  <Paragraph list="unordered">a</Paragraph>\n  <Paragraph list="ordered" level={2}>b</Paragraph>\n</Text>',
  ],
  [
    ['RECTANGLE', { ...box, strokes: [{ ...stroke(2), align: 'CENTER', dashPattern: [] }] }],
    '<Rectangle w={10} h={20} stroke="#000000" strokeWidth={2} strokeAlign="center" />',
  ],
  [['RECTANGLE', { ...box, effects: [shadow] }], '<Rectangle w={10} h={20} shadow="0 2 8 #00000080" />'],
  [
    ['RECTANGLE', { ...box, effects: [{ ...shadow, spread: 4 }] }],
    '<Rectangle w={10} h={20} effects={[\n  dropShadow({ x: 0, y: 2, radius: 8, spread: 4, color: "#00000080" })\n]} />',
  ],
  [['STAR', box], '<Star w={10} h={20} innerRadius={0.38} />'],
  [
    [
      'ELLIPSE',
      {
        ...box,
        fills: [
          { ...black, opacity: 0.5 },
          {
            ...black,
            type: 'GRADIENT_LINEAR',
            gradientTransform: unitBox,
            gradientStops: [{ color: white.color, position: 0 }],
          },
        ],
      },
    ],
    '<Ellipse w={10} h={20} fills={[\n  solid("#000000", { opacity: 0.5 }),\n  linearGradient([["#FFFFFF", 0]])\n]} />',
  ],
  [
    [
      'FRAME',
      {
        width: 90,
        height: 40,
        layoutMode: 'GRID',
        gridTemplateColumns: [
          { sizing: 'FR', value: 1 },
          { sizing: 'FIXED', value: 20 },
        ],
        gridColumnGap: 4,
      },
      ['RECTANGLE', { ...box, gridPosition: { column: 2, row: 1, columnSpan: 1, rowSpan: 3 } }],
    ],
    '<Frame grid columns="1fr 20px" w={90} columnGap={4}>\n  <Rectangle w={10} h={20} colStart={2} rowStart={1} rowSpan={3} />\n</Frame>',
  ],
  [['BOOLEAN_OPERATION', box, ['RECTANGLE', box]], ''],
])('writes %#', (layer, code) => expect(jsxOf(layer).code).toBe(code));

// Covers how the short forms work together: four paddings of 16 become one `p`, the hugged height
// of 96 is left out, and the stretched title gets `w="fill"` in its column. The badge is out of
// the layout, so it has a position and constraints.
test('a card reads like code that somebody wrote', () => {
  const { code, layerIds } = jsxOf(
    [
      'FRAME',
      {
        name: 'Card',
        width: 320,
        height: 96,
        fills: [white],
        cornerRadius: 12,
        effects: [shadow],
        layoutMode: 'HORIZONTAL',
        itemSpacing: 8,
        counterAxisAlign: 'CENTER',
        counterAxisSizing: 'HUG',
        paddingTop: 16,
        paddingRight: 16,
        paddingBottom: 16,
        paddingLeft: 16,
      },
      ['ELLIPSE', { name: 'Avatar', width: 40, height: 40, fills: [solid(1, 0, 0)] }],
      [
        'FRAME',
        { name: 'Labels', width: 200, layoutMode: 'VERTICAL', layoutGrow: 1, primaryAxisSizing: 'HUG' },
        [
          'TEXT',
          {
            name: 'Title',
            text: 'Ada "Lovelace"',
            fontSize: 16,
            fontWeight: 700,
            layoutAlignSelf: 'STRETCH',
            textAutoResize: 'HEIGHT',
          },
        ],
        ['TEXT', { ...text, name: 'Note', text: 'Writes {programs}' }],
      ],
      ['FRAME', { name: 'Badge', ...box, x: 290, y: 8, layoutPositioning: 'ABSOLUTE', horizontalConstraint: 'MAX' }],
    ],
    ['LINE', { width: 320, height: 0, y: 100 }],
  );
  expect(
    code,
  ).toBe(`<Frame name="Card" flex="row" w={320} gap={8} items="center" p={16} bg="#FFFFFF" rounded={12} shadow="0 2 8 #00000080">
  <Ellipse name="Avatar" w={40} h={40} bg="#FF0000" />
  <Frame name="Labels" flex="col" w={200} grow={1}>
    <Text name="Title" w="fill" color="#000000" size={16} weight="bold">Ada "Lovelace"</Text>
    <Text name="Note" color="#000000">{"Writes {programs}"}</Text>
  </Frame>
  <Frame name="Badge" position="absolute" x={290} y={8} w={10} h={20} constraints={{ horizontal: "max" }} />
</Frame>

<Line y={100} w={320} />`);
  // Six layers in the card and the line. No text here has spans or paragraphs, so no null entries
  // are added.
  expect(layerIds).toHaveLength(7);
});

// The letter "a" has the same black as the stored fill. Its span survives only if runs are
// compared with the variable's red instead of that stored black.
test('a paint has the colour of its variable, as on the canvas, and letters of their own colour keep theirs', () => {
  const graph = new SceneGraph();
  const { id: collectionId } = graph.createCollection('Theme');
  // As a 32-bit float 0.4 is slightly more than 0.4, so the fill's opacity prints as `0.4` only
  // because it is rounded.
  const ink = graph.createVariable('Ink', 'COLOR', collectionId, { r: 1, g: 0, b: 0, a: Math.fround(0.4) });
  const word = { start: 0, length: 1, style: { fills: [black] } };
  const fields = { ...text, name: '', text: 'ab', fills: [black], strokes: [stroke(1, 'INSIDE')], styleRuns: [word] };
  const { id } = graph.createNode('TEXT', graph.getPages()[0].id, fields);
  for (const list of ['fills', 'strokes']) graph.bindVariable(id, `${list}/0/color`, ink.id);
  const { code } = nodesToJSX([id], graph);
  expect(code).toContain('fills={[solid("#FF0000", { opacity: 0.4 })]} strokes={[{ color: "#FF0000", opacity: 0.4');
  expect(code).toContain('<Span color="#000000">a</Span>b');
});

test('what is no plain data stops the export', () => {
  // A paint of an unknown type is handed on as a plain record, so its NaN reaches the attribute
  // writer, which throws because there is no literal for it.
  const odd = { ...black, type: 'PATTERN', density: Number.NaN } as const;
  expect(() => jsxOf(['FRAME', { ...box, fills: [odd] }])).toThrow('Cannot write a number value as JSX');
});
