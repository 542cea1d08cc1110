import type { EditorCommand } from './EditorCommand';

export const helpCommands: readonly EditorCommand[] = [
  {
    id: 'help-shortcuts',
    label: 'Справочник горячих клавиш',
    shortcut: '?',
    keywords: 'help shortcuts hotkeys ? вопрос клавиши справка',
    run: ({ screen }) => screen.openSheet('shortcuts'),
  },
  {
    id: 'command-palette',
    label: 'Палитра супер-команд',
    shortcut: 'Mod+K',
    keywords: 'command palette search палитра поиск',
    run: ({ screen }) => screen.openSheet('commands'),
  },
];
