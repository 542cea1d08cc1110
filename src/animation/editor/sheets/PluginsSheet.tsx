import type { Layer } from '#animation/document';
import type { PluginsEdited } from '../EditorRooms';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** The commands of plugins. What one of them changes is one step back. */
export function PluginsSheet() {
  const { document, screen } = useEditor();
  const edited = useEditor(({ view, project, compositionId, selectedLayerId, time, shared }) => ({
    project: view,
    sourceProject: project,
    activeCompositionId: compositionId,
    selectedLayerId,
    time,
    isShared: shared !== null,
  }));
  const isReadOnly = useEditor((state) => state.isReadOnly);
  const plugins = useScreens('plugins');
  if (!plugins) return null;
  const apply = (layers: readonly Layer[], { project: view, sourceProject, activeCompositionId }: PluginsEdited) =>
    document.edit({
      label: 'Команда плагина',
      change: (current) => ({ ...current, layers }),
      madeOf: { project: sourceProject, compositionId: activeCompositionId, view },
    });
  return (
    <plugins.PluginsPanel
      {...edited}
      onApplyLayers={apply}
      readOnly={isReadOnly}
      notify={screen.notify}
      onClose={screen.closeSheet}
    />
  );
}
