import { type Layer, layerPoseAt } from '#animation/document';
import { translate } from '#platform';
import { changeLayer, onlyLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { atRest } from './atRest';
import { changeChosenLayers } from './changeChosenLayers';
import { chosenLayers, editableChoice } from './chosenLayers';
import { createLayerEffects } from './createLayerEffects';
import { createLayerOrder } from './createLayerOrder';
import { createLayerTimes } from './createLayerTimes';
import { createNewLayers } from './createNewLayers';
import { createReadyMotions } from './createReadyMotions';
import { findLayer } from './findLayer';
import { shownBounds } from './shownBounds';

export type Layers = ReturnType<typeof createLayers>;

/** What happens to the chosen layers, each as one undo step. Locked layers stay as they are. */
export function createLayers(editor: Editor) {
  const { store } = editor;

  /** Changes the chosen layers as one undo step. */
  function changeChosen(label: string, change: (layer: Layer, chosen: readonly Layer[]) => Layer): void {
    const chosen = chosenLayers(editor.state);
    if (!chosen.length) return;
    const changed = (layer: Layer) => (chosen.includes(layer) ? change(layer, chosen) : layer);
    editor.document.edit({ label, change: (view) => ({ ...view, layers: view.layers.map(changed) }) });
  }

  /** Moves each chosen layer by what `wayOf` says for it as it rests, or as it is now where that alone gets a key. */
  function placeChosen(wayOf: (layer: Layer) => { x?: number; y?: number }): void {
    const { time, autoKey, selectedKeys } = editor.state;
    store.setState({ playing: false });
    changeChosenLayers(editor, 'Изменение слоёв', (layer) => {
      const pose = layerPoseAt(layer, time);
      const way = wayOf(autoKey || selectedKeys.length ? layer : atRest(layer));
      const places = (['x', 'y'] as const).flatMap((axis) => {
        const by = way[axis];
        return by === undefined ? [] : [[axis, Math.round((pose[axis] + by) * 100) / 100]];
      });
      return editor.values.keyLayerValues(layer, Object.fromEntries(places));
    });
  }

  return {
    ...createNewLayers(editor),
    ...createLayerOrder(editor),
    ...createLayerTimes(editor),
    ...createLayerEffects(editor),
    ...createReadyMotions(editor),

    /** With `toggle` the layer joins or leaves those chosen together. */
    selectLayer(id: string, toggle = false): void {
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
    deleteSelectedLayers(): void {
      const deleted = editableChoice(editor.state);
      if (!deleted.length) return;
      const hasKeys = editor.state.selectedKeys.length > 0;
      const isDone = editor.document.edit({
        label: 'Удаление слоя',
        change: (view) => ({ ...view, layers: view.layers.filter((layer) => !deleted.includes(layer)) }),
        selection: onlyLayer(null),
      });
      // Somebody may have meant the key that they had chosen.
      if (isDone && hasKeys)
        editor.screen.notify(translate('Слой «{name}» удалён со всеми ключами.', { name: deleted[0].name }));
    },
    /** Switches one layer, also a locked one. */
    toggleLayer(id: string, side: 'visible' | 'locked'): void {
      editor.document.edit({
        label: side === 'visible' ? 'Видимость слоя' : 'Блокировка слоя',
        change: changeLayer(id, (layer) => ({ ...layer, [side]: !layer[side] })),
      });
    },
    toggleSelectionVisibility: () =>
      changeChosen('Видимость слоя', (layer, chosen) => ({
        ...layer,
        visible: !chosen.some(({ visible }) => visible),
      })),
    toggleSelectionLock: () =>
      changeChosen('Блокировка слоя', (layer, chosen) => ({ ...layer, locked: chosen.some(({ locked }) => !locked) })),
    /** Puts each chosen layer, by its anchor, on the middle of the composition. */
    centerSelection(): void {
      const { view, time } = editor.state;
      const { width, height } = view;
      placeChosen((layer) => {
        const { x, y } = layerPoseAt(layer, time);
        return { x: width / 2 - x, y: height / 2 - y };
      });
    },
    /** Moves each chosen layer by itself to an edge or the middle of the composition. */
    alignSelectionToComposition(axis: 'x' | 'y', edge: 'min' | 'center' | 'max'): void {
      const { view, time } = editor.state;
      placeChosen((layer) => {
        const { minX, maxX, minY, maxY } = shownBounds(layer, time, view);
        const [min, max, length] = axis === 'x' ? [minX, maxX, view.width] : [minY, maxY, view.height];
        return { [axis]: { min: -min, center: (length - min - max) / 2, max: length - max }[edge] };
      });
    },
  };
}
