/*
 * Draws small designs with emoji and reads the pixels back to check colour, shape and place, then
 * checks how the same texts leave as SVG. Fonts arrive asynchronously, so the tests set where
 * bundled fonts are found, load the drawing library and draw again and again until the expected
 * picture appears. Exact comparisons follow once that has happened. The font manager is shared by
 * the tests, while each builds its own design.
 */
import { afterAll, expect, test } from 'vitest';
import { renderNodesToSVG } from '#design/formats';
import { type DesignNode, type Effect, pathCommandsToGeometryBlob } from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager, relayoutTextOnPath } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { svgOutlines } from '../outlines/svgOutlines';
import { createDesign, drawDesign } from '../testing/sketchLayers';

// The locator sits in the shared font manager and would outlast these tests.
afterAll(() => fontManager.setBundledFontLocator(null));

test.each([
  ['an emoji', 'Hi 💙', ['blue']],
  ['a sign that is meant as emoji', 'Hi ❤️', ['red']],
  ['the same sign as a letter', 'Hi ❤', []],
])('%s in a text shows in its colours as soon as its font has come', async (_, text, expected) => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  const graph = createDesign([{ type: 'TEXT', text, width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)] }]);
  const colors = () => {
    const { bytes } = drawDesign(drawing, graph, 100, 40);
    const found = new Set<string>();
    // Four bytes make a pixel: red, green, blue and alpha.
    for (let k = 0; k < bytes.length; k += 4) {
      const [red, green, blue, alpha] = bytes.subarray(k, k + 4);
      // Leaves out faint edges and the black letters, whose strongest channel stays under 150.
      // What remains counts as blue or red by the larger of the two, so a plain black heart gives
      // an empty list.
      if (alpha < 200 || Math.max(red, green, blue) < 150) continue;
      found.add(blue > red ? 'blue' : 'red');
    }
    return [...found].sort();
  };
  // The first drawing asks for the font and can't show the emoji yet, so each try draws anew.
  await expect.poll(colors).toEqual(expected);
});

test('a heart that is joined to an emoji is part of its picture, also without the sign that makes it one', async () => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  const text = { width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)] };
  const draw = (emoji: string) =>
    drawDesign(drawing, createDesign([{ type: 'TEXT', text: emoji, ...text }]), 100, 40).bytes;
  // Waits for strong red in the fire or heart, which shows that the emoji font is there. The
  // comparison below then needs no waiting.
  await expect.poll(() => draw('❤\uFE0F\u200D🔥').some((red, k) => k % 4 === 0 && red > 200)).toBe(true);
  expect(draw('❤\u200D🔥')).toEqual(draw('❤\uFE0F\u200D🔥'));
});

test('an emoji keeps its colours when a font that came for other letters has a black one', async () => {
  const file = new DataView(await (await fetch('/design-assets/Inter-Regular.ttf')).arrayBuffer());
  // Both signs lie beyond 16 bits, so they are looked for as 32-bit numbers, in the big-endian
  // order that DataView reads by default and fonts use.
  const [arrow, heart] = ['\u{1F850}', '💙'].map((sign) => sign.codePointAt(0) ?? 0);
  // The font's list of signs says the first and the last of each row.
  for (let k = 0; k < file.byteLength - 8; k += 2)
    if (file.getUint32(k) === arrow && file.getUint32(k + 4) === arrow)
      for (const place of [k, k + 4]) file.setUint32(place, heart);
  // The changed font now claims the heart with the arrow's black shape. It is registered before
  // the first drawing, so it can compete with the emoji font from the start.
  fontManager.markLoaded('Black', 'Regular', new Uint8Array(file.buffer), 'fallback');
  fontManager.setArabicFallbackFamily('Black');
  fontManager.setBundledFontLocator((name) => `/design-assets/${name}`);
  const drawing = await loadDrawingLibrary();
  const graph = createDesign([
    { type: 'TEXT', text: '💙', width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)] },
  ]);
  const isBlue = () => {
    const { bytes } = drawDesign(drawing, graph, 100, 40);
    // Here k stands on a blue byte, so k - 2 is red and k + 1 is alpha of the same pixel. A black
    // heart fails on blue.
    return bytes.some((blue, k) => k % 4 === 2 && blue > 150 && bytes[k - 2] < 100 && bytes[k + 1] > 200);
  };
  await expect.poll(isBlue).toBe(true);
});

test('an emoji casts a shadow of its own shape', async () => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  // Without blur and 50 to the right, the shadow is a hard green shape that can be counted apart
  // from the blue emoji.
  const shadow: Effect = {
    type: 'DROP_SHADOW',
    visible: true,
    color: { r: 0, g: 1, b: 0, a: 1 },
    offset: { x: 50, y: 0 },
    radius: 0,
    spread: 0,
  };
  const text = { text: '💙', width: 100, height: 40, fontSize: 30, fills: [solid(0, 0, 0)], effects: [shadow] };
  const graph = createDesign([{ type: 'TEXT', ...text }]);
  const green = () => {
    const { bytes } = drawDesign(drawing, graph, 100, 40);
    let count = 0;
    // At size 30 the letter's square has 900 pixels. A shadow cast by the full square would reach
    // that number, and a missing one would give 0.
    for (let k = 0; k < bytes.length; k += 4) if (bytes[k] === 0 && bytes[k + 1] === 255) count += 1;
    return count;
  };
  // More than half of the letter's square, and not all of it.
  await expect.poll(green).toBeGreaterThan(450);
  expect(green()).toBeLessThan(900);
});

test('an emoji on a path stands turned in its place there, also in pictures for SVGs and animations', async () => {
  fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
  const drawing = await loadDrawingLibrary();
  const noTangent = { x: 0, y: 0 };
  // One segment straight down, as both tangents are zero; the box places it 20 from the left.
  const network = {
    vertices: [noTangent, { x: 0, y: 1 }],
    segments: [{ start: 0, end: 1, tangentStart: noTangent, tangentEnd: noTangent }],
    regions: [],
  };
  const path = {
    textPathData: { network, normalizedSize: { x: 1, y: 1 } },
    textPathBox: { x: 20, y: 0, width: 100, height: 100 },
  };
  const text = { text: '💙!', width: 100, height: 100, fontSize: 30, fills: [solid(0, 0, 0)] };
  const graph = createDesign([{ type: 'TEXT', ...text, ...path }]);
  const [node] = graph.getChildren(graph.getPages()[0].id);
  const blueBox = () => {
    // The glyphs on the node keep the places of an earlier layout, so each try lays them out again
    // with the fonts that have come by then.
    graph.updateNode(node.id, relayoutTextOnPath(node, { text: node.text }));
    const { bytes } = drawDesign(drawing, graph, 100, 100);
    const places = Array.from({ length: bytes.length / 4 }, (_, k) => k).filter(
      (k) => bytes[4 * k + 2] > 150 && bytes[4 * k] < 100 && bytes[4 * k + 3] > 200,
    );
    // Turns a pixel's number into its column and row: in a picture 100 wide, 1234 is column 34 in
    // row 12.
    const [columns, rows] = [places.map((k) => k % 100), places.map((k) => Math.floor(k / 100))];
    // Without blue pixels the list stays empty, and the poll goes on instead of getting infinite
    // bounds.
    return places.length ? [columns, rows].map((each) => [Math.min(...each), Math.max(...each)]) : [];
  };
  // Down the line its foot is at the left, and the next letter comes below.
  await expect.poll(blueBox).toHaveLength(2);
  const [[left, right], [top, bottom]] = blueBox();
  expect(left).toBeGreaterThan(10);
  expect(right).toBeGreaterThan(40);
  expect(top).toBeLessThan(8);
  expect(bottom).toBeLessThan((node.derivedTextGlyphs?.[1].y ?? 0) + 2);
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  const outlines = svgOutlines(renderer, graph);
  // Text on a path has no emoji among its letters to take out, so the whole text becomes one
  // picture.
  expect(outlines.text(node)).toBeUndefined();
  expect(outlines.picture(node)?.file.length).toBeGreaterThan(0);
  renderer.destroy();
});

/**
 * A triangle in units of the font size with y upwards: at size 30 its legs are 15 long and it
 * hangs below the baseline.
 */
const square = pathCommandsToGeometryBlob([
  { type: 'M', x: 0, y: 0 },
  { type: 'L', x: 0.5, y: 0 },
  { type: 'L', x: 0.5, y: -0.5 },
  { type: 'Z' },
]);
const letter = { commandsBlob: square, y: 40, fontSize: 30, advance: 30 };
/**
 * The middle glyph has an empty outline and starts at character 3, where the heart is in "Hi 💙
 * all". From x 60 with an advance of 30 it may fill columns 60 to 90, the bounds given below.
 */
const lettersOfFile = [
  { ...letter, x: 0, firstCharacter: 0 },
  { ...letter, x: 60, firstCharacter: 3, commandsBlob: pathCommandsToGeometryBlob([{ type: 'Z' }]) },
  { ...letter, x: 90, firstCharacter: 6 },
];

test.each<[string, Partial<DesignNode>, number, number]>([
  ['letters', {}, 36, 78],
  ['letters of a file', { derivedTextGlyphs: lettersOfFile }, 60, 90],
])(
  'an emoji among %s is a picture of its own in animations, and the letters stay outlines',
  async (_, fields, left, right) => {
    fontManager.setBundledFontLocator((file) => `/design-assets/${file}`);
    const drawing = await loadDrawingLibrary();
    const text = { text: 'Hi 💙 all', width: 160, height: 60, fontSize: 30, fills: [solid(0, 0, 0)] };
    const graph = createDesign([{ type: 'TEXT', ...text, textAlignVertical: 'CENTER', ...fields }]);
    const [node] = graph.getChildren(graph.getPages()[0].id);
    const surface = drawing.MakeSurface(1, 1);
    if (!surface) throw new Error('No surface.');
    const renderer = new CanvasRenderer(drawing, surface);
    const outlines = svgOutlines(renderer, graph);
    const draw = () => drawDesign(drawing, graph, 160, 60).bytes;
    // Each try draws first, so that a font that is still missing is asked for before the emoji are
    // counted.
    await expect.poll(() => draw() && outlines.emoji(node)).toHaveLength(1);
    const drawn = draw();
    const blue = Array.from(drawn.keys()).filter((k) => k % 4 === 2 && drawn[k] > 150);
    // Shifting by two turns a byte's place into its pixel: byte 650 is pixel 162, column 2 of the
    // second row.
    const columns = blue.map((k) => (k >> 2) % 160);
    expect(Math.min(...columns)).toBeGreaterThanOrEqual(left);
    expect(Math.max(...columns)).toBeLessThanOrEqual(right);
    expect(outlines.picture(node)).toBeUndefined();
    const svg = renderNodesToSVG(graph, [node.id], { outlines }) ?? '';
    // The letters share one path, and the heart is the single image.
    expect([svg.match(/<path/g), svg.match(/<image/g)]).toEqual([['<path'], ['<image']]);

    const image = new Image();
    image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
    await image.decode();
    const canvas = new OffscreenCanvas(160, 60);
    const context = canvas.getContext('2d');
    context?.drawImage(image, 0, 0);
    const shown = context?.getImageData(0, 0, 160, 60).data ?? [];
    // Compares alpha alone, since the browser smooths edges differently from the drawing library.
    // Fewer than 60 of the 9600 pixels may differ strongly, which a lost or shifted emoji would
    // exceed.
    const differing = drawn.filter((value, k) => k % 4 === 3 && Math.abs(value - shown[k]) > 100);
    expect(differing.length).toBeLessThan(60);
    renderer.destroy();
  },
);
