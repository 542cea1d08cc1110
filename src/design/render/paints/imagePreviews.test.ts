/*
 * Checks when pictures are drawn from smaller copies, which copies are asked for and in which
 * order, and that drawing falls back to the pictures themselves. The designs are drawn on a
 * surface of 60 by 20 pixels and read back as one row of six letters, two for each layer. Colours
 * tell the sources apart: red is the large original, green the small one and blue a copy. Counts
 * of living drawing objects before and after show whether everything was released.
 */
import { expect, test, vi } from 'vitest';
import { createEditorState, type EditorState } from '#design/editor';
import { solid } from '#design/scene/testing';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects, drawPixels, readSurface } from '#platform/drawing/testing';
import { CanvasRenderer } from '../core/CanvasRenderer';
import { renderFrame } from '../core/renderFrame';
import { createDesign, sketch } from '../testing/sketchLayers';
import { ImagePreviews } from './ImagePreviews';

const drawing = await loadDrawingLibrary();
loadTestFonts(drawing);
const living = countDrawingObjects(drawing);
const square = (side: number, color: number[]) =>
  drawPixels(drawing, side, side, (canvas) => canvas.clear(color)).toPng();
const [large, small] = [square(600, [1, 0, 0, 1]), square(100, [0, 1, 0, 1])];

/** A design with many pictures, of which it shows a large one, one that is repeated, and a small one. */
function openDesign(count = 129) {
  const image = (imageHash: string) => ({ ...solid(0, 0, 0), type: 'IMAGE', imageHash }) as const;
  const graph = createDesign([
    { width: 20, height: 20, fills: [image('large')] },
    { x: 20, width: 20, height: 20, fills: [{ ...image('large'), imageScaleMode: 'TILE', scale: 0.1 }] },
    { x: 40, width: 20, height: 20, fills: [image('small')] },
  ]);
  // These are in no layer. They only raise the number of pictures in the design, which decides
  // whether copies are used at all.
  for (let k = 0; k < count; k++) graph.images.set(`${k}`, small);
  graph.images.set('large', large).set('small', small);
  const surface = drawing.MakeSurface(60, 20);
  if (!surface) throw new Error('No surface.');
  const renderer = new CanvasRenderer(drawing, surface);
  const draw = (changes: Partial<EditorState> = {}) => {
    const state = { ...createEditorState(graph.getPages()[0].id), showRulers: false, ...changes };
    renderFrame(renderer, state, graph, { width: 60, height: 20, devicePixelRatio: 1 });
    return sketch(readSurface(drawing, surface)).split('\n')[0];
  };
  return { renderer, draw };
}

/** Copies are blue, to be told from what they are made of. */
const makeCopy = vi.fn(async (_: Uint8Array, side: number) => ({
  width: 600,
  height: 600,
  bytes: square(side, [0, 0, 1, 1]),
}));

test('a design with very many pictures is drawn from smaller copies, where that saves anything', async () => {
  const before = living();
  const { renderer, draw } = openDesign();
  const requestFrame = vi.fn();
  Object.assign(renderer, { requestFrame });
  renderer.imagePreviews.make = makeCopy;
  // The large picture leaves its places white until its copy is there. The small one has 100
  // pixels, fewer than a copy of 128, and shows at once.
  expect(draw()).toBe('WWWWGG');
  await vi.waitFor(() => expect(requestFrame).toHaveBeenCalledOnce());
  // One call serves both layers with the large picture: they need 20 and 600 * 0.1 = 60 pixels,
  // and 128 is enough for either.
  expect([draw(), makeCopy.mock.calls.map(([, side]) => side)]).toEqual(['BBBBGG', [128]]);
  // Until a larger one has come, the smaller one will do.
  expect(draw({ zoom: 10 })).toBe('BBBBBB');
  // At zoom 10 the 20 units of the first layer take 200 pixels, so a copy of 256 is due.
  await vi.waitFor(() => expect(makeCopy.mock.lastCall?.[1]).toBe(256));
  // 2000 pixels are more than the original has, so no copy would do and the original itself is
  // drawn.
  expect(draw({ zoom: 100 })).toBe('RRRRRR');
  renderer.destroy();
  expect(living()).toEqual(before);
});

test('copies for what is in view come first, and those that nobody shows any more not at all', async () => {
  const previews = new ImagePreviews(drawing, () => {});
  const finish: (() => void)[] = [];
  const copy = { width: 600, height: 600, bytes: square(100, [0, 0, 1, 1]) };
  previews.make = vi.fn(() => new Promise<typeof copy>((resolve) => finish.push(() => resolve(copy))));
  previews.isInView = (id) => id === 'h';
  for (const id of 'abcdefgh') previews.find(id, id, large, 100);
  // Eight were asked for, but four are made at a time; the next starts when one of these ends.
  expect(finish).toHaveLength(4);
  finish[0]();
  await vi.waitFor(() => expect(finish).toHaveLength(5));
  // All show larger now, and only one of them is drawn again.
  expect(previews.followScale(3)).toEqual([...'abcdefgh']);
  // At scale 3 a length of 100 needs 300 pixels, hence the 512 at the end. Only "e" asks again, so
  // nothing more is made for the others that were waiting.
  previews.find('e', 'e', large, 100);
  for (const end of finish) end();
  await vi.waitFor(() => expect(finish).toHaveLength(6));
  finish[5]();
  await vi.waitFor(() => expect(previews.find('e', 'e', large, 100)).toMatchObject({ width: 600 }));
  expect(vi.mocked(previews.make).mock.calls.map(([, side]) => side)).toEqual([128, 128, 128, 128, 128, 512]);
  previews.clear();
});

test.each<[string, number, typeof makeCopy | undefined]>([
  ['of few pictures', 0, makeCopy],
  ['where nothing makes copies', 129, undefined],
  ['whose copies can’t be made', 129, vi.fn(() => Promise.reject(new Error('No memory.')))],
])('a design %s is drawn from the pictures themselves', async (_, count, make) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { renderer, draw } = openDesign(count);
  if (make) renderer.imagePreviews.make = make;
  // Repeated, because a copy that fails does so only after the first draw, and the original shows
  // from then on.
  await vi.waitFor(() => expect(draw()).toBe('RRRRGG'));
  renderer.destroy();
  warn.mockRestore();
});

test('a picture that is too long for the graphics card shows all the same, in its place and size', () => {
  const before = living();
  const { renderer, draw } = openDesign(0);
  // Must be set before the first draw, which decodes the picture and keeps the result.
  renderer.longestImage = 100;
  expect(draw()).toBe('RRRRGG');
  // The size stays that of the whole picture, so that the layout doesn't change, while the bitmap
  // has shrunk to 100.
  expect(renderer.imageCache.find('large')).toMatchObject({ width: 600, height: 600 });
  expect(renderer.imageCache.find('large')?.image.width()).toBe(100);
  renderer.destroy();
  expect(living()).toEqual(before);
});
