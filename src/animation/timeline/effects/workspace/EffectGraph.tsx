/*
 * Shows the keyframe graph of one number parameter and connects it to the timeline. A `GraphOwner`
 * is built once per mount; its derived store follows the selection, the track and the lock, and
 * its callbacks send selection, time and changes back. The graph stays tied to the parameter it
 * was opened for, also when another one is picked.
 */
import { useState } from 'react';
import { restParameter } from '#animation/document';
import { derivedStore, translate } from '#platform';
import type { GraphOwner } from '../../graph/GraphState';
import { KeyframeGraphEditor } from '../../graph/KeyframeGraphEditor';
import type { Timeline } from '../../panel/createTimeline';
import { useTimeline } from '../../panel/useTimeline';
import { effectLabel } from '../catalogue/findInCatalogue';
import type { NumberParameter } from '../parameters/EffectParameter';
import type { PickedParameter } from './createEffectKeys';
import type { EffectView } from './EffectsWorkspace';

interface EffectGraphProps {
  picked: PickedParameter;
  parameter: NumberParameter;
  onView(view: EffectView): void;
}

/** The value graph of an effect's parameter; there is one for each (by a React `key`). */
export function EffectGraph({ picked, parameter, onView }: EffectGraphProps) {
  const timeline = useTimeline();
  // The initializer runs only at mount, so later values of `picked` and `parameter` do not reach
  // the owner. Another parameter needs a new mount.
  const [owner] = useState(() => effectGraphOwner(timeline, picked, parameter));
  return (
    <KeyframeGraphEditor
      owner={owner}
      label={`${translate(effectLabel(picked.effect.type))} · ${translate(parameter.label)}`}
      unit={parameter.unit}
      onClose={() => onView('parameters')}
    />
  );
}

function effectGraphOwner(
  { core, effectKeys }: Timeline,
  opened: PickedParameter,
  parameter: NumberParameter,
): GraphOwner {
  const { key, min, max, step } = parameter;
  const bounds = { min, max, step };
  /** As it was last, when another one has just been picked. */
  let picked = opened;
  // `picked` is replaced only while the effect id and the parameter key still match those opened.
  // After a pick elsewhere the store goes on giving the last matching state and never shows
  // another parameter's track under these bounds.
  const shown = derivedStore([core.owner.shown, core.store], () => {
    const now = effectKeys.picked();
    if (now?.effect.id === opened.effect.id && now.parameter.key === key) picked = now;
    const { layer, effect, track, keyId } = picked;
    const { fps, duration } = core.input.project;
    return {
      track,
      duration,
      fps,
      fallback: Number(restParameter(effect, parameter)),
      bounds,
      selectedId: keyId ?? null,
      disabled: effectKeys.edited(layer).isLocked,
    };
  });
  return {
    shown,
    time: core.owner.time,
    onSelect: effectKeys.selectKey,
    onTime: (time) => core.input.onTime(time),
    // Addresses the change by the ids the graph was opened with, not by the present pick, so a
    // late change cannot land on another parameter.
    onChange: (...step) => core.input.onEffectGraphTrackChange?.(opened.layer.id, opened.effect.id, key, ...step),
  };
}
