/*
 * Looks up a pressed combination in a map that is built once, when the module loads, from the
 * shortcut and alsoOn keys of the commands.
 */
import { type KeyPress, keyName } from '#platform';
import type { EditorCommand } from './EditorCommand';
import { commandGroups } from './editorCommandList';

/** The command whose keys are pressed, whatever language the keyboard writes in. */
export function commandForKey(press: KeyPress): EditorCommand | undefined {
  const { metaKey, ctrlKey, altKey, shiftKey } = press;
  // The order mod, alt, shift must match the way shortcuts are written: Ctrl+Shift+Z becomes
  // "mod+shift+z".
  const held = [(metaKey || ctrlKey) && 'mod', altKey && 'alt', shiftKey && 'shift'].filter(Boolean);
  return commandsByKeys.get([...held, keyName(press)].join('+'));
}

const commandsByKeys = new Map(
  Object.values(commandGroups)
    .flat()
    .flatMap((command) =>
      [command.shortcut ?? [], command.alsoOn ?? []].flat().map((keys) => [keys.toLowerCase(), command] as const),
    ),
);
