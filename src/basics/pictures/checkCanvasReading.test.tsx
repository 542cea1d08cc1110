/*
 * Puts a changed `getImageData` on the prototype of one kind of context, as a browser that guards
 * against recognition would, and runs the check on both kinds. The other prototype stays
 * untouched, so its check still passes.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { checkCanvasReading } from './checkCanvasReading';

afterEach(() => vi.restoreAllMocks());

/** The browser changes what it hands out of a canvas. */
function changePixels(pen: typeof pens.element, change: (value: number, k: number) => number): void {
  // Taken before the spy is set; afterwards it would be the mock, which would call itself without
  // end.
  const read = pen.getImageData;
  vi.spyOn(pen, 'getImageData').mockImplementation(function (this: CanvasImageData, ...place) {
    const { data, width, height } = read.apply(this, place);
    return new ImageData(data.map(change), width, height);
  });
}

const pens: Record<'element' | 'offscreen', CanvasImageData> = {
  element: CanvasRenderingContext2D.prototype,
  offscreen: OffscreenCanvasRenderingContext2D.prototype,
};

test.each([
  ['element', 'offscreen'],
  ['offscreen', 'element'],
] as const)(
  'a browser that makes the pixels of an %s canvas up is told from one that doesn’t, or only adds a noise that nobody sees',
  (kind, other) => {
    const check = () => checkCanvasReading(kind);
    expect(check).not.toThrow();
    // Odd places change by 1, within the 4 that the check lets pass.
    changePixels(pens[kind], (value, k) => value ^ (k % 2));
    expect(check).not.toThrow();
    // Otherwise `read` would be the first spy in place of the browser's own method.
    vi.restoreAllMocks();
    changePixels(pens[kind], (_, k) => (k * 37) % 256);
    expect(check).toThrow('Браузер подменяет содержимое холста');
    expect(() => checkCanvasReading(other)).not.toThrow();
  },
);
