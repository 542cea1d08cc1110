import {
  type AnimatableProperty,
  type AnimationProject,
  findMotionPreset,
  type Layer,
  type MotionOptions,
  setInMotion,
  shownTime,
  withMovedEnd,
} from '#animation/document';
import { keysLabel } from '../document/Edit';
import type { Editor } from '../Editor';
import { editableChoice, leadingLayer } from './chosenLayers';
import { shownBounds } from './shownBounds';
import { whileShown } from './whileShown';
import { withNewStart } from './withNewStart';

/** Ready-made motion: written as keys that can be changed, and played at once. */
export const createReadyMotions = (editor: Editor) => ({
  /** Gives every chosen layer a ready-made motion. Those that move together go the same way. */
  applyMotionPresetToLayer(presetId: string, options: MotionOptions): void {
    const { document, store, screen, playback } = editor;
    document.revertPanelEdits();
    const chosen = editableChoice(editor.state);
    const layer = leadingLayer(editor.state);
    if (!layer || !chosen.length) {
      screen.notify('Сначала выберите незаблокированный слой');
      return;
    }
    try {
      const { time, view } = editor.state;
      const together = { ...options, size: Math.max(...chosen.map((each) => sideOf(each, time, view))) };
      const moved = new Map(chosen.map((each) => [each.id, withMotion(each, presetId, together, time, view)]));
      if (chosen.every((each) => moved.get(each.id) === each)) {
        screen.notify('Слой находится вне композиции. Сначала измените его начало или конец.');
        return;
      }
      const isDone = document.edit({
        label: keysLabel,
        change: (view) => ({ ...view, layers: view.layers.map((each) => moved.get(each.id) ?? each) }),
        // A key would be what the next command means, in place of the layer.
        selection: { selectedKeys: [] },
      });
      if (!isDone) return;
      store.setState({
        revealLayer: null,
        activePanel: 'timeline',
      });
      playback.playFrom(Math.max(0, (moved.get(layer.id) ?? layer).inPoint));
      screen.notify(newsOf(presetId, layer, chosen.length));
    } catch (failure) {
      screen.notifyFailure(failure);
    }
  },

  /** Lets a recipe of the timeline room, which begins at `start`, write its keys on the chosen layers. */
  applyLookRecipeToSelection(
    recipe: (view: AnimationProject, layerIds: readonly string[]) => AnimationProject,
    start: number,
  ): void {
    const { document, playback, screen, store } = editor;
    document.revertPanelEdits();
    const ids = editableChoice(editor.state).map(({ id }) => id);
    if (!document.edit({ label: keysLabel, change: (now) => recipe(now, ids), selection: { selectedKeys: [] } }))
      return;
    store.setState({ activePanel: 'timeline', ...(ids.length === 1 && { revealLayer: { id: ids[0] } }) });
    playback.seekTime(start);
    playback.playFrom(editor.state.time);
    screen.notify('Переход добавлен. Все ключи можно изменить в таймлайне.');
  },
});

/** What people should know next. A drawing of several strokes comes apart where each of them turns or grows about its own middle. */
function newsOf(presetId: string, { visible }: Layer, count: number): string {
  if (!visible) return 'Движение добавлено на скрытый слой. Включите его видимость для предпросмотра.';
  const isAboutMiddle = findMotionPreset(presetId)?.properties.some((name) => aboutMiddle.has(name));
  return count > 1 && isAboutMiddle
    ? 'Каждый слой движется сам по себе. Чтобы они двигались вместе, отмените это, сгруппируйте их и выберите движение снова.'
    : 'Движение добавлено. Ключи можно изменить в таймлайне.';
}

const aboutMiddle: ReadonlySet<AnimatableProperty> = new Set(['scaleX', 'scaleY', 'rotation']);

/**
 * The layer with a ready motion. A group comes and goes when it begins and ceases to show something. Where it does neither, it keeps its time: a title
 * that is moved in it later, or lasts longer, would be cut off otherwise.
 */
function withMotion(
  layer: Layer,
  presetId: string,
  options: MotionOptions,
  time: number,
  view: AnimationProject,
): Layer {
  const shown = whileShown(layer, view);
  const moving = setInMotion(shown, presetId, view.duration, time, options);
  if (moving === shown) return layer;
  const category = findMotionPreset(presetId)?.category;
  const { inPoint, outPoint } = layer;
  const started = category === 'entrance' || moving.inPoint === inPoint ? moving : withNewStart(moving, inPoint, view);
  return category === 'exit' || moving.outPoint === outPoint ? started : withMovedEnd(started, outPoint, view);
}

/** The longer side of a layer; of a group, whose own size is often the canvas's, that of what it shows. */
function sideOf(layer: Layer, time: number, view: AnimationProject): number {
  if (!layer.compositionId)
    return Math.max(Math.abs(layer.width * layer.scaleX), Math.abs(layer.height * layer.scaleY));
  const { inPoint, outPoint } = shownTime(layer, view);
  const seenAt = time < inPoint || time >= outPoint ? (inPoint + outPoint) / 2 : time;
  const { minX, minY, maxX, maxY } = shownBounds(layer, seenAt, view);
  return Math.max(maxX - minX, maxY - minY);
}
