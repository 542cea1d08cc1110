/*
 * Checks which lengths parseSvgLength accepts and refuses, and how a style attribute is split into
 * declarations.
 */
import { expect, test } from 'vitest';
import { parseSvgLength } from './parseSvgLength';
import { readSvgStyleDeclarations } from './readSvgStyleDeclarations';

// The fallback of 7 shows only where there is no text. 1e7 is the limit itself and still passes.
test.each([
  [undefined, 7],
  [' 12px ', 12],
  ['-3.5e2', -350],
  ['.5PX', 0.5],
  ['1e7', 1e7],
])('the length %o is %d pixels', (text, length) => expect(parseSvgLength(text, 7)).toBe(length));

test.each(['12pt', '1e', '5 px', '10%', '2em'])('the length "%s" is refused', (text) => {
  expect(() => parseSvgLength(text)).toThrow(`Unsupported SVG length: ${text}. Convert relative units to pixels.`);
});

test('a length beyond reach is refused', () => {
  expect(() => parseSvgLength('1e8')).toThrow('SVG coordinates exceed safe limits.');
});

const styled = (style: string) => readSvgStyleDeclarations({ tag: 'g', attrs: { style }, children: [] });

test('of declarations with one name the last counts, with all behind its first colon', () => {
  expect([...styled('fill:red; ;fill : blue;font:12px/1 a:b;')]).toEqual([
    ['fill', 'blue'],
    ['font', '12px/1 a:b'],
  ]);
  // Both come out with an empty name: one has nothing before its colon, the other has no colon at
  // all.
  for (const broken of [':red', 'red']) expect(() => styled(broken)).toThrow('Invalid SVG style declaration.');
});
