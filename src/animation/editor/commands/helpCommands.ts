/*
 * Lists the commands that open a sheet of the screen. None has a condition, so they stay enabled
 * in a read-only project and without a layer.
 */
import type { EditorCommand } from './EditorCommand';

export const helpCommands: readonly EditorCommand[] = [
  {
    id: 'help-shortcuts',
    label: 'Справочник горячих клавиш',
    shortcut: '?',
    alsoOn: ['Shift+/', 'Mod+/'],
    alsoOnSign: ['?'],
    worksDuring: ['edits'],
    keywords: 'help shortcuts hotkeys ? вопрос клавиши справка',
    run: ({ screen }) => screen.openSheet('shortcuts'),
  },
  {
    id: 'command-palette',
    label: 'Палитра супер-команд',
    shortcut: 'Mod+K',
    worksDuring: ['edits'],
    keywords: 'command palette search палитра поиск',
    run: ({ screen }) => screen.openSheet('commands'),
  },
  {
    id: 'open-ai',
    label: 'AI · текущий проект',
    keywords: 'ai assistant agent ии агент нейросеть',
    run: ({ screen }) => screen.openSheet('assistant'),
  },
];
