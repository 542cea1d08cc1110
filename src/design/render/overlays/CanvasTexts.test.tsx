/*
 * Checks how single lines come out when the browser has to set letters that the studio's fonts
 * lack, and where a right-to-left line is placed. The font is loaded once for all tests. Each test
 * then makes its own CanvasTexts, draws on a small surface, compares encoded bytes or raw pixels,
 * and clears the lines at its end. Two tests need Chinese letters on the machine and are skipped
 * where two different ones look alike.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { fontManager } from '#design/text';
import { loadDrawingLibrary } from '#platform/drawing';
import { drawPixels, readSurface } from '#platform/drawing/testing';
import { sharedFontProvider } from '../text/sharedFontProvider';
import { CanvasTexts } from './CanvasTexts';

beforeAll(async () => {
  fontManager.setBundledFontLocator((file) => `./design-assets/${file}`);
  await fontManager.loadFont('Inter');
});

const look = { color: { r: 0, g: 0, b: 0, a: 1 }, size: 20 };

/**
 * Letters without a glyph usually come out as the same box, so equal data URLs for two different
 * letters mean that the device has neither.
 */
function drawnByBrowser(text: string): string {
  const canvas = document.createElement('canvas');
  const pen = canvas.getContext('2d');
  if (pen) pen.font = '20px sans-serif';
  pen?.fillText(text, 10, 30);
  return canvas.toDataURL();
}

/** Not every machine has Chinese letters. */
const hasLetters = drawnByBrowser('比') !== drawnByBrowser('数');

test.skipIf(!hasLetters)('letters that the studio’s fonts lack are those of the device', async () => {
  const drawing = await loadDrawingLibrary();
  const texts = new CanvasTexts(drawing, sharedFontProvider(drawing));
  // The bytes are joined into a string because `toBe` compares arrays by identity, and two equal
  // pictures would then count as different.
  const draw = (text: string) => {
    const surface = drawing.MakeSurface(60, 40);
    if (!surface) throw new Error('There is no surface.');
    texts.draw(surface.getCanvas(), text, { x: 4, y: 4 }, look);
    const image = surface.makeImageSnapshot();
    const bytes = image.encodeToBytes()?.join();
    image.delete();
    surface.delete();
    return bytes;
  };
  expect(draw('比')).not.toBe(draw('数'));
  // Two letters of size 20 take about 40 pixels, so a limit of 30 forces the line to be shortened.
  expect(texts.measure('比率', { ...look, maxWidth: 30 }).width).toBeLessThanOrEqual(30);
  texts.clear();
});

test.skipIf(!hasLetters)('letters of the device have no dark seams', async () => {
  const drawing = await loadDrawingLibrary();
  const texts = new CanvasTexts(drawing, sharedFontProvider(drawing));
  const white = { r: 1, g: 1, b: 1, a: 1 };
  const { bytes } = drawPixels(drawing, 60, 40, (canvas) => {
    canvas.clear(drawing.WHITE);
    texts.draw(canvas, '角丸', { x: 4, y: 4 }, { color: white, size: 10 });
  });
  // White on white must stay white: a letter edge blended with black would pull the lowest byte
  // down. The alpha bytes are 255 too, since the canvas was cleared with an opaque colour.
  expect(Math.min(...bytes)).toBeGreaterThan(250);
  texts.clear();
});

test('a browser that makes the pixels of a canvas up gets no stripes in the place of letters', async () => {
  const stripes = (_x: number, _y: number, width: number, height: number) => {
    const image = new ImageData(width, height);
    image.data.forEach((_, k, data) => {
      data[k] = [255, 0, 90, 255][k % 4];
    });
    return image;
  };
  // The replacement has to be in place before the draw, because a line is set when it is first
  // asked for. It is taken back before the expectation, so that a failure can't leave it to the
  // next test.
  const read = vi.spyOn(OffscreenCanvasRenderingContext2D.prototype, 'getImageData').mockImplementation(stripes);
  const drawing = await loadDrawingLibrary();
  const texts = new CanvasTexts(drawing, sharedFontProvider(drawing));
  const { bytes } = drawPixels(drawing, 60, 40, (canvas) => {
    canvas.clear(drawing.WHITE);
    texts.draw(canvas, '比', { x: 4, y: 4 }, look);
  });
  read.mockRestore();
  const isGrey = (k: number) => bytes[k] === bytes[k + 1] && bytes[k] === bytes[k + 2];
  // Black letters on white give equal red, green and blue even at soft edges, while a single
  // stripe pixel of 255, 0, 90 breaks this.
  expect(Array.from({ length: bytes.length / 4 }, (_, k) => isGrey(4 * k))).not.toContain(false);
  texts.clear();
});

test('a name runs in the direction of its first letter, from its point', async () => {
  const drawing = await loadDrawingLibrary();
  const texts = new CanvasTexts(drawing, sharedFontProvider(drawing));
  const surface = drawing.MakeSurface(200, 40);
  if (!surface) throw new Error('There is no surface.');
  texts.draw(surface.getCanvas(), 'ש..........', { x: 4, y: 4 }, look);
  const pixels = readSurface(drawing, surface);
  // Gives the inked columns between two rows in ascending order, so the first entry is the
  // leftmost ink. Over the full height that is a point near x = 4; in the upper 18 rows it is the
  // Hebrew letter, which stands beyond 40 because the line runs from right to left.
  const inked = (from: number, to: number) =>
    Array.from({ length: 200 }, (_, x) => x).filter((x) =>
      Array.from({ length: to - from }, (_, y) => pixels.at(x, from + y)).some((color) => color !== '00000000'),
    );
  // The points stand below the letter's middle.
  expect([inked(0, 40)[0] < 10, inked(0, 18)[0] > 40]).toEqual([true, true]);
  surface.delete();
  texts.clear();
});
