import type { AreaTexts } from '../TranslationEntry';

/** The command palette. */
export const paletteTexts: AreaTexts = {
  'Палитра супер-команд': ['Command palette', 'Палітра суперкоманд'],
  'Поиск команд, эффектов и шорткатов…': ['Search commands, effects, shortcuts…', 'Пошук команд, ефектів і скорочень…'],
  Команды: ['Commands', 'Команди'],
  'Горячие клавиши': ['Keyboard shortcuts', 'Гарячі клавіші'],
  'Ничего не найдено': ['Nothing found', 'Нічого не знайдено'],
  '? — все горячие клавиши': ['? — all keyboard shortcuts', '? — усі гарячі клавіші'],
  'поиск команд': ['search commands', 'пошук команд'],
  'RU / EN / UK': ['RU / EN / UK', 'RU / EN / UK'],
};
