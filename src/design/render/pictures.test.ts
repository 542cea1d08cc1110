/*
 * Draws small designs with the drawing library and compares the results, mostly as sketches in
 * which a letter stands for ten by ten pixels. A table pairs layers with the sketch that they must
 * give, and one test runs through all its entries. Further tests look at single pixels or raw
 * bytes where a sketch is too coarse. The last ones save a design, open it again and expect its
 * texts to look the same to the byte.
 */
import { expect, test } from 'vitest';
import { exportFigFile } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import {
  type DesignNode,
  type Effect,
  GeometryBlobWriter,
  markInstanceOverrides,
  type Point,
  type SceneGraph,
  type Stroke,
  type StrokeCap,
  type TextGlyph,
} from '#design/scene';
import { packPath, solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { drawPixels } from '#platform/drawing/testing';
import { exportTextShaping } from './export/exportTextShaping';
import { createDesign, drawDesign, sketch, sketchLayers, type TestLayer } from './testing/sketchLayers';

/**
 * Awaited at the top level, since the library has to be there before any test draws, and the fonts
 * before any text is set.
 */
const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);

const red = [solid(1, 0, 0)];
const green = [solid(0, 1, 0)];
const blue = [solid(0, 0, 1)];
/**
 * Ten units wide and centred: on an edge at 5 it covers 0 to 10, which is just one cell of a
 * sketch.
 */
const black: Stroke = { ...solid(0, 0, 0), weight: 10, align: 'CENTER' };
const whole = { width: 60, height: 60 };

/**
 * The key is the name of the test. R, G, B, K and W are red, green, blue, black and white, D is a
 * dark grey, a small letter is a faint colour and a dot is empty. In the first entry the red box
 * covers four columns and four rows; the green one starts at 20, so it takes over from the third
 * column of the third row and ends at the lower right corner. Each sketch starts with a line
 * break, which the test has to add to what it compares.
 */
const pictures: Record<string, [layers: TestLayer[], picture: string]> = {
  'later layers lie on top, hidden ones nowhere': [
    [
      { width: 40, height: 40, fills: red },
      { x: 20, y: 20, width: 40, height: 40, fills: green },
      { ...whole, fills: blue, visible: false },
    ],
    `
RRRR..
RRRR..
RRGGGG
RRGGGG
..GGGG
..GGGG`,
  ],
  'a frame and a set of variants cut off what they hold, a group does not': [
    [
      { type: 'FRAME', width: 30, height: 20, clipsContent: true, children: [{ width: 60, height: 20, fills: red }] },
      { type: 'GROUP', y: 30, width: 30, height: 20, children: [{ width: 60, height: 20, fills: red }] },
      {
        type: 'COMPONENT_SET',
        y: 50,
        width: 20,
        height: 10,
        clipsContent: true,
        children: [{ width: 60, height: 10, fills: red }],
      },
    ],
    `
RRR...
RRR...
......
RRRRRR
RRRRRR
RR....`,
  ],
  'what lies in a turned and mirrored frame turns with it': [
    [
      {
        type: 'FRAME',
        ...whole,
        rotation: 90,
        flipX: true,
        children: [{ width: 30, height: 10, fills: red }],
      },
    ],
    `
R.....
R.....
R.....
......
......
......`,
  ],
  'opacity counts for a layer with all that it holds, also where that sticks out': [
    [
      {
        type: 'GROUP',
        width: 20,
        height: 20,
        rotation: 180,
        opacity: 0.5,
        children: [
          { x: -40, y: -40, width: 40, height: 40, fills: red },
          { x: -20, y: -20, width: 20, height: 20, fills: green },
        ],
      },
    ],
    `
......
......
..ggrr
..ggrr
..rrrr
..rrrr`,
  ],
  'each mask shows what lies above it, up to the next': [
    [
      {
        type: 'GROUP',
        ...whole,
        children: [
          { width: 10, height: 60, fills: red },
          { x: 10, width: 20, height: 30, fills: blue, isMask: true },
          { ...whole, fills: green },
          {
            x: 40,
            width: 20,
            height: 10,
            fills: [{ ...solid(0, 0, 1), opacity: 0.2 }],
            isMask: true,
            maskType: 'VECTOR',
          },
          { ...whole, fills: red },
          { ...whole, isMask: true },
        ],
      },
    ],
    `
RGG.RR
RGG...
RGG...
R.....
R.....
R.....`,
  ],
  'a mask by brightness shows less through what is dark or faint': [
    [
      {
        type: 'GROUP',
        ...whole,
        children: [
          {
            type: 'GROUP',
            ...whole,
            isMask: true,
            maskType: 'LUMINANCE',
            children: [
              { width: 20, height: 10, fills: [solid(1, 1, 1)] },
              { x: 20, width: 20, height: 10, fills: [{ ...solid(1, 1, 1), opacity: 0.5 }] },
              { x: 40, width: 20, height: 10, fills: [solid(0, 0, 0)] },
            ],
          },
          { ...whole, fills: red },
        ],
      },
    ],
    `
RRrr..
......
......
......
......
......`,
  ],
  'a stroke lies inside, on or around the edge': [
    [
      { x: 10, y: 10, width: 40, height: 40, fills: red, strokes: [{ ...black, align: 'OUTSIDE' }] },
      { x: 20, y: 20, width: 20, height: 20, fills: green, strokes: [{ ...black, align: 'INSIDE', weight: 8 }] },
    ],
    `
KKKKKK
KRRRRK
KRKKRK
KRKKRK
KRRRRK
KKKKKK`,
  ],
  'a line is drawn wherever its stroke should lie, if that has any width': [
    [
      { type: 'LINE', y: 5, width: 60, height: 0, strokes: [{ ...black, align: 'INSIDE' }] },
      { type: 'LINE', y: 55.5, width: 60, height: 0, strokes: [{ ...black, weight: 0 }] },
      { type: 'LINE', y: 35, width: 60, height: 0, strokes: [{ ...black, align: 'OUTSIDE', dashPattern: [20, 10] }] },
    ],
    `
KKKKKK
......
......
KK.KK.
......
......`,
  ],
  'dashes too fine to be told apart are one line': [
    [{ type: 'LINE', y: 35, width: 60, height: 0, strokes: [{ ...black, dashPattern: [1e-4, 3e-4] }] }],
    `
......
......
......
KKKKKK
......
......`,
  ],
  'sides have weights of their own': [
    [
      {
        ...whole,
        strokes: [{ ...black, align: 'INSIDE' }],
        independentStrokeWeights: true,
        borderTopWeight: 20,
        borderRightWeight: 0,
        borderBottomWeight: 10,
        borderLeftWeight: 10,
      },
    ],
    `
KKKKKK
KKKKKK
K.....
K.....
K.....
KKKKKK`,
  ],
  'sides of the same weight go around the corners together': [
    [
      {
        ...whole,
        cornerRadius: 20,
        strokes: [{ ...black, weight: 1, align: 'INSIDE' }],
        independentStrokeWeights: true,
        borderTopWeight: 10,
        borderRightWeight: 10,
        borderBottomWeight: 10,
        borderLeftWeight: 10,
      },
    ],
    `
.KKKK.
K....K
K....K
K....K
K....K
.KKKK.`,
  ],
  'the dashes around a set of variants start anew on each side, between whole corners': [
    [
      {
        type: 'COMPONENT_SET',
        ...whole,
        cornerRadius: 10,
        strokes: [{ ...black, align: 'INSIDE', dashPattern: [10, 20] }],
      },
    ],
    `
K.K..K
......
.....K
K.....
......
K..K.K`,
  ],
  'a shadow falls from the whole shape, and none lies below what asks for that': [
    [
      { width: 20, height: 20, fills: red, effects: [shadow({ x: 20, y: 0 })] },
      {
        y: 30,
        width: 20,
        height: 20,
        fills: [{ ...solid(1, 0, 0), opacity: 0.5 }],
        effects: [{ ...shadow({ x: 10, y: 10 }), showShadowBehindNode: false }],
      },
    ],
    `
RRKK..
RRKK..
......
rr....
rrK...
.KK...`,
  ],
  'an inner shadow fills what the moved shape leaves': [
    [{ ...whole, fills: red, effects: [{ ...shadow({ x: 20, y: 10 }), type: 'INNER_SHADOW' }] }],
    `
KKKKKK
KKRRRR
KKRRRR
KKRRRR
KKRRRR
KKRRRR`,
  ],
  'a group casts the shadow of all that it shows, also of groups in it': [
    [
      {
        type: 'GROUP',
        effects: [shadow({ x: 0, y: 30 })],
        children: [
          {
            type: 'GROUP',
            width: 40,
            height: 20,
            children: [
              { width: 10, height: 10, fills: red },
              { x: 30, y: 10, width: 10, height: 10, fills: red },
            ],
          },
          { x: 50, width: 10, height: 20, fills: blue },
        ],
      },
    ],
    `
R....B
...R.B
......
K....K
...K.K
......`,
  ],
  'a frame without a ground casts the shadow of what it cuts out, and none behind that where it shouldn’t': [
    [
      {
        type: 'FRAME',
        width: 30,
        height: 30,
        clipsContent: true,
        effects: [{ ...shadow({ x: 20, y: 20 }), showShadowBehindNode: false }],
        children: [{ x: -100, y: -100, width: 300, height: 300, fills: [{ ...solid(1, 0, 0), opacity: 0.5 }] }],
      },
    ],
    `
rrr...
rrr...
rrrkk.
..kkk.
..kkk.
......`,
  ],
  'so does one whose fill is wholly transparent': [
    [
      {
        type: 'FRAME',
        width: 60,
        height: 60,
        fills: [{ ...solid(1, 0, 0), opacity: 0 }],
        effects: [shadow({ x: 20, y: 20 })],
        children: [{ width: 20, height: 20, fills: red }],
      },
    ],
    `
RR....
RR....
..KK..
..KK..
......
......`,
  ],
  'an inner shadow lies on what a group shows': [
    [
      {
        type: 'GROUP',
        effects: [{ ...shadow({ x: 10, y: 10 }), type: 'INNER_SHADOW' }],
        children: [
          { width: 30, height: 30, fills: red },
          { x: 40, y: 20, width: 20, height: 40, fills: blue },
        ],
      },
    ],
    `
KKK...
KRR...
KRR.KK
....KB
....KB
....KB`,
  ],
  'boolean shapes combine their children, turned as these are': [
    [
      booleanShape('UNION', { x: 0, y: 0 }),
      booleanShape('SUBTRACT', { x: 30, y: 0 }),
      booleanShape('INTERSECT', { x: 0, y: 30 }),
      booleanShape('EXCLUDE', { x: 30, y: 30 }),
    ],
    `
RR.RR.
RRRR..
.RR...
...RR.
.R.R.R
....RR`,
  ],
  'strokes, shadows and masks follow the letters of a text': [
    [
      text({ strokes: [{ ...black, weight: 8, align: 'OUTSIDE' }] }),
      text({ x: 30, effects: [shadow({ x: 0, y: 30 })] }),
      { type: 'GROUP', y: 30, width: 30, height: 30, children: [text({ isMask: true }), { ...whole, fills: blue }] },
    ],
    `
KRK.R.
KRK.R.
KRK.R.
KBK.K.
.B..K.
.B..K.`,
  ],
  'a text that is cut off ends at its box, and lies there where it should': [
    [
      text({ textAutoResize: 'TRUNCATE', height: 15 }),
      text({ x: 30, textAutoResize: 'NONE', height: 60, textAlignVertical: 'BOTTOM' }),
    ],
    `
.R....
......
......
....R.
....R.
....R.`,
  ],
  'an angular gradient goes on from its last colour to the first': [
    [
      {
        ...whole,
        fills: [
          {
            ...solid(0, 0, 0),
            type: 'GRADIENT_ANGULAR',
            gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
            gradientStops: [
              { color: { r: 1, g: 1, b: 1, a: 1 }, position: 0 },
              { color: { r: 0, g: 0, b: 0, a: 1 }, position: 0.5 },
            ],
          },
        ],
      },
    ],
    `
KDDDDW
KKDDWW
KKKWWW
KKDDWW
KDDDDW
DDDDDD`,
  ],
  'a pie casts the shadow of a pie': [
    [
      {
        type: 'ELLIPSE',
        width: 60,
        height: 60,
        fills: red,
        arcData: { startingAngle: 0, endingAngle: Math.PI / 2, innerRadius: 0 },
        effects: [shadow({ x: -30, y: 0 })],
      },
    ],
    `
......
......
......
KKKRRR
KKkRRr
Kk.Rr.`,
  ],
  'a faint line in a faint group shows, however thin it is': [
    [
      {
        type: 'GROUP',
        opacity: 0.9,
        ...whole,
        children: [{ y: 15, width: 60, height: 0.5, opacity: 0.9, fills: red }],
      },
    ],
    `
......
rrrrrr
......
......
......
......`,
  ],
  'an area that is filled has its stroke only where it has lines': [
    [vector('0 60, 0 0, 60 0, 60 60', '0-1 1-2 2-3', [[0, 1, 2]], { fills: red, strokes: [{ ...black, weight: 20 }] })],
    `
KKKKKK
KRRRRK
KRRRRK
KRRRRK
KRRRRK
KRRRRK`,
  ],
  'a line across an area is as thick as its stroke, which lies inside': [
    [
      vector('0 0, 60 0, 60 60, 0 60, 25 0, 25 60', '0-4 4-1 1-2 2-5 5-3 3-0 4-5', [[0, 1, 2, 3, 4, 5]], {
        fills: red,
        strokes: [{ ...black, align: 'INSIDE' }],
      }),
    ],
    `
KKKKKK
KRKRRK
KRKRRK
KRKRRK
KRKRRK
KKKKKK`,
  ],
  'each end of a line has the cap of its point': [
    [vector('20 30, 40 30', '0-1', [], { strokes: [{ ...black, weight: 20 }] }, 'SQUARE')],
    `
......
......
.KKK..
.KKK..
......
......`,
  ],
  'lines beside the areas of a vector surround nothing, and areas without a fill stay empty': [
    [
      {
        ...vector('0 0, 20 0, 20 20, 0 20, 60 0, 60 60', '0-1 1-2 2-3 3-0 1-4 4-5 5-2', [[0, 1, 2, 3]]),
        fills: red,
      },
      {
        ...vector('0 0, 20 0, 20 20, 0 20', '0-1 1-2 2-3 3-0', [[0, 1, 2, 3]]),
        y: 40,
        fills: red,
        fillGeometry: [
          { windingRule: 'NONZERO', commandsBlob: packPath([1, 0, 0], [2, 20, 0], [2, 0, 20]), fills: [] },
        ],
      },
    ],
    `
RR....
RR....
......
......
......
......`,
  ],
  'a layer counts in a boolean shape with its fill, or with its stroke where it has none': [
    [
      {
        type: 'BOOLEAN_OPERATION',
        booleanOperation: 'UNION',
        fills: red,
        children: [
          { x: 5, y: 5, width: 30, height: 30, fills: [], strokes: [black] },
          { x: 40, y: 40, width: 20, height: 20, fills: blue, strokes: [{ ...black, align: 'OUTSIDE' }] },
        ],
      },
    ],
    `
RRRR..
R..R..
R..R..
RRRR..
....RR
....RR`,
  ],
  'the stroke of a boolean shape runs along open lines in it, and between parts that exclude one another': [
    [
      {
        type: 'BOOLEAN_OPERATION',
        booleanOperation: 'EXCLUDE',
        fills: [],
        strokes: [black],
        children: [
          { x: 5, y: 5, width: 20, height: 20, fills: red },
          { x: 25, y: 5, width: 20, height: 20, fills: red },
          { ...vector('5 45, 45 45, 45 60', '0-1 1-2', [[0, 1]]), fills: red },
        ],
      },
    ],
    `
KKKKK.
K.K.K.
KKKKK.
......
KKKKK.
....K.`,
  ],
};

/** `segments` names the points that each joins, from 0. */
function vector(
  points: string,
  segments: string,
  loops: readonly (readonly number[])[],
  fields: TestLayer = {},
  firstCap?: StrokeCap,
): TestLayer {
  // Tangents of zero length make every segment a straight line.
  const none = { x: 0, y: 0 };
  // "20 30, 40 30" becomes the points (20, 30) and (40, 30). Only the first of them can get a cap
  // here, and without `firstCap` the spread adds no field at all.
  const vertices = points.split(', ').map((point, k) => {
    const [x, y] = point.split(' ').map(Number);
    return { x, y, ...(!k && firstCap && { strokeCap: firstCap }) };
  });
  // "0-1 1-2" becomes two segments that share the point 1. Their order matters, as loops refer to
  // segments by their place in it.
  const lines = segments.split(' ').map((pair) => {
    const [start, end] = pair.split('-').map(Number);
    return { start, end, tangentStart: none, tangentEnd: none };
  });
  // Each loop becomes a region of its own and lists segments, not points: [[0, 1, 2]] is one area
  // bounded by the first three segments, and an empty list leaves nothing but lines.
  const regions = loops.map((loop) => ({ windingRule: 'NONZERO' as const, loops: [loop] }));
  // The box is 60 by 60 even if the points fill less of it. `fields` comes last and can replace
  // any of this.
  return { type: 'VECTOR', ...whole, vectorNetwork: { vertices, segments: lines, regions }, ...fields };
}

test.each(Object.entries(pictures))('%s', (_, [layers, picture]) => {
  // The line break in front matches the one that opens each template string of the table.
  expect(`\n${sketchLayers(drawing, layers)}`).toBe(picture);
});

test.each<[string, TestLayer]>([
  ['letters', { type: 'TEXT', text: 'l', fontSize: 40, width: 60, height: 60 }],
  ['an ellipse', { type: 'ELLIPSE', y: 20, width: 20.5, height: 20 }],
])('no seam shows between %s and a stroke of the same colour around them', (_, shape) => {
  // White on black shows a seam best: where an edge pixel is half covered by the fill and half by
  // the stroke, blending them in turn gives only 0.5 + 0.5 * 0.5 = 0.75 of white.
  const white = solid(1, 1, 1);
  const strokes = [{ ...white, weight: 4, align: 'OUTSIDE' }] as const;
  // The place 20.4 and the width 20.5 put the edges between whole pixels. On whole pixels there
  // would be no partly covered ones, and the test would pass whatever the drawing does.
  const graph = createDesign([
    { ...whole, fills: [solid(0, 0, 0)] },
    { ...shape, x: 20.4, fills: [white], strokes: [...strokes] },
  ]);
  const pixels = drawDesign(drawing, graph, 60, 60);
  // One row of pixels through the shape; the ellipse reaches from 20 to 40, so 30 is its middle.
  const row = Array.from({ length: 60 }, (_, x) => pixels.at(x, 30));
  // The outer edges of the stroke may be grey, so only what lies between the first and the last
  // fully white pixel counts.
  const [first, last] = [row.indexOf('ffffffff'), row.lastIndexOf('ffffffff')];
  // The stroke is 4 wide on either side, 8 together. More than that means that the shape between
  // them is included; without any white both places are -1 and the difference is 0.
  expect(last - first).toBeGreaterThan(8);
  // A single grey pixel in between would add a second value to the set.
  expect(new Set(row.slice(first, last))).toEqual(new Set(['ffffffff']));
});

test.each<[string, TestLayer]>([
  ['turned box', { x: 10, y: 20, width: 20, height: 10, rotation: 90, effects: [shadow({ x: 30, y: 20 })] }],
  ['line', { type: 'LINE', x: 10, y: 15, width: 40, height: 0, strokes: [{ ...black, align: 'INSIDE' }] }],
  ['long point', { type: 'POLYGON', pointCount: 3, x: 25, y: 30, width: 20, height: 40 }],
  [
    'group',
    { type: 'GROUP', x: 40, y: 40, width: 5, height: 5, rotation: 180, children: [text({ text: 'I\nI', height: 10 })] },
  ],
  [
    'group with an inner shadow',
    {
      type: 'GROUP',
      children: [{ ...whole, effects: [{ ...shadow({ x: 20, y: 0 }), type: 'INNER_SHADOW', radius: 20 }] }],
    },
  ],
])('a faint %s shows all that a solid one does, beside its box, too', (_, shape) => {
  // Only a default: a case that has strokes of its own, such as the line, replaces it below.
  const strokes: Stroke[] = [{ ...black, align: 'OUTSIDE' }];
  // The opacity stands after the shape, so no case can override it.
  const sketch = (opacity: number) => sketchLayers(drawing, [{ fills: red, strokes, ...shape, opacity }]);
  // An opacity of 0.99 is too close to 1 to change a letter. If the sketches differ, the faint
  // layer was cut off somewhere, for instance at a box that leaves out its shadow, its stroke or
  // the tip of a corner.
  expect(sketch(0.99)).toBe(sketch(1));
});

test('a faint pane blurs what lies below as a solid one does', () => {
  // Takes colour and offset from the shadow helper only to have a complete effect; type and radius
  // are what matter.
  const blur: Effect = { ...shadow({ x: 0, y: 0 }), type: 'BACKGROUND_BLUR', radius: 40 };
  const sketch = (opacity: number) =>
    sketchLayers(drawing, [
      { ...whole, fills: [solid(0, 0, 0)] },
      { width: 30, height: 60, fills: [solid(1, 1, 1)] },
      { ...whole, fills: [], opacity, effects: [blur] },
    ]);
  // Makes sure that there is a blur to compare. The white half ends at 30, on the border of two
  // cells, so without a blur there would be only K and W.
  expect(sketch(1)).toContain('D');
  expect(sketch(0.99)).toBe(sketch(1));
});

test.each(['FILL', 'FIT', 'STRETCH'] as const)(
  'an image reaches to the edge of what it fills, as %s',
  (imageScaleMode) => {
    // Four pixels across 60 units are enlarged 15 times. If the image faded into nothing at its
    // edge, that would spread over several pixels and show at the corner.
    const image = drawPixels(drawing, 4, 4, (canvas) => canvas.clear([1, 0, 0, 1]));
    const fill = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'red', imageScaleMode } as const;
    const graph = createDesign([{ ...whole, fills: [fill] }]);
    // The graph holds pictures as encoded files, so the drawn pixels have to become a PNG first.
    graph.images.set('red', image.toPng());
    const pixels = drawDesign(drawing, graph, 60, 60);
    // The values are red, green, blue and alpha in hexadecimal. A faded edge would have an alpha
    // below ff.
    expect([pixels.at(0, 0), pixels.at(59, 30)]).toEqual(['ff0000ff', 'ff0000ff']);
  },
);

test('an image casts the shadow of what one sees of it, unless that spreads', () => {
  const blot = new drawing.Paint();
  blot.setColorComponents(1, 0, 0, 1);
  // Only the upper left quarter is red, the rest is transparent. That tells a shadow of the
  // visible pixels from one of the whole box.
  const image = drawPixels(drawing, 20, 20, (canvas) => canvas.drawRect4f(0, 0, 10, 10, blot));
  blot.delete();
  const fills = [{ ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'blot', imageScaleMode: 'FILL' } as const];
  const draw = (spread: number, showShadowBehindNode: boolean) => {
    // The shadow is moved by one cell to the right and three down, clear of the image, so neither
    // hides the other.
    const effects = [{ ...shadow({ x: 10, y: 30 }), spread, showShadowBehindNode }];
    const graph = createDesign([{ width: 20, height: 20, fills, effects }]);
    graph.images.set('blot', image.toPng());
    return sketch(drawDesign(drawing, graph, 40, 60));
  };
  // Without spread the shadow has the form of the blot: its cell at (0, 0) comes back at (10, 30).
  expect(draw(0, false)).toBe('R...\n....\n....\n.K..\n....\n....');
  // With spread the box of 20 by 20 casts the shadow, two cells each way; the one unit by which it
  // grows is too little to show in the cells around.
  expect(draw(1, true)).toBe('R...\n....\n....\n.KK.\n.KK.\n....');
});

test('a stroke around letters leaves these as they are, also where its area came with a file', () => {
  // An area of 60 by 60 that covers the text completely, in place of a real outline of its
  // letters.
  const area = new GeometryBlobWriter();
  area.moveTo(0, 0);
  for (const [x, y] of [
    [60, 0],
    [60, 60],
    [0, 60],
  ])
    area.lineTo(x, y);
  const strokes: Stroke[] = [{ ...solid(0, 1, 0), weight: 4, align: 'OUTSIDE' }];
  const strokeGeometry = [{ windingRule: 'NONZERO', commandsBlob: area.toBlob() } as const];
  // Painted over the letters, the green area would leave nothing red.
  const letters = sketchLayers(drawing, [text({ x: 10, y: 10, strokes, strokeGeometry })]);
  expect(letters).toContain('R');
});

test('an image that one can partly see through has no dark seam', () => {
  const white = new drawing.Paint();
  white.setColorComponents(1, 1, 1, 1);
  // A white square with a transparent border. Such pixels are usually stored as black with no
  // alpha, and enlarging the image mixes them with the white ones beside them.
  const image = drawPixels(drawing, 20, 20, (canvas) => canvas.drawRect4f(5, 5, 15, 15, white));
  white.delete();
  const fill = { ...solid(0, 0, 0), type: 'IMAGE', imageHash: 'square', imageScaleMode: 'FIT' } as const;
  // White on white: whatever is done right can't be seen, and any darker pixel comes from the
  // seam.
  const graph = createDesign([
    { ...whole, fills: [solid(1, 1, 1)] },
    { ...whole, fills: [fill] },
  ]);
  graph.images.set('square', image.toPng());
  // The smallest of all bytes, alpha included. 255 means that each pixel is pure, opaque white.
  expect(Math.min(...drawDesign(drawing, graph, 60, 60).bytes)).toBe(255);
});

test.each<[string, TestLayer]>([
  ['outlines with shadows', { width: 20, height: 20, strokes: [black], effects: [shadow({ x: 60, y: 40 })] }],
  ['faint groups', { type: 'GROUP', x: 60, y: 40, opacity: 0.99, children: [{ width: 10, height: 20, fills: red }] }],
  [
    'masks',
    {
      type: 'GROUP',
      x: 60,
      y: 40,
      children: [
        { width: 10, height: 20, fills: red, isMask: true },
        { ...whole, fills: red },
      ],
    },
  ],
])(
  'hundreds of %s show at once, however large the canvas is',
  (_, layer) => {
    // If each of the 300 layers took a buffer as large as the canvas, that would be 1400 * 900 * 4
    // bytes, about 5 MB, for one and about 1.5 GB for all. They lie on the same spot, so two
    // pixels are enough to judge them.
    const pixels = drawDesign(drawing, createDesign(Array(300).fill(layer)), 1400, 900);
    // Only alpha counts, the last two digits. At x = 62 there is the shadow of the outline's left
    // side, the group or what the mask lets through. At x = 72 there is the hole of the outline,
    // whose shadow side ends at 65, or the place beyond the 10 units of the other two.
    expect([pixels.at(62, 50).slice(6), pixels.at(72, 50).slice(6)]).toEqual(['ff', '00']);
  },
  10_000,
);

/**
 * Black, without blur or spread, so that it ends as sharply as its shape and fills whole cells.
 * The tables above can call it before this line, as function declarations are hoisted.
 */
function shadow(offset: Effect['offset']): Effect {
  return { type: 'DROP_SHADOW', color: { r: 0, g: 0, b: 0, a: 1 }, offset, radius: 0, spread: 0, visible: true };
}

/** Joins a square and one that lies lower on the right, which a half turn brings there. */
function booleanShape(booleanOperation: NonNullable<DesignNode['booleanOperation']>, place: Point): TestLayer {
  // The squares reach from 0 to 20 and from 10 to 30 and share the cell from 10 to 20. UNION shows
  // both, SUBTRACT the first without that cell, INTERSECT that cell alone and EXCLUDE everything
  // but it.
  const children = [
    { width: 20, height: 20 },
    {
      type: 'GROUP',
      x: 10,
      y: 10,
      width: 20,
      height: 20,
      rotation: 180,
      flipX: true,
      children: [{ width: 20, height: 20, fills: red }],
    },
  ] as const;
  return { type: 'BOOLEAN_OPERATION', ...place, width: 30, height: 30, fills: red, booleanOperation, children };
}

/** A thick "I". */
function text(fields: Partial<DesignNode>): TestLayer {
  // The line is as high as the box, so one letter fills all three rows of it. Centred in 30 units,
  // it stands in the middle column and shows as ".R." in each row.
  const font = { fontSize: 40, fontWeight: 800, lineHeight: 30 };
  return {
    type: 'TEXT',
    text: 'I',
    width: 30,
    height: 30,
    textAlignHorizontal: 'CENTER',
    fills: red,
    ...font,
    ...fields,
  };
}

test('a colour that follows a variable is as faint as that', () => {
  // The paint itself is opaque red, so neither its colour nor its opacity can pass for those of
  // the variable.
  const graph = createDesign([{ width: 20, height: 10, fills: red }]);
  const [node] = graph.getChildren(graph.getPages()[0].id);
  const faint = graph.createVariable('Faint', 'COLOR', graph.createCollection('Colours').id, {
    r: 0,
    g: 0,
    b: 1,
    a: 0.5,
  });
  // The path names the list, the place in it and the field; the colour is looked up by the same
  // path when the fill is drawn.
  graph.bindVariable(node.id, 'fills/0/color', faint.id);
  // Blue shows that the colour came from the variable, and the small letter that its alpha of 0.5
  // did, too.
  expect(sketch(drawDesign(drawing, graph, 20, 10))).toBe('bb');
});

test('lines that a text’s box cuts off have neither a shadow nor a stroke', () => {
  // Hides the helper of the same name: a red shadow can't be mistaken for the blue letters or the
  // green stroke. It falls 60 to the right, beside the text.
  const shadow: Effect = {
    type: 'DROP_SHADOW',
    color: { r: 1, g: 0, b: 0, a: 1 },
    offset: { x: 60, y: 0 },
    radius: 0,
    spread: 0,
    visible: true,
  };
  const strokes: Stroke[] = [{ ...solid(0, 1, 0), weight: 4, align: 'OUTSIDE' }];
  // Three lines of 30 in a box of 30: the second and third lie wholly below it.
  const lines = { text: 'ЖЖ\nЖЖ\nЖЖ', fontSize: 30, lineHeight: 30, width: 60, height: 30, fills: blue };
  const colorsBelow = (textAutoResize: 'NONE' | 'TRUNCATE') => {
    const layer = { ...lines, type: 'TEXT', effects: [shadow], strokes, textAutoResize } as const;
    // Twelve columns make room for the text and for its shadow next to it, nine rows for all three
    // lines.
    const rows = sketchLayers(drawing, [layer], 12, 9).split('\n');
    // Rows from the fifth on start at 40. The box ends at 30 and the stroke adds 4, so nothing of
    // the first line is meant to reach that far. Small and capital letters count alike, as thin
    // strokes can come out faint.
    return ['r', 'g'].filter((color) => rows.slice(4).join('').toLowerCase().includes(color));
  };
  // The first half shows that the test would notice such lines: without a cut, shadow and stroke
  // are both there.
  expect([colorsBelow('NONE'), colorsBelow('TRUNCATE')]).toEqual([['r', 'g'], []]);
});

test('a long text that its box cuts off has its shadow at once', () => {
  // Falls by one line height, right onto the place where the second line would stand if the box
  // didn't cut it off.
  const shadow: Effect = {
    type: 'DROP_SHADOW',
    color: { r: 1, g: 0, b: 0, a: 1 },
    offset: { x: 0, y: 30 },
    showShadowBehindNode: false,
    radius: 0,
    spread: 0,
    visible: true,
  };
  // Neither moved nor blurred, it leaves no gap to fill, so the letters in the box have to stay
  // free of red.
  const inner: Effect = { ...shadow, type: 'INNER_SHADOW', offset: { x: 0, y: 0 } };
  // 4000 lines of 30 are 120,000 units high, of which the box shows 30. The time limit of the test
  // fails a drawing whose cost grows too much with the hidden lines.
  const text = { text: 'ЖЖ\n'.repeat(4000), fontSize: 30, lineHeight: 30, width: 60, height: 30, fills: blue };
  const layer = { ...text, type: 'TEXT', effects: [shadow, inner], textAutoResize: 'TRUNCATE' } as const;
  const rows = sketchLayers(drawing, [layer], 6, 9).split('\n');
  // Lines that don't show hide nothing of it.
  const isRed = (start: number, end: number) => rows.slice(start, end).join('').includes('R');
  // The box takes rows 0 to 2 and the shadow of its one visible line rows 3 to 5. Red in the last
  // two rows would be the shadow of lines that are cut off.
  expect([isRed(0, 3), isRed(3, 6), isRed(7, 9)]).toEqual([false, true, false]);
}, 10_000);

test('a text written here looks the same once its design was saved and opened, one from elsewhere as its file has it', async () => {
  // The run covers "öne G" in a larger size, so the text mixes two sizes within a line and has
  // letters beyond ASCII.
  const styleRuns = [{ start: 3, length: 5, style: { fontSize: 17 } }];
  const small = { width: 120, height: 60, text: 'Schöne Grüße\nund mehr', fontSize: 13, fills: red, styleRuns };
  const graph = createDesign([{ ...small, type: 'TEXT' }]);
  // The shaping of the texts goes into the file along with the design, and reading it back yields
  // the record in `derivedTextGlyphs`.
  const { graph: opened } = readDesign(await exportFigFile(graph, { runtime: await exportTextShaping(graph) }));
  const draw = (each: SceneGraph) => drawDesign(drawing, each, 120, 60).bytes;
  // Compares raw bytes, as a letter that is off by part of a pixel would be lost in a sketch.
  expect(Buffer.compare(draw(opened), draw(graph))).toBe(0);
  const [{ id, derivedTextGlyphs }] = opened.getChildren(opened.getPages()[0].id);
  // Moves the recorded letters and nothing else. If the picture changes with them, the record is
  // what is drawn, and the equality above wasn't reached by setting the text anew.
  const moved = derivedTextGlyphs?.map((glyph) => ({ ...glyph, x: glyph.x + 9 })) ?? null;
  opened.updateNode(id, { derivedTextGlyphs: moved });
  expect(Buffer.compare(draw(opened), draw(graph))).not.toBe(0);
});

test('so does a text in an instance', async () => {
  const graph = createDesign([]);
  const [page] = graph.getPages();
  const component = graph.createNode('COMPONENT', page.id, { width: 60, height: 20, fills: red });
  // The text belongs to the component, and the instance gets a copy of it. Both are on the page,
  // 30 apart, so one picture compares the two.
  const text = { text: 'Kaufen', fontSize: 13, width: 60, height: 20, fills: blue };
  graph.createNode('TEXT', component.id, text);
  const instance = graph.createInstance(component.id, page.id, { y: 30 });
  // It is drawn before its component.
  graph.insertChildAt(instance?.id ?? '', page.id, 0);
  const opened = await saved(graph);
  const draw = (each: SceneGraph) => drawDesign(drawing, each, 60, 50).bytes;
  expect(Buffer.compare(draw(opened), draw(graph))).toBe(0);

  // Whole pixels can be rounded otherwise, and the text of a detached instance has no record of its own.
  const all = [...opened.getAllNodes()];
  // Shifts every record by one unit, in the component as well as in the instance. The picture is
  // still expected to equal the first one, so this small difference must not show.
  for (const { id, derivedTextGlyphs } of all.filter(({ type }) => type === 'TEXT'))
    opened.updateNode(id, { derivedTextGlyphs: higher(derivedTextGlyphs) });
  // Makes the instance an ordinary layer, whose text then has to look the same without a component
  // behind it.
  opened.detachInstance(all.find(({ type }) => type === 'INSTANCE')?.id ?? '');
  expect(Buffer.compare(draw(opened), draw(graph))).toBe(0);
  // Saves the changed design once more: neither the shifted records nor the detached text may come
  // out differently on the second way through a file.
  expect(Buffer.compare(draw(await saved(opened)), draw(graph))).toBe(0);
});

test('letters that another program set stay where it set them once they are saved, also without its record', async () => {
  // The same text twice, once set here and once with letters that lie one unit higher.
  const written = createDesign([buy]);
  // Another version of the font lies a little higher.
  const brought = createDesign([{ ...buy, derivedTextGlyphs: await lettersFromElsewhere() }]);
  const draw = (each: SceneGraph) => drawDesign(drawing, each, 60, 20).bytes;
  // Makes sure that the shift can be seen; otherwise the next comparison would prove nothing.
  expect(Buffer.compare(draw(brought), draw(written))).not.toBe(0);
  // Compared with the design that was brought, not with the one written here: saving must keep the
  // foreign places and not set the text anew.
  expect(Buffer.compare(draw(await saved(brought)), draw(brought))).toBe(0);
});

test('a text that is set anew in an instance looks the same once it is saved, though its component has letters from elsewhere', async () => {
  const graph = createDesign([]);
  const [page] = graph.getPages();
  const shape = { width: 60, height: 20 };
  const button = graph.createNode('COMPONENT', page.id, shape);
  graph.createNode('TEXT', button.id, { ...buy, derivedTextGlyphs: await lettersFromElsewhere() });
  // A component that holds an instance of another one. Its own instance below therefore has the
  // text two levels deep.
  const card = graph.createNode('COMPONENT', page.id, { ...shape, y: 30 });
  graph.createInstance(button.id, card.id);
  graph.createInstance(button.id, page.id, { y: 60 });
  graph.createInstance(card.id, page.id, { y: 90 });
  // Four texts: the one of the button, the one in the card, and one in each of the two instances
  // on the page.
  const texts = [...graph.getAllNodes()].filter(({ type }) => type === 'TEXT');
  // Leaves the button's own text alone and gives each of the other three different words, so that
  // a mix-up between their records would show.
  for (const [k, { id }] of texts.slice(1).entries()) {
    graph.updateNode(id, { text: `Sparen ${k}` });
    // Records the text as the instance's own. A plain update doesn't say that it differs from the
    // component on purpose.
    markInstanceOverrides(graph, id, ['text']);
  }
  const draw = (each: SceneGraph) => drawDesign(drawing, each, 60, 110).bytes;
  const opened = await saved(graph);
  expect(Buffer.compare(draw(opened), draw(graph))).toBe(0);
  // The second round starts from a design that was itself read from a file, where the texts
  // already have records.
  expect(Buffer.compare(draw(await saved(opened)), draw(graph))).toBe(0);
});

/**
 * May stand below the tests that use it, as their bodies run only after the whole module. A table
 * that is built at the top level couldn't use it from there.
 */
const buy = { type: 'TEXT', text: 'Kaufen', fontSize: 13, width: 60, height: 20, fills: blue } as const;

/**
 * One full round through a file. The shaping has to be exported from the same graph, as it
 * describes the texts of that one.
 */
async function saved(graph: SceneGraph): Promise<SceneGraph> {
  return readDesign(await exportFigFile(graph, { runtime: await exportTextShaping(graph) })).graph;
}

async function lettersFromElsewhere(): Promise<TextGlyph[] | null> {
  const text = [...(await saved(createDesign([buy]))).getAllNodes()].find(({ type }) => type === 'TEXT');
  // Besides moving the letters, this drops `fonts`. In the test with the instance the same shift,
  // with that field left in place, is expected not to show; here it is expected to.
  return higher(text?.derivedTextGlyphs)?.map(({ fonts: _here, ...letter }) => letter) ?? null;
}

/**
 * One unit up, as y grows downwards. Where there is no record the result is null, so a text
 * without one stays without.
 */
function higher(letters: readonly TextGlyph[] | null | undefined): TextGlyph[] | null {
  return letters?.map((letter) => ({ ...letter, y: letter.y - 1 })) ?? null;
}
