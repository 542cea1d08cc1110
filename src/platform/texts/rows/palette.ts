import type { AreaTexts } from '../AreaTexts';

/** The command palette. */
export default {
  'Палитра супер-команд': { en: 'Command palette', uk: 'Палітра суперкоманд' },
  'Поиск команд, эффектов и шорткатов…': {
    en: 'Search commands, effects, shortcuts…',
    uk: 'Пошук команд, ефектів і клавіш…',
  },
  Команды: { en: 'Commands', uk: 'Команди' },
  'Горячие клавиши': { en: 'Keyboard shortcuts', uk: 'Гарячі клавіші' },
  'Ничего не найдено': { en: 'Nothing found', uk: 'Нічого не знайдено' },
  '? — все горячие клавиши': { en: '? — all keyboard shortcuts', uk: '? — усі гарячі клавіші' },
  'поиск команд': { en: 'search commands', uk: 'пошук команд' },
  'RU / EN / UK': { en: 'RU / EN / UK', uk: 'RU / EN / UK' },
} satisfies AreaTexts;
