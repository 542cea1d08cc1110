/*
 * Turns the phases of a graph gesture into edits of one property track or one effect parameter. A
 * start opens the single edit that `createGraphEdit` keeps in `openEdits.graph`, and returns the
 * sorted keys. Later phases must name the same target; each gives `showGraphEdit` a function that
 * works out the layer anew from its state before the gesture, so updates replace one another and
 * don't add up.
 */
import {
  type AnimatableProperty,
  getEffectDefinition,
  propertyValueAt,
  sortedByTime,
  type Track,
  validateLayerEffects,
  withEffectTrack,
  withTrack,
} from '#animation/document';
import type { TrackStep } from '#animation/timeline';
import { sameJson } from '#basics';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { withAnchorAlong } from '../values/companions';
import { linkedProperties } from '../values/reachOfValues';
import { createGraphEdit } from './createGraphEdit';
import { isValidTrack } from './isValidTrack';
import { withKeysTogether } from './withKeysTogether';

export type Graph = ReturnType<typeof createGraph>;

/** Whole tracks as the graph editors change them. */
export function createGraph(editor: Editor) {
  const { openGraphEdit, showGraphEdit, cancelGraphEdit } = createGraphEdit(editor);

  return {
    cancelGraphEdit,

    applyGraphTrackChange(layerId: string, property: AnimatableProperty, ...step: TrackStep): Track | undefined {
      const [keys, phase, keyTime] = step;
      if (phase === 'start') {
        const layer = findEditableLayer(editor, layerId);
        return layer && openGraphEdit({ kind: 'property', layerId, property }, layer.tracks[property]);
      }
      const edit = editor.openEdits.graph;
      // A step for another target is ignored and leaves the open edit as it is.
      if (edit?.kind !== 'property' || edit.layerId !== layerId || edit.property !== property) return;
      showGraphEdit(edit, phase, keyTime, (layer) => {
        // Checked before the keys are sorted, so keys out of order are refused, not put right.
        // Returning undefined cancels the whole edit.
        if (!isValidTrack(keys, property, edit.view.duration)) return undefined;
        // The value at the playhead when the edit began, read from the untouched layer. It is what
        // the property keeps if no keys are left.
        const rest = propertyValueAt(layer, property, edit.time);
        const edited = withTrack(layer, property, sortedByTime([...keys]), rest);
        const changed =
          keyTime === undefined ? edited : withAnchorAlong(layer, edited, property, keyTime, edit.view.fps);
        // In `alight` mode any change reaches the keys of the companion properties. Otherwise it
        // does so only if properties are linked and nothing but curves has changed: a moved, added
        // or deleted key stays with its own track.
        const isForBoth =
          editor.state.keyframeMode === 'alight' ||
          (linkedProperties(property, editor.state).length > 1 && hasOtherCurvesOnly(layer.tracks[property], keys));
        return isForBoth ? withKeysTogether(layer, changed, property, edit) : changed;
      });
    },

    applyEffectGraphTrackChange(
      layerId: string,
      effectId: string,
      parameter: string,
      ...step: TrackStep
    ): Track | undefined {
      const [keys, phase, keyTime] = step;
      if (phase === 'start') {
        const effect = findEditableLayer(editor, layerId)?.effects?.find(({ id }) => id === effectId);
        // Only number parameters can have a track; for others no edit is opened.
        const isKeyable =
          effect && getEffectDefinition(effect.type).parameters.some((e) => e.key === parameter && e.kind === 'number');
        if (!isKeyable) return;
        return openGraphEdit({ kind: 'effect', layerId, effectId, parameter }, effect.tracks[parameter]);
      }
      const edit = editor.openEdits.graph;
      if (edit?.kind !== 'effect' || edit.layerId !== layerId) return;
      if (edit.effectId !== effectId || edit.parameter !== parameter) return;
      showGraphEdit(edit, phase, keyTime, (layer) => {
        // `layer` is from before the edit and would still have an effect that has been removed
        // since, so the current state is asked.
        if (!findEditableLayer(editor, layerId)?.effects?.some(({ id }) => id === effectId)) return undefined;
        const track = sortedByTime([...keys]);
        const effects = layer.effects?.map((effect) =>
          effect.id === effectId ? withEffectTrack(effect, parameter, track, edit.time) : effect,
        );
        // If this throws, `showGraphEdit` reports the failure and cancels the edit.
        return { ...layer, effects: validateLayerEffects(effects, edit.view.duration) };
      });
    },
  };
}

/** Whether all keys are where they were, and have their values. */
function hasOtherCurvesOnly(before: Track = [], after: Track): boolean {
  // Easing is left out on purpose: from linear to `ease-in` counts as the same places, while a
  // time changed from 1 to 0.5 doesn't.
  const places = (track: Track) => sortedByTime([...track]).map(({ id, time, value }) => [id, time, value]);
  return sameJson(places(before), places(after));
}
