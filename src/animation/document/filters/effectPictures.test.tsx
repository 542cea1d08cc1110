/*
 * Draws small pictures through the effects and checks the pixels that come out. Most cases send a
 * square of 100 by 100 through `drawSquare` and compare either one colour in its middle or a
 * pattern of sixteen letters from `samples`. The others compare whole pictures with one another:
 * at different scales, with different filter pixels or over the phases of a ripple. Points for
 * `colorAt` are places on the layer, so a pattern holds under any transform.
 */
import { expect, test } from 'vitest';
import type { Vector } from '#basics';
import { type DrawnPicture, drawWithEffects } from '../testing/drawWithEffects';

type Effect = [type: string, params: Record<string, number | string>];

const [red, green, blue, black, white] = ['#ff0000', '#00ff00', '#0000ff', '#000000', '#ffffff'];

// Parameters left out take the effect's defaults. White under a photo filter of full density shows
// the colour of the glass itself.
test.each([
  ['tritone', { mid: blue }, '#808080', blue],
  ['solarize', { amount: 100 }, white, black],
  ['white-balance', { temperature: 100 }, '#808080', '#b5805b'],
  ['curves', {}, '#404040', '#262626'],
  ['leave-color', { color: red }, red, red],
  ['leave-color', { color: red }, blue, '#121212'],
  ['change-color', { from: red, to: green }, red, green],
  ['change-color', { from: red, to: green }, blue, blue],
  ['colorama', { c1: green }, black, green],
  ['black-and-white', {}, red, '#555555'],
  ['photo-filter', { density: 100 }, white, '#ec8a00'],
  ['auto-contrast', {}, '#404040', '#303030'],
  ['hue-saturation', { hue: 0, saturation: 0, lightness: -50 }, white, '#808080'],
  ['shift-channels', {}, '#ff8000', '#0080ff'],
])('%s %o turns %s into %s', async (type, params, fill, result) => {
  const square = await drawSquare([[type, params]], fill);
  // Splits the colour into numbers, such as "#b5805b" into 181, 128 and 91. The 255 added below is
  // the alpha, so the square also has to stay opaque.
  const channels = result.match(/[\da-f]{2}/g)?.map((channel) => Number.parseInt(channel, 16)) ?? [];
  square.colorAt(0, 0).forEach((value, k) => {
    expect(Math.abs(value - [...channels, 255][k])).toBeLessThan(4);
  });
});

// Patterns read row by row from the top. A quarter of a radial wipe takes the upper right, hence
// "rr.. rr.. rrrr rrrr". The progress of 1e-7 stands for a sector that is all but empty, where
// nothing may go missing yet.
test.each([
  ['color-key', { color: red }, '.... .... .... ....'],
  ['color-key', { color: blue }, 'rrrr rrrr rrrr rrrr'],
  ['luma-key', {}, '.... .... .... ....'],
  ['luma-key', { invert: 1 }, 'rrrr rrrr rrrr rrrr'],
  ['linear-wipe', { angle: 0 }, '..rr ..rr ..rr ..rr'],
  ['linear-wipe', { angle: 90 }, '.... .... rrrr rrrr'],
  ['barn-doors', {}, '.rr. .rr. .rr. .rr.'],
  ['venetian-blinds', { width: 60 }, 'r.r. r.r. r.r. r.r.'],
  ['radial-wipe', { progress: 25 }, 'rr.. rr.. rrrr rrrr'],
  ['radial-wipe', { progress: 25, reverse: 1 }, '..rr ..rr rrrr rrrr'],
  ['radial-wipe', { progress: 1e-7 }, 'rrrr rrrr rrrr rrrr'],
  ['iris-wipe', {}, '.... .rr. .rr. ....'],
  ['iris-wipe', { invert: 1 }, 'rrrr r..r r..r rrrr'],
])('%s %o leaves of a red square %s', async (type, params, rest) => {
  const square = await drawSquare([[type, params]]);
  expect(samples(square)).toBe(rest);
});

/** What effects that draw a picture of their own make of a red square. */
const ownPictures: [...Effect, result: string][] = [
  ['gradient-ramp', { color1: blue, color2: green, x2: 100, y2: 0 }, 'bbgg bbgg bbgg bbgg'],
  ['mosaic', { size: 7 }, 'rrrr rrrr rrrr rrrr'],
  ['vignette', { amount: 100, size: 50, softness: 0 }, 'kkkk krrk krrk kkkk'],
  ['scanlines', { spacing: 60, opacity: 100 }, 'kkkk rrrr kkkk rrrr'],
  ['wave-warp', { height: 30, width: 120 }, '..rr rrrr rrrr rr..'],
  ['four-color-gradient', { c1: white, c2: black, c3: black, c4: black }, 'wwwk wwwk wwkk kkkk'],
  ['grid', { size: 60, thickness: 20, opacity: 100 }, 'wwww wrwr wwww wrwr'],
  ['checkerboard', { size: 60, color1: blue, color2: green }, 'bbgg bbgg ggbb ggbb'],
];

test.each([
  ['in its place', new DOMMatrix()],
  ['moved by half a pixel', new DOMMatrix().translate(10.5, 3.5)],
  ['turned', new DOMMatrix().rotate(30)],
  ['scaled and mirrored', new DOMMatrix().scale(-1.3, 0.7)],
])('the pictures that effects draw lie on a layer %s', async (_, transform) => {
  for (const [type, params, result] of ownPictures) {
    const square = await drawSquare([[type, params]], red, transform);
    // The type is compared along with the pattern so that a failure names the effect.
    expect([type, samples(square)]).toEqual([type, result]);
  }
});

// At opacity 0 the shadow shows nothing, yet its margin is at least 4 * 5 = 20 pixels. A picture
// laid out from the enlarged area instead of the layer's bounds would shift here.
test('the pictures that effects draw stay where they are while another effect needs more room', async () => {
  for (const [type, params, result] of ownPictures) {
    const square = await drawSquare([
      ['shadow', { radius: 5, opacity: 0 }],
      [type, params],
    ]);
    expect([type, samples(square)]).toEqual([type, result]);
  }
});

test.each(['displacement', 'roughen-edges', 'glitch', 'mosaic', 'wave-warp', 'ripple'])(
  '%s moves the pixels of a stretched layer alike, whether its filter has pixels of the layer or of the frame',
  async (type) => {
    for (const [scaleX, scaleY] of [
      [1.5, 0.5],
      [0.5, 1.5],
    ]) {
      const place = new DOMMatrix().scale(scaleX, scaleY);
      // Both drawings have the same transform; only the pixel size handed to the filter differs.
      const [own, even] = await Promise.all(
        [undefined, [scaleX, scaleY] as Vector].map((pixel) => drawWithEffects(stripes, [[type]], place, pixel)),
      );
      // Rounding and smoothing may change values a little, so only differences above 64 of 255
      // count, and fewer than 2 % of all values may have them.
      const moved = own.data.filter((value, k) => Math.abs(value - even.data[k]) > 64).length;
      expect(moved / own.data.length).toBeLessThan(0.02);
    }
  },
);

test.each([0.1, 0.15, 0.25, 1 / 3, 0.45])('a mosaic has no holes in a picture of %d times the size', async (scale) => {
  // 32 places from -38.75 to 38.75 in steps of 2.5, which keeps 11.25 away from the square's
  // edges, where gaps would prove nothing.
  const inside = Array.from({ length: 32 }, (_, k) => 2.5 * k - 38.75);
  for (const size of [6, 12, 16, 24, 40]) {
    // The shifts by a ninth and a seventh of the tile size are no whole pixels for these sizes, so
    // tiles don't happen to line up with the frame.
    const place = new DOMMatrix().translate(size / 9, size / 7).scale(scale);
    const { colorAt } = await drawWithEffects(redSquare, [['mosaic', { size }]], place, [scale, scale]);
    const holes = inside.flatMap((y) => inside.filter((x) => colorAt(x, y)[3] < 128));
    expect([size, holes.length]).toEqual([size, 0]);
  }
});

test.each<Effect>([
  ['emboss', {}],
  ['find-edges', { paper: blue, edge: red }],
  ['cartoon', { edgeColor: red }],
  ['neon-edge', { color: red, glow: 0, width: 2 }],
])('lines of %s take the same share of a picture of any size', async (...effect) => {
  // The drawing has no red of its own, so any red that is measured comes from the effect.
  const drawing = `<rect x="-50" y="-50" width="100" height="100" fill="${blue}"/><rect x="-20" y="-20" width="40" height="40" fill="${green}"/>`;
  /** How much the effect reddens the layer. */
  const shareAt = async (scale: number) => {
    const { data } = await drawWithEffects(drawing, [effect], new DOMMatrix().scale(scale), [scale, scale]);
    // Sums the red values, weighted by alpha. Dividing by the square of the scale gives the amount
    // per area of the layer, since a picture of twice the size has four times the pixels.
    return data.reduce((sum, value, k) => sum + (k % 4 ? 0 : (value * data[k + 3]) / 255), 0) / scale ** 2;
  };
  const own = await shareAt(1);
  // Also keeps the shares below from being divided by 0.
  expect(own).toBeGreaterThan(0);
  const shares = await Promise.all([0.25, 0.4, 0.7, 1.9].map(async (scale) => (await shareAt(scale)) / own));
  expect(Math.min(...shares)).toBeGreaterThan(0.6);
  expect(Math.max(...shares)).toBeLessThan(2.2);
});

const redSquare = `<rect x="-50" y="-50" width="100" height="100" fill="${red}"/>`;

/**
 * Each stripe starts 20 further right and 20 lower than the last, and all end at 50. Steps and
 * changing colours show shifts in both directions.
 */
const stripes = [-50, -30, -10, 10, 30]
  .map((y, k) => `<rect x="${y}" y="${y}" width="20" height="${50 - y}" fill="${k % 2 ? red : blue}"/>`)
  .join('');

test('a ripple tears hardly anything off a layer', async () => {
  // Index steps to the eight pixels around one in a picture 200 wide; -201 is the one to the upper
  // left.
  const neighbours = [-201, -200, -199, -1, 1, 199, 200, 201];
  let torn = 0;
  for (let phase = 0; phase < 360; phase += 30) {
    const { data } = await drawSquare([['ripple', { phase }]]);
    // Indexes outside the picture read `undefined`, which counts as not drawn.
    const isDrawn = (k: number) => data[4 * k + 3] > 127;
    for (let k = 0; k < 200 * 200; k++) if (isDrawn(k) && !neighbours.some((step) => isDrawn(k + step))) torn++;
  }
  // The limit holds for all twelve phases together, not for each.
  expect(torn).toBeLessThan(10);
});

/** Transitions stand half way, with a sharp edge. */
function drawSquare(stack: Effect[], fill = red, transform?: DOMMatrix): Promise<DrawnPicture> {
  const square = redSquare.replace(red, fill);
  // The case's own parameters come last, so that a given progress of 25 replaces the 50.
  const effects = stack.map<Effect>(([type, params]) => [type, { progress: 50, feather: 0, ...params }]);
  return drawWithEffects(square, effects, transform);
}

/** Four rows of four points: the initial of the nearest colour, "." where nothing shows and "?" where something shines through. */
function samples({ colorAt }: DrawnPicture): string {
  // The points lie 30 apart, the outer ones 5 inside the edge. Blinds 60 wide therefore alternate
  // from point to point: "r.r.".
  const places = [-45, -15, 15, 45];
  return places.map((y) => places.map((x) => initial(colorAt(x, y))).join('')).join(' ');
}

function initial([r, g, b, alpha]: number[]): string {
  if (alpha < 5) return '.';
  if (alpha < 250) return '?';
  const bright = [r, g, b].map((value) => (value > 127 ? 1 : 0)).join('');
  // Mixtures without a letter, such as yellow with "110", also become "?".
  return { '000': 'k', '100': 'r', '010': 'g', '001': 'b', '111': 'w' }[bright] ?? '?';
}
