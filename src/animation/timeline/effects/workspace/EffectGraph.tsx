import { translate } from '#platform';
import { KeyframeGraphEditor } from '../../graph/KeyframeGraphEditor';
import { useCurrentTime } from '../../panel/useCurrentTime';
import { useOwner, useTimeline } from '../../panel/useTimeline';
import { effectLabel } from '../catalogue/findInCatalogue';
import type { NumberParameter } from '../parameters/EffectParameter';
import type { PickedParameter } from './createEffectKeys';
import type { EffectView } from './EffectsWorkspace';

interface EffectGraphProps {
  picked: PickedParameter;
  parameter: NumberParameter;
  onView(view: EffectView): void;
}

/** The value graph of an effect's parameter. */
export function EffectGraph({ picked, parameter, onView }: EffectGraphProps) {
  const { core, effectKeys } = useTimeline();
  const { project, onTime } = useOwner();
  const { layer, effect, track, keyId } = picked;
  const { key, label, min, max, step, unit } = parameter;
  return (
    <KeyframeGraphEditor
      track={track}
      duration={project.duration}
      fps={project.fps}
      time={useCurrentTime()}
      fallback={Number(effect.params[key])}
      selectedId={keyId ?? null}
      label={`${translate(effectLabel(effect.type))} · ${translate(label)}`}
      bounds={{ min, max, step }}
      unit={unit}
      disabled={effectKeys.edited(layer).isLocked}
      onSelect={effectKeys.selectKey}
      onTime={onTime}
      onChange={(...step) => core.input.onEffectGraphTrackChange?.(layer.id, effect.id, key, ...step)}
      onClose={() => onView('parameters')}
    />
  );
}
