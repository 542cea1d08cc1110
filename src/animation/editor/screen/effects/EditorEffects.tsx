import { useState } from 'react';
import { EffectsPanel } from '#animation/timeline/ui';
import { useEditor } from '../../useEditor';
import { effectsOwner } from './effectsOwner';

/** The effects of the selected layer, or the transitions for the layers that were chosen for one. */
export function EditorEffects({ hasHeading }: { hasHeading: boolean }) {
  const editor = useEditor();
  const [owner] = useState(() => effectsOwner(editor));
  return <EffectsPanel owner={owner} hasHeading={hasHeading} />;
}
