/*
 * Lists the commands for a layer's place in time; canEditLayer guards each of them. A bracket
 * alone slides the layer and with Alt it trims, where "[" stands for the start and "]" for the
 * end.
 */
import { canEditLayer } from './conditions';
import type { EditorCommand } from './EditorCommand';

export const layerTimeCommands: readonly EditorCommand[] = [
  {
    id: 'split',
    label: 'Разрезать слой на кадре',
    shortcut: 'Mod+Shift+D',
    keywords: 'split cut blade разрезать',
    isUsable: canEditLayer,
    // Mod+D without Shift already duplicates, and createCommands throws when two commands claim
    // the same keys.
    run: ({ layers }) => layers.splitSelectedLayer(),
  },
  {
    id: 'trim-in',
    label: 'Обрезать начало слоя',
    shortcut: 'Alt+[',
    keywords: 'trim in start обрезать',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.trimSelectedLayer('in'),
  },
  {
    id: 'trim-out',
    label: 'Обрезать конец слоя',
    shortcut: 'Alt+]',
    keywords: 'trim out end обрезать',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.trimSelectedLayer('out'),
  },
  {
    id: 'slide-in',
    label: 'Сдвинуть начало слоя к курсору',
    shortcut: '[',
    keywords: 'move start shift начало',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.slideSelectedLayer('in'),
  },
  {
    id: 'slide-out',
    label: 'Сдвинуть конец слоя к курсору',
    shortcut: ']',
    keywords: 'move end shift конец',
    isUsable: canEditLayer,
    run: ({ layers }) => layers.slideSelectedLayer('out'),
  },
];
