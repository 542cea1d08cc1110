/*
 * Checks that reasons are grouped without their leading layer names, however many, and that the
 * first text stands for its group.
 */
import { expect, test } from 'vitest';
import { groupReasons } from './groupReasons';

test('equal reasons of several layers are one line', () => {
  const frames = Array.from({ length: 97 }, (_, k) => `«clip / ${k + 1}»: не фигура.`);
  const reasons = [...frames, 'Слишком длинно.', '«A»: «B»: Не то.', '«C»: Не то.'];
  expect(groupReasons(reasons)).toEqual([
    '«clip / 1»: не фигура. (и ещё 96)',
    'Слишком длинно.',
    '«A»: «B»: Не то. (и ещё 1)',
  ]);
});
