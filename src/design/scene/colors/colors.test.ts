/*
 * Takes colours from text to what is shown: parsing, writing as hex or CSS, converting between
 * sRGB and Display P3, and fitting hue, chroma and lightness into a space. The test of picked
 * colours feeds what toOklchColor returns back into okhclToDocumentColor, so the two directions
 * check each other. The last test stores picked colours in a node's metadata and reads them
 * through the paint functions.
 */
import { expect, test } from 'vitest';
import { defaultIdGenerator } from '../identifiers/defaultIdGenerator';
import { writeEngineMetadataEntries } from '../metadata/engineMetadata';
import { NodeMetadataKeys } from '../metadata/nodeMetadataKeys';
import { createDesignNode } from '../nodes/createDesignNode';
import type { Color } from '../paints/Color';
import { solid } from '../testing/createRichDocument';
import { toOklchColor } from './colorSpaces';
import { colorToHex, colorToHexAlpha, parseColor } from './colorTexts';
import {
  colorToCss,
  fillColorForNode,
  okhclToDocumentColor,
  resolveDocumentColor,
  strokeColorForNode,
} from './resolveColor';

const p3ToSrgb = { documentColorSpace: 'display-p3', colorSpace: 'srgb' } as const;
/**
 * No document space is named, so the channels count as sRGB by default.
 */
const srgbToP3 = { colorSpace: 'display-p3' } as const;

// Going through colorToHexAlpha also pins the rounding: an alpha of 50% is 127.5 of 255, rounds to
// 128 and gives "80". An opaque colour gets no alpha digits.
test.each([
  ['#ff000080', '#FF000080'],
  [' RebeccaPurple ', '#663399'],
  ['hsl(120 100% 25%)', '#008000'],
  ['rgba(0, 128, 255, 50%)', '#0080FF80'],
  ['oklch(62.796% 0.25768 29.234)', '#FF0000'],
  ['color(display-p3 1 1 1 / 0)', '#FFFFFF00'],
  ['no colour', '#000000'],
])('the text %s is the colour %s', (text, hex) => expect(colorToHexAlpha(parseColor(text))).toBe(hex));

test('a channel that a text leaves out is 0', () =>
  expect(parseColor('rgb(none 255 0)')).toEqual({ r: 0, g: 1, b: 0, a: 1 }));

test('colours are written for CSS and for fields', () => {
  expect(colorToCss({ r: 1, g: 0, b: 0, a: 0.333 })).toBe('rgba(255, 0, 0, 0.33)');
  // Bytes are clamped before they are written: 2 becomes 255, NaN becomes 0, and 0.5 gives 127.5,
  // which rounds to 128.
  expect(colorToCss({ r: 2, g: Number.NaN, b: 0.5, a: 1 })).toBe('rgb(255, 0, 128)');
  expect(colorToCss(null)).toBe('rgb(0, 0, 0)');
  // Display P3 channels are written as they are, not as bytes, and the alpha part appears only
  // below 1.
  expect(colorToCss({ r: 1, g: 0, b: 0 }, { documentColorSpace: 'display-p3' })).toBe('color(display-p3 1 0 0)');
  expect(colorToCss({ r: 1, a: 0.5 }, { documentColorSpace: 'display-p3' })).toBe('color(display-p3 1 0 0 / 0.5)');
  const orange = { r: 1, g: 0.5, b: 0, a: 0.5 };
  // An alpha passed in replaces the colour's own 0.5, and 1.2 counts as opaque.
  expect([colorToHex(orange), colorToHexAlpha(orange), colorToHexAlpha(orange, 1.2)]).toEqual([
    '#FF8000',
    '#FF800080',
    '#FF8000',
  ]);
});

test('a colour that the other space lacks lies beyond its channels', () => {
  // As the CSS specification gives it.
  const red = resolveDocumentColor({ r: 1, g: 0, b: 0 }, p3ToSrgb);
  // The channels stay unclamped so that the overshoot can be seen, while the CSS text clamps them:
  // 1.0931 becomes 255 and -0.2267 becomes 0.
  expect(red).toMatchObject({
    clipped: true,
    targetSpace: 'srgb',
    cssColor: 'rgb(255, 0, 0)',
    color: near(1.0931, -0.2267, -0.1501),
  });
  // Display P3 contains all of sRGB, so even the pure primaries fit.
  for (const color of [{ r: 1, g: 1, b: 1 }, { r: 1 }, { b: 1 }]) {
    expect(resolveDocumentColor(color, srgbToP3).clipped).toBe(false);
  }
  expect(resolveDocumentColor({ r: 1, g: 1, b: 1 }, p3ToSrgb)).toMatchObject({ clipped: false, color: near(1, 1, 1) });
});

test('a picked colour is shown as vividly as the space can', () => {
  expect(toOklchColor({ r: 1, g: 0, b: 0, a: 1 })).toEqual({
    l: expect.closeTo(0.62796, 4),
    c: expect.closeTo(0.25768, 4),
    h: expect.closeTo(29.234, 2),
    a: 1,
  });
  // Cyan lies on the very edge of sRGB, where rounding on the way back could push a channel just
  // outside; the tolerance in isInGamut keeps that from counting as clipped.
  expect(okhclToDocumentColor(toOklchColor({ r: 0, g: 1, b: 1, a: 1 }))).toMatchObject({
    clipped: false,
    color: near(0, 1, 1),
  });
  // Each part is brought into range first: hue 400 wraps to 40, chroma -1 becomes 0 and alpha 2
  // becomes 1. Without chroma the hue has no effect, so a grey is left.
  expect(okhclToDocumentColor({ h: 400, c: -1, l: 0.5, a: 2 })).toMatchObject({
    clipped: false,
    color: near(0.3886, 0.3886, 0.3886),
  });
  // Lightness 1.5 is clamped to 1, where only white fits whatever the chroma; the alpha comes
  // through unchanged.
  expect(okhclToDocumentColor({ h: 40, c: 0.2, l: 1.5, a: 0.5 }, srgbToP3).color).toEqual({ r: 1, g: 1, b: 1, a: 0.5 });

  const green = { h: 140, c: 0.4, l: 0.8 };
  for (const colorSpace of ['srgb', 'display-p3'] as const) {
    const { clipped, color } = okhclToDocumentColor(green, { colorSpace });
    expect([clipped, ...[color.r, color.g, color.b].map((channel) => channel >= 0 && channel <= 1)]).toEqual([
      true,
      true,
      true,
      true,
    ]);
    const shown = toOklchColor(color, colorSpace);
    // Fitting may shift lightness and hue a little. Dividing by 100 makes 8 degrees of hue weigh
    // as much as 0.08 of lightness.
    expect(Math.abs(shown.l - green.l) + Math.abs(shown.h - green.h) / 100).toBeLessThan(0.08);
    // It lies on the edge of the space: nothing with a little more chroma fits.
    expect(okhclToDocumentColor({ ...shown, c: shown.c + 0.02 }, { colorSpace }).clipped).toBe(true);
  }
});

test('paints show the colour as it was picked', () => {
  const entry = (kind: 'fill' | 'stroke', index: number) => ({
    version: 1 as const,
    kind,
    index,
    color: { h: 0, c: 0, l: 1 },
  });
  // The stroke entry sits at index 1, where the fill has none, so a lookup that ignored the kind
  // would turn the second fill white.
  const pluginData = writeEngineMetadataEntries([], NodeMetadataKeys.okhcl, [entry('fill', 0), entry('stroke', 1)]);
  const node = createDesignNode(defaultIdGenerator, 'RECTANGLE', { pluginData });
  const red = solid(1, 0, 0);
  expect([0, 1].map((index) => fillColorForNode(red, index, node).cssColor)).toEqual([
    'rgb(255, 255, 255)',
    'rgb(255, 0, 0)',
  ]);
  expect([0, 1].map((index) => strokeColorForNode(red, index, node).sourceSpace)).toEqual(['srgb', 'oklch']);
});

/**
 * Matchers stand in for the numbers, each allowing less than 0.0005 of difference; alpha has to be
 * exactly 1.
 */
function near(r: number, g: number, b: number): Color {
  return { r: expect.closeTo(r, 3), g: expect.closeTo(g, 3), b: expect.closeTo(b, 3), a: 1 };
}
