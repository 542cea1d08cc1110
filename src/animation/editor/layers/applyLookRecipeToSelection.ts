import type { AnimationProject } from '#animation/document';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';

/** Lets a recipe write its keys on the layers chosen for it, else on the selected one, and plays them from `start`. */
export function applyLookRecipeToSelection(
  editor: Editor,
  recipe: (view: AnimationProject, layerIds: readonly string[]) => AnimationProject,
  start: number,
): void {
  const { document, playback, screen, store } = editor;
  document.revertPanelEdits();
  const { view, recipeTargets, selectedLayerId } = editor.state;
  const chosen = new Set(recipeTargets ?? [selectedLayerId]);
  const targets = view.layers.filter(({ id }) => chosen.has(id));
  const ids = targets.map(({ id }) => id);
  if (!document.edit({ label: keysLabel, change: (now) => recipe(now, ids) })) return;
  const shown = targets.find(({ locked }) => !locked);
  store.setState({
    recipeTargets: null,
    activePanel: 'timeline',
    ...(shown && { selectedLayerId: shown.id, revealLayer: { id: shown.id } }),
  });
  playback.seekTime(start);
  playback.playFrom(editor.state.time);
  screen.notify('Переход добавлен. Все ключи можно изменить в таймлайне.');
}
