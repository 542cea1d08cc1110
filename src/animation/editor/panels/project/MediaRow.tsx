/*
 * Draws one media item as a row and, on a press, brings the editor to the layer that holds it.
 */
import { translate } from '#platform';
import { useEditor } from '../../useEditor';
import { LayerIcon } from '../layers/LayerIcon';
import { PanelRow } from '../PanelRow';
import { mediaNote, type ProjectMediaItem } from './projectMedia';

/** A press shows the layer that holds the item. */
export function MediaRow({ item }: { item: ProjectMediaItem }) {
  const editor = useEditor();
  const { layer, picture, compositionId, compositionName } = item;
  // Both must match: with another composition open, the row isn't marked, whatever layer is
  // selected there.
  const isChosen = useEditor((state) => state.compositionId === compositionId && state.selectedLayerId === layer.id);
  function showLayer(): void {
    // The order matters: the layer is selected once its own composition is open. A composition
    // that is open already isn't opened again.
    if (editor.state.compositionId !== compositionId) editor.document.openComposition(compositionId, true);
    editor.layers.selectLayer(layer.id);
    editor.store.setState({ activePanel: 'timeline' });
  }
  return (
    <PanelRow
      icon={<LayerIcon layer={picture} />}
      notes={[mediaNote(item), compositionName]}
      isChosen={isChosen}
      aria-pressed={isChosen}
      data-tooltip="false"
      aria-label={translate('Открыть материал {v0}', { v0: layer.name })}
      onClick={showLayer}
    >
      {layer.name}
    </PanelRow>
  );
}
