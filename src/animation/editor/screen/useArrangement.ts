import { useSyncExternalStore } from 'react';
import { useEditor } from '../useEditor';
import { useWorkspaceSettings } from '../workspace/useWorkspaceSettings';

/** "wide" shows all panels around the canvas; "stacked" shows one of them at a time below it. */
type Arrangement = 'wide' | 'stacked';

export function useArrangement(): Arrangement {
  const isExpanded = useEditor(({ expanded }) => expanded);
  const { layout } = useWorkspaceSettings();
  const hasRoom = useSyncExternalStore(onRoomChange, () => matchMedia(room).matches);
  return hasRoom && layout === 'auto' && !isExpanded ? 'wide' : 'stacked';
}

const room = '(min-width: 1000px) and (min-height: 600px) and (hover: hover)';

function onRoomChange(listener: () => void): () => void {
  const query = matchMedia(room);
  query.addEventListener('change', listener);
  return () => query.removeEventListener('change', listener);
}
