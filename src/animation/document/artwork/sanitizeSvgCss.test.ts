/*
 * Pins down what the sanitizer keeps of CSS, for lists of declarations and for whole style sheets.
 * Each case is run twice, the second time on what the first should give, which must then stay as
 * it is. Other code relies on that: artwork is accepted only if sanitizing its CSS changes
 * nothing.
 */
import { expect, test } from 'vitest';
import { sanitizeCssDeclarations, sanitizeSvgCss } from './sanitizeSvgCss';

test.each([
  ['names and spaces are brought into one form', ' Fill : red ;; stroke:#fff; ', 'fill:red;stroke:#fff'],
  ['a comment inside a word hides nothing', 'fill:u/**/rl(//a);stroke:/*;*/red', 'stroke:red'],
  ['a comment that never ends', 'fill:red;stroke:blue/*', 'fill:red'],
  ['custom properties keep their case', '--Ink:red;--1:red;--:red', '--Ink:red'],
  ['properties that reach out of the artwork', 'background:red;position:fixed;mask:url(#m)', 'mask:url(#m)'],
  ['an address in quotes', `mask:url("//a");mask:image-set('//a' 1x);fill:url('#g')`, `fill:url('#g')`],
  ['an id behind a space that is none in CSS', 'mask:url(\u00a0#a)', ''],
  ['an escape', String.raw`mask:\75rl(//a)`, ''],
  [
    'a string or bracket left open',
    'font-family:"a;transform:rotate(9deg;d:path("(");fill:red',
    'd:path("(");fill:red',
  ],
  ['a filter within bounds', 'filter:blur(4px) hue-rotate(90deg)', 'filter:blur(4px) hue-rotate(90deg)'],
])('declarations: %s', (_, written, kept) => {
  expect(sanitizeCssDeclarations(written)).toBe(kept);
  expect(sanitizeCssDeclarations(kept)).toBe(kept);
});

/**
 * Joined by line ends, the form in which the sanitizer gives rules back, so that 512 of them can
 * be expected unchanged.
 */
const rules = (count: number) => Array(count).fill('a{fill:red}').join('\n');

// Some faults cost a single rule, but an import, an escape or a 513th rule empties the whole
// sheet. In the last two cases the first "}" stands inside a string or bracket, so that a browser
// wouldn't end the rule there.
test.each([
  ['rules', ' .a , b:hover { fill: red; top: 0 }\n c{top:0} ', '.a , b:hover{fill:red}'],
  ['stray braces', 'a{b{fill:red}} c{fill:red', 'b{fill:red}'],
  ['512 rules', rules(512), rules(512)],
  ['513 rules', rules(513), ''],
  ['an import anywhere', '@import "//a"; a{fill:red}', ''],
  ['an escape anywhere', String.raw`a{fill:red} \62{fill:red}`, ''],
  ['a slow selector', 'a:HAS(b){fill:red}', ''],
  ['a selector of 501 characters', `${'a'.repeat(501)}{fill:red}`, ''],
  ['a selector that opens a comment', 'a//**/*{fill:red}', ''],
  ['a string that would swallow the end of its rule', '.a{fill:"}\n;mask:url(//a);b{fill:red}', ''],
  ['a bracket that would swallow it', '.a{fill:(}\n);mask:url(//a);b{fill:red}', ''],
])('a style sheet with %s', (_, written, kept) => {
  expect(sanitizeSvgCss(written)).toBe(kept);
  // readArtworkStyles splits sheets at their braces and so depends on this settled form.
  expect(sanitizeSvgCss(kept)).toBe(kept);
});
