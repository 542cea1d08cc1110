/*
 * Shows three buttons for the picked parameter: to the previous key, add or remove the key at the
 * playhead, to the next key. What they look like follows the playhead through useAtTime, while a
 * click reads the time again and acts on that. Moving goes through effectKeys.pickKey, and a
 * toggle makes a changed effect that changeEffect hands on.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { type Keyframe, toggleEffectKeyframe } from '#animation/document';
import { translate } from '#app';
import { classNames, IconButton } from '#app/ui';
import keyStyles from '../../diamonds/KeyToggle.module.css';
import { keyNear, keysBeside } from '../../diamonds/keyNear';
import { useAtTime, useTimeline } from '../../panel/useTimeline';
import styles from '../../properties/KeyEditor.module.css';
import { changeEffect } from '../EditedEffects';
import type { PickedParameter } from './createEffectKeys';

/** Goes from key to key of a parameter, with the key at the playhead between. */
export function EffectKeyNavigator({ picked }: { picked: PickedParameter }) {
  const { effectKeys } = useTimeline();
  const { layer, effect, parameter, track } = picked;
  // Its isLocked disables only the button in the middle: one can still go from key to key on a
  // locked layer.
  const edited = effectKeys.edited(layer);
  const { time, fps, duration } = edited;
  const isKeyed = useAtTime((now) => !!keyNear(track, now, fps));
  // keysBeside gives a pair, the key before the playhead and the one after it; either may be
  // absent.
  const hasPrevious = useAtTime((now) => !!keysBeside(track, now, fps)[0]);
  const hasNext = useAtTime((now) => !!keysBeside(track, now, fps)[1]);
  const name = translate(parameter.label);
  // Does nothing without a key, as when the playhead has passed the last one between the render
  // and the click.
  const goTo = (key: Keyframe | undefined) => key && effectKeys.pickKey(key);
  return (
    <fieldset className={styles.group} aria-label={translate('Ключи эффекта: {v0}', { v0: name })}>
      <IconButton
        label={translate('Предыдущий ключ эффекта: {v0}', { v0: name })}
        disabled={!hasPrevious}
        onClick={() => goTo(keysBeside(track, time.now(), fps)[0])}
      >
        <CaretLeftIcon />
      </IconButton>
      <IconButton
        label={translate('{v0} ключ эффекта: {v1}', { v0: translate(isKeyed ? 'Удалить' : 'Добавить'), v1: name })}
        className={classNames(isKeyed && keyStyles.keyed)}
        aria-pressed={isKeyed}
        disabled={edited.isLocked}
        onClick={() => changeEffect(edited, toggleEffectKeyframe(effect, parameter.key, time.now(), fps, duration))}
      >
        <DiamondIcon weight={isKeyed ? 'fill' : 'regular'} />
      </IconButton>
      <IconButton
        label={translate('Следующий ключ эффекта: {v0}', { v0: name })}
        disabled={!hasNext}
        onClick={() => goTo(keysBeside(track, time.now(), fps)[1])}
      >
        <CaretRightIcon />
      </IconButton>
    </fieldset>
  );
}
