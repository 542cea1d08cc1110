/*
 * Builds small scenes, writes them as SVG and checks the result either by drawing it and reading
 * single pixels or by matching its text. Scenes given as nested tuples go through `svgOf`, which
 * makes a new graph for every call, so no test sees the layers of another. Tests that need export
 * options or variables fill a graph themselves and call `renderNodesToSVG` directly. Coordinates
 * of pixels count from the top left corner of what the layers draw, since the writer moves that
 * corner to 0, 0. The font test needs a real browser, because it asks for computed styles.
 */
import { expect, test } from 'vitest';
import {
  type DesignNode,
  type DesignNodeType,
  type Effect,
  GeometryBlobWriter,
  type Paint,
  SceneGraph,
} from '#design/scene';
import { solid, stroke } from '#design/scene/testing';
import { svgPixels } from '../testing/svgPixels';
import { renderNodesToSVG } from './renderNodesToSVG';

/**
 * A layer and what it holds, written as a tree. Children are created in the order given, so a
 * later one lies above an earlier one; the mask cases depend on that.
 */
type Layer = readonly [type: DesignNodeType, fields: Partial<DesignNode>, ...children: Layer[]];

const red = solid(1, 0, 0);
const blue = solid(0, 0, 1);

/**
 * Creates the layers on the first page of a new graph and writes them all as one document, the
 * first at the bottom. `flag` is declared further down, so this can only be called once the module
 * has been evaluated, as from within a test.
 */
function svgOf(...layers: Layer[]): string {
  const graph = new SceneGraph();
  // The key has to equal the `imageHash` of the `image` paint below. The hash 'gone' in one of the
  // cases is left unregistered, so that fill has no picture to write.
  graph.images.set('flag', flag);
  const add = (parentId: string, [type, fields, ...children]: Layer): string => {
    // The parent comes first, because its children need its id to be created under it.
    const { id } = graph.createNode(type, parentId, fields);
    for (const child of children) add(id, child);
    return id;
  };
  const ids = layers.map((layer) => add(graph.getPages()[0].id, layer));
  // The writer gives null when there is nothing to see, which becomes an empty string here. The
  // XML declaration is left out because it may only stand at the very start of a document, and one
  // test puts this SVG inside another.
  return renderNodesToSVG(graph, ids, { xmlDeclaration: false }) ?? '';
}

/** Two pixels beside each other: red and blue. */
const flag = Uint8Array.from(
  atob('iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAADUlEQVR4nGP4zwAE/wEHAAH/4iOeWQAAAABJRU5ErkJggg=='),
  (letter) => letter.charCodeAt(0),
);
/**
 * The solid paint only lends the fields that paints have in common; type, hash and scale mode make
 * it a picture.
 */
const image: Paint = { ...red, type: 'IMAGE', imageHash: 'flag', imageScaleMode: 'FILL' };
const box = { width: 100, height: 100 };
/**
 * A triangle over the upper left half of the 100 by 100 box: 20, 20 lies in it and 90, 90 doesn't.
 */
const corner = new GeometryBlobWriter();
corner.moveTo(0, 0);
corner.lineTo(100, 0);
corner.lineTo(0, 100);
/**
 * The same triangle after a close that has nothing to close. SVG path data must begin with a move,
 * so writing that first command as it stands would make the whole path invalid.
 */
const closed = new GeometryBlobWriter();
closed.close();
closed.moveTo(0, 0);
closed.lineTo(100, 0);
closed.lineTo(0, 100);
/**
 * A hard black shadow right beneath its layer, unless the given fields say otherwise. With a
 * radius of 0 its edges are sharp, so a pixel is clearly inside or outside.
 */
const shadow = (fields: Partial<Effect>): Effect => ({
  type: 'DROP_SHADOW',
  color: { r: 0, g: 0, b: 0, a: 1 },
  offset: { x: 0, y: 0 },
  radius: 0,
  spread: 0,
  visible: true,
  ...fields,
});

// The frame stands at 100, 40 on the page, yet its rectangle has no position: the writer subtracts
// the corner of the bounds, which leaves 0, 0. The whole text is compared, so order of attributes
// and indentation count too.
test('a lone frame is one rectangle as large as the document', () => {
  const frame = { x: 100, y: 40, width: 200, height: 100, fills: [solid(1, 1, 1)] };
  expect(svgOf(['FRAME', frame])).toBe(
    `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="200" height="100" viewBox="0 0 200 100">
  <rect width="200" height="100" fill="#FFFFFF"/>
</svg>`,
  );
  // Hidden layers are dropped before the bounds are computed, so there are none and no document is
  // written.
  expect(svgOf(['FRAME', { ...frame, visible: false }])).toBe('');
});

// Each case has a name, one layer and the pixels to look at. A colour has one digit each for red,
// green and blue: full red is '500', white '555', black '000'. 'none' means that nothing is drawn
// there, and a question mark follows a colour that is partly see-through. In the first case the
// 100 by 20 rectangle stands upright after its turn, 20 wide and 100 high, so 10, 90 is red only
// if the document was fitted to the turned shape.
test.each<[string, Layer, [x: number, y: number, color: string][]]>([
  [
    'a turned layer lies within the picture',
    ['RECTANGLE', { ...box, height: 20, x: 300, rotation: 90, fills: [red] }],
    [[10, 90, '500']],
  ],
  [
    'a ring is whole, with its hole',
    ['ELLIPSE', { ...box, fills: [red], arcData: { startingAngle: 0, endingAngle: 2 * Math.PI, innerRadius: 0.5 } }],
    [
      [5, 50, '500'],
      [95, 50, '500'],
      [50, 50, 'none'],
    ],
  ],
  [
    'a frame with round corners clips round',
    ['FRAME', { ...box, cornerRadius: 50, clipsContent: true }, ['RECTANGLE', { ...box, fills: [red] }]],
    [
      [2, 2, 'none'],
      [50, 50, '500'],
    ],
  ],
  [
    'a mask shows what lies above it through itself',
    [
      'FRAME',
      { ...box, fills: [blue] },
      ['RECTANGLE', { width: 50, height: 100, fills: [red], isMask: true }],
      ['RECTANGLE', { ...box, fills: [red] }],
    ],
    [
      [20, 50, '500'],
      [80, 50, '005'],
    ],
  ],
  [
    'neither of two shadows has a shadow of its own',
    [
      'FRAME',
      { ...box },
      [
        'RECTANGLE',
        {
          x: 10,
          y: 10,
          width: 20,
          height: 20,
          fills: [red],
          effects: [shadow({ offset: { x: 30, y: 0 } }), shadow({ offset: { x: 0, y: 30 } })],
        },
      ],
    ],
    [
      [50, 20, '000'],
      [20, 50, '000'],
      [50, 50, 'none'],
    ],
  ],
  [
    'an inner shadow keeps the layer',
    ['RECTANGLE', { ...box, fills: [red], effects: [shadow({ type: 'INNER_SHADOW', offset: { x: 40, y: 0 } })] }],
    [
      [20, 50, '000'],
      [80, 50, '500'],
    ],
  ],
  [
    'the last fill that can be written has the stroke, and one that shines through stays so',
    [
      'FRAME',
      box,
      [
        'RECTANGLE',
        {
          x: 20,
          y: 20,
          width: 60,
          height: 60,
          strokes: [{ ...stroke(10), dashPattern: [] }],
          fills: [{ ...red, opacity: 0.5 }, { ...red, type: 'IMAGE', imageHash: 'gone' } as Paint],
        },
      ],
    ],
    [
      [20, 50, '000'],
      [50, 50, '500?'],
    ],
  ],
  [
    'a picture fills its layer, or stands in it whole',
    [
      'FRAME',
      box,
      ['RECTANGLE', { width: 100, height: 50, fills: [image] }],
      ['RECTANGLE', { y: 50, width: 100, height: 50, fills: [{ ...image, imageScaleMode: 'FIT' }] }],
    ],
    [
      [10, 10, '500'],
      [70, 10, '005'],
      [10, 90, '500'],
    ],
  ],
  [
    'lines that run from right to left begin at the right and end at the left',
    [
      'FRAME',
      box,
      ['TEXT', { ...box, text: '██', fontSize: 20, textDirection: 'RTL', fills: [red] }],
      [
        'TEXT',
        { ...box, y: 50, text: '██', fontSize: 20, textDirection: 'RTL', textAlignHorizontal: 'RIGHT', fills: [blue] },
      ],
    ],
    [
      [90, 12, '500'],
      [10, 12, 'none'],
      [90, 62, 'none'],
      [10, 62, '005'],
    ],
  ],
  [
    'borders differ by side',
    [
      'FRAME',
      {
        ...box,
        strokes: [{ ...stroke(10, 'INSIDE'), dashPattern: [] }],
        independentStrokeWeights: true,
        borderBottomWeight: 10,
      },
    ],
    [
      [50, 95, '000'],
      [2, 50, 'none'],
    ],
  ],
  [
    'borders that could differ by side go around the corners together',
    [
      'FRAME',
      {
        ...box,
        cornerRadius: 40,
        strokes: [{ ...stroke(1, 'INSIDE'), dashPattern: [] }],
        independentStrokeWeights: true,
        borderTopWeight: 10,
        borderRightWeight: 10,
        borderBottomWeight: 10,
        borderLeftWeight: 10,
      },
    ],
    [
      [2, 50, '000'],
      [2, 2, 'none'],
    ],
  ],
  [
    'a corner radius larger than the box makes round ends',
    ['RECTANGLE', { width: 100, height: 20, cornerRadius: 999, fills: [red] }],
    [
      [12, 2, '500'],
      [1, 2, 'none'],
    ],
  ],
  [
    'each mask counts up to the next one, and masks that follow one another show together',
    [
      'FRAME',
      box,
      ['RECTANGLE', { width: 20, height: 100, fills: [red], isMask: true }],
      ['RECTANGLE', { ...box, fills: [red] }],
      ['RECTANGLE', { x: 40, width: 20, height: 100, fills: [red], isMask: true }],
      ['ELLIPSE', { x: 80, width: 20, height: 100, fills: [solid(1, 1, 1)], isMask: true, maskType: 'LUMINANCE' }],
      ['RECTANGLE', { ...box, fills: [blue] }],
    ],
    [
      [10, 50, '500'],
      [30, 50, 'none'],
      [50, 50, '005'],
      [70, 50, 'none'],
      [90, 50, '005'],
    ],
  ],
  [
    'a vector of which only the area of its stroke is known shows that',
    [
      'VECTOR',
      { ...box, strokes: [stroke(4)], strokeGeometry: [{ windingRule: 'NONZERO', commandsBlob: corner.toBlob() }] },
    ],
    [
      [20, 20, '000'],
      [90, 90, 'none'],
    ],
  ],
  [
    'an outline that begins by closing nothing, as letters of files do, is whole',
    ['VECTOR', { ...box, fills: [red], fillGeometry: [{ windingRule: 'NONZERO', commandsBlob: closed.toBlob() }] }],
    [[20, 20, '500']],
  ],
  [
    'a line has its arrows',
    [
      'FRAME',
      box,
      ['LINE', { x: 20, y: 30, width: 60, height: 0, strokes: [{ ...stroke(4), cap: 'ARROW_EQUILATERAL' }] }],
    ],
    [
      [70, 34, '000'],
      [50, 34, 'none'],
    ],
  ],
  [
    'a stroke within letters leaves their edge where it is',
    [
      'FRAME',
      box,
      [
        'TEXT',
        {
          x: 20,
          y: 20,
          width: 80,
          height: 80,
          text: '█',
          fontSize: 60,
          fills: [red],
          strokes: [{ ...stroke(12, 'INSIDE'), dashPattern: [] }],
        },
      ],
    ],
    [
      [14, 50, 'none'],
      [24, 50, '000'],
      [38, 50, '500'],
    ],
  ],
])('drawn by the browser: %s', async (_, layer, expected) => {
  // The SVG is drawn once for all points of a case; the expected colours are split off here and
  // compared below in the same order.
  const colors = await svgPixels(svgOf(layer), ...expected.map(([x, y]): [number, number] => [x, y]));
  expect(colors).toEqual(expected.map(([, , color]) => color));
});

// Radius 600 means a deviation of 300. Blurs in a row add up by their squares, so (300 / 128)² ≈
// 5.49 is rounded up to 6 blurs of 300 / √6 ≈ 122.47 each, which stays below the limit of 128.
test('a blur that is too strong for animations is several, one after the other', () => {
  const svg = svgOf(['RECTANGLE', { ...box, fills: [red], effects: [shadow({ type: 'LAYER_BLUR', radius: 600 })] }]);
  const deviations = Array.from(svg.matchAll(/stdDeviation="([\d.]+)"/g), ([, deviation]) => Number(deviation));
  expect(Math.max(...deviations)).toBeLessThanOrEqual(128);
  // The root of the summed squares gives back the full strength. A precision of 0 allows a
  // difference below 0.5, enough for deviations rounded to two decimals.
  expect(Math.hypot(...deviations)).toBeCloseTo(300, 0);
});

test('a border is as wide as on the canvas, and lies on its side of the edge', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const inner = {
    width: 60,
    height: 60,
    fills: [solid(1, 1, 1)],
    strokes: [{ ...stroke(10, 'INSIDE'), dashPattern: [] }],
  };
  const { id } = graph.createNode('FRAME', page.id, inner);
  // The outlines given here know none for any stroke, so the border has to come out right without
  // one.
  const svg = renderNodesToSVG(graph, [id], { outlines: { stroke: () => undefined } }) ?? '';
  // The border covers 0 to 10 from the left edge. At 8 it would be missing if it were centred on
  // the edge, with only 5 inside; at 12 the white fill has to show.
  expect(await svgPixels(svg, [1, 30], [8, 30], [12, 30])).toEqual(['000', '000', '555']);
});

test('each letter of a text on a path stands in its place there, and the text stays one', () => {
  const textPathData = { network: { vertices: [], segments: [], regions: [] }, normalizedSize: { x: 1, y: 1 } };
  // Positions count UTF-16 units: the heart takes up 1 and 2, so 'b' begins at 3. The glyphs stand
  // at 0, 0, then 10, 5, then 20, 10.
  const derivedTextGlyphs = [0, 1, 3].map((firstCharacter, k) => ({
    commandsBlob: closed.toBlob(),
    firstCharacter,
    x: 10 * k,
    y: 5 * k,
    rotation: -Math.PI / 2,
  }));
  const svg = svgOf(['TEXT', { ...box, text: 'a💙b', textPathData, derivedTextGlyphs }]);
  // A quarter turn of -π/2 in the scene is `rotate="90"` in SVG, in degrees and with the opposite
  // sign. The heart must stay whole in one `tspan`; its two halves alone are no characters.
  expect(svg).toContain('<tspan x="10" y="5" rotate="90">💙</tspan><tspan x="20" y="10" rotate="90">b</tspan></text>');
});

test('a text takes over neither direction nor letters of the page in which its SVG stands', async () => {
  const svg = svgOf(['TEXT', { width: 60, height: 20, text: 'IIII.', fontSize: 20, fills: [red] }]);
  // Puts the SVG into an HTML block with the given style and reads one row of 60 pixels through
  // the letters, so any shift or change of font shows up as a different row.
  const pixelsIn = (style: string) => {
    const body = `<div xmlns="http://www.w3.org/1999/xhtml" style="width: 60px; ${style}">${svg}</div>`;
    const page = `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="20"><foreignObject width="60" height="20">${body}</foreignObject></svg>`;
    return svgPixels(page, ...Array.from({ length: 60 }, (_, x) => [x, 12] as const));
  };
  const alone = await pixelsIn('');
  // Without this, two rows in which no text was drawn at all would count as equal.
  expect(alone).toContain('500');
  // Elements inherit all of these properties from those around them, so the SVG has to set each of
  // them itself to look the same.
  expect(await pixelsIn('direction: rtl; font: italic 900 20px/0 serif; letter-spacing: 5px')).toEqual(alone);
});

test('a text keeps its characters, its lines and what its runs take back', () => {
  // The run covers positions 2 to 4 of the source text: the control character, 'c' and '<'. If
  // positions were counted after the control character is dropped, 'd' would wrongly be in the
  // run.
  const styleRuns = [{ start: 2, length: 3, style: { fontWeight: 400, italic: false } }];
  const text = { ...box, text: 'ab\u0001c<d e\nf', fontWeight: 700, textCase: 'UPPER', styleRuns } as const;
  // XML 1.0 can't hold U+0001 even when escaped, so it is gone. Capitals are written into the text
  // itself, and the run names its normal weight because it would otherwise inherit the 700 around
  // it.
  expect(svgOf(['TEXT', text])).toContain(
    '>AB<tspan font-weight="400" font-style="normal">C&lt;</tspan>D E<tspan x="0" y="31">F</tspan></text>',
  );
});

test('a line that has one style throughout begins where the others do', () => {
  // Position 2 is the 'b', the whole second line. Its place has to stay on an outer `tspan`, as
  // for 'c', with the bold one inside.
  const styleRuns = [{ start: 2, length: 1, style: { fontWeight: 700 } }];
  expect(svgOf(['TEXT', { ...box, text: 'a\nb\nc', styleRuns }])).toMatch(
    />a<tspan [^>]*><tspan font-weight="700">b<\/tspan><\/tspan><tspan [^>]*>c<\/tspan><\/text>/,
  );
});

test('some characters of an underlined text have no line', () => {
  // In CSS a descendant can't take away a line that its ancestor draws, so the underline has to go
  // on the pieces that have it, here 'a' and 'c'.
  const styleRuns = [{ start: 1, length: 1, style: { textDecoration: 'NONE' } } as const];
  expect(svgOf(['TEXT', { text: 'abc', textDecoration: 'UNDERLINE', styleRuns }])).toMatch(
    /<text [^>]*preserve"><tspan text-decoration="underline">a<\/tspan><tspan>b<\/tspan><tspan text-decoration="underline">c</,
  );
});

// A word that begins with a digit, as in 'Exo 2', isn't valid in an unquoted CSS family name, and
// an apostrophe would end a quoted one early. The browser would then drop the whole value,
// fallback included.
test.each([
  ['Inter', 'sans-serif'],
  ['PT Serif', 'serif'],
  ['Merriweather Sans', 'sans-serif'],
  ['Source Code Pro', 'monospace'],
  ['Exo 2', 'sans-serif'],
  ['Press Start 2P', 'sans-serif'],
  ["Bob's", 'sans-serif'],
])('browsers set a text in its font %s, and without that in one that is %s', (fontFamily, kind) => {
  // Computed styles are only there for elements that are in the document.
  const holder = document.body.appendChild(document.createElement('div'));
  holder.innerHTML = svgOf(['TEXT', { ...box, text: 'a', fontFamily }]);
  const text = holder.querySelector('text');
  // Quotes are removed before comparing, so it doesn't matter how the browser writes the names
  // back.
  expect(text && getComputedStyle(text).fontFamily.replaceAll('"', '')).toBe(`${fontFamily}, ${kind}`);
  holder.remove();
});

test('a picture that many layers show is in the document once', () => {
  // Three layers in two sizes: the picture data is written once, with one pattern for width 10 and
  // one that both layers of width 20 share.
  const svg = svgOf(...[10, 20, 20].map((width): Layer => ['RECTANGLE', { width, fills: [image] }]));
  expect([svg.match(/data:image/g)?.length, svg.match(/<pattern/g)?.length]).toEqual([1, 2]);
});

test('masks on the page cut there, too, and are shapes where nothing lies above them', async () => {
  const mask: Layer = ['RECTANGLE', { width: 20, height: 20, fills: [red], isMask: true }];
  // A layer that is no mask stands beside the mask, so the mask cuts it: blue remains up to 20 and
  // is gone at 30. Alone, as below, the mask is drawn as a red rectangle.
  const svg = svgOf(mask, ['RECTANGLE', { width: 40, height: 20, fills: [blue] }]);
  expect(await svgPixels(svg, [5, 5], [30, 5])).toEqual(['005', 'none']);
  expect(await svgPixels(svgOf(mask), [5, 5])).toEqual(['500']);
});

test('a mask without a shown colour hides what lies above it, also where layers stay apart', async () => {
  const graph = new SceneGraph();
  const { id } = graph.createNode('FRAME', graph.getPages()[0].id, { ...box, fills: [solid(1, 1, 1)] });
  // The mask has a fill, but a hidden one, so it lets nothing through. If it were skipped as
  // empty, the blue rectangle would cover the white frame.
  const hidden = [{ ...red, visible: false }];
  graph.createNode('RECTANGLE', id, { ...box, fills: hidden, isMask: true, maskType: 'ALPHA' });
  graph.createNode('RECTANGLE', id, { ...box, fills: [blue] });
  const svg = renderNodesToSVG(graph, [id], { layers: new Map() }) ?? '';
  expect(await svgPixels(svg, [50, 50])).toEqual(['555']);
});

test('layers stay apart in a frame whose corners were round one by one and no longer are', () => {
  const graph = new SceneGraph();
  // The radius of 50 is left over and doesn't count while `independentCorners` is false. The
  // corners are square and the rectangle is just as large as the frame, so there is nothing to
  // clip.
  const corners = { topLeftRadius: 50, independentCorners: false };
  const { id } = graph.createNode('FRAME', graph.getPages()[0].id, { ...box, ...corners, clipsContent: true });
  graph.createNode('RECTANGLE', id, { ...box, fills: [red] });
  expect(renderNodesToSVG(graph, [id], { layers: new Map() })).not.toContain('clip-path');
});

test('tinted layers take the colour of the page around the SVG', () => {
  const graph = new SceneGraph();
  const { id } = graph.createNode('RECTANGLE', graph.getPages()[0].id, { fills: [red], strokes: [stroke(1)] });
  // Only the parts that `tint` names become `currentColor`, which takes the text colour around the
  // SVG; the stroke keeps its black.
  expect(renderNodesToSVG(graph, [id], { tint: () => ['fill'] })).toMatch(/fill="currentColor" stroke="#000000"/);
});

test('a colour that follows a variable is the one of the mode that shows', () => {
  const graph = new SceneGraph();
  const { id: collectionId } = graph.createCollection('Colours');
  const ink = graph.createVariable('Ink', 'COLOR', collectionId, red.color);
  const dark = graph.createMode(collectionId, 'Dark') ?? '';
  // The id stays the same, so the binding below still finds the variable, now with red in its
  // first mode and blue in the dark one.
  graph.addVariable({ ...ink, valuesByMode: { ...ink.valuesByMode, [dark]: blue.color } });
  graph.setActiveMode(collectionId, dark);
  const boundVariables = { 'fills/0/color': ink.id };
  const { id } = graph.createNode('TEXT', graph.getPages()[0].id, { text: 'a', fills: [red], boundVariables });
  // The layer's own fill and the first mode are both red, so blue appears only if the binding and
  // the active mode are both followed.
  expect(renderNodesToSVG(graph, [id])).toContain('fill="#0000FF"');
});
