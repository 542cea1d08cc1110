import { afterEach, expect, test, vi } from 'vitest';
import { checkCanvasReading } from './checkCanvasReading';

afterEach(() => vi.restoreAllMocks());

test('a browser that makes the pixels of a canvas up is told from one that doesn’t', () => {
  expect(checkCanvasReading).not.toThrow();
  vi.spyOn(OffscreenCanvasRenderingContext2D.prototype, 'getImageData').mockImplementation((_x, _y, width, height) => {
    const stripes = new ImageData(width, height);
    return new ImageData(
      stripes.data.map((_, k) => (k * 37) % 256),
      width,
      height,
    );
  });
  expect(checkCanvasReading).toThrow('Браузер подменяет содержимое холста');
});
