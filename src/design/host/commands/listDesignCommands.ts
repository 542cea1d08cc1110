import { type PaletteCommand, translate } from '#platform';
import type { DesignShell } from '../shell/createDesignShell';
import { designCommands } from './designCommands';

/** What the palette offers, as things are now. */
export function listDesignCommands(shell: DesignShell): PaletteCommand[] {
  const { editor } = shell.store.getState();
  if (!editor) return [];
  const commands = designCommands.map(({ id, label, category, keys: [shortcut] = [], keywords, isUsable, run }) => ({
    id,
    label: translate(label),
    category: translate(category),
    ...(shortcut && { shortcut }),
    keywords,
    disabled: isUsable?.(editor, shell) === false,
    run: () => shell.act(() => run(editor, shell)),
  }));
  const nudge: PaletteCommand = {
    id: 'nudge-layer',
    label: translate('Сдвинуть слой на 1 px (с Shift — 10 px)'),
    category: translate('Слои и порядок'),
    shortcut: 'Arrow',
    keywords: 'nudge move arrow стрелки сдвиг',
    disabled: true,
    run() {},
  };
  const help: PaletteCommand = {
    id: 'help-shortcuts',
    label: translate('Справочник горячих клавиш'),
    category: translate('Справка'),
    shortcut: '?',
    keywords: 'help shortcuts hotkeys ? вопрос клавиши справка',
    run: () => shell.togglePalette('shortcuts'),
  };
  return [help, ...commands, nudge];
}
