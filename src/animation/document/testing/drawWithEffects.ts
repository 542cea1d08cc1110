import type { Vector } from '#basics';
import { createEffect } from '../effects/createEffect';
import { layerEffectsToSvgFilter } from '../filters/layerEffectsToSvgFilter';

/** Effect types, each with the values that differ from the catalogue's. */
export type EffectStack = [type: string, params?: Record<string, number | string>][];

/** SVG elements within 50 pixels around (0, 0), drawn with effects as exporters do it, from a picture file of 200 × 200. */
export async function drawWithEffects(
  elements: string,
  stack: EffectStack,
  transform = new DOMMatrix(),
  pixel: Vector = [1, 1],
): Promise<DrawnPicture> {
  const effects = stack.map(([type, params]) => {
    const effect = createEffect(type);
    return { ...effect, params: { ...effect.params, ...params } };
  });
  const bounds = { minX: -50, minY: -50, maxX: 50, maxY: 50 };
  const { defs, before, after } = layerEffectsToSvgFilter(effects, 0, '', bounds, { pixel });
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200" viewBox="-100 -100 200 200"><defs>${defs}</defs><g transform="${transform}">${before}${elements}${after}</g></svg>`)}`;
  await image.decode();
  const canvas = new OffscreenCanvas(200, 200).getContext('2d');
  if (!canvas) throw new Error('The browser gives no canvas.');
  canvas.drawImage(image, 0, 0);
  const { data } = canvas.getImageData(0, 0, 200, 200);
  const colorAt = (x: number, y: number) => {
    const point = transform.transformPoint({ x, y });
    const start = 4 * (200 * Math.floor(point.y + 100) + Math.floor(point.x + 100));
    return [...data.slice(start, start + 4)];
  };
  return { data, colorAt };
}

export interface DrawnPicture {
  /** Red, green, blue and alpha of all pixels. */
  data: Uint8ClampedArray;
  /** The same at one point of the elements' own coordinates. */
  colorAt(x: number, y: number): number[];
}
