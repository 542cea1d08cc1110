/*
 * Checks that a query is found although it differs from the text in case, composed letters, dotted
 * “i”, “ё”, apostrophe or outer space.
 */
import { expect, test } from 'vitest';
import { textMatches } from './textMatches';

test.each([
  ['Мои\u0306 е\u0308жик.svg', 'мой ёжик'],
  ['Мой ёжик', 'МОИ\u0306'],
  ['İstanbul', 'istanbul'],
  ['istanbul', 'İST'],
  ['Işık', 'ışık '],
  ['Шестерёнка', 'шестеренка'],
  ['Вперед', 'ВПЕРЁД'],
  ['Е\u0308лка', 'елка'],
  ['Сім’я', "сім'я"],
  ['Пам\u02bcять', 'пам’ять'],
])('%s is found by "%s"', (text, query) => expect(textMatches(text, query)).toBe(true));
