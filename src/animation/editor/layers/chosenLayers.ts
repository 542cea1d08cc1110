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

/** What the effects panel changes: the layers that were taken there together, else the chosen ones. */
export function layersForEffects({
  recipeTargets,
  ...choice
}: Choice & Pick<AnimationEditorState, 'recipeTargets'>): Layer[] {
  return editableChoice(recipeTargets ? { ...choice, selectedLayerIds: recipeTargets } : choice);
}

type Choice = Pick<AnimationEditorState, 'view' | 'selectedLayerIds' | 'selectedLayerId'>;
