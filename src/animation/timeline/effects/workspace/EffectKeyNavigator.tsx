/*
 * Puts a key toggle between two jumps, one to the key before and one to the key after. The jumps
 * pick a key through `effectKeys.pickKey`, and the toggle changes the effect through
 * `changeEffect`. A locked layer disables only the toggle, so its keys can still be visited.
 */
import { toggleEffectKeyframe } from '#animation/document';
import { translate } from '#platform';
import { KeyJump } from '../../keys/KeyJump';
import { KeyToggle } from '../../keys/KeyToggle';
import { useTimeline } from '../../panel/useTimeline';
import styles from '../../properties/KeyEditor.module.css';
import { changeEffect } from '../EditedEffects';
import type { PickedParameter } from './createEffectKeys';

/** Goes from key to key of a parameter, with the key at the playhead between. */
export function EffectKeyNavigator({ picked }: { picked: PickedParameter }) {
  const { effectKeys } = useTimeline();
  const { layer, effect, parameter, track } = picked;
  const edited = effectKeys.edited(layer);
  // `time` is the source and not a moment: the toggle asks it for `now()` when pressed, so it acts
  // where the playhead is then, not where it was at the last render.
  const { time, fps, duration, isLocked } = edited;
  const name = translate(parameter.label);
  return (
    <fieldset className={styles.group} aria-label={translate('Ключи эффекта: {v0}', { v0: name })}>
      <KeyJump
        track={track}
        side={0}
        label={translate('Предыдущий ключ эффекта: {v0}', { v0: name })}
        onGo={effectKeys.pickKey}
      />
      <KeyToggle
        track={track}
        disabled={isLocked}
        label={(isKeyed) =>
          translate('{v0} ключ эффекта: {v1}', { v0: translate(isKeyed ? 'Удалить' : 'Добавить'), v1: name })
        }
        onToggle={() => changeEffect(edited, toggleEffectKeyframe(effect, parameter.key, time.now(), fps, duration))}
      />
      <KeyJump
        track={track}
        side={1}
        label={translate('Следующий ключ эффекта: {v0}', { v0: name })}
        onGo={effectKeys.pickKey}
      />
    </fieldset>
  );
}
