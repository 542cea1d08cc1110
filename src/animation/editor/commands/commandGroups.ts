import type { EditorCommand } from './EditorCommand';
import { editingCommands } from './editingCommands';
import { helpCommands } from './helpCommands';
import { keyCommands } from './keyCommands';
import { layerCommands } from './layerCommands';
import { layerTimeCommands } from './layerTimeCommands';
import { playbackCommands } from './playbackCommands';
import { viewCommands } from './viewCommands';

/** The commands that every editor has, by the titles of their groups. */
export const commandGroups: Readonly<Record<string, readonly EditorCommand[]>> = {
  'Справка и ИИ': helpCommands,
  Правка: editingCommands,
  'Таймлайн и ключи': [...layerTimeCommands, ...keyCommands, ...playbackCommands],
  'Слои и порядок': layerCommands,
  Вид: viewCommands,
};
