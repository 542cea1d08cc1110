/*
 * Draws shaders on a real graphics adapter and judges them by their pixels. One way leads through
 * the rasterizer, which gives the bytes of an image file or rejects with a reason; the other
 * through a mounted design canvas, where a still frame gives way to live ones during play and
 * comes back afterwards. The mounted canvas is shared with the cleanup, so that it is destroyed
 * even when an expectation fails halfway.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createEditor } from '#design/editor';
import type { ShaderPreset } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects } from '#platform/drawing/testing';
import { type DesignCanvas, mountDesignCanvas } from '../surfaces/mountDesignCanvas';
import { createShaderRasterizer } from './createShaderRasterizer';

const effect = (type: string, props: Record<string, unknown> = {}): ShaderPreset => ({ components: [{ type, props }] });
const red = effect('SolidColor', { color: '#ff0000' });

/** Not every machine can draw so, even by software. */
const hasAdapter = Boolean(await navigator.gpu?.requestAdapter());
/**
 * `skipIf` decides while the tests are being registered, so the adapter has to be awaited at the
 * top of the module and not in a hook.
 */
const drawingTest = test.skipIf(!hasAdapter);

let mounted: DesignCanvas | undefined;
afterEach(() => {
  mounted?.destroy();
  document.body.replaceChildren();
});

/**
 * Gives four bytes per pixel: red, green, blue, alpha. The detour over a 2D canvas makes bitmaps
 * and canvases readable in the same way.
 */
async function pixelsOf(source: CanvasImageSource & { width: number; height: number }) {
  const copy = new OffscreenCanvas(source.width, source.height).getContext('2d');
  copy?.drawImage(source, 0, 0);
  return copy?.getImageData(0, 0, source.width, source.height).data ?? new Uint8ClampedArray();
}

drawingTest('a shader becomes an image file of the size asked for', async () => {
  const bytes = await createShaderRasterizer()?.render(red, { width: 30, height: 20 });
  const image = await createImageBitmap(new Blob([new Uint8Array(bytes ?? [])]));
  const [r, g, b, a] = await pixelsOf(image);
  // Leaves room for rounding of colours: 253 to 255 become 51, and 0 to 2 become 0.
  const near = [r, g, b, a].map((value) => Math.round(value / 5));
  expect([image.width, image.height, ...near]).toEqual([30, 20, 51, 0, 0, 51]);
});

// The first three fail on the type or address of an effect, the last once the 101st effect is
// counted.
drawingTest.each([
  ['unknown', effect('Nonsense'), 'There is no shader effect "Nonsense".'],
  ['from the internet', effect('ImageTexture', { url: 'https://example.org/a.png' }), /internet/],
  ['the camera', effect('WebcamTexture'), 'There is no shader effect "WebcamTexture".'],
  ['too much', { components: Array.from({ length: 101 }, () => red.components[0]) }, '100 effects'],
])('nothing is drawn of what is %s', async (_, preset, reason) => {
  await expect(createShaderRasterizer()?.render(preset, { width: 30, height: 20 })).rejects.toThrow(reason);
});

drawingTest('shaders show still, move while the design is played, and leave nothing behind', async () => {
  const editor = createEditor();
  const canvas = document.createElement('canvas');
  canvas.style.cssText = 'display: block; width: 100px; height: 60px';
  document.body.append(canvas);
  const board = await mountDesignCanvas(canvas, editor);
  mounted = board;
  const living = countDrawingObjects(await loadDrawingLibrary());
  // Draws and copies without a pause between, so no other frame can slip in. The hash depends on
  // the order of the bytes: 255 and then 0 give 255 * 31 + 0 = 7905.
  const look = async () => {
    board.renderNow();
    const pixels = await pixelsOf(canvas);
    return pixels.reduce((hash, value) => (hash * 31 + value) % 1_000_003, 0);
  };
  const { id } = editor.graph.createNode('RECTANGLE', editor.state.currentPageId, { width: 100, height: 60 });
  editor.graph.updateNode(id, {
    fills: [{ type: 'SOLID', color: { r: 0, g: 0, b: 0, a: 1 }, opacity: 1, visible: true }],
  });
  const empty = await look();
  editor.setShaderPaint([id], 'fills', 0, effect('Plasma', { speed: 10 }));
  await editor.settleShaderFrames();
  const still = await look();
  expect(still).not.toBe(empty);
  // Counted once the still frame exists, so that only what playing adds can make a difference.
  const before = living();

  editor.startPlay();
  await vi.waitFor(() => expect(board.renderer?.liveImages.size).toBe(1));
  const first = await look();
  // Looks again and again, as a new frame may take a while to arrive.
  await vi.waitFor(async () => expect(await look()).not.toBe(first));
  editor.stopPlay();
  await vi.waitFor(() => expect(board.renderer?.liveImages.size).toBe(0));
  expect(await look()).toBe(still);
  expect(living()).toEqual(before);
});
