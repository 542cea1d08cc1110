/*
 * Checks how things get into a design and out of it: files that are chosen or dropped, SVG that is
 * cleaned first, and the clipboard in both directions. Most tests make an editor, bring something
 * in through the real functions and look at the layers, the stored pictures and the undo history.
 * Pictures are drawn on a canvas as they are needed. The clipboard is either a paste event's data,
 * wrapped by a helper, or the browser's own with its methods replaced for one test, which then has
 * to restore them.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { bytesToBase64, readImageHeader } from '#basics';
import { createEditor, type Editor } from '#design/editor';
import { DamagedFragmentError, MissingComponentError } from '#design/formats';
import { CanvasRenderer } from '#design/render';
import { type DesignNode, designLimits, type Point } from '#design/scene';
import { solid } from '#design/scene/testing';
import { copiedTextType, fontManager } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { markAsUpright, notedPlace, notePlace } from '#platform/testing';
import { prepareTexts } from '../shell/prepareTexts';
import {
  contentsOfPaste,
  copyDesignSelection,
  dropOldCopy,
  pasteIntoDesign,
  type ShellClipboard,
} from './designClipboard';
import { designFile, designPicture } from './designFile';
import { importDesignFiles } from './importDesignFiles';
import { sanitizeDesignSvg } from './sanitizeDesignSvg';

beforeAll(() => prepareTexts());

const svg = (inside: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10">${inside}</svg>`;
/**
 * Groups inside one another. The svg element around them is a level too.
 */
const nested = (depth: number) => svg('<g>'.repeat(depth) + '</g>'.repeat(depth));
const isCurrent = () => true;

/**
 * Eight by four pixels, black. The sides differ, so a picture that was turned or squeezed would
 * show.
 */
async function png(): Promise<Blob> {
  const canvas = new OffscreenCanvas(8, 4);
  canvas.getContext('2d')?.fillRect(0, 0, 8, 4);
  return canvas.convertToBlob();
}

test('the fonts that the canvas writes with are there from the start', () => {
  expect(['Regular', 'SemiBold'].map((style) => fontManager.isStyleLoaded('Inter', style))).toEqual([true, true]);
});

// The text is written straight into the graph and never drawn on a canvas, so nothing has asked
// for its font before the picture does.
test('the picture of a design has texts that nobody has seen yet, also in fonts that aren’t there', async () => {
  const editor = createEditor();
  const [page] = editor.graph.getPages();
  const fields = { text: 'ЖЖЖЖ', fontFamily: 'Nowhere', fontSize: 30, fills: [solid(0, 0, 0)], width: 100, height: 40 };
  editor.graph.createNode('TEXT', page.id, fields);
  const drawing = await loadDrawingLibrary();
  const surface = drawing.MakeSurface(1, 1);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  // The renderer is handed in from outside, on a surface of a single pixel, because an editor
  // without a canvas on the page has none. The picture doesn't depend on the size of that surface.
  const picture = await designPicture({ ...editor, renderer });
  renderer.destroy();
  // If there was no picture, the empty blob fails to decode, and the test with it.
  const image = await createImageBitmap(new Blob([picture?.slice() ?? '']));
  const context = new OffscreenCanvas(image.width, image.height).getContext('2d');
  context?.drawImage(image, 0, 0);
  // This counts bytes and not pixels: an opaque black pixel adds three, for red, green and blue,
  // and its alpha of 255 adds none. More than 1000 is therefore a few hundred dark pixels, far too
  // many for a stray mark.
  const dark = context?.getImageData(0, 0, image.width, image.height).data.filter((value) => value < 50) ?? [];
  expect(dark.length).toBeGreaterThan(1000);
});

test.each(['image/png', '', 'image/jpg'])(
  'an embedded picture may be written over several lines, also as “%s”',
  async (type) => {
    const base64 = bytesToBase64(new Uint8Array(await (await png()).arrayBuffer()));
    // Breaks the data after every 20 characters with a new line and a space, as some programs
    // write it.
    const address = `data:${type};base64,${base64.replace(/.{20}/g, '$&\n ')}`;
    const clean = sanitizeDesignSvg(svg(`<image width="8" height="4" href="${address}"/>`), []);
    // The type comes out as image/png for all three, also where none or another was given, and the
    // spaces are gone.
    expect(clean).toContain(`href="data:image/png;base64,${base64}"`);
  },
);

test('an SVG keeps what draws, and nothing that runs or loads', () => {
  // That the width follows the tag's name directly shows that the two attributes before it were
  // dropped.
  const clean = sanitizeDesignSvg(svg('<rect data-id="4" aria-label="a" width="4" style="fill:red"/>'), []);
  expect(clean).toContain('<rect width="4" style="fill:red');
  // 63 groups and the svg element make 64 levels, which pass. The table of refusals below has 65
  // groups.
  expect(sanitizeDesignSvg(nested(63), [])).toContain('<g>');
  // The short form is taken apart into single properties, and the size has to survive that.
  expect(sanitizeDesignSvg(svg('<text style="font:9px serif">a</text>'), [])).toContain('font-size:9px');
  const arrow = '<marker id="a"/><path d="M0 0h9" style="marker-end:url(#a)"/>';
  // A reference inside the file is kept, but moves from the style into an attribute of its own.
  expect(sanitizeDesignSvg(svg(arrow), [])).toContain('marker-end="url(#a)"');
});

/**
 * A whole drawing as the address of an image, escaped for a URL instead of written as base64.
 */
const picture = (drawing: string) =>
  svg(`<image width="8" height="4" href="data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}"/>`);

test('a picture that is a drawing itself, as files from animations have them, comes in as a part of the SVG', () => {
  const inner = `<linearGradient id="a"/><path fill="url(#a)" d="M0 0h9v9z"/>`;
  const clean = sanitizeDesignSvg(picture(svg(inner)), []);
  // Ids may be renamed on the way, so the expression only asks that the fill points at whatever id
  // the gradient has now.
  expect(clean).toMatch(/<svg[^>]* width="8" height="4"[^>]*>.*<linearGradient id="(.+)"\/><path fill="url\(#\1\)"/);
});

test.each([
  '<?xml version="1.0"?><!DOCTYPE svg PUBLIC "-//W3C//DTD SVG 1.1//EN" "http://www.w3.org/svg11.dtd"><svg><path d="M0 0h9v9z"/></svg>',
  svg('<path><animate attributeName="d" values="M0 0h9v9z;M0 0h5v5z" dur="1s"/><set attributeName="x" to="1"/></path>'),
  svg(
    '<foreignObject><div xmlns="http://www.w3.org/1999/xhtml" onclick="a()">metadata</div></foreignObject><path d="M0 0h9v9z"/>',
  ),
  svg(
    '<style>@keyframes animate{to{x:1px}}</style><a href="https://a.b/c" xmlns:x="x:x" x:title="metadata"><path d="M0 0h9v9z"/></a>',
  ),
  svg(
    '<defs><style>@font-face { font-family: Hand; src: url("https://a.b/metadata.woff2"); }</style></defs><path d="M0 0h9v9z"/>',
  ),
  svg('<metadata><a:b xmlns:a="a:a"/></metadata><a:view xmlns:a="a:a" a:zoom="1"/><path tabindex="0" d="M0 0h9v9z"/>'),
])('what a design has no use for is left out: %.50s', (text) => {
  // Each text has the same harmless path next to something useless. The path must come through
  // unchanged, without a tabindex or an animation inside it.
  const clean = sanitizeDesignSvg(text, []);
  expect(clean).toContain('<path d="M0 0h9v9z"/>');
  // Several cases carry the word metadata as content or in an address, which shows that the
  // content went along with its element.
  expect(clean).not.toMatch(/DOCTYPE|animate|metadata|view xmlns/);
});

test.each([
  [' '.repeat(4 * 1024 * 1024 + 1), 'Выберите SVG до 4 МиБ без внешних ресурсов.'],
  ['<!DOCTYPE svg [<!ENTITY a SYSTEM "b">]><svg>&a;</svg>', 'Не удалось прочитать SVG.'],
  // Would end the whole page if the browser read it as a style.
  [svg(`<style>${'a{'.repeat(1e6)}</style>`), 'Не удалось прочитать SVG.'],
  ['<svg', 'Не удалось прочитать SVG.'],
  ['<html/>', 'Не удалось прочитать SVG.'],
  [svg('<g/>'.repeat(10_000)), 'В SVG слишком много элементов.'],
  [nested(65), 'В SVG слишком много элементов.'],
  [svg('<script>1</script>'), 'SVG содержит неподдерживаемый активный элемент.'],
  [picture(svg('<script>1</script>')), 'SVG содержит неподдерживаемый активный элемент.'],
  [svg('<rect onclick="a()"/>'), 'SVG содержит неподдерживаемый активный элемент.'],
  [svg('<rect style="fill:url(https://a.b/c)"/>'), 'SVG содержит внешнюю ссылку. Встройте изображение в файл.'],
  [svg('<style>@import "a"</style>'), 'SVG содержит внешнюю ссылку. Встройте изображение в файл.'],
  [
    svg('<style>@font-face{src:url(a)}a{fill:url(https://a.b/c)}</style>'),
    'SVG содержит внешнюю ссылку. Встройте изображение в файл.',
  ],
  [
    svg(
      `<image href="data:image/png;base64,${btoa(`\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x0b\xb8\0\0\0\x09${'\0'.repeat(9)}`)}"/>`,
    ),
    'SVG images can have up to 2048 px a side and 2 MB.',
  ],
  [svg('<image href="https://a.b/c.png"/>'), 'SVG содержит неподдерживаемый атрибут или внешний ресурс.'],
])('%.60s is refused', (text, message) => {
  // The second argument is empty, as in the other tests. The messages are the ones that users
  // read, so a changed text fails here.
  expect(() => sanitizeDesignSvg(text, [])).toThrow(message);
});

test('pictures and drawings come in one step, each further down; one that fails leaves nothing of the others', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const page = () => editor.getChildren(editor.state.currentPageId);
  const files = [
    new File([await png()], 'Фото', { type: 'image/png' }),
    new File([svg('<rect width="10" height="10" fill="red"/>')], 'a.svg'),
  ];
  await importDesignFiles(editor, files, isCurrent, { x: 100, y: 100 });
  // Centres are compared, since the given place is where the middle of the first one goes. The
  // next lies 24 further in both directions.
  expect(page().map(({ x, y, width, height }) => [x + width / 2, y + height / 2])).toEqual([
    [100, 100],
    [124, 124],
  ]);
  expect(editor.state.selectedIds.size).toBe(2);
  // The ending of a file's name is dropped, and a name without one stays as it is.
  expect(page().map(({ name }) => name)).toEqual(['Фото', 'a']);
  // A single undo has to take both away.
  editor.undoAction();
  expect(page()).toEqual([]);

  const broken = new File(['nothing'], 'b.png');
  // Counted after the undo and compared below, so the test doesn't depend on whether an undo also
  // drops the stored pictures.
  const pictures = editor.graph.images.size;
  // The two good files come first, so their layers may already be prepared when the third fails.
  await expect(importDesignFiles(editor, [...files, broken], isCurrent)).rejects.toThrow();
  expect([page().length, editor.graph.images.size]).toEqual([0, pictures]);
  // One more than the 12 that may come at once.
  const many = Array.from({ length: 13 }, () => files[0]);
  await expect(importDesignFiles(editor, many, isCurrent)).rejects.toThrow('Добавляйте не больше 12 файлов');
});

// A square is among the cases because turning it doesn't change its size, so code that looks only
// at width and height would take it for done.
test.each([40, 60])(
  'a photo that was taken upright stands upright, also for programs that ignore what the camera noted: 60 × %i',
  async (height) => {
    const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
    const canvas = new OffscreenCanvas(60, height);
    canvas.getContext('2d')?.fillRect(0, 0, 60, height);
    const lying = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg' })).arrayBuffer());
    // The pixels lie on their side, and only a note in the file says that they are to be shown
    // upright.
    const photo = new File([markAsUpright(lying)], 'a.jpg', { type: 'image/jpeg' });
    await importDesignFiles(editor, [photo], isCurrent);
    expect(editor.getChildren(editor.state.currentPageId)).toMatchObject([{ width: height, height: 60 }]);
    const [file] = editor.graph.images.values();
    // The stored file itself must have been turned. A correct size of the layer alone would leave
    // other programs with a lying photo.
    expect(readImageHeader(file)).toMatchObject({ width: height, height: 60 });
    expect(new TextDecoder().decode(file)).not.toContain('Exif');

    // Gives blank pixels whatever was drawn, as a browser does that protects its user from being
    // recognised by a canvas. Such pixels must not be stored as the photo.
    const hidden = vi.spyOn(OffscreenCanvasRenderingContext2D.prototype, 'getImageData');
    hidden.mockReturnValue(new ImageData(60, height));
    await expect(importDesignFiles(editor, [photo], isCurrent)).rejects.toThrow('Браузер подменяет содержимое холста');
    hidden.mockRestore();
  },
);

test('nobody learns from a design where its photos were taken, also those that it had before', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const { graph } = editor;
  const canvas = new OffscreenCanvas(60, 40);
  canvas.getContext('2d')?.fillRect(0, 0, 60, 40);
  const plain = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg' })).arrayBuffer());
  // The same picture with a place noted in it, so its bytes differ from the plain ones by that
  // note alone.
  const photo = notePlace(plain);
  const address = `data:image/jpeg;base64,${bytesToBase64(photo)}`;
  const drawing = svg(`<image href="${address}" width="60" height="40"/>`);
  await importDesignFiles(editor, [new File([photo], 'a.jpg'), new File([drawing], 'a.svg')], isCurrent);
  // Both files lead to one stored picture, equal to the plain file byte for byte. So the note is
  // cut out without encoding the picture anew, also inside an SVG.
  expect([...graph.images.values()]).toEqual([plain]);

  // Puts the noted photo back under its old key, as in a design that was made elsewhere. Now the
  // ways out have to leave the note behind, for a copied SVG as well as for a file.
  for (const hash of graph.images.keys()) graph.images.set(hash, photo);
  const [layer] = editor.getChildren(editor.state.currentPageId);
  expect(editor.copySelectionAsSVG([layer.id])).toContain(bytesToBase64(plain));
  const { file } = await designFile(editor);
  expect(await file.text()).not.toContain(notedPlace);
});

test('a photo that is larger than the view shows whole, with its handles', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  // At this zoom the 8 pixels of the picture would take 1600 on a view that is 800 wide.
  editor.store.setState({ zoom: 200 });
  await importDesignFiles(editor, [new File([await png()], 'a.png')], isCurrent);
  const [{ x, width }] = editor.getSelectedNodes();
  const { panX, zoom } = editor.state;
  // Both edges are converted to places on the screen: the left one has to be right of 0 and the
  // right one left of 800.
  expect([x * zoom + panX > 0, (x + width) * zoom + panX < 800]).toEqual([true, true]);
});

test.each([
  ['breaks off', (file: Uint8Array) => file.slice(0, 45)],
  ['is damaged', (file: Uint8Array) => file.fill(7, 45)],
])('a picture whose data %s is refused, with all that came beside it', async (_, spoil) => {
  // Either way the first 45 bytes stay, and the signature with the header chunk takes 33 of them.
  // The file still tells its type and size, and the damage shows only in decoding.
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const sound = new File([await png()], 'a.png');
  const broken = new File([spoil(new Uint8Array(await sound.arrayBuffer())).slice()], 'b.png');
  await expect(importDesignFiles(editor, [sound, broken], isCurrent)).rejects.toThrow('Не удалось декодировать');
  // No picture may stay in the store either, although the first file was sound.
  expect([editor.getChildren(editor.state.currentPageId).length, editor.graph.images.size]).toEqual([0, 0]);
});

/** Each of another colour, since the same picture takes no more room. */
const photoOf = async (width: number, height: number, name = 'a.jpg') => {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser gives no canvas.');
  // The height picks the hue, so photos of different heights have different bytes and count
  // separately.
  context.fillStyle = `hsl(${height} 60% 50%)`;
  context.fillRect(0, 0, width, height);
  return new File([await canvas.convertToBlob({ type: 'image/jpeg' })], name, { type: 'image/jpeg' });
};

test('photos of phones come in smaller, as JPEG, and leave room for others', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const sizes = () => Array.from(editor.graph.images.values(), readImageHeader);
  // 5712 × 4284 are 24 million pixels. Both sides shrink by the same factor, to 4096 × 3072, which
  // is 12.6 million.
  await importDesignFiles(editor, [await photoOf(5712, 4284)], isCurrent);
  expect(sizes()).toEqual([{ mime: 'image/jpeg', width: 4096, height: 3072 }]);
  const limits: Record<string, number> = designLimits;
  const { allPicturePixels } = designLimits;
  // Leaves room for 8 million pixels after the first photo. The four that follow have 11.8 million
  // together, so they can't all keep their size.
  limits.allPicturePixels = 4096 * 3072 + 8_000_000;
  const photos = await Promise.all([0, 1, 2, 3].map((k) => photoOf(2000, 1500 - 20 * k)));
  const broken = new File(['....ftypheic'], 'live.heic', { type: 'image/heic' });
  // The last photo comes in a batch of its own, to show that the ones before left something for
  // it.
  for (const batch of [[broken, ...photos.slice(0, 3)], photos.slice(3)])
    await importDesignFiles(editor, batch, isCurrent);
  // Put back before the checks, so that a failing one doesn't leave a lowered limit to the tests
  // after it.
  limits.allPicturePixels = allPicturePixels;
  // The first photo and the four others: the broken one adds nothing.
  expect(sizes()).toHaveLength(5);
  // A quarter of the room for each: none for the broken one, and one for later ones.
  for (const { width } of sizes().slice(1, 4)) expect(width).toBeGreaterThan(1600);
  // The last one gets less room than those before it, but has to stay usable.
  for (const { width, mime } of sizes()) expect([width > 1024, mime]).toEqual([true, 'image/jpeg']);
});

// Both ways take the same files and must give the same result, since the user gets the same
// message from each.
test.each([
  ['chosen', importDesignFiles],
  ['pasted', (editor: Editor, files: File[]) => pasteIntoDesign(editor, {}, isCurrent, { read: pasted(files, {}) })],
])('a photo that can’t come in is named, and the others come, when they are %s', async (_, bring) => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  // Begins like a HEIC photo and has nothing more, so no browser can decode it.
  const live = new File(['....ftypheic'], 'live.heic', { type: 'image/heic' });
  const photos = [await photoOf(60, 40, 'a.jpg'), live, await photoOf(60, 50, 'b.jpg')];
  // The failure is returned and not thrown, because the rest of the files did come in.
  expect(await bring(editor, photos, isCurrent)).toMatch(/^live\.heic: /);
  expect(editor.getChildren(editor.state.currentPageId).map(({ name }) => name)).toEqual(['a', 'b']);
  // The photos that came are still one step of the history.
  editor.undoAction();
  expect(editor.getChildren(editor.state.currentPageId)).toEqual([]);
});

test('files come into the selected frame where that lies, and never into what came before them', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const drawing = new File([svg('<rect width="10" height="10" fill="red"/>')], 'a.svg');
  const drop = (x: number) => importDesignFiles(editor, [drawing], isCurrent, { x, y: 100 });
  const frame = editor.createShape('FRAME', 0, 0, 200, 200);
  // Children of the frame first, then those of the page. The frame itself is one of the latter, so
  // the page starts at 1.
  const counts = () => [frame, editor.state.currentPageId].map((id) => editor.getChildren(id).length);
  editor.select([frame]);
  // Each import selects what it brought. The second drawing must go into the frame beside the
  // first, and not into the first.
  for (const x of [100, 102]) await drop(x);
  expect(counts()).toEqual([2, 1]);
  // To the right of the frame, which ends at 200, so these go to the page: the frame and two
  // drawings make 3.
  for (const x of [400, 402]) await drop(x);
  expect(counts()).toEqual([2, 3]);
  // Without a place they come into its middle.
  editor.select([frame]);
  await importDesignFiles(editor, [drawing], isCurrent);
  // The middle of the frame is at 100, and half of the drawing's 10 pixels is taken off.
  expect(editor.getChildren(frame).at(-1)).toMatchObject({ x: 95, y: 95 });
});

/**
 * As high as its content, with a fixed width. In a frame 320 wide the padding leaves 300, so a
 * photo of 400 × 800 becomes 300 × 600.
 */
const column = {
  layoutMode: 'VERTICAL',
  primaryAxisSizing: 'HUG',
  paddingTop: 10,
  paddingLeft: 10,
  paddingRight: 10,
} as const;

/**
 * Hugs its content in both directions, so it offers no width or height of its own to fit a photo
 * to.
 */
const button = { ...column, layoutMode: 'HORIZONTAL', counterAxisSizing: 'HUG', height: 30 } as const;

// Large photos shrink to fit the frame of 320 × 320. One of 400 × 300 is scaled by 0.8 to 320 ×
// 240 and has 40 left above it. One of 160 × 120 keeps its size and lies in the middle, at 80 and
// 100. The given point doesn't move a photo that fills the frame.
test.each<[string, Partial<DesignNode>, Point | undefined, [number, number], Partial<DesignNode>]>([
  ['fills the frame that was chosen', {}, undefined, [400, 300], { x: 0, y: 40, width: 320, height: 240 }],
  ['fills it wherever it is dropped', {}, { x: 20, y: 300 }, [300, 400], { x: 0, y: 0, width: 240, height: 320 }],
  ['lies in a turned one as in others', { rotation: 30 }, undefined, [800, 300], { width: 320, height: 120 }],
  ['is as wide as a column that grows with it', column, undefined, [400, 800], { x: 10, width: 300, height: 600 }],
  ['never gets larger', {}, undefined, [160, 120], { x: 80, y: 100, width: 160, height: 120 }],
  ['keeps its size in a button that is higher', button, undefined, [24, 24], { width: 24, height: 24 }],
  ['keeps its size in a section', { type: 'SECTION' }, undefined, [400, 300], { width: 400, height: 300 }],
])('a photo %s', async (_, fields, point, [width, height], place) => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const frame = editor.createShape('FRAME', 0, 0, 320, 320);
  // Changes the graph directly, so this is no step of the history, and the undo below reaches only
  // the photo.
  editor.graph.updateNode(frame, fields);
  editor.select([frame]);
  await importDesignFiles(editor, [await photoOf(width, height)], isCurrent, point);
  expect(editor.getChildren(frame)).toMatchObject([place]);
  editor.undoAction();
  // The frame must stay, without its photo.
  expect(editor.getChildren(frame)).toEqual([]);
});

test('photos and drawings that fill a frame lie a little further down each, also with their outlines', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const frame = editor.createShape('FRAME', 0, 0, 200, 200);
  editor.select([frame]);
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" width="800" height="800"><rect x="80" y="80" width="400" height="400" stroke="red" stroke-width="40"/></svg>';
  // Both are shrunk to 200 × 200. The point at 20, 20 doesn't count for the first, and the second
  // still moves on by 24.
  await importDesignFiles(editor, [await photoOf(600, 600), new File([drawing], 'a.svg')], isCurrent, { x: 20, y: 20 });
  const [photo, drawn] = editor.getChildren(frame);
  expect([photo, drawn]).toMatchObject([
    { x: 0, y: 0, width: 200, height: 200 },
    { x: 24, y: 24, width: 200, height: 200 },
  ]);
  const [shape] = editor.getChildren(drawn.id);
  // The drawing went from 800 to 200, a quarter. So 80 becomes 20, 400 becomes 100 and the outline
  // goes from 40 to 10.
  expect(shape).toMatchObject({ x: 20, y: 20, width: 100, height: 100, strokes: [{ weight: 10 }] });

  // An import leaves its layers selected, so the selection is the photo that just came.
  const choose = async () => {
    await importDesignFiles(editor, [await photoOf(600, 600)], isCurrent);
    return editor.getSelectedNodes().map(({ x, y }) => [x, y]);
  };
  // Choosing the frame again starts over at its corner. Without that, the next photo lies 24
  // further than the last, which is why the second call differs.
  editor.select([frame]);
  expect([await choose(), await choose()]).toEqual([[[0, 0]], [[24, 24]]]);
  // Close up, the frame's middle is out of view.
  editor.store.setState({ zoom: 10, panX: 0, panY: 0 });
  // At zoom 10 the view covers 80 × 60 of the design, while the middle of the frame is at 100,
  // 100.
  editor.select([frame]);
  expect(await choose()).toEqual([[0, 0]]);
});

test('a small SVG that unfolds into more layers than a design may have leaves none of them', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  // Each group uses the next one twice, so the first alone unfolds into 2 to the 12th, or 4096,
  // paths. The groups after it are drawn where they stand, too: 8191 paths altogether, and the
  // groups around them come on top.
  const twice = (k: number) => `<g id="g${k}">${`<use href="#g${k + 1}"/>`.repeat(2)}</g>`;
  const text = svg(`${Array.from({ length: 12 }, (_, k) => twice(k)).join('')}<path id="g12" d="M0 0h1v1z"/>`);
  await expect(importDesignFiles(editor, [new File([text], 'a.svg')], isCurrent)).rejects.toThrow(
    'больше 10 000 слоёв',
  );
  // The refusal must come without a part of the drawing staying on the page.
  expect(editor.getChildren(editor.state.currentPageId)).toEqual([]);
});

test('whoever keeps the clipboard closed reads what can be pasted', async () => {
  const editor = createEditor();
  // What a browser does when its user doesn't let the page read the clipboard.
  const refused = vi.spyOn(navigator.clipboard, 'read').mockRejectedValue(new Error('Read permission denied.'));
  await expect(pasteIntoDesign(editor, {}, isCurrent)).rejects.toThrow('Сначала скопируйте элементы');
  refused.mockRestore();
});

/** What comes with a press on Ctrl+V. */
function pasted(files: readonly File[], texts: Record<string, string>) {
  // A real DataTransfer, so files and texts are read through the same interface as from a paste
  // event.
  const data = new DataTransfer();
  for (const file of files) data.items.add(file);
  for (const [type, text] of Object.entries(texts)) data.setData(type, text);
  return async () => contentsOfPaste(data);
}

// The columns are the names of the files, the texts beside them and the layers that should come.
// The same two files are one picture in two forms when nothing else is there, and two pictures
// when the text lists their names.
test.each<[string, string[], Record<string, string>, string[]]>([
  ['several files and their names, as on a Mac', ['a.png', 'й b.png'], { 'text/plain': 'a\rй b.png' }, ['a', 'й b']],
  ['a file and its path, as on Linux', ['a.png'], { 'text/plain': '/home/anna/a.png' }, ['a']],
  ['files without names', ['a.png', 'b.png', 'b.jpg'], {}, ['a', 'b', 'b']],
  ['one picture in several forms', ['image.png', 'image.jpg'], {}, ['Image']],
  [
    'files that are called like forms',
    ['image.png', 'image.jpg'],
    { 'text/plain': 'image.png\rimage.jpg' },
    ['Image', 'Image'],
  ],
  ['cells with their picture', ['image.png'], { 'text/plain': 'image', 'text/html': '<td>image</td>' }, ['image']],
  ['a text about a picture', ['a.png'], { 'text/plain': 'a.png is new' }, ['a.png is new']],
])('%s: of %j with %j come %j', async (_, names, texts, layers) => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const content = await png();
  // The content is a PNG throughout, also under the names and types of JPEG. What counts in these
  // cases are names and types.
  const files = names.map(
    (name) => new File([content], name, { type: /png$/.test(name) ? 'image/png' : 'image/jpeg' }),
  );
  await pasteIntoDesign(editor, {}, isCurrent, { read: pasted(files, texts) });
  // A text layer is listed by its text and a picture by its name, so one list shows which of the
  // two came.
  expect(editor.getChildren(editor.state.currentPageId).map(({ name, text }) => text || name)).toEqual(layers);
});

test('a copied file that a design can’t take is refused with the reason, also among pictures, and never pasted as its name', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const film = new File(['0'], 'a.mp4', { type: 'video/mp4' });
  const picture = new File([await png()], 'b.png', { type: 'image/png' });
  // Alone, and after a picture that could have come in: then that must not come either.
  for (const files of [[film], [picture, film]]) {
    // The names are beside the files, one to a line, as some systems do it. They would be the
    // tempting thing to paste once the files fail.
    const read = pasted(files, { 'text/plain': files.map(({ name }) => name).join('\r') });
    await expect(pasteIntoDesign(editor, {}, isCurrent, { read })).rejects.toThrow('Поддерживаются SVG');
  }
  expect(editor.getChildren(editor.state.currentPageId)).toEqual([]);
});

test('a picture and a text of other programs can be pasted, for one question of the browser each', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const readText = vi.spyOn(navigator.clipboard, 'readText');
  // Answers one paste with a picture and the next with a text. A third read would not get either.
  const read = vi
    .spyOn(navigator.clipboard, 'read')
    .mockResolvedValueOnce([new ClipboardItem({ 'image/png': await png() })])
    .mockResolvedValueOnce([new ClipboardItem({ 'text/plain': 'Да\r\nНет' })]);
  await pasteIntoDesign(editor, {}, isCurrent);
  await pasteIntoDesign(editor, {}, isCurrent);
  // A browser may ask its user at each call, so a paste may read once and must not try readText as
  // well.
  expect([read, readText].map((asked) => asked.mock.calls.length)).toEqual([2, 0]);
  const [picture, text] = editor.getChildren(editor.state.currentPageId);
  expect(picture.fills[0].type).toBe('IMAGE');
  // In the middle of the view, however large it is.
  expect([picture.x + picture.width / 2, picture.y + picture.height / 2]).toEqual([400, 300]);
  // Line ends of Windows become plain ones, since a stray \r would stay in the text.
  expect(text.text).toBe('Да\nНет');
  readText.mockRestore();
  read.mockRestore();
});

test('texts from elsewhere come into the chosen frame as pictures do, and none covers the one before', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const frame = editor.createShape('FRAME', 100, 100, 400, 300);
  editor.select([frame]);
  for (const text of ['Да', 'Нет'])
    await pasteIntoDesign(editor, {}, isCurrent, { read: pasted([], { 'text/plain': text }) });
  const [first, second] = editor.getChildren(frame);
  expect([first.text, second.text]).toEqual(['Да', 'Нет']);
  // Places are relative to the frame, so 200 is the middle of its 400 although it stands at 100.
  // The second text is 24 further each way, though the first was the one selected.
  expect([first.x + first.width / 2, second.x - first.x, second.y - first.y]).toEqual([200, 24, 24]);
});

test('letters that were copied in the text of a design keep their looks in a text of their own', async () => {
  const editor = createEditor();
  // The run starts at 4 and has 4 letters, so "sale" is bold and "Big" isn't.
  const letters = { text: 'Big sale', styleRuns: [{ start: 4, length: 4, style: { fontWeight: 700 } }] };
  // Comes under a type of its own beside the plain text, which other programs read. The paste has
  // to prefer it, as the plain text knows nothing of the bold letters.
  const looks = JSON.stringify({ id: '1', ...letters, lines: [null] });
  const read = pasted([], { 'text/plain': letters.text, [copiedTextType]: looks });
  await pasteIntoDesign(editor, {}, isCurrent, { read });
  expect(editor.getChildren(editor.state.currentPageId)).toMatchObject([letters]);
});

test('a copied file of which the browser tells only the name is no text, unless that comes with the keyboard', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const name = '/home/anna/a.png';
  // The browser's clipboard gives a path and no file, which looks just like a copied file that it
  // keeps to itself.
  const read = vi.spyOn(navigator.clipboard, 'read').mockResolvedValue([new ClipboardItem({ 'text/plain': name })]);
  await expect(pasteIntoDesign(editor, {}, isCurrent)).rejects.toThrow('только имя файла');
  read.mockRestore();
  // A paste event would have brought the file along. So the same path is what somebody copied as a
  // text, and stays one.
  await pasteIntoDesign(editor, {}, isCurrent, { read: pasted([], { 'text/plain': name }) });
  expect(editor.getChildren(editor.state.currentPageId).map(({ text }) => text)).toEqual([name]);
});

test.each([
  [new DamagedFragmentError('Duplicate fragment source 1:2'), /повреждёнными/],
  [new MissingComponentError('Missing fragment component 1:2'), /остался в другом файле/],
])('layers of other programs that can’t be pasted say what to do: %s', async (failure, message) => {
  const editor = createEditor();
  // Throws in place of reading real layers, so the test needs no damaged data from another
  // program. What is checked is how the error is put into words.
  vi.spyOn(editor, 'pasteFromHTML').mockImplementation(() => {
    throw failure;
  });
  // Some HTML has to be there, or the paste wouldn't get as far as the method above.
  const items = vi
    .spyOn(navigator.clipboard, 'read')
    .mockResolvedValue([new ClipboardItem({ 'text/html': new Blob(['<b>1</b>'], { type: 'text/html' }) })]);
  await expect(pasteIntoDesign(editor, {}, isCurrent)).rejects.toThrow(message);
  items.mockRestore();
});

test('what was copied comes again with each paste, and cutting takes it away', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const count = () => editor.getChildren(editor.state.currentPageId).length;
  editor.select([editor.createShape('RECTANGLE', 0, 0, 10, 10)]);
  const clipboard: ShellClipboard = {};
  // The third argument makes it a cut: the layer goes away once it has been copied.
  await copyDesignSelection(editor, clipboard, true, isCurrent);
  expect(count()).toBe(0);
  await pasteIntoDesign(editor, clipboard, isCurrent);
  await pasteIntoDesign(editor, clipboard, isCurrent);
  // The copy isn't used up by the first paste.
  expect(count()).toBe(2);
  await pasteIntoDesign(editor, clipboard, isCurrent, { place: { x: 300, y: 200 } });
  // The place is where the middle goes: 300 and 200, less half of 10.
  expect(editor.getChildren(editor.state.currentPageId)[2]).toMatchObject({ x: 295, y: 195 });
});

test('cutting waits for a layer that is still being dragged', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const count = () => editor.getChildren(editor.state.currentPageId).length;
  editor.select([editor.createShape('RECTANGLE', 0, 0, 10, 10)]);
  // Begins an edit such as dragging, and gives back the function that ends it.
  const letGo = editor.beginInteractiveEdit();
  const cutting = copyDesignSelection(editor, {}, true, isCurrent);
  // Time enough for a cut that doesn't wait to take the layer away and be noticed.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(count()).toBe(1);
  letGo();
  await cutting;
  expect(count()).toBe(0);
});

test('a cut that is taken back at once brings its layers back, and not the step before', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  const id = editor.createShape('RECTANGLE', 0, 0, 10, 10);
  editor.select([id]);
  const clipboard: ShellClipboard = {};
  // Not awaited, so that the undo comes while the cut is still under way.
  const cutting = copyDesignSelection(editor, clipboard, true, isCurrent);
  editor.undoAction();
  await cutting;
  // The step before the cut made this rectangle. An undo that missed the cut would have removed it
  // for good.
  expect(editor.getNode(id)).toBeDefined();
  // Taking back the cut doesn't take back the copy, which can still be pasted.
  expect(clipboard.snapshot?.roots).toHaveLength(1);
});

test('where scripts have no clipboard, layers go there by a copy event, and a newer copy from elsewhere still wins', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  editor.select([editor.createShape('RECTANGLE', 0, 0, 10, 10)]);
  // Stands for the system's clipboard: the copy event writes into it, and the check reads from it.
  const clipboardData = new DataTransfer();
  const spies = [
    vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as unknown as Clipboard), // as without HTTPS
    vi
      .spyOn(document, 'execCommand')
      .mockImplementation(() => !document.body.dispatchEvent(new ClipboardEvent('copy', { ...event, clipboardData }))),
  ];
  const clipboard: ShellClipboard = {};
  await copyDesignSelection(editor, clipboard, false, isCurrent);
  // Asks the next call to compare the copy kept here with the clipboard.
  clipboard.mayBeOld = true;
  // The clipboard still has what was written there, so the copy is kept and the question is
  // settled.
  await dropOldCopy(clipboard, async () => contentsOfPaste(clipboardData));
  expect([clipboard.snapshot !== undefined, clipboard.mayBeOld]).toEqual([true, false]);
  clipboard.mayBeOld = true;
  // A menu can't know what was copied last, and pastes what was copied here.
  expect([await dropOldCopy(clipboard), clipboard.snapshot !== undefined]).toEqual([true, true]);
  // Another text lies there now, so the layers kept here are out of date and have to go.
  await dropOldCopy(clipboard, pasted([], { 'text/plain': 'new' }));
  expect(clipboard.snapshot).toBeUndefined();
  for (const spy of spies) spy.mockRestore();
});

/**
 * It must be cancelable: dispatchEvent returns false only if a listener called preventDefault, and
 * the replaced execCommand reports success from that.
 */
const event = { bubbles: true, cancelable: true };

test('a word that is copied before the layers are encoded stays what was copied last', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  editor.select([editor.createShape('RECTANGLE', 0, 0, 10, 10)]);
  let held: ClipboardItem[] = [];
  // Takes the items once all their contents are ready, as a browser does. If one of them fails,
  // held keeps what it had.
  const write = vi.spyOn(navigator.clipboard, 'write').mockImplementation(async (items) => {
    await Promise.all(items[0].types.map((type) => items[0].getType(type)));
    held = items;
  });
  const read = vi.spyOn(navigator.clipboard, 'read').mockImplementation(async () => held);
  const clipboard: ShellClipboard = {};
  const copying = copyDesignSelection(editor, clipboard, false, isCurrent);
  // The word lands in the clipboard while the layers are still being encoded, and the copy event
  // is how the page hears of it.
  held = [new ClipboardItem({ 'text/plain': 'word' })];
  window.dispatchEvent(new Event('copy'));
  // The late write must not win over the word, whichever way it ends.
  await copying;
  clipboard.mayBeOld = true;
  await dropOldCopy(clipboard);
  await pasteIntoDesign(editor, clipboard, isCurrent);
  expect(editor.getSelectedNode()?.text).toBe('word');
  write.mockRestore();
  read.mockRestore();
});

test('what was copied here is forgotten once something else was copied elsewhere', async () => {
  const editor = createEditor({ getViewportSize: () => ({ width: 800, height: 600 }) });
  editor.select([editor.createShape('RECTANGLE', 0, 0, 10, 10)]);
  let held: ClipboardItem[] = [];
  // Takes the items at once, with contents that may still be on their way.
  const write = vi.spyOn(navigator.clipboard, 'write').mockImplementation(async (items) => {
    held = items;
  });
  const read = vi.spyOn(navigator.clipboard, 'read').mockImplementation(async () => held);
  const clipboard: ShellClipboard = {};
  // Each check has to raise the flag anew, as happens when something may have been copied
  // elsewhere.
  const isKept = async () => {
    clipboard.mayBeOld = true;
    await dropOldCopy(clipboard);
    return clipboard.snapshot !== undefined;
  };
  await copyDesignSelection(editor, clipboard, false, isCurrent);
  // The clipboard holds our own copy, so it is kept.
  const kept = [await isKept()];
  // The same layer, copied in another window.
  await copyDesignSelection(editor, {}, false, isCurrent);
  kept.push(await isKept());
  // The layer is the same in both copies, so the two must be told apart by more than their
  // content.
  expect(kept).toEqual([true, false]);

  await copyDesignSelection(editor, clipboard, false, isCurrent);
  clipboard.mayBeOld = true;
  // Some browsers don't know the permission and reject the question itself, which must not end the
  // check.
  const asked = vi.spyOn(navigator.permissions, 'query').mockRejectedValue(new TypeError('Not a permission'));
  // One refusal only: the second call can read again and finds our own copy.
  read.mockRejectedValueOnce(new Error('Not allowed'));
  // A browser that asks each time has asked, and nothing is to be pasted.
  expect([await dropOldCopy(clipboard), await dropOldCopy(clipboard)]).toEqual([false, true]);
  asked.mockRestore();
  write.mockRestore();
  read.mockRestore();
});
