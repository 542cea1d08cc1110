/*
 * Checks the effects by the pixels they draw rather than by their markup. `drawWithEffects`
 * renders a small drawing with a stack of effects; the tests then read single points through
 * `colorAt`, compare the alpha bytes, or let `difference` find the largest deviation between two
 * stacks.
 */
import { expect, test } from 'vitest';
import { EffectCatalog } from '../effects/EffectCatalog';
import { type DrawnPicture, drawWithEffects, type EffectStack } from '../testing/drawWithEffects';

const square = '<rect x="-20" y="-20" width="40" height="40" fill="#dc5028" fill-opacity="0.6"/>';
/**
 * The two squares overlap between 0 and 20, so the drawing has translucent, opaque and empty areas
 * as well as a stroke.
 */
const drawing = `${square}<rect width="40" height="40" fill="#28b4dc" stroke="#102040" stroke-width="4"/>`;

// Neutral isn't 0 everywhere: contrast and saturation rest at 100, and hue at a full turn. The
// value 1e-9 is too small to be seen but isn't equal to 0, so an exact test for zero doesn't match
// it.
test.each<EffectStack[number]>([
  ['blur', { radius: 0 }],
  ['brightness', { amount: 0 }],
  ['contrast', { amount: 100 }],
  ['saturation', { amount: 100 }],
  ['hue', { angle: 360 }],
  ['grayscale', { amount: 0 }],
  ['sepia', { amount: 0 }],
  ['invert', { amount: 0 }],
  ['tint', { amount: 0 }],
  ['sharpen', { amount: 0 }],
  ['emboss', { amount: 0 }],
  ['displacement', { amount: 0 }],
  ['shadow', { opacity: 0 }],
  ['inner-shadow', { opacity: 0 }],
  ['color-balance', { midtonesRed: 1e-9, midtonesBlue: 0 }],
])('%s %o changes nothing', async (...effect) => {
  expect(await difference([effect], [])).toBeLessThan(3);
});

/**
 * Taken from the catalogue, so a colour effect added to this category is tested too.
 */
const colorEffects = EffectCatalog.filter(({ category }) => category === 'Цвет').map(({ type }) => type);

test.each(colorEffects)('%s keeps the transparency of the layer', async (type) => {
  const plain = await drawWithEffects(drawing, []);
  const colored = await drawWithEffects(drawing, [[type]]);
  // Pixels are four bytes, red, green, blue and alpha, so a remainder of 3 picks the alpha.
  // Deviations up to 2 pass as rounding.
  const changed = plain.data.filter((value, k) => k % 4 === 3 && Math.abs(value - colored.data[k]) > 2);
  expect(changed).toHaveLength(0);
});

// The square ends at 20 on each side. A shadow moved by 30 therefore covers 10 to 50 and holds the
// point at 45, while an outline of 10 ends at 30, between 28 and 32.
test.each<[...effect: EffectStack[number], covered: Point, free: Point]>([
  ['shadow', { x: 30, y: 0, radius: 0 }, [45, 0], [-25, 0]],
  ['shadow', { x: 0, y: -30, radius: 0 }, [0, -45], [0, 25]],
  ['outline', { width: 10 }, [0, 28], [0, 32]],
  ['chromatic', { amount: 20, angle: 90 }, [0, 35], [35, 0]],
  ['directional-smear', { length: 60, angle: 90 }, [0, 35], [35, 0]],
  ['directional-blur', { horizontal: 10, vertical: 0 }, [28, 0], [0, 28]],
])('%s %o reaches %o and not %o', async (type, params, covered, free) => {
  const picture = await drawWithEffects(square, [[type, params]]);
  expect(picture.colorAt(...covered)[3]).toBeGreaterThan(8);
  expect(picture.colorAt(...free)[3]).toBe(0);
});

type Point = [x: number, y: number];

test('what an effect draws around the layer stays under the effects that follow', async () => {
  const blur: EffectStack = [['blur', { radius: 8 }]];
  // The added effects leave colours as they are, so a larger difference can only come from
  // stacking them on the blur.
  expect(await difference(blur, [...blur, ['brightness', { amount: 0 }], ['contrast', { amount: 100 }]])).toBeLessThan(
    3,
  );
});

test('a light sweep has soft edges', async () => {
  const { colorAt } = await drawWithEffects('<rect x="-50" y="-50" width="100" height="100"/>', [
    ['light-sweep', { intensity: 100 }],
  ]);
  const row = Array.from({ length: 100 }, (_, k) => colorAt(k - 50, 0)[0]);
  expect(Math.max(...row)).toBeGreaterThan(200);
  // `slice(1)` pairs each pixel with its left neighbour at `row[k]`. A hard edge would jump from
  // black to the full light in one step and break the limit.
  expect(Math.max(...row.slice(1).map((light, k) => Math.abs(light - row[k])))).toBeLessThan(25);
});

/** The largest of all pixels and channels, 0 to 255; a colour counts as much as it covers. */
async function difference(...stacks: [EffectStack, EffectStack]): Promise<number> {
  const [a, b] = await Promise.all(stacks.map((stack) => drawWithEffects(drawing, stack)));
  // Colour is weighted by the alpha of its own pixel, which `k | 3` finds: byte 5 leads to byte 7.
  // A value of 200 at alpha 51 counts as 40, and colour in empty pixels counts as nothing.
  const shown = ({ data }: DrawnPicture, k: number) => (k % 4 === 3 ? data[k] : (data[k] * data[k | 3]) / 255);
  return a.data.reduce((largest, _, k) => Math.max(largest, Math.abs(shown(a, k) - shown(b, k))), 0);
}
