/*
 * Shows the plugins panel with the editor's present state and turns the layers that a plugin gives
 * back into one edit of the document.
 */
import type { AnimationProject, Layer } from '#animation/document';
import type { PluginsEdited } from '../EditorRooms';
import { useEditor } from '../useEditor';
import { useScreens } from './useScreens';
import { withPluginLayers } from './withPluginLayers';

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
  // `project` is the view here, as in `edited`, and `sourceProject` the whole project. What the
  // layers were made of comes from the argument and not from the latest render, because the state
  // may have moved on while a command ran.
  const apply = (layers: readonly Layer[], { project: view, sourceProject, activeCompositionId }: PluginsEdited) => {
    const madeOf = { project: sourceProject, compositionId: activeCompositionId, view };
    const change = (current: AnimationProject) => withPluginLayers(current, layers, madeOf);
    return document.edit({ label: 'Команда плагина', change, madeOf });
  };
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
