import {
  createEffect,
  cutName,
  keyframeBudget,
  type Layer,
  layerWithNewIds,
  maxEffectsPerLayer,
  splitLayerAtTime,
} from '#animation/document';
import type { Editor } from '../Editor';
import { addShapeLayer } from './addShapeLayer';
import { alignSelectionToComposition } from './alignSelectionToComposition';
import { applyLookRecipeToSelection } from './applyLookRecipeToSelection';
import { applyMotionPresetToLayer } from './applyMotionPresetToLayer';
import { chosenLayers } from './chosenLayers';
import { findEditableLayer, findLayer } from './findLayer';
import { groupSelectedLayers } from './groupSelectedLayers';
import type { LayerOperations } from './LayerOperations';
import { moveLayerRelative } from './moveLayerRelative';
import { offsetLayers } from './offsetLayers';
import { slideLayer } from './timing/slideLayer';
import { trimLayer } from './timing/trimLayer';
import { updateLayerEffects } from './updateLayerEffects';

export function createLayers(editor: Editor): LayerOperations {
  const { store } = editor;
  const selectOnly = (selectedLayerId: string | null) =>
    store.setState({ selectedLayerId, selectedLayerIds: null, selectedKeys: [] });

  /** The selected layer, if it can be changed now. */
  const selectedLayer = () => findEditableLayer(editor, editor.state.selectedLayerId);

  /** Changes the chosen layers as one undo step. */
  function changeChosen(change: (layer: Layer, chosen: readonly Layer[]) => Layer): void {
    const { state } = editor;
    const chosen = chosenLayers(state);
    if (state.isReadOnly || !chosen.length) return;
    const layers = state.view.layers.map((layer) => (chosen.includes(layer) ? change(layer, chosen) : layer));
    editor.document.commitEdit({ ...state.view, layers });
  }

  /** Moves the selected layer to another place of the stack. */
  function restack(placeFor: (index: number, top: number) => number): void {
    const { view } = editor.state;
    const layer = selectedLayer();
    if (!layer) return;
    const index = view.layers.indexOf(layer);
    const place = placeFor(index, view.layers.length - 1);
    if (place === index || !view.layers[place]) return;
    editor.document.commitEdit({ ...view, layers: view.layers.toSpliced(index, 1).toSpliced(place, 0, layer) });
  }

  return {
    selectLayer(id, toggle = false) {
      if (editor.openEdits.canvas) editor.canvas.cancelCanvasGesture();
      if (!findLayer(editor, id)) return;
      store.setState({ selectedPointIndex: null, playing: false });
      if (!toggle) {
        selectOnly(id);
        return;
      }
      const { selectedLayerIds, selectedLayerId } = editor.state;
      const chosen = selectedLayerIds ?? [selectedLayerId].filter((other) => other !== null);
      const ids = chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
      store.setState({ selectedLayerIds: ids, selectedLayerId: ids.at(-1) ?? null, selectedKeys: [] });
    },
    deleteSelectedLayers() {
      const { state } = editor;
      const deleted = chosenLayers(state).filter(({ locked }) => !locked);
      if (state.isReadOnly || !deleted.length) return;
      const layers = state.view.layers.filter((layer) => !deleted.includes(layer));
      if (editor.document.commitEdit({ ...state.view, layers })) selectOnly(null);
    },
    duplicateSelectedLayer() {
      const { view, selectedLayerId, isReadOnly } = editor.state;
      const layer = findLayer(editor, selectedLayerId);
      if (!layer || isReadOnly) return;
      const [moved] = offsetLayers([layer], [16, 16]);
      const copy = { ...layerWithNewIds(moved), name: `${cutName(layer.name, 135)} copy` };
      if (editor.document.commitEdit({ ...view, layers: [...view.layers, copy] })) selectOnly(copy.id);
    },
    groupSelectedLayers: () => groupSelectedLayers(editor),
    splitSelectedLayer() {
      const { view, selectedLayerId, time, isReadOnly } = editor.state;
      if (!selectedLayerId || isReadOnly) return;
      store.setState({ playing: false });
      try {
        const { project, right } = splitLayerAtTime(view, selectedLayerId, time);
        if (!editor.document.commitEdit(project)) return;
        selectOnly(right.id);
        editor.screen.notify('Слой разрезан');
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },
    trimSelectedLayer(edge) {
      const layer = selectedLayer();
      const trimmed = layer && trimLayer(layer, edge, editor.state);
      if (trimmed) editor.document.updateLayerById(layer.id, () => trimmed);
    },
    slideSelectedLayer(edge) {
      const layer = selectedLayer();
      const moved = layer && slideLayer(layer, edge, editor.state);
      if (moved) editor.document.updateLayerById(layer.id, () => moved);
    },
    moveSelectedLayerStep: (step) => restack((index) => index + step),
    moveSelectedLayerToEdge: (edge) => restack((_, top) => (edge === 'front' ? top : 0)),
    moveLayerRelative(draggedId, targetId, before) {
      const { view } = editor.state;
      const layers = moveLayerRelative(view.layers, draggedId, targetId, before);
      if (layers !== view.layers) editor.document.commitEdit({ ...view, layers });
    },
    toggleSelectionVisibility: () =>
      changeChosen((layer, chosen) => ({ ...layer, visible: !chosen.some(({ visible }) => visible) })),
    toggleSelectionLock: () =>
      changeChosen((layer, chosen) => ({ ...layer, locked: chosen.some(({ locked }) => !locked) })),
    alignSelectionToComposition: (axis, edge) => alignSelectionToComposition(editor, axis, edge),
    addEffectToSelectedLayer(type) {
      const layer = selectedLayer();
      if (!layer) return;
      const effects = layer.effects ?? [];
      if (effects.length >= maxEffectsPerLayer) editor.screen.notify('На одном слое может быть до 12 эффектов.');
      else if (keyframeBudget(editor.state.project, layer).effects <= 0)
        editor.screen.notify('В проекте может быть не более 200 эффектов.');
      else if (
        editor.document.updateLayerById(layer.id, () => ({ ...layer, effects: [...effects, createEffect(type)] }))
      )
        editor.screen.showPanel('effects');
    },
    updateLayerEffects: (layerId, effects, recordUndo) => updateLayerEffects(editor, layerId, effects, recordUndo),
    addShapeLayer: (shapeId) => addShapeLayer(editor, shapeId),
    applyLookRecipeToSelection: (recipe, start) => applyLookRecipeToSelection(editor, recipe, start),
    applyMotionPresetToLayer: (presetId, options) => applyMotionPresetToLayer(editor, presetId, options),
  };
}
