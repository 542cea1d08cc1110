import { expect, test } from 'vitest';
import { loadDrawingLibrary } from '#platform/drawing';
import { sharedFontProvider } from '../text/sharedFontProvider';
import { CanvasTexts } from './CanvasTexts';

const look = { color: { r: 0, g: 0, b: 0, a: 1 }, size: 20 };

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
  expect(texts.measure('比率', { ...look, maxWidth: 30 }).width).toBeLessThanOrEqual(30);
  texts.clear();
});
