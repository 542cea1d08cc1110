import type { ReactNode } from 'react';
import { translate } from '#platform';
import { CommandPalette } from '#platform/ui';
import { isForSounds, isForTexts } from '../shapes/searchAdvice';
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
      adviceFor={adviceFor}
      onClose={editor.screen.closeSheet}
    />
  );
}

function adviceFor(query: string): ReactNode {
  if (isForTexts(query)) return <WayOfTexts />;
  return isForSounds(query) && translate('Звук добавить нельзя: фильмы здесь без звука.');
}
