import type { Layer } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/** The layers that were picked together, else the selected one, from bottom to top. */
export function chosenLayers({ view, selectedLayerIds, selectedLayerId }: Choice): Layer[] {
  const ids = new Set(selectedLayerIds ?? [selectedLayerId]);
  return view.layers.filter(({ id }) => ids.has(id));
}

/** Those that aren't locked: whatever a command does to layers, it does to all of these. */
export function editableChoice(choice: Choice): Layer[] {
  return chosenLayers(choice).filter(({ locked }) => !locked);
}

/** The layer that stands for the choice where only one can show: the selected one, unless that is locked and others aren't. */
export function leadingLayer(choice: Choice): Layer | undefined {
  const selected = choice.view.layers.find(({ id }) => id === choice.selectedLayerId);
  return selected?.locked ? (editableChoice(choice).at(-1) ?? selected) : selected;
}

/** The layers that take a colour which the panel gives to one of them: what is chosen together with it, but for groups, artwork and pictures. */
export function paintedTogether(choice: Choice, layerId = choice.selectedLayerId): readonly Layer[] {
  const chosen = editableChoice(choice);
  if (!chosen.some(({ id }) => id === layerId)) return choice.view.layers.filter(({ id }) => id === layerId);
  return chosen.filter(({ id, compositionId, svg, image }) => id === layerId || !(compositionId || svg || image));
}

type Choice = Pick<AnimationEditorState, 'view' | 'selectedLayerIds' | 'selectedLayerId'>;
