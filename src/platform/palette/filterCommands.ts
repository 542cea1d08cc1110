import { searchForm } from '#basics';
import type { PaletteCommand } from './PaletteCommand';

/** The commands in which every word of the query occurs, in any order: in the label, the category, the keywords or the shortcut. */
export function filterCommands(commands: readonly PaletteCommand[], query: string): readonly PaletteCommand[] {
  const words = searchForm(query).split(/\s+/);
  return commands.filter(({ label, category, keywords = '', shortcut = '' }) => {
    const text = searchForm(`${label} ${category} ${keywords} ${shortcut}`);
    return words.every((word) => text.includes(word));
  });
}
