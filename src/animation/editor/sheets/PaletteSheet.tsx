import { CommandPalette } from '#platform/ui';
import { isForTexts } from '../shapes/textAdvice';
import { WayOfTexts } from '../shapes/WayOfTexts';
import { useEditor } from '../useEditor';

/** Everything that the editor can do, to search and to run, or the reference of its shortcuts. */
export function PaletteSheet() {
  const editor = useEditor();
  const isForShortcuts = useEditor(({ openSheet }) => openSheet === 'shortcuts');
  return (
    <CommandPalette
      open
      mode={isForShortcuts ? 'shortcuts' : 'commands'}
      commands={editor.commands.list()}
      adviceFor={(query) => isForTexts(query) && <WayOfTexts />}
      onClose={editor.screen.closeSheet}
    />
  );
}
