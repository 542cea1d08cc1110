import { afterEach, expect, test, vi } from 'vitest';
import { checkCanvasReading } from './checkCanvasReading';

afterEach(() => vi.restoreAllMocks());

/** The browser changes what it hands out of a canvas. */
function changePixels(change: (value: number, k: number) => number): void {
  const read = OffscreenCanvasRenderingContext2D.prototype.getImageData;
  vi.spyOn(OffscreenCanvasRenderingContext2D.prototype, 'getImageData').mockImplementation(function (
    this: OffscreenCanvasRenderingContext2D,
    ...place
  ) {
    const { data, width, height } = read.apply(this, place);
    return new ImageData(data.map(change), width, height);
  });
}

test('a browser that makes the pixels of a canvas up is told from one that doesn’t, or only adds a noise that nobody sees', () => {
  expect(checkCanvasReading).not.toThrow();
  changePixels((value, k) => value ^ (k % 2));
  expect(checkCanvasReading).not.toThrow();
  vi.restoreAllMocks();
  changePixels((_, k) => (k * 37) % 256);
  expect(checkCanvasReading).toThrow('Браузер подменяет содержимое холста');
});
