/*
 * Plays what a user does to layers: selecting, ordering, renaming, timing, aligning, adding shapes
 * and applying motions or recipes. Some acts call the layer methods or the timeline's callbacks;
 * others wrap a function in changeLayer and hand it with a label to document.edit. Where a pick
 * finds no layer, an act does nothing, passes an empty id, or leaves the matter to the method that
 * works on the selection.
 */
import { layerWithNewIds, motionPresets, shapeGenerators, withMovedEnd } from '#animation/document';
import { applyLookRecipe, lookRecipes } from '#animation/timeline';
import { changeLayer } from '../../document/Edit';
import { withNewStart } from '../../layers/withNewStart';
import { timelineCallbacks } from '../../screen/timeline/timelineCallbacks';
import { type Act, anyColor, anyLayer, anyTime, selectedLayer } from './Walker';

/** What the lists, menus and panels of layers do. */
export const layerActs: Record<string, Act> = {
  'select a layer': (walker) => walker.editor.layers.selectLayer(anyLayer(walker)?.id ?? '', walker.chance.is(0.4)),
  'select in the timeline'(walker) {
    const id = anyLayer(walker)?.id;
    const timeline = timelineCallbacks(walker.editor);
    // Otherwise each layer joins the list with a chance of 0.4, so the new selection can be empty,
    // partial or whole.
    if (id && walker.chance.is(0.7)) timeline.onSelect(id);
    else
      timeline.onLayerSelection?.(
        walker.editor.state.view.layers.filter(() => walker.chance.is(0.4)).map((layer) => layer.id),
      );
  },
  'use a layer’s button'(walker) {
    const { chance, editor } = walker;
    const action = chance.pick(['split', 'duplicate', 'delete', 'raise', 'lower', 'lock'] as const);
    timelineCallbacks(editor).onLayerAction?.(action);
  },
  'hide or lock'(walker) {
    const timeline = timelineCallbacks(walker.editor);
    const layer = anyLayer(walker);
    // A locked layer gets its lock toggled every time, an unlocked one in about 30% of cases, so
    // locked layers don't pile up during a long walk.
    if (layer?.locked || (layer && walker.chance.is(0.3))) timeline.onToggleLock?.(layer.id);
    else if (layer) timeline.onToggle(layer.id);
  },
  rename(walker) {
    // Cyrillic letters, a name of 100 characters, an emoji of two UTF-16 units, and characters
    // that have a meaning in markup.
    const name = walker.chance.pick(['Звезда', 'x'.repeat(100), '🦊', '<b>"&']);
    walker.editor.document.edit({
      label: 'Изменение слоя',
      change: changeLayer(anyLayer(walker)?.id ?? '', (layer) => ({ ...layer, name })),
    });
  },
  'move a row'(walker) {
    const [dragged, target] = [anyLayer(walker), anyLayer(walker)];
    if (dragged && target) walker.editor.layers.moveLayerRelative(dragged.id, target.id, walker.chance.is(0.5));
  },
  'type a layer’s time'(walker) {
    const { editor } = walker;
    const layer = selectedLayer(walker);
    const time = anyTime(walker);
    if (!layer) return;
    // This is either a function or false. For a layer from 1 to 3 and time 4, 4 < 3 fails and the
    // start stays, while 4 > 1 lets the end move.
    const change = walker.chance.is(0.5) ? time < layer.outPoint && withNewStart : time > layer.inPoint && withMovedEnd;
    if (change)
      editor.document.edit({
        label: 'Время слоя',
        change: changeLayer(layer.id, (now, view) => change(now, time, view)),
      });
  },
  align: ({ editor, chance }) =>
    editor.layers.alignSelectionToComposition(chance.pick(['x', 'y']), chance.pick(['min', 'center', 'max'])),
  'add a shape': ({ editor, chance }) => editor.layers.addShapeLayer(chance.pick(shapeGenerators).id),
  'add a shape of a pack'(walker) {
    const layer = anyLayer(walker, ({ compositionId }) => !compositionId);
    // The source layer stays where it is, so the copy needs ids of its own. It is unlocked even if
    // the source was locked.
    if (layer) walker.editor.layers.addReadyLayer({ ...layerWithNewIds(layer), locked: false });
  },
  'choose sides and a stroke'(walker) {
    const { editor, chance } = walker;
    const layer = selectedLayer(walker);
    if (!layer || layer.locked) return;
    // Read before the first edit, because undoTo below has to name the view from before the whole
    // gesture.
    const before = editor.state.view;
    const [sides, stroke] = [chance.whole(3, 12), anyColor(walker)];
    // A width of 0 or none becomes 2, or the new stroke would have no width to show.
    const change = chance.is(0.5) ? { sides } : { stroke, strokeWidth: layer.strokeWidth || 2 };
    // As a slider does: each step shows, and the end makes them one undo step.
    const edit = { label: 'Изменение слоя', change: changeLayer(layer.id, (now) => ({ ...now, ...change })) };
    // Both edits set the same values, so repeating the change adds nothing to it. The second runs
    // only if the first returned something truthy.
    if (editor.document.edit({ ...edit, isStep: false })) editor.document.edit({ ...edit, undoTo: before });
  },
  'clip to the box'(walker) {
    const layer = anyLayer(walker, ({ image, svg, compositionId }) => Boolean(image ?? svg ?? compositionId));
    const { document } = walker.editor;
    if (layer)
      document.edit({
        label: 'Изменение слоя',
        change: changeLayer(layer.id, (now) => ({ ...now, clipToRoundedBounds: !now.clipToRoundedBounds })),
      });
  },
  'apply a motion': ({ editor, chance }) =>
    editor.layers.applyMotionPresetToLayer(chance.pick(motionPresets).id, {
      strength: chance.number(0.1, 3),
      cycles: chance.whole(1, 8),
    }),
  'apply a recipe'(walker) {
    const { editor, chance } = walker;
    if (chance.is(0.3)) timelineCallbacks(editor).onAnimateLayers?.();
    const recipe = chance.pick(lookRecipes).id;
    const layer = selectedLayer(walker);
    // The same start goes into the timing and into the last argument below. Without a selected
    // layer it is a random time.
    const start = layer && chance.is(0.7) ? layer.inPoint : anyTime(walker);
    const timing = {
      start,
      duration: chance.number(0.05, 1),
      strength: chance.number(0, 2),
      stagger: chance.is(0.7) ? 0 : 0.1,
    };
    editor.layers.applyLookRecipeToSelection((view, ids) => applyLookRecipe(view, ids, recipe, timing), start);
  },
};
