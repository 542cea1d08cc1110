/*
 * Pins how SVG colours become hexadecimal text and how an opacity is multiplied into them.
 */
import { expect, test } from 'vitest';
import { applyOpacityToColor } from '#basics';
import { parseSvgColor } from './parseSvgColor';

// The channel 300 is cut to 255, and the alpha .5 becomes 128 of 255, which is 80.
test.each([
  ['#F0a', '#ff00aa'],
  ['rgb(0, 128, 255)', '#0080ff'],
  ['rgba(300 0 0, .5)', '#ff000080'],
  ['None', 'none'],
])('the colour %s is %s', (text, color) => expect(parseSvgColor(text)).toBe(color));

test.each([
  ['#ff000080', 0.5, '#ff000040'],
  ['#008000', 0.25, '#00800040'],
  ['#ff000080', 1, '#ff000080'],
  ['none', 0.5, 'none'],
])('%s at the opacity %d is %s', (color, opacity, result) => expect(applyOpacityToColor(color, opacity)).toBe(result));
