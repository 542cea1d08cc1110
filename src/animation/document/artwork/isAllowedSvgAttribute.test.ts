/*
 * Tries single attributes, as tag, name and value, against the rule for preserved artwork. The
 * first table must be accepted and the second refused, and many rows sit right at a limit or one
 * step past it.
 */
import { expect, test } from 'vitest';
import { pngOfSize } from '../testing/pngOfSize';
import { isAllowedSvgAttribute } from './isAllowedSvgAttribute';

const picture = pngOfSize(9, 9);

// The `rect` at 99999 shows that the limit on lengths holds for filter parts only. The last row
// takes the largest blur, 128, in a list with both comma and space.
test.each([
  ['rect', 'fill', 'url(#paint)'],
  ['rect', 'fill', "URL( '#краска' )"],
  ['rect', 'id', 'Group (1): 50%'],
  ['use', 'href', '#a'],
  ['image', 'xlink:href', picture],
  ['svg', 'xmlns', 'http://www.w3.org/2000/svg'],
  ['g', 'style', 'fill:red;stroke:blue'],
  ['g', 'filter', 'none'],
  ['g', 'filter', 'url(#f) drop-shadow(0 -1.5px 3e0px RGBA(0, 0, 0, .5))'],
  ['filter', 'x', '-10%'],
  ['rect', 'x', '99999'],
  ['feGaussianBlur', 'stdDeviation', '0, 128'],
])('<%s %s="%s"> is allowed', (tag, name, value) => {
  expect(isAllowedSvgAttribute(tag, name, value)).toBe(true);
});

// `__proto__` and `constructor` stand for names that every plain object inherits, which a lookup
// by name would find. The picture is refused on `use` although `image` may have it. `fill: red`
// fails merely for its space, as a style must already be in the sanitizer's form.
test.each([
  ['svg', 'onload', 'a'],
  ['g', '__proto__', 'a'],
  ['g', 'constructor', 'a'],
  ['rect', 'fill', 'url(https://example.com/a.svg#b)'],
  ['rect', 'fill', 'url(//example.com)'],
  ['rect', 'fill', `url("#a')`],
  ['rect', 'fill', 'url(#a) url (b)'],
  ['rect', 'mask', 'image-set("//example.com" 1x)'],
  ['rect', 'class', 'a\u0000'],
  ['use', 'href', 'a.svg#b'],
  ['use', 'href', '#a b'],
  ['use', 'href', picture],
  ['image', 'href', 'data:image/svg+xml;base64,AAAA'],
  ['image', 'href', pngOfSize(2049, 1)],
  ['image', 'href', 'javascript:alert(1)'],
  ['svg', 'xmlns', 'http://www.w3.org/1999/xhtml'],
  ['g', 'style', 'fill: red'],
  ['g', 'filter', 'hue-rotate(400deg)'],
  ['g', 'filter', 'blur(9em)'],
  ['g', 'filter', 'blur(calc(9px * 99))'],
  ['g', 'filter', 'blur(1px)'.repeat(13)],
  ['g', 'filter', 'a'.repeat(2001)],
  ['filter', 'width', '1601%'],
  ['feFlood', 'x', '0x10'],
  ['feTurbulence', 'numOctaves', '9'],
  ['feGaussianBlur', 'stdDeviation', '1 129'],
  ['feMorphology', 'radius', '-1'],
  ['feConvolveMatrix', 'order', '2.5'],
])('<%s %s="%s"> is refused', (tag, name, value) => {
  // A refusal has to be a plain false, also where reading the picture throws.
  expect(isAllowedSvgAttribute(tag, name, value)).toBe(false);
});
