import type { Layer } from '#animation/document';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';

/** The commands of plugins. What one of them changes is one step back. */
export function PluginsSheet() {
  const { document, screen } = useEditor();
  const edited = useEditor(({ view, project, compositionId, selectedLayerId, time }) => ({
    project: view,
    sourceProject: project,
    activeCompositionId: compositionId,
    selectedLayerId,
    time,
  }));
  const isReadOnly = useEditor((state) => state.isReadOnly);
  const plugins = useScreens('plugins');
  if (!plugins) return null;
  const apply = (layers: readonly Layer[]) =>
    document.edit({ label: 'Команда плагина', change: (view) => ({ ...view, layers }) });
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
