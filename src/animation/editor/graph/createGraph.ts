import {
  type AnimatableProperty,
  effectParamsAt,
  getEffectDefinition,
  propertyValueAt,
  sortedByTime,
  type Track,
  validateLayerEffects,
  withTrack,
} from '#animation/document';
import type { TrackStep } from '#animation/timeline';
import type { Editor } from '../Editor';
import { findEditableLayer } from '../layers/findLayer';
import { createGraphEdit } from './createGraphEdit';
import { isValidTrack } from './isValidTrack';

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
      if (edit?.kind !== 'property' || edit.layerId !== layerId || edit.property !== property) return;
      showGraphEdit(edit, phase, keyTime, (layer) =>
        isValidTrack(keys, property, edit.view.duration)
          ? withTrack(layer, property, sortedByTime([...keys]), propertyValueAt(layer, property, edit.time))
          : undefined,
      );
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
        const isKeyable =
          effect && getEffectDefinition(effect.type).parameters.some((e) => e.key === parameter && e.kind === 'number');
        if (!isKeyable) return;
        return openGraphEdit({ kind: 'effect', layerId, effectId, parameter }, effect.tracks[parameter]);
      }
      const edit = editor.openEdits.graph;
      if (edit?.kind !== 'effect' || edit.layerId !== layerId) return;
      if (edit.effectId !== effectId || edit.parameter !== parameter) return;
      showGraphEdit(edit, phase, keyTime, (layer) => {
        if (!findEditableLayer(editor, layerId)?.effects?.some(({ id }) => id === effectId)) return undefined;
        const effects = layer.effects?.map((effect) => {
          if (effect.id !== effectId) return effect;
          const { [parameter]: _, ...tracks } = effect.tracks;
          if (keys.length) return { ...effect, tracks: { ...tracks, [parameter]: sortedByTime([...keys]) } };
          const { params } = effectParamsAt(effect, edit.time);
          return { ...effect, tracks, params: { ...effect.params, [parameter]: params[parameter] } };
        });
        return { ...layer, effects: validateLayerEffects(effects, edit.view.duration) };
      });
    },
  };
}
