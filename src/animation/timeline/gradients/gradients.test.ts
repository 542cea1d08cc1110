/*
 * Checks the arithmetic behind the fill editor without rendering it: reading colours, placing
 * gradients on layers of other sizes, converting types and editing stops. Most gradients come from
 * `createDefaultGradient` and go through the setters. Results are compared as matrices, as the
 * numbers that `describeGradient` reads back, or as the shares at which a layer's corners lie
 * along the gradient.
 */
import { expect, test } from 'vitest';
import type { GradientStop, LayerGradient } from '#animation/document';
import { applyAffine, invertAffine } from '#basics';
import { normalizeHexColor } from '#platform';
import { colorAlpha, colorWithAlpha } from './colorAlpha';
import { convertGradientType } from './convertGradientType';
import { createDefaultGradient } from './createDefaultGradient';
import { describeGradient } from './describeGradient';
import { gradientMatrixOnLayer, type LayerSize } from './gradientMatrixOnLayer';
import { addGradientStop, removeGradientStop, updateGradientStop } from './StopChange';
import { setGradientAngle, setGradientCenter, setGradientRadius } from './setGradientGeometry';

// The hex form drops the alpha, which is read separately: the last digit of "#f008" doubles to 88,
// or 136 of 255. `hsl` isn't read, so it gives the default colour and counts as opaque.
test.each([
  [' RED ', '#ff0000', 1],
  ['#ABC', '#AABBCC', 1],
  ['#f008', '#ff0000', 136 / 255],
  ['#ff000080', '#ff0000', 128 / 255],
  ['rgb(255, 0, 128)', '#ff0080', 1],
  ['RGBA(10 20 30 / 50%)', '#0a141e', 0.5],
  ['rgb(100%, 0%, 0%, .25)', '#ff0000', 0.25],
  ['transparent', '#008bff', 0],
  ['hsl(0 0% 0%)', '#008bff', 1],
])('the colour %s', (text, hex, alpha) => {
  expect(normalizeHexColor(text)).toBe(hex);
  expect(colorAlpha(text)).toBeCloseTo(alpha);
});

// 0.5 × 255 = 127.5 is rounded up to 128, hex 80. An alpha below 0 ends at 00, and a full one adds
// no digits.
test.each([
  [1, '#ff0000'],
  [0.5, '#ff000080'],
  [-1, '#ff000000'],
])('red with alpha %s', (alpha, expected) => expect(colorWithAlpha('#f00', alpha)).toBe(expected));

/**
 * The sides differ, so that a mix-up of width and height shows.
 */
const layer = { width: 200, height: 100, fill: '#ff000080' };
const linear = createDefaultGradient(layer, 'linear');
const radial = createDefaultGradient(layer, 'radial');

test('a gradient is read as the layer shows it', () => {
  expect(describeGradient(linear, layer)).toEqual({ angle: 0, centerX: 50, centerY: 50, radius: 0 });
  // The radius of 0.5 is enlarged by √(200 × 100) and divided by the shorter side, 100.
  expect(describeGradient(radial, layer).radius).toBeCloseTo(70.71);
  // The gradient was made for a width of 200. Stretched to 400, it gives 0.5 × √(400 × 100) / 100,
  // which is 100 %.
  expect(describeGradient(radial, { width: 400, height: 100 }).radius).toBeCloseTo(100);
});

test('turning, moving and sizing change the matrix of a stretched gradient', () => {
  // Adding 0 turns -0 into 0, which `toEqual` tells apart.
  const rounded = ({ matrix }: LayerGradient) => matrix.map((value) => Math.round(value) + 0);
  // The line from (0, 0.5) to (1, 0.5) now runs from (0, -50) to (0, 50), from the top edge to the
  // bottom.
  expect(rounded(setGradientAngle(linear, layer, 90))).toEqual([0, 100, -200, 0, 100, -50]);
  // The centre moves to 25 % of 200 and 75 % of 100, which is (-50, 25) from the middle of the
  // layer.
  expect(rounded(setGradientCenter(linear, layer, 25, 75))).toEqual([200, 0, 0, 100, -150, -25]);
  const wide = { width: 800, height: 50 };
  // The layer stretches the gradient by 4 and by 0.5. Each setter has to leave alone what the ones
  // before it have set.
  const turned = setGradientRadius(setGradientAngle(setGradientCenter(radial, wide, 10, -20), wide, 135), wide, 30);
  const { angle, centerX, centerY, radius } = describeGradient(turned, wide);
  expect([angle, centerX, centerY, radius].map((value) => +value.toFixed(6))).toEqual([135, 10, -20, 30]);
});

test.each([
  [800, 100],
  [100, 800],
  [200, 200],
])(
  'on a layer of %i × %i a linear gradient reaches from end to end in every direction, and comes back',
  (width, height) => {
    const box = { width, height, fill: '#ff0000' };
    const level = createDefaultGradient(box, 'linear');
    for (const angle of [30, 45, 90, 180, 270]) {
      const turned = setGradientAngle(level, box, angle);
      // The nearest corner must lie at 0 and the farthest at 1: the colours begin and end exactly
      // at the corners, whatever the angle.
      const shares = sharesAtCorners(turned, box);
      expect([Math.min(...shares), Math.max(...shares)].map((share) => +share.toFixed(9) + 0)).toEqual([0, 1]);
      // 270 degrees are read as -90, so both sides are brought into the range from 0 to 360.
      expect((describeGradient(turned, box).angle + 360) % 360).toBeCloseTo(angle, 9);
      // Turning back must restore the length too, which had changed with the angle.
      const { matrix } = setGradientAngle(turned, box, 0);
      expect(matrix.map((value) => +value.toFixed(9) + 0)).toEqual(level.matrix);
    }
  },
);

test('on a stretched layer a gradient points across its bands of colour, and the same direction moves none of them', () => {
  const square = { width: 100, height: 100, fill: '#ff0000' };
  const bar = { ...square, width: 800 };
  const slanted = setGradientAngle(createDefaultGradient(square, 'linear'), square, 45);
  const { angle } = describeGradient(slanted, bar);
  // At 45 degrees on the square the bands run along (1, -1). Eight times as wide, they run along
  // (8, -1), and the direction across them is (1, 8), at atan(8) = 82.875 degrees.
  expect(angle).toBeCloseTo(82.875, 3);
  const rounded = (gradient: LayerGradient) => sharesAtCorners(gradient, bar).map((share) => +share.toFixed(9) + 0);
  expect(rounded(setGradientAngle(slanted, bar, angle))).toEqual(rounded(slanted));
  // At a true 45 degrees a corner's share grows with x + y: 0, 800, 100 and 900 of 900, in the
  // order top left, top right, bottom left, bottom right.
  expect(rounded(setGradientAngle(slanted, bar, 45))).toEqual(
    [0, 800 / 900, 100 / 900, 1].map((share) => +share.toFixed(9)),
  );
});

/** How far along the gradient the layer's corners lie. */
function sharesAtCorners(gradient: LayerGradient, box: LayerSize): number[] {
  // The corners are taken back into the gradient's own coordinates, where its line is given.
  const inverse = invertAffine(gradientMatrixOnLayer(gradient, box));
  const [x1, y1, x2, y2] = gradient.coordinates;
  return [-0.5, 0.5].flatMap((down) =>
    [-0.5, 0.5].map((right) => {
      const [x, y] = applyAffine(inverse, [right * box.width, down * box.height]);
      // The projection onto the line is 0 at its start and 1 at its end; a corner beyond them
      // would fall outside that range.
      return ((x - x1) * (x2 - x1) + (y - y1) * (y2 - y1)) / ((x2 - x1) ** 2 + (y2 - y1) ** 2);
    }),
  );
}

test('numbers that a project can’t hold leave the gradient as it was', () => {
  const huge = { width: 16_384, height: 16_384, fill: 'none' };
  const gradient = createDefaultGradient(huge, 'linear');
  // The centre would lie 9.5 × 16,384 = 155,648 from the middle, beyond the limit of 100,000.
  // `toBe` asks for the same object, not an equal one.
  expect(setGradientCenter(gradient, huge, 1000, 50)).toBe(gradient);
  // NaN fails the comparison with the limit, so it is refused in the same way.
  expect(setGradientAngle(gradient, huge, Number.NaN)).toBe(gradient);
});

test.each(['none', 'transparent'])('a gradient in place of the fill "%s" can be seen', (fill) => {
  // The alpha of 0 is replaced by 1, and the colour is the default one.
  expect(createDefaultGradient({ ...layer, fill }, 'linear').stops).toEqual([
    { offset: 0, color: '#008bff', opacity: 1 },
    { offset: 1, color: '#ffffff', opacity: 1 },
  ]);
});

test('another type keeps colours, centre and direction', () => {
  // A default gradient has the spread "pad", so "repeat" shows whether the old one is carried
  // over.
  const moved = { ...setGradientAngle(setGradientCenter(linear, layer, 30, 60), layer, 45), spread: 'repeat' as const };
  const converted = convertGradientType({ ...layer, fillGradient: moved }, 'radial');
  const { angle, centerX, centerY } = describeGradient(converted, layer);
  expect([angle, centerX, centerY].map(Math.round)).toEqual([45, 30, 60]);
  expect(converted).toMatchObject({ type: 'radial', spread: 'repeat', stops: moved.stops });
});

test('a linear gradient that was radial for a while runs where it ran', () => {
  // This line is slanted in its own coordinates. The way through radial puts the slant into the
  // matrix and leaves a level line, so just the ends on the layer can be compared: (-80, -30) and
  // (20, 20).
  const slanted = { ...linear, coordinates: [0.1, 0.2, 0.6, 0.7] };
  const radial = convertGradientType({ ...layer, fillGradient: slanted }, 'radial');
  const endsOf = ({ matrix: [a, b, c, d, e, f], coordinates: [x1, y1, x2, y2] }: LayerGradient) =>
    [a * x1 + c * y1 + e, b * x1 + d * y1 + f, a * x2 + c * y2 + e, b * x2 + d * y2 + f].map(Math.round);
  expect(endsOf(convertGradientType({ ...layer, fillGradient: radial }, 'linear'))).toEqual(endsOf(slanted));
});

/**
 * The stop at 0 is red with an alpha in its colour besides its opacity; the others are opaque blue
 * with opacity 0.5.
 */
const stopsAt = (...offsets: number[]): LayerGradient => ({
  ...linear,
  stops: offsets.map((offset): GradientStop => ({ offset, color: offset ? '#0000ff' : '#ff000080', opacity: 0.5 })),
});

test('a new stop halves the widest gap and shows what was there', () => {
  const { gradient, index } = addGradientStop(stopsAt(0, 0.2, 1));
  // The gaps are 0.2 and 0.8, so the stop goes to (0.2 + 1) / 2 = 0.6, in third place.
  expect([gradient.stops[index].offset, index]).toEqual([0.6, 2]);
  const middle = addGradientStop(stopsAt(0, 1)).gradient.stops[1];
  expect(middle.color).toBe('#800080');
  // The red end counts with 0.5 × 128 / 255, about 0.25, and the blue one with 0.5; halfway that
  // is about 0.38.
  expect(middle.opacity).toBeCloseTo((0.5 * (128 / 255) + 0.5) / 2);
  const full = stopsAt(...Array.from({ length: 64 }, (_, k) => k / 63));
  expect(addGradientStop(full)).toEqual({ gradient: full, index: 0 });
});

test('a changed stop is followed to its place, and its colour’s alpha becomes opacity', () => {
  // Offset 0.7 takes the first stop past the one at 0.5, so it becomes the second. The new colour
  // has no alpha, but the old one's stays in the opacity.
  const { gradient, index } = updateGradientStop(stopsAt(0, 0.5, 1), 0, { offset: 0.7, color: '#00ff00' });
  expect(index).toBe(1);
  expect(gradient.stops[1]).toEqual({ offset: 0.7, color: '#00ff00', opacity: 0.5 * (128 / 255) });
});

test('removing a stop chooses its neighbour and leaves two', () => {
  // Index 2 is gone, so the choice falls back to the new last stop, 1.
  expect(removeGradientStop(stopsAt(0, 0.5, 1), 2)).toEqual({ gradient: stopsAt(0, 0.5), index: 1 });
  const two = stopsAt(0, 1);
  expect(removeGradientStop(two, 1)).toEqual({ gradient: two, index: 1 });
});
