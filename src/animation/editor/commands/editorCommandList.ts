/*
 * Gathers the command lists under titled groups and turns them into rows for the palette. The
 * groups are plain data that commandForKey also reads for its map; the function adds what depends
 * on the moment: translated words, whether a row is disabled, and a run bound to this editor.
 */
import { type PaletteCommand, translate } from '#platform';
import type { Editor } from '../Editor';
import type { EditorCommand } from './EditorCommand';
import { editingCommands } from './editingCommands';
import { effectCommands } from './effectCommands';
import { helpCommands } from './helpCommands';
import { keyCommands } from './keyCommands';
import { layerCommands } from './layerCommands';
import { layerTimeCommands } from './layerTimeCommands';
import { playbackCommands } from './playbackCommands';
import { viewCommands } from './viewCommands';

/** All commands but those for the effects, by the titles of their groups. */
export const commandGroups: Readonly<Record<string, readonly EditorCommand[]>> = {
  'Справка и ИИ': helpCommands,
  Правка: editingCommands,
  'Таймлайн и ключи': [...layerTimeCommands, ...keyCommands, ...playbackCommands],
  'Слои и порядок': layerCommands,
  Вид: viewCommands,
};

/** What the palette offers, as things are now. */
export function editorCommandList(editor: Editor): PaletteCommand[] {
  const { state } = editor;
  // A command without isUsable gives undefined in the check below, which isn't false, so it stays
  // enabled.
  const commands = Object.entries(commandGroups).flatMap(([category, group]) =>
    group.map(({ id, label, shortcut, keywords, isUsable, isForKeysOnly, run }) => ({
      id,
      label: translate(label),
      category: translate(category),
      ...(shortcut && { shortcut }),
      keywords,
      disabled: isForKeysOnly === true || isUsable?.(state) === false,
      // No key press is passed on, so commands see press as undefined when the palette starts
      // them.
      run: () => void run(editor),
    })),
  );
  return [...commands, ...effectCommands(editor)];
}
