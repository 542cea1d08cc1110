/*
 * Checks typed numbers and calculations, first without a whole, where a percentage is NaN, then
 * with 20 as the whole.
 */
import { expect, test } from 'vitest';
import { typedNumber } from './typedNumber';

test.each([
  ['140', 140],
  ['-2,5', -2.5],
  ['1e3', 1000],
  ['100+40', 140],
  ['100 - 40', 60],
  ['-10+.5', -9.5],
  ['10+2*3-8/4', 14],
  ['2*-3', -6],
  ['４５。５', 45.5],
  ['１００×２−ー５', 205],
  ['', Number.NaN],
  ['100+', Number.NaN],
  ['(1+2)*3', Number.NaN],
  ['2px', Number.NaN],
  ['150%', Number.NaN],
])('“%s” stands for %d', (text, number) => expect(typedNumber(text)).toBe(number));

// Shares become numbers before the calculation: “2*50%” is 2*10, and “100%+4” is 20+4.
test.each([
  ['150%', 30],
  ['-2 %', -0.4],
  ['１００％+4', 24],
  ['2*50%', 20],
])('“%s” of 20 is %d', (text, number) => expect(typedNumber(text, 20)).toBe(number));
