/*
 * Checks what the functions from svgOutlines and editableSvgOutlines give for single nodes, and
 * what becomes of it in a written SVG. Tests call these functions directly or hand a choice of
 * them to renderNodesToSVG, where leaving out the one for text keeps words as letters. One
 * renderer, made when the module loads, serves all tests that need one, while each test builds
 * graphs of its own.
 */
import { expect, test } from 'vitest';
import { renderNodesToSVG, type SvgOutlines } from '#design/formats';
import { GeometryBlobWriter } from '#design/scene';
import { solid } from '#design/scene/testing';
import { relayoutTextOnPath } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { drawPixels } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { createDesign, type TestLayer } from '../testing/sketchLayers';
import { editableSvgOutlines, svgOutlines } from './svgOutlines';

const drawing = await loadDrawingLibrary();
// Has to come before any text is laid out: the line breaks and widths that the tests expect are
// measured with these fonts.
loadTestFonts(drawing);
const surface = drawing.MakeSurface(1, 1);
if (!surface) throw new Error('No surface.');
const renderer = new CanvasRenderer(drawing, surface);

const red = [solid(1, 0, 0)];
/**
 * The characters count from 0, so the 9 stands at 5, after the four letters and the space. Rows
 * that colour a single character rely on this.
 */
const text: TestLayer = { type: 'TEXT', width: 200, height: 40, text: 'Цена 9', fontSize: 20, fills: [solid(0, 0, 0)] };

/** The layer lies on another one. */
function outlinesOf(layer: TestLayer) {
  // Children run from the lowest to the topmost. The red square comes first so that a blurred
  // ground has something below it, without which it gets no picture.
  const graph = createDesign([{ width: 20, height: 20, fills: red }, layer]);
  const [, node] = graph.getChildren(graph.getPages()[0].id);
  return { graph, node, ...svgOutlines(renderer, graph) };
}

// An area without fills of its own takes those of its node, hence undefined for the black
// characters. The run from 5 with length 1 covers the 9 alone and gets a second area in red.
test.each<[string, Partial<TestLayer>, (typeof red | undefined)[]]>([
  ['one colour has one outline, with its line below', { textDecoration: 'UNDERLINE' }, [undefined]],
  [
    'colours of its own characters has one for each',
    { styleRuns: [{ start: 5, length: 1, style: { fills: red } }] },
    [undefined, red],
  ],
])('a text of %s', (_, fields, fills) => {
  const { node, text: areasOf } = outlinesOf({ ...text, ...fields });
  const areas = areasOf(node) ?? [];
  expect(areas.map((area) => area.fills)).toEqual(fills);
  // An empty outline would pass the check of the fills, so the length makes sure that there are
  // real contours.
  expect(areas.every(({ d }) => d.length > 100)).toBe(true);
});

// The capitals have one letter more than their source, since ß becomes SS: 18 characters turn into
// 19, and breaks counted in one text would be off by one in the other. Of the justified lines only
// the second has a gap to widen, as the first is a single word and the last is not stretched;
// hence 1.
test.each<[string, TestLayer, string[], number]>([
  ['a text', { textAutoResize: 'HEIGHT' }, ['одно', 'слово за', 'другим'], 0],
  [
    'capitals that need more letters',
    { text: 'eine straße weiter', textCase: 'UPPER' },
    ['EINE', 'STRASSE', 'WEITER'],
    0,
  ],
  ['a text that ends early', { textTruncation: 'ENDING', maxLines: 2 }, ['одно', 'слово з…'], 0],
  ['words that fill their lines', { textAlignHorizontal: 'JUSTIFIED' }, ['одно', 'слово за', 'другим'], 1],
])('%s is broken in an SVG where the canvas breaks it', (_, fields, expected, spaced) => {
  const graph = createDesign([{ ...text, text: 'одно слово за другим', width: 100, ...fields }]);
  const { stroke, lines } = svgOutlines(renderer, graph);
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines: { stroke, lines } }) ?? '';
  // Takes each piece of text that stands right before a tspan's start or end, so the matches are
  // the lines in their order.
  expect(svg.match(/[^<>]+(?=<\/tspan>|<tspan)/g)?.map((line) => line.trim())).toEqual(expected);
  // The first digit must be 1 to 9, which leaves out lines that state a spacing of 0.
  expect(svg.match(/word-spacing="[1-9]/g) ?? []).toHaveLength(spaced);
});

// A comma has no direction of its own and follows the letters around it. Once a break puts its
// neighbour on another line, an invisible mark has to stand in for that neighbour: right to left
// where Hebrew follows, left to right where Latin letters or a new paragraph do.
test.each([
  [
    'follow the letters on both sides, also where a line is broken between them',
    'abc שלום, עולם',
    ['abc שלום,←→', '←עולם→'],
  ],
  ['follow the text where one side runs the other way', 'abc שלום, next', ['abc שלום,→', 'next→']],
  ['follow the text before a new paragraph', 'abc שלום,\nעולם', ['abc שלום,→', 'עולם→']],
  ['follow letters that run against a text from right to left', 'שלום abc, 12', ['שלום abc,→←', '→12←']],
  ['need no marks where all letters run alike', 'שלום, שלום, עולם', ['שלום, שלום,', 'עולם']],
])('commas in an SVG’s texts of both directions %s', (_, words, expected) => {
  // The last word begins the second line. In the first row that is 10, so the lines cover 0 to 10
  // and 10 to 14; a space or line feed before the word stays with the first.
  const start = words.search(/\S+$/);
  // Replaces the renderer's own line breaking, so that the break falls at the same place whatever
  // the widths of the letters.
  const lines = () => [
    { start: 0, end: start, x: 0, y: 20 },
    { start, end: words.length, x: 0, y: 40 },
  ];
  const graph = createDesign([{ ...text, text: words }]);
  const { stroke } = svgOutlines(renderer, graph);
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines: { stroke, lines } }) ?? '';
  const written = svg.match(/[^<>\n]+(?=<\/tspan>|<tspan)/g);
  // The two marks can't be seen, so arrows take their place in the expected strings, pointing the
  // way in which the mark runs.
  expect(written?.map((line) => line.replaceAll('\u200e', '→').replaceAll('\u200f', '←'))).toEqual(expected);
});

test('the bullets and numbers of lists stand before their lines in an SVG', () => {
  const textParagraphs = (['ORDERED', 'UNORDERED'] as const).map((listType) => ({ listType, indentation: 1 }));
  const graph = createDesign([{ ...text, text: 'раз\nдва', textParagraphs }]);
  const { stroke, lines } = svgOutlines(renderer, graph);
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines: { stroke, lines } }) ?? '';
  // The first number is where the text itself starts, the skipped one where its list number
  // stands. Without a match all parts are undefined, and the checks below fail.
  const [, left, , number] = /<text x="([\d.]+)".*<tspan x="([\d.]+)"[^>]*>(1\.)/.exec(svg) ?? [];
  expect([number, svg.includes('>•<')]).toEqual(['1.', true]);
  // The text has to be moved in, or there would be no room for the number before it.
  expect(Number(left)).toBeGreaterThan(10);
});

test('an SVG has justified words as far apart as their file has them, whatever the fonts here', () => {
  const words = 'aa b c';
  // A letter takes 10, its advance of 9 and the letter spacing of 1. The space at 20 would thus
  // end at 30, but the b stands at 55, and these 25 more are the word spacing expected below. The
  // c alone is on the second line, with no gap to widen.
  const derivedTextGlyphs = Array.from(words, (_, k) => {
    const isBelow = k > 4;
    const x = isBelow ? 0 : 10 * k + (k > 2 ? 25 : 0);
    const y = isBelow ? 40 : 20;
    return { commandsBlob: new Uint8Array(1), x, y, fontSize: 20, rotation: 0, firstCharacter: k, advance: 9 };
  });
  const fields = { text: words, letterSpacing: 1, textAlignHorizontal: 'JUSTIFIED', derivedTextGlyphs } as const;
  const graph = createDesign([{ ...text, ...fields }]);
  // Gets no outlines at all, so the spacing can come only from the glyph positions stored in the
  // node.
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, {});
  expect(svg).toMatch(/y="20" word-spacing="25".*>aa b<tspan x="0" y="40" word-spacing="0">c</);
});

test('a text shows all of its fills in an SVG, as outlines and as letters', () => {
  const faint = { ...solid(0, 0, 1), opacity: 0.5 };
  const graph = createDesign([{ ...text, fills: [...(text.fills ?? []), ...red, faint] }]);
  const { text: letters, stroke } = svgOutlines(renderer, graph);
  // The first round writes letters, the second their outlines, and both have to repeat the text
  // for each of its fills.
  for (const outlines of [{ stroke }, { stroke, text: letters }]) {
    const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines });
    // Three fills leave two attributes, because black is what SVG paints with where no fill is
    // named. The half opacity of the blue is not part of its colour here.
    expect(svg?.match(/fill="[^"]+"/g)).toEqual(['fill="#FF0000"', 'fill="#0000FF"']);
  }
});

// Three lines of size 20 need far more than a height of 20 and far less than 200, so only the
// first box has something to cut off.
test.each([
  [20, true],
  [200, false],
])('in an SVG a box of height %i cuts a text only where that has more lines', (height, isCut) => {
  const graph = createDesign([{ ...text, text: 'раз\nдва\nтри', height, textAutoResize: 'TRUNCATE' }]);
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines: svgOutlines(renderer, graph) });
  expect(svg?.includes('clip-path')).toBe(isCut);
});

test('a line of dots under a text stays one', () => {
  // With skipInk on, the solid line would break around letters that reach below it, and its pieces
  // would blur the difference that is counted here.
  const dots = { textDecoration: 'UNDERLINE', textDecorationThickness: 3, textDecorationSkipInk: false } as const;
  const contours = (style: 'SOLID' | 'DOTTED') => {
    const { node, text: areasOf } = outlinesOf({ ...text, ...dots, textDecorationStyle: style });
    // Each contour starts with an M, so the pieces number one more than the contours. Both styles
    // have that extra one and the same letters, so what differs is the dots.
    return areasOf(node)?.[0].d.split('M').length ?? 0;
  };
  expect(contours('DOTTED')).toBeGreaterThan(contours('SOLID') + 5);
});

test('a line under a text has its colours also once these have changed', () => {
  const { graph, node, text: areasOf } = outlinesOf({ ...text, textDecoration: 'UNDERLINE' });
  const areas = areasOf(node);
  expect(areas).toHaveLength(1);
  graph.updateNode(node.id, { fills: red });
  // The area is the same as before the change, as it names no fills: whoever writes it takes the
  // colours from the node at that time.
  expect(areasOf(node)).toEqual(areas);
});

test('a text stays on its path, where single letters have their own colours if it is known which these are', () => {
  const noTangent = { x: 0, y: 0 };
  const network = {
    vertices: [noTangent, { x: 0, y: 1 }],
    segments: [{ start: 0, end: 1, tangentStart: noTangent, tangentEnd: noTangent }],
    regions: [],
  };
  const textPathData = { network, normalizedSize: { x: 1, y: 1 }, tValue: 0 };
  const graph = createDesign([{ ...text, textPathData, textPathBox: { x: 0, y: 0, width: 200, height: 200 } }]);
  const [node] = graph.getChildren(graph.getPages()[0].id);
  graph.updateNode(node.id, relayoutTextOnPath(node, { fontSize: 20 }));
  const { text: areasOf } = svgOutlines(renderer, graph);
  const areas = areasOf(node);
  expect(areas).toHaveLength(1);
  // The run covers the first two letters, so the red area comes first here, followed by the one
  // for all others.
  const colored = { ...node, styleRuns: [{ start: 0, length: 2, style: { fills: red } }] };
  expect(areasOf(colored)?.map(({ fills }) => fills)).toEqual([red, undefined]);
  // Without firstCharacter no glyph can be matched to a style run. The text then falls back to the
  // single area that it has without colours of its own.
  const derivedTextGlyphs = (node.derivedTextGlyphs ?? []).map(({ firstCharacter: _, ...glyph }) => glyph);
  expect(areasOf({ ...colored, derivedTextGlyphs })).toEqual(areas);
});

// The two booleans say whether a picture is made by svgOutlines and by editableSvgOutlines, in
// this order. SVG has linear and radial gradients but no angular one, so that is a picture at
// first and stays a shape for editing; a blurred ground is a picture in both.
test.each<[string, TestLayer, boolean, boolean]>([
  ['a blurred ground', { effects: [blur()] }, true, true],
  ['a gradient around a point', { fills: [{ ...red[0], type: 'GRADIENT_ANGULAR' }] }, true, false],
  ['a plain colour', { fills: red }, false, false],
])('of %s there is a picture where SVG can’t draw it, and shapes where people go on with them', (_, look, ...drawn) => {
  const { graph, node, picture } = outlinesOf({ width: 20, height: 20, ...look });
  const pictures = [picture(node), editableSvgOutlines(renderer, graph).picture?.(node)];
  expect(pictures.map((each) => each !== undefined)).toEqual(drawn);
});

/**
 * Gives a closed square in the form in which nodes store geometry. Its blob also serves as the
 * outline of a glyph further down.
 */
function square(from: number, to: number) {
  const outline = new GeometryBlobWriter();
  outline.moveTo(from, from);
  for (const [x, y] of [
    [to, from],
    [to, to],
    [from, to],
  ])
    outline.lineTo(x, y);
  outline.close();
  return [{ windingRule: 'NONZERO', commandsBlob: outline.toBlob() } as const];
}

test('a stroke inside letters stays there, though its file has an area on both sides of them', () => {
  const strokes = [{ ...red[0], weight: 2, align: 'INSIDE' as const }];
  // The stored square reaches from -500 to 500 and covers the whole text, so the two SVGs could
  // not be equal if it were used for the stroke.
  const written = [[], square(-500, 500)].map((strokeGeometry) => {
    const { graph, node, stroke, text: letters } = outlinesOf({ ...text, strokes, strokeGeometry });
    return renderNodesToSVG(graph, [node.id], { outlines: { stroke, text: letters } });
  });
  expect(written[1]).toBe(written[0]);
});

test('where people go on with an SVG, the icons of a font are shapes, as each other font has a box for them, and words are words', () => {
  const [{ commandsBlob }] = square(0, 1);
  // This character lies in a private use area of Unicode, where each font decides what it shows.
  // As a letter in an SVG it would depend on the reader's font, so it has to become a path.
  const icon = { text: '\u{100190}', derivedTextGlyphs: [{ commandsBlob, x: 0, y: 20, fontSize: 20 }] };
  const graph = createDesign([text, { ...text, ...icon }]);
  const svg = renderNodesToSVG(graph, graph.getPages()[0].childIds, { outlines: editableSvgOutlines(renderer, graph) });
  expect(svg?.match(/<(?:text|path)\b/g)).toEqual(['<text', '<path']);
});

test('a stroke inside an open line that its file has filled stays inside', () => {
  // The corners are (0, 0), (20, 0), (20, 20) and (0, 20), and the three segments leave the left
  // side open.
  const corners = [0, 20, 20, 0].map((x, k) => ({ x, y: k < 2 ? 0 : 20 }));
  const straight = { tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } };
  const segments = [0, 1, 2].map((start) => ({ start, end: start + 1, ...straight }));
  const { node, stroke } = outlinesOf({
    type: 'VECTOR',
    width: 20,
    height: 20,
    vectorNetwork: { vertices: corners, segments, regions: [{ windingRule: 'NONZERO', loops: [[0, 1, 2]] }] },
    fillGeometry: square(0, 20),
    strokeGeometry: square(-10, 30),
    strokes: [{ ...red[0], weight: 20, align: 'INSIDE' }],
  });
  // A stroke of 20 in the middle of the line reaches 10 to each side, from -10 to 30, which is
  // what the stored geometry has. Cut with the stored fill, only 0 to 20 may remain among the
  // coordinates.
  const numbers =
    stroke(node)
      ?.d.match(/-?[\d.]+/g)
      ?.map(Number) ?? [];
  expect([Math.min(...numbers), Math.max(...numbers)]).toEqual([0, 20]);
});

test('images are PNG where people go on with an SVG, and stay as small as they are on the way to an animation', () => {
  const { node, graph } = outlinesOf({ width: 20, height: 20 });
  const image = drawing.MakeImageFromEncoded(drawPixels(drawing, 4, 4, (canvas) => canvas.clear([1, 0, 0, 1])).toPng());
  // Stored as WebP on purpose: only then does a PNG in the SVG prove that the image was converted,
  // and a WebP that it was kept.
  const webp = image?.encodeToBytes(drawing.ImageFormat.WEBP, 90) ?? new Uint8Array();
  // Objects of the drawing library lie in memory that is not collected by itself, and the encoded
  // bytes are all that is needed from here on.
  image?.delete();
  graph.images.set('red', webp);
  graph.updateNode(node.id, { fills: [{ ...red[0], type: 'IMAGE', imageHash: 'red', imageScaleMode: 'FILL' }] });
  const typeIn = (outlines: SvgOutlines) =>
    renderNodesToSVG(graph, [node.id], { outlines })?.match(/data:image\/(\w+)/)?.[1];
  expect(typeIn(editableSvgOutlines(renderer, graph))).toBe('png');
  expect(typeIn(svgOutlines(renderer, graph, { format: 'WEBP' }))).toBe('webp');
});

test('a picture of a text has its lines whole where they are longer than their box', () => {
  const { node, picture } = outlinesOf({
    ...text,
    width: 20,
    textAutoResize: 'WIDTH_AND_HEIGHT',
    fills: [{ ...red[0], type: 'GRADIENT_ANGULAR' }],
  });
  // The angular gradient makes the text a picture, and more than three times the box's width of 20
  // shows that its line was not cut at the box.
  expect(picture(node)?.width).toBeGreaterThan(60);
});

test('through a blurred ground shines what lies below it, and nothing that lies above', () => {
  const [glass, card]: TestLayer[] = [
    { name: 'Glass', width: 20, height: 20, effects: [blur()] },
    { width: 20, height: 20, fills: red },
  ];
  // Finds the glass by its name, since it may lie at the top or in a frame, and returns the file
  // of its picture, so that two scenes can be compared by what they show through it.
  const pictureIn = (...layers: TestLayer[]) => {
    const graph = createDesign(layers);
    const found = [...graph.getAllNodes()].find(({ name }) => name === 'Glass');
    return found && svgOutlines(renderer, graph).picture(found)?.file;
  };
  // Over nothing, it is like any other layer.
  expect([pictureIn(glass), pictureIn(glass, card)]).toEqual([undefined, undefined]);
  // A frame around the glass is enough for it to get a picture, though the frame has no fill.
  const frame: TestLayer = { type: 'FRAME', width: 20, height: 20, fills: [], children: [glass] };
  const inFrame = pictureIn(frame);
  expect(inFrame).toBeDefined();
  // The card after the frame lies above the glass and must leave the file as it is; before the
  // frame it lies below and has to change it.
  expect(pictureIn(frame, card)).toEqual(inFrame);
  expect(pictureIn(card, frame)).not.toEqual(inFrame);
});

/**
 * Has to stay a function declaration: the table of a test further up calls it while the module
 * loads, when a constant down here would not be set yet.
 */
function blur() {
  const color = { r: 0, g: 0, b: 0, a: 1 };
  return { type: 'BACKGROUND_BLUR', color, offset: { x: 0, y: 0 }, radius: 8, spread: 0, visible: true } as const;
}
