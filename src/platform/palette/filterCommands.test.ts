/*
 * Checks the search over four sample commands, comparing the ids found and their order.
 */
import { expect, test } from 'vitest';
import { filterCommands } from './filterCommands';
import type { PaletteCommand } from './PaletteCommand';

const commands: PaletteCommand[] = [
  { id: 'undo', category: 'Правка', label: 'Отменить', shortcut: 'Mod+Z', keywords: 'undo отмена', run() {} },
  { id: 'keys', category: 'Таймлайн', label: 'Показать все Ключи', keywords: 'keyframes reveal', run() {} },
  { id: 'ai', category: 'Справка', label: 'AI', run() {} },
  { id: 'forward', category: 'Слой', label: 'Переместить вперёд', run() {} },
];

// Blank input finds everything. Each word may match a different field, but all must match the same
// command: “reveal” and “undo” occur in two separate ones, so together they find nothing.
test.each([
  ['  ', ['undo', 'keys', 'ai', 'forward']],
  ['UNDO', ['undo']],
  ['ключ', ['keys']],
  ['mod z', ['undo']],
  ['z mod', ['undo']],
  ['таймлайн reveal', ['keys']],
  ['reveal undo', []],
  ['вперед', ['forward']],
])('«%s» finds %j', (query, ids) => {
  expect(filterCommands(commands, query).map(({ id }) => id)).toEqual(ids);
});
