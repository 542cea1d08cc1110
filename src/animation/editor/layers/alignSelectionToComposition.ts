/*
 * Measures how far the bounds of each unlocked chosen layer are from the wanted place on one axis,
 * and writes the shifted position through one edit.
 */
import { layerBounds, layerPoseAt } from '#animation/document';
import type { Editor } from '../Editor';
import { chosenLayers } from './chosenLayers';

/** Moves each chosen layer by itself to an edge or the middle of the composition, as one undo step. */
export function alignSelectionToComposition(editor: Editor, axis: 'x' | 'y', edge: 'min' | 'center' | 'max'): void {
  const { view, time } = editor.state;
  const aligned = chosenLayers(editor.state).filter(({ locked }) => !locked);
  if (!aligned.length) return;
  editor.store.setState({ playing: false });
  const layers = view.layers.map((layer) => {
    // Compares by identity, so the chosen layers must be the very objects of this view.
    if (!aligned.includes(layer)) return layer;
    const pose = layerPoseAt(layer, time);
    const { minX, maxX, minY, maxY } = layerBounds(pose);
    const [min, max, length] = axis === 'x' ? [minX, maxX, view.width] : [minY, maxY, view.height];
    // For bounds 140 to 260 in a width of 512: min gives -140, center (512 - 140 - 260) / 2 = 56,
    // max 252.
    const distance = { min: -min, center: (length - min - max) / 2, max: length - max }[edge];
    return editor.values.keyLayerValues(layer, { [axis]: Math.round((pose[axis] + distance) * 100) / 100 });
  });
  editor.document.edit({ label: 'Изменение слоёв', change: (now) => ({ ...now, layers }) });
}
