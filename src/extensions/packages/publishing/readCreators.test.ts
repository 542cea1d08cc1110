/*
 * Checks separators, links, lower case, duplicates and refusals in typed creator names.
 */
import { expect, test } from 'vitest';
import { readCreators } from './readCreators';

// Null marks text that must be refused: nine names exceed the limit of 8, and "1boris" isn't
// accepted as a name.
test.each<[string, string[] | null]>([
  ['', []],
  ['@Anna, https://t.me/anna;boris\nvera', ['anna', 'boris', 'vera']],
  ['a b c d e f g https://t.me/h', [...'abcdefgh']],
  ['a b c d e f g h i', null],
  ['anna, 1boris', null],
])('the creators in "%s"', (text, names) => {
  if (names) expect(readCreators(text)).toEqual(names);
  else expect(() => readCreators(text)).toThrow('Укажите до 8 корректных Telegram-юзернеймов или ссылок t.me.');
});
