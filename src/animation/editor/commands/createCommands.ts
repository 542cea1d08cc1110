import { isApplePlatform } from '#basics';
import { type KeyPress, type PaletteCommand, pressedShortcut, translate } from '#platform';
import type { Editor } from '../Editor';
import { commandGroups } from './commandGroups';
import type { EditorCommand } from './EditorCommand';
import { effectCommands } from './effectCommands';

export type Commands = ReturnType<typeof createCommands>;

/** The commands of one editor. Palette, help and keyboard all read them here. */
export function createCommands(editor: Editor) {
  const rows: { group: string; command: EditorCommand }[] = [];
  const byKeys = new Map<string, EditorCommand>();

  /** Adds commands to the group with this title; the result takes them away. Keys that are taken are refused. */
  function add(group: string, commands: readonly EditorCommand[]): () => void {
    const keys = commands.flatMap((command) => keysOf(command).map((key) => [key, command] as const));
    for (const [k, [key, command]] of keys.entries()) {
      const other = byKeys.get(key) ?? keys.slice(0, k).find(([taken]) => taken === key)?.[1];
      if (other) throw new Error(`The keys ${key} of "${command.id}" belong to "${other.id}".`);
    }
    for (const [key, command] of keys) byKeys.set(key, command);
    const added = commands.map((command) => ({ group, command }));
    const last = rows.findLastIndex((row) => row.group === group);
    rows.splice(last < 0 ? rows.length : last + 1, 0, ...added);
    return () => {
      for (const [key] of keys) byKeys.delete(key);
      for (const row of added) rows.splice(rows.indexOf(row), 1);
    };
  }

  for (const [group, commands] of Object.entries(commandGroups)) add(group, commands);

  return {
    add,
    /** The command whose keys are pressed, whatever language the keyboard writes in. */
    forKey(press: KeyPress): EditorCommand | undefined {
      const { metaKey, ctrlKey, altKey, key } = press;
      const held = [(metaKey || ctrlKey) && 'mod', altKey && 'alt'].filter(Boolean);
      return byKeys.get(pressedShortcut(press)) ?? byKeys.get([...held, `sign ${key}`].join('+'));
    },
    /** What the palette offers, as things are now. */
    list(): PaletteCommand[] {
      const { state } = editor;
      const commands = rows.map(({ group, command }) => {
        const { id, label, shortcut, keywords, isUsable, isForKeysOnly, run } = command;
        return {
          id,
          label: translate(label),
          category: translate(group),
          ...(shortcut && { shortcut }),
          keywords,
          disabled: isForKeysOnly === true || isUsable?.(state) === false,
          run: () => void run(editor),
        };
      });
      return [...commands, ...effectCommands(editor)];
    },
  };
}

function keysOf({ shortcut, alsoOn = [], alsoOnApple = [], alsoOnSign = [] }: EditorCommand): string[] {
  const places = [shortcut ?? [], alsoOn, isApplePlatform() ? alsoOnApple : []]
    .flat()
    .map((keys) => keys.toLowerCase());
  // A sign is the last character, since "+" is one too.
  const signs = alsoOnSign.map((keys) => `${keys.slice(0, -1).toLowerCase()}sign ${keys.slice(-1)}`);
  return [...places, ...signs];
}
