/*
 * Draws every name's code on a canvas in both weights and compares the pixels with those of a
 * reference code. A name that looks the same as the reference counts as missing.
 */
import { expect, test } from 'vitest';
import './GlyphIcon.css';
import glyphCodes from './glyphCodes.json';

test.each([400, 700])('the font has a drawing of weight %i for every name', async (weight) => {
  const font = `${weight} 32px "Vux Kit Icons"`;
  // Also waits for the font, without which the canvas would draw with another one.
  expect(await document.fonts.load(font)).toHaveLength(1);
  const canvas = new OffscreenCanvas(32, 32).getContext('2d', { willReadFrequently: true });
  function drawingOf(code: number): string | undefined {
    if (!canvas) return undefined;
    canvas.clearRect(0, 0, 32, 32);
    canvas.font = font;
    canvas.fillText(String.fromCodePoint(code), 0, 32);
    return canvas.getImageData(0, 0, 32, 32).data.join();
  }
  const unknown = drawingOf(0xf8f0);
  const missing = Object.entries(glyphCodes).filter(([, code]) => drawingOf(Number.parseInt(code, 16)) === unknown);
  expect(missing).toEqual([]);
});
