/*
 * Checks the drawing helpers against the real library in Node. The tests share one loaded copy,
 * and compare `living` before and after their work to find objects that nobody deleted. The last
 * test breaks that copy, so it has to stay last.
 */
import { statSync } from 'node:fs';
import { expect, test } from 'vitest';
import { drawPath, loadDrawingLibrary, onDrawingLibraryBroken, pathCommands, releasing } from '.';
import { drawingLibrarySize } from './loadDrawingLibrary';
import { breakDrawingLibrary, countDrawingObjects, drawPixels } from './testing';

const library = await loadDrawingLibrary();
const living = countDrawingObjects(library);

test('the size by which its progress is told is that of the file', () => {
  // `readToEnd` divides by this constant, so with a file of another size the share would not end
  // at 1.
  expect(statSync('node_modules/canvaskit-wasm/bin/full/canvaskit.wasm').size).toBe(drawingLibrarySize);
});

test('what is drawn without a screen can be read, and nothing of it stays', () => {
  const before = living();
  const pixels = drawPixels(library, 4, 2, (canvas) =>
    releasing((own) => {
      const paint = own(new library.Paint());
      paint.setColor([1, 0, 0, 0.5]);
      canvas.drawRect([0, 0, 2, 2], paint);
    }),
  );
  // Half of 255 is 127.5, which comes out as 128, hex 80. Red stays `ff`, so colours are read
  // without alpha multiplied in.
  expect([pixels.at(0, 0), pixels.at(3, 1)]).toEqual(['ff000080', '00000000']);
  expect(living()).toEqual(before);
});

test('objects are released also when the work fails, and forgotten ones are counted', () => {
  const before = living();
  const fail = () =>
    releasing((own) => {
      // Two objects are owned here: the builder, and the path that `snapshot` makes of it.
      own(own(new library.PathBuilder()).addRect([0, 0, 1, 1]).snapshot());
      own(library.ImageFilter.MakeBlur(1, 1, library.TileMode.Decal, null));
      throw new Error('Out of paint');
    });
  expect(fail).toThrow('Out of paint');
  expect(living()).toEqual(before);
  const forgotten = new library.PictureRecorder();
  forgotten.beginRecording([0, 0, 1, 1]);
  const picture = forgotten.finishRecordingAsPicture();
  expect(living()).toEqual({ ...before, Picture: 1, PictureRecorder: 1 });
  picture.delete();
  forgotten.delete();
});

test.each([
  [3, 4],
  [100, 4],
  [3000, 8],
])('a circle of radius %i becomes %i curves that lie on it', (radius, count) => {
  const circle = drawPath(library, (path) => path.addOval([0, 0, 2 * radius, 2 * radius]));
  const commands = pathCommands(circle);
  circle.delete();
  const middles = commands.flatMap(([letter, a, b, end], k) => {
    if (letter !== 'C') return [];
    // A cubic doesn't name its own start, which is the last point of the command before it.
    const start = commands[k - 1][commands[k - 1].length - 1];
    return [0.2, 0.5, 0.8].map((t) => {
      const [x, y] = [0, 1].map(
        (axis) =>
          (1 - t) ** 3 * +start[axis] +
          3 * (1 - t) ** 2 * t * a[axis] +
          3 * (1 - t) * t ** 2 * b[axis] +
          t ** 3 * end[axis],
      );
      return Math.abs(Math.hypot(x - radius, y - radius) - radius);
    });
  });
  expect(middles).toHaveLength(3 * count);
  // The limit doesn't grow with the radius. Four usual curves stray by about 0.027 at radius 100,
  // but by about 0.8 at 3000, hence eight there.
  expect(Math.max(...middles)).toBeLessThan(0.05);
});

test('released surfaces give their pixels back', () => {
  // More than fits into the library's memory at once.
  for (let k = 0; k < 70; k++) {
    const width = releasing((own) => {
      // Each takes 4096 × 4096 × 4 bytes, or 64 MiB, so 70 come to 4480 MiB, more than 32-bit
      // addresses reach.
      const surface = library.MakeSurface(4096, 4096);
      return surface && own(surface).width();
    });
    expect(width).toBe(4096);
  }
});

test.each(['PNG', 'JPEG', 'WEBP'] as const)('pictures go out as %s', (format) => {
  const surface = library.MakeSurface(2, 2);
  const image = surface?.makeImageSnapshot();
  expect(image?.encodeToBytes(library.ImageFormat[format], 90)?.length).toBeGreaterThan(20);
  image?.delete();
  surface?.delete();
});

test('a library that broke does nothing more, and is given to nobody', async () => {
  const told: unknown[] = [];
  const end = onDrawingLibraryBroken((broken) => told.push(broken));
  const path = new library.PathBuilder();
  const surface = library.MakeSurface(1, 1);
  breakDrawingLibrary(library);
  // The guard already holds the first trap, so listeners are told only once.
  breakDrawingLibrary(library);
  end();
  // Both objects are older than the break. The guards sit on the prototypes, so they reach these
  // too: drawing throws the kept trap, while deleting quietly does nothing.
  expect(() => path.lineTo(1, 1)).toThrow(WebAssembly.RuntimeError);
  expect(() => path.delete()).not.toThrow();
  expect(() => surface?.dispose()).not.toThrow();
  const next = await loadDrawingLibrary();
  expect(told).toEqual([library]);
  expect(next).not.toBe(library);
  expect(drawPixels(next, 1, 1, (canvas) => canvas.clear(next.RED)).at(0, 0)).toBe('ff0000ff');
  expect(await loadDrawingLibrary()).toBe(next);
});
