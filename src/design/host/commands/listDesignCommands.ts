/*
 * Turns the design commands, the editor's state and the document's pages into rows for the
 * palette. Labels, usability and obstacles are fixed when the list is made, so it has to be asked
 * for again after the selection or page changes. Rows that change the design run inside
 * `shell.act`, while the help rows only toggle the palette.
 */
import type { Editor } from '#design/editor';
import { type PaletteCommand, translate } from '#platform';
import type { DesignShell } from '../shell/createDesignShell';
import { type DesignCommand, hasSelection } from './DesignCommand';
import { designCommands } from './designCommands';

/** What the palette offers, as things are now. */
export function listDesignCommands(shell: DesignShell): PaletteCommand[] {
  const { editor } = shell.store.getState();
  // Without an open design even the help rows are left out.
  if (!editor) return [];
  const commands = designCommands.map((command: DesignCommand) => {
    // Only the first key is shown: redo appears with Mod+Shift+Z, though Mod+Y works too. A
    // command without keys gets no `shortcut` property.
    const { id, label, category, keys: [shortcut] = [], keywords, run } = command;
    // Only an explicit false disables. A missing `isUsable` gives undefined, which leaves the row
    // enabled.
    const disabled = command.isUsable?.(editor) === false;
    // Asked for disabled commands only. Otherwise this is false, and spreading false below adds no
    // property.
    const obstacle = disabled && command.obstacle?.(editor);
    return {
      id,
      label: translate(label),
      category: translate(category),
      ...(shortcut && { shortcut }),
      keywords,
      disabled,
      ...(obstacle && { obstacle: translate(obstacle) }),
      run: () => shell.act(() => run(editor, shell)),
    };
  });
  // These rows only tell of keys that work on selected layers, hence disabled and with an empty
  // `run`.
  const forKeysOnly = { category: translate('Слои и порядок'), disabled: true, run() {} };
  const keys: PaletteCommand[] = [
    {
      id: 'nudge-layer',
      label: translate('Сдвинуть слой на 1 px (с Shift — 10 px)'),
      shortcut: 'Arrow',
      keywords: 'nudge move arrow стрелки сдвиг',
      ...forKeysOnly,
    },
    {
      id: 'layer-opacity',
      label: translate('Непрозрачность слоя: 1 — 10 %, 0 — 100 %'),
      shortcut: '0–9',
      keywords: 'opacity прозрачность',
      ...forKeysOnly,
    },
  ];
  const help: PaletteCommand[] = [
    {
      id: 'help-shortcuts',
      label: translate('Справочник горячих клавиш'),
      category: translate('Справка'),
      shortcut: '?',
      keywords: 'help shortcuts hotkeys ? вопрос клавиши справка',
      run: () => shell.togglePalette('shortcuts'),
    },
    {
      id: 'command-palette',
      label: translate('Палитра супер-команд'),
      category: translate('Справка'),
      shortcut: 'Mod+K',
      keywords: 'command palette search палитра поиск',
      run: () => shell.togglePalette('commands'),
    },
  ];
  return [...help, ...commands, ...keys, ...listPageCommands(shell, editor)];
}

/** The other pages, to go there and to take the selected layers along. */
function listPageCommands(shell: DesignShell, editor: Editor): PaletteCommand[] {
  const pages = editor.getPages().filter(({ id }) => id !== editor.state.currentPageId);
  const category = translate('Страницы');
  // Two rows for each other page, so three pages give four. The page's id within the row's id
  // keeps rows apart where pages share a name.
  return pages.flatMap(({ id, name }) => [
    {
      id: `page ${id}`,
      label: translate('Открыть страницу «{name}»', { name }),
      category,
      keywords: 'go to page перейти',
      run: () => shell.act(() => editor.switchPage(id)),
    },
    {
      id: `move-to-page ${id}`,
      label: translate('Перенести на страницу «{name}»', { name }),
      category,
      keywords: 'move to page переместить',
      disabled: !hasSelection(editor),
      run: () => shell.act(() => editor.moveToPage(id)),
    },
  ]);
}
