import {
  createEffect,
  cutName,
  keyframeBudget,
  type Layer,
  layerWithNewIds,
  maxEffectsPerLayer,
  splitLayerAtTime,
} from '#animation/document';
import { appendLayer } from '../canvas/appendLayer';
import { changeLayer, onlyLayer } from '../document/Edit';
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

  /** The selected layer, if it can be changed now. */
  const selectedLayer = () => findEditableLayer(editor, editor.state.selectedLayerId);

  /** Changes the chosen layers as one undo step. */
  function changeChosen(label: string, change: (layer: Layer, chosen: readonly Layer[]) => Layer): void {
    const chosen = chosenLayers(editor.state);
    if (!chosen.length) return;
    const changed = (layer: Layer) => (chosen.includes(layer) ? change(layer, chosen) : layer);
    editor.document.edit({ label, change: (view) => ({ ...view, layers: view.layers.map(changed) }) });
  }

  /** Puts the layers into another order. */
  const reorder = (layers: readonly Layer[]) =>
    editor.document.edit({ label: 'Изменение порядка слоёв', change: (view) => ({ ...view, layers }) });

  const changeTime = (layer: Layer) =>
    editor.document.edit({ label: 'Время слоя', change: changeLayer(layer.id, () => layer) });

  /** Moves the selected layer to another place of the stack. */
  function restack(placeFor: (index: number, top: number) => number): void {
    const { view } = editor.state;
    const layer = selectedLayer();
    if (!layer) return;
    const index = view.layers.indexOf(layer);
    const place = placeFor(index, view.layers.length - 1);
    if (place === index || !view.layers[place]) return;
    reorder(view.layers.toSpliced(index, 1).toSpliced(place, 0, layer));
  }

  return {
    selectLayer(id, toggle = false) {
      if (editor.openEdits.canvas) editor.canvas.cancelCanvasGesture();
      if (!findLayer(editor, id)) return;
      store.setState({ selectedPointIndex: null, playing: false });
      if (!toggle) {
        store.setState(onlyLayer(id));
        return;
      }
      const { selectedLayerIds, selectedLayerId } = editor.state;
      const chosen = selectedLayerIds ?? [selectedLayerId].filter((other) => other !== null);
      const ids = chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
      store.setState({ selectedLayerIds: ids, selectedLayerId: ids.at(-1) ?? null, selectedKeys: [] });
    },
    deleteSelectedLayers() {
      const deleted = chosenLayers(editor.state).filter(({ locked }) => !locked);
      if (!deleted.length) return;
      editor.document.edit({
        label: 'Удаление слоя',
        change: (view) => ({ ...view, layers: view.layers.filter((layer) => !deleted.includes(layer)) }),
        selection: onlyLayer(null),
      });
    },
    duplicateSelectedLayer() {
      const layer = findLayer(editor, editor.state.selectedLayerId);
      if (!layer) return;
      const [moved] = offsetLayers([layer], [16, 16]);
      const copy = { ...layerWithNewIds(moved), name: `${cutName(layer.name, 135)} copy` };
      appendLayer(editor, copy);
    },
    groupSelectedLayers: () => groupSelectedLayers(editor),
    splitSelectedLayer() {
      const { view, selectedLayerId, time, isReadOnly } = editor.state;
      if (!selectedLayerId || isReadOnly) return;
      store.setState({ playing: false });
      try {
        const { project, right } = splitLayerAtTime(view, selectedLayerId, time);
        const edit = { label: 'Разрезание слоя', change: () => project, selection: onlyLayer(right.id) };
        if (editor.document.edit(edit)) editor.screen.notify('Слой разрезан');
      } catch (failure) {
        editor.screen.notifyFailure(failure);
      }
    },
    trimSelectedLayer(edge) {
      const layer = selectedLayer();
      const trimmed = layer && trimLayer(layer, edge, editor.state);
      if (trimmed) changeTime(trimmed);
    },
    slideSelectedLayer(edge) {
      const layer = selectedLayer();
      const moved = layer && slideLayer(layer, edge, editor.state);
      if (moved) changeTime(moved);
    },
    moveSelectedLayerStep: (step) => restack((index) => index + step),
    moveSelectedLayerToEdge: (edge) => restack((_, top) => (edge === 'front' ? top : 0)),
    moveLayerRelative(draggedId, targetId, before) {
      const { view } = editor.state;
      const layers = moveLayerRelative(view.layers, draggedId, targetId, before);
      if (layers !== view.layers) reorder(layers);
    },
    toggleLayer: (id, side) =>
      void editor.document.edit({
        label: side === 'visible' ? 'Видимость слоя' : 'Блокировка слоя',
        change: changeLayer(id, (layer) => ({ ...layer, [side]: !layer[side] })),
      }),
    toggleSelectionVisibility: () =>
      changeChosen('Видимость слоя', (layer, chosen) => ({
        ...layer,
        visible: !chosen.some(({ visible }) => visible),
      })),
    toggleSelectionLock: () =>
      changeChosen('Блокировка слоя', (layer, chosen) => ({ ...layer, locked: chosen.some(({ locked }) => !locked) })),
    alignSelectionToComposition: (axis, edge) => alignSelectionToComposition(editor, axis, edge),
    addEffectToSelectedLayer(type) {
      const layer = selectedLayer();
      if (!layer) return;
      const effects = layer.effects ?? [];
      if (effects.length >= maxEffectsPerLayer) editor.screen.notify('На одном слое может быть до 12 эффектов.');
      else if (keyframeBudget(editor.state.project, layer).effects <= 0)
        editor.screen.notify('В проекте может быть не более 200 эффектов.');
      else {
        const change = changeLayer(layer.id, () => ({ ...layer, effects: [...effects, createEffect(type)] }));
        if (editor.document.edit({ label: 'Изменение эффектов', change })) editor.screen.showPanel('effects');
      }
    },
    updateLayerEffects: (layerId, effects, recordUndo) => updateLayerEffects(editor, layerId, effects, recordUndo),
    addShapeLayer: (shapeId) => addShapeLayer(editor, shapeId),
    applyLookRecipeToSelection: (recipe, start) => applyLookRecipeToSelection(editor, recipe, start),
    applyMotionPresetToLayer: (presetId, options) => applyMotionPresetToLayer(editor, presetId, options),
  };
}
