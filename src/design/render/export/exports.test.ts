/*
 * Renders small designs to pictures, SVGs, thumbnails and design files and checks what comes out.
 * Most pictures are decoded again and sketched as rows of letters, so that an expectation reads
 * like the picture itself. One renderer serves all tests, while each test builds its own graph.
 */
import { expect, test } from 'vitest';
import { exportFigFile, type Fig, renderNodesToSVG } from '#design/formats';
import { decodeFigFile } from '#design/formats/testing';
import { hashBytes } from '#design/scene';
import { solid } from '#design/scene/testing';
import { fontManager } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary, releasing } from '#platform/drawing';
import { readSurface } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { svgOutlines } from '../outlines/svgOutlines';
import { createDesign, sketch, type TestLayer } from '../testing/sketchLayers';
import { exportTextShaping } from './exportTextShaping';
import { getPageBackgroundColor, setPageBackground } from './pageBackgrounds';
import { renderNodesToImage, renderNodesToPng } from './renderNodesToImage';
import { renderThumbnail } from './renderThumbnail';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
/**
 * The renderer needs a surface to exist at all; one pixel will do, as the pictures don't take
 * their size from it.
 */
const surface = drawing.MakeSurface(1, 1);
if (!surface) throw new Error('No surface.');
const renderer = new CanvasRenderer(drawing, surface);

const red = [solid(1, 0, 0)];
const blue = [solid(0, 0, 1)];

/** Width and height, and the picture. */
function open(file: Uint8Array | null): string[] {
  // Yields an empty list where there is no file or it can't be decoded, so expecting `[]` means
  // that no picture was made. In the sketch, one letter stands for 10 × 10 pixels and a dot for
  // transparency: 20 × 20 in blue reads 'BB BB'.
  return releasing((own) => {
    const image = file && drawing.MakeImageFromEncoded(file);
    if (!image) return [];
    own(image);
    const copy = drawing.MakeSurface(image.width(), image.height());
    if (!copy) return [];
    own(copy).getCanvas().drawImage(image, 0, 0);
    return [`${image.width()} × ${image.height()}`, sketch(readSurface(drawing, copy)).replaceAll('\n', ' ')];
  });
}

function pixelsOf(file: Uint8Array | null): Uint8Array {
  return releasing((own) => {
    const image = file && drawing.MakeImageFromEncoded(file);
    if (!image) throw new Error('No picture.');
    const form = { ...own(image).getImageInfo(), width: image.width(), height: image.height() };
    // With alpha multiplied in, the colour of an almost transparent pixel weighs as little in a
    // comparison as it does to the eye.
    return image.readPixels(0, 0, {
      ...form,
      alphaType: drawing.AlphaType.Premul,
      colorSpace: drawing.ColorSpace.SRGB,
    }) as Uint8Array;
  });
}

/**
 * The frame turns about its centre at (40, 20) and so covers x 20 to 60 and y 10 to 30. Its blue
 * child ends up in the right half, x 40 to 60. The red layer covers y 0 to 20 and lies under the
 * upper half of the frame.
 */
function createPage() {
  const graph = createDesign([
    { width: 60, height: 20, fills: red },
    { type: 'FRAME', x: 30, width: 20, height: 40, rotation: 90, children: [{ width: 20, height: 20, fills: blue }] },
  ]);
  const page = graph.getPages()[0];
  const [backId, frameId] = page.childIds;
  return { graph, page, backId, frameId, childId: graph.getChildren(frameId)[0].id };
}

test('a picture that is drawn in strips looks like one drawn at once, without what changes meanwhile', async () => {
  const color = { r: 0, g: 0, b: 0, a: 0.5 };
  const shadow = { type: 'DROP_SHADOW', color, offset: { x: 9, y: 9 }, radius: 80, spread: 0, visible: true } as const;
  // Large enough for more than one strip: at a width of 2,000, a strip has 1,000,000 / 2,000 = 500
  // rows. The wide shadow and the slanted rays cross the seams.
  const rays = { x: 60, y: 60, width: 1900, height: 1000, pointCount: 40, starInnerRadius: 0.3, rotation: 7 };
  const graph = createDesign([
    { type: 'STAR', ...rays, fills: red, strokes: [{ ...blue[0], weight: 3, align: 'CENTER' }], effects: [shadow] },
  ]);
  const [page] = graph.getPages();
  const whole = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
  const inStrips = renderNodesToPng(renderer, graph, page.id, page.childIds);
  // Changed while the strips are still being drawn. They come from a recording, which has to be
  // complete when the call returns its promise, or blue would show up in the later ones.
  graph.updateNode(page.childIds[0], { fills: blue });
  const [pixels, others] = [whole, await inStrips].map(pixelsOf);
  // Were the lengths different, the comparison below could read past the end or miss pixels.
  expect(others).toHaveLength(pixels.length);
  // Smooth edges are a little lighter or darker where an outline goes on in another strip.
  expect(pixels.reduce((most, value, k) => Math.max(most, Math.abs(value - others[k])), 0)).toBeLessThan(24);
});

test('what is cut off a combined shape leaves no margin around its picture and its SVG', () => {
  // Reaches from x 10 to 40 and from y -10 to 30. Counted in, it would make the picture 40 × 40.
  const hole = { x: 10, y: -10, width: 30, height: 40 };
  const graph = createDesign([
    {
      type: 'BOOLEAN_OPERATION',
      booleanOperation: 'SUBTRACT',
      width: 20,
      height: 20,
      fills: red,
      children: [{ width: 20, height: 20 }, hole],
    },
  ]);
  const [page] = graph.getPages();
  expect(open(renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 }))[0]).toBe(
    '20 × 20',
  );
  const svg = renderNodesToSVG(graph, page.childIds, { outlines: svgOutlines(renderer, graph) });
  expect(svg).toContain('viewBox="0 0 20 20"');
});

test('chosen layers are drawn as they lie on the page, and nothing else of it', () => {
  const { graph, page, backId, frameId, childId } = createPage();
  const render = (ids: string[], scale = 1) =>
    open(renderNodesToImage(renderer, graph, page.id, ids, { format: 'PNG', scale }));
  expect(render([childId])).toEqual(['20 × 20', 'BB BB']);
  // Sizes are rounded up: 20 × 0.51 = 10.2 becomes 11.
  expect(render([childId], 0.51)[0]).toBe('11 × 11');
  // No device has the memory.
  expect(render([childId], 1e5)).toEqual([]);
  // The child is chosen along with its frame and must neither move nor enlarge the picture.
  expect(render([frameId, childId])).toEqual(['40 × 20', '..BB ..BB']);
  graph.updateNode(childId, { blendMode: 'LIGHTEN' });
  // Blending needs what lies below. The red layer ends at y 20, so the upper half mixes to purple
  // and the lower stays blue.
  expect(render([childId])).toEqual(['20 × 20', 'PP BB']);
  graph.updateNode(childId, { visible: false });
  // With nothing visible among the chosen layers, there is no picture rather than an empty one.
  expect(render([childId])).toEqual([]);
  // The page itself isn't a layer that lies on it.
  expect(() => render([backId, page.id])).toThrow('Raster export selection must stay on a single page');
});

test('what shines through a layer lies below it, and hidden layers let nothing through', () => {
  const { graph, page, frameId, childId } = createPage();
  const render = () => open(renderNodesToImage(renderer, graph, page.id, [frameId], { format: 'PNG', scale: 1 }));
  graph.createNode('RECTANGLE', page.id, { x: 20, width: 30, height: 10, fills: [solid(0, 1, 0)] });
  // Its blend mode would call for what lies below, but as it is hidden, the left half of the frame
  // has to stay transparent.
  const hidden = graph.createNode('RECTANGLE', frameId, { visible: false, blendMode: 'MULTIPLY' }).id;
  expect(render()).toEqual(['40 × 20', '..BB ..BB']);
  graph.updateNode(childId, { blendMode: 'LIGHTEN' });
  // Now the backdrop is drawn under the whole frame, not just under the child that blends: red
  // also appears at the upper left, where the frame is empty.
  expect(render()).toEqual(['40 × 20', 'RRPP ..BB']);
  graph.deleteNode(hidden);
});

test('a mask that was chosen alone is a shape', () => {
  const graph = createDesign([{ width: 20, height: 20, fills: red, isMask: true }]);
  const [page] = graph.getPages();
  const file = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
  // There is nothing for it to cut, so it shows its own red fill.
  expect(open(file)).toEqual(['20 × 20', 'RR RR']);
});

test('masks on the page cut what is drawn with them, as they do there', () => {
  const graph = createDesign([
    { width: 20, height: 20, fills: red, isMask: true },
    { width: 40, height: 20, fills: blue },
  ]);
  const [page] = graph.getPages();
  const images = [
    renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 }),
    renderThumbnail(renderer, graph, page.id, 40, 20),
  ];
  // The mask leaves the left half of the blue layer and doesn't show its red. The size still
  // counts the layer uncut, and the thumbnail has the page's colour where the picture is
  // transparent.
  expect(images.map(open)).toEqual([
    ['40 × 20', 'BB.. BB..'],
    ['40 × 20', 'BBWW BBWW'],
  ]);
});

test('a line is as high as its stroke, wherever that should lie', () => {
  const stroke = { ...solid(1, 0, 0), weight: 10, align: 'INSIDE' } as const;
  const graph = createDesign([{ type: 'LINE', width: 40, height: 0, strokes: [stroke] }]);
  const [page] = graph.getPages();
  const image = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
  // A line has no inside, so the stroke lies around it: a weight of 10 adds 5 on each side, and 40
  // × 0 becomes 50 × 10.
  expect(open(image)).toEqual(['50 × 10', 'RRRR.']);
});

test('smooth edges have the colour of what they belong to, also beside what is transparent', () => {
  const graph = createDesign([{ type: 'ELLIPSE', width: 20, height: 20, fills: [solid(1, 1, 1)] }]);
  const [page] = graph.getPages();
  const file = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
  const pixels = releasing((own) => {
    const image = file && drawing.MakeImageFromEncoded(file);
    const { ColorType, AlphaType, ColorSpace } = drawing;
    // Read without alpha multiplied in, since otherwise even a correct white edge would look dark.
    const info = { colorType: ColorType.RGBA_8888, alphaType: AlphaType.Unpremul, colorSpace: ColorSpace.SRGB };
    return image && own(image).readPixels(0, 0, { ...info, width: 20, height: 20 });
  });
  // One entry for each of the 20 × 20 pixels. Nearly transparent ones are left out, because
  // rounding distorts their colour the most.
  const shown = Array.from({ length: 400 }, (_, k) => pixels?.slice(4 * k, 4 * k + 4) ?? []).filter(
    ([, , , a]) => a > 8,
  );
  // A circle of radius 10 covers about 314 pixels. This also guards the next check, as the minimum
  // of an empty list is Infinity and would pass.
  expect(shown.length).toBeGreaterThan(300);
  expect(Math.min(...shown.map(([red]) => red))).toBeGreaterThan(250);
});

test('pictures and SVGs hold all letters of a text that stick out of its box', () => {
  // Letters of size 60 in a box and line of 30 have to stick out above or below.
  const text = { type: 'TEXT', text: 'Йg', fontSize: 60, lineHeight: 30, width: 90, height: 30, fills: red } as const;
  const inkIn = (layer: TestLayer) => {
    const graph = createDesign([layer]);
    const [page] = graph.getPages();
    const file = renderNodesToImage(renderer, graph, page.id, page.childIds, { format: 'PNG', scale: 1 });
    const svg = renderNodesToSVG(graph, page.childIds, { outlines: svgOutlines(renderer, graph) });
    return releasing((own) => {
      const image = file && drawing.MakeImageFromEncoded(file);
      if (!image) throw new Error('No picture.');
      const [width, height] = [own(image).width(), image.height()];
      const copy = drawing.MakeSurface(width, height);
      if (copy) own(copy).getCanvas().drawImage(image, 0, 0);
      // Each fourth byte is an alpha, so this counts the pixels that have any ink.
      const ink = copy && readSurface(drawing, copy).bytes.filter((value, k) => k % 4 === 3 && value > 0).length;
      return { ink, width, height, isSvgAlike: svg?.includes(`width="${width}" height="${height}"`) };
    });
  };
  // Here the text has room on all sides within the frame, which gives the full amount of ink to
  // compare with.
  const inRoom = inkIn({ type: 'FRAME', width: 200, height: 200, children: [{ ...text, x: 50, y: 90 }] });
  const alone = inkIn(text);
  // The same amount of ink means that nothing was cut off.
  expect(alone).toEqual({ ink: inRoom.ink, width: 90, height: expect.any(Number), isSvgAlike: true });
  // The picture may grow only as far as the letters need, without a generous margin.
  expect(alone.height).toBeLessThan(80);
  // A truncated text keeps to its box, so the height stays at 30.
  expect(inkIn({ ...text, textAutoResize: 'TRUNCATE' }).height).toBe(30);
});

test('what is transparent around a picture can be cut off', () => {
  const { graph, page, frameId } = createPage();
  const settings = { format: 'PNG', scale: 1, trimTransparent: true } as const;
  // The left half of the frame's 40 × 20 is empty and goes.
  expect(open(renderNodesToImage(renderer, graph, page.id, [frameId], settings))).toEqual(['20 × 20', 'BB BB']);
});

test('a page fits into its thumbnail, on its own colour', () => {
  const { graph, page } = createPage();
  expect(getPageBackgroundColor(page).r).toBe(0.96);
  setPageBackground(graph, page, [{ ...solid(0, 1, 0), opacity: 0.5 }]);
  // The opacity of the paint ends up in the alpha: 1 × 0.5.
  expect(getPageBackgroundColor(page)).toEqual({ r: 0, g: 1, b: 0, a: 0.5 });
  // The layers cover 60 × 30. The smaller of 120 / 60 and 90 / 30 sets the scale to 2, so the
  // thumbnail is 120 × 60 and leaves the rest of the 90 unused. Below y 20 on the page, its green
  // shows beside the blue child.
  expect(open(renderThumbnail(renderer, graph, page.id, 120, 90))).toEqual([
    '120 × 60',
    'RRRRRRRRRRRR RRRRRRRRRRRR RRRRRRRRBBBB RRRRRRRRBBBB GGGGGGGGBBBB GGGGGGGGBBBB',
  ]);
  expect(() => setPageBackground(graph, page, [...red, ...blue])).toThrow('at most one solid paint');
  expect(() => setPageBackground(graph, graph.getChildren(page.id)[0], red)).toThrow('only supported on pages');
});

test('a design file has the letters of its texts, for programs without the fonts', async () => {
  // By index: f 0, i 1, space 2, a 3, b 4, line break 5, c 6.
  const text = { text: 'fi ab\nc', fontSize: 20, width: 200, height: 100, textAlignVertical: 'BOTTOM' } as const;
  const graph = createDesign([{ type: 'TEXT', ...text, textDecoration: 'UNDERLINE' }]);
  const file = await exportFigFile(graph, { runtime: await exportTextShaping(graph) });
  const { nodeChanges = [] }: Fig.Message = decodeFigFile(file);
  const record = nodeChanges.find(({ type }) => type === 'TEXT');
  const { glyphs = [], baselines = [], decorations, logicalIndexToCharacterOffsetMap } = record?.derivedTextData ?? {};
  const font = fontManager.loadedData('Inter', 'Regular') ?? new Uint8Array();
  expect(record?.derivedTextData?.fontMetaData?.[0].fontDigest).toEqual(hashBytes(font));
  // The line break has no glyph, which skips 5, while f and i stay two glyphs instead of one
  // ligature.
  expect(glyphs.map(({ firstCharacter }) => firstCharacter).join('')).toBe('012346');
  expect(glyphs.every(({ commandsBlob }) => commandsBlob !== undefined)).toBe(true);
  // The first line counts its line break, so the ranges follow on without a gap.
  expect(baselines.map(({ firstCharacter, endCharacter }) => [firstCharacter, endCharacter])).toEqual([
    [0, 6],
    [6, 7],
  ]);
  // Aligned to the bottom of a box of 100, the last baseline lies close to its lower edge.
  expect(baselines[1].position?.y).toBeGreaterThan(85);
  // The c begins its line, so its offset starts again at 0.
  expect(logicalIndexToCharacterOffsetMap?.[6]).toBe(0);
  // Each of the two lines needs at least one rectangle of its own.
  expect(decorations?.[0].rects?.length).toBeGreaterThan(1);
});
