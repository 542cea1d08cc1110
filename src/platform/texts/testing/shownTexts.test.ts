/*
 * Runs small snippets of source through `shownTexts` and compares the texts that come back, in the
 * order the walk meets them. One table covers which texts count at all; two more tests cover the
 * line number and the mark for texts that no `translate` wraps.
 */
import { expect, test } from 'vitest';
import { shownTexts } from './shownTexts';

test.each<[string, string, string[]]>([
  ['messages and labels', `fail('Нет');\nconst a = { label: 'Да', b: ['Да'] };`, ['Нет', 'Да', 'Да']],
  ['texts with values in them', `a = \`Слой \${n + 1}: \${b ? 'скрыт' : ''}\`;`, ['Слой {}: {}', 'скрыт']],
  ['texts put together', `a = 'Слой ' + name + ' скрыт';`, ['Слой {} скрыт']],
  ['texts between tags', '<p>\n  Нет слоёв\n</p>', ['Нет слоёв']],
  ['English that is translated', `translate(a ? 'Close' : (b ?? 'Open'), { name: 'x' });`, ['Close', 'Open']],
  ['no names of fields, search words, patterns or comments', `a = { 'Да': 1, keywords: 'да' }; /да/; // да`, []],
  ['no records that bring all languages', `a = { ru: 'Да', en: 'Yes', uk: ['Так'] };`, []],
])('finds %s', (_, code, texts) => {
  expect(shownTexts(code, 'tsx').map(({ text }) => text)).toEqual(texts);
});

test('tells the line', () => {
  expect(shownTexts(`// a\n\nb('Да');`, 'ts')).toEqual([{ text: 'Да', line: 3 }]);
});

test('tells which texts are shown without being translated', () => {
  // `Button` counts as a shared piece through its import, so its attributes are checked; `OwnPart`
  // has none, so "Лес" goes unmarked, while "Сад" is marked as the child of a plain element.
  const code = `import { Button } from '#platform/ui';
    <Button title="Да" icon={a ? 'Нет' : b}>{translate('Дом')} Кот</Button>;
    <OwnPart name="Лес" of={<b title={translate('Мир')}>{a && 'Сад'}</b>} />`;
  const unfinished = shownTexts(code, 'tsx').filter(({ isUnfinished }) => isUnfinished);
  expect(unfinished.map(({ text }) => text)).toEqual(['Да', 'Нет', 'Кот', 'Сад']);
});
