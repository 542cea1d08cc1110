/*
 * Picks the layers that a new stroke value is for: those painted together, or just the ones with a
 * stroke if the selected layer has one itself.
 */
import type { Layer } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';
import { paintedTogether } from '../layers/chosenLayers';
import { selectedLayerOf } from '../layers/selectedLayerOf';
import { lacksStrokeColor } from './withValuesAt';

/** Whoever changes a stroke means the strokes that are there. */
export function strokedTogether(state: AnimationEditorState): readonly Layer[] {
  const layers = paintedTogether(state);
  const named = selectedLayerOf(state);
  return named && hasStroke(named) ? layers.filter(hasStroke) : layers;
}

/**
 * A width with a track counts as a stroke, even if its value at rest is 0.
 */
export function hasStroke(layer: Layer): boolean {
  return !lacksStrokeColor(layer) && (layer.strokeWidth > 0 || layer.tracks.strokeWidth !== undefined);
}
