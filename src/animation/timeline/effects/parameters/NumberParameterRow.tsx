/*
 * Draws the row of one number parameter: a key button, an easing select while a key is on the
 * playhead's frame, a field to type in and a slider. The key and the value follow the playhead
 * through `useTimeSource`. The button, the select and the typed value go out through
 * `changeEffect`, while the slider opens an edit of its own. Limits on the number of keys decide
 * which of these controls are disabled.
 */
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { useId } from 'react';
import {
  effectParamsAt,
  getEffectDefinition,
  isKeyOnFrame,
  type LayerEffect,
  maxEffectKeysPerTrack,
  snapEffectTime,
  toggleEffectKeyframe,
} from '#animation/document';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { keyButtonStop } from '../../keys/keyButtonStop';
import { keySwitch } from '../../keys/keySwitch';
import { LiveNumberField } from '../../numbers/LiveNumberField';
import { useTimeSource } from '../../panel/useTimeSource';
import { changeEffect, type EditedEffects, withValueNow } from '../EditedEffects';
import panelStyles from '../EffectsPanel.module.css';
import { EffectEasingSelect } from './EffectEasingSelect';
import type { NumberParameter } from './EffectParameter';
import { EffectParameterSlider } from './EffectParameterSlider';
import styles from './NumberParameterRow.module.css';

interface NumberParameterRowProps {
  edited: EditedEffects;
  effect: LayerEffect;
  parameter: NumberParameter;
  /** Whether the project can take more keys. */
  hasKeysLeft: boolean;
}

/** A number of an effect at the playhead: its key there, its value to type and to slide, and how it goes on from the key. */
export function NumberParameterRow({ edited, effect, parameter, hasKeysLeft }: NumberParameterRowProps) {
  const { time, fps, duration, isLocked } = edited;
  const { key, min, max, step, unit } = parameter;
  const id = useId();
  const change = (changed: LayerEffect) => changeEffect(edited, changed);
  const label = translate(parameter.label);
  const track = effect.tracks[key] ?? [];
  // The playhead is snapped to a frame first, so a key is found from anywhere that snaps to its
  // frame. Only the id is taken from the time source; the key itself is looked up in the current
  // track below.
  const keyId = useTimeSource(
    time,
    (now) => track.find((each) => isKeyOnFrame(each, snapEffectTime(now, fps, duration), fps))?.id,
  );
  const value = useTimeSource(time, (now) => Number(effectParamsAt(effect, now).params[key]));
  const keyHere = track.find((each) => each.id === keyId);
  const isFull = track.length >= maxEffectKeysPerTrack;
  // Blocks only the adding of a key. On a frame that has one the button removes it, which has to
  // stay possible at the limit: with 2 000 keys it is disabled between keys and enabled on them.
  const isBlocked = !keyHere && (isFull || !hasKeysLeft);
  // The first parameter that is no colour is the one whose key button is marked for
  // `keyButtonStop`.
  const firstNumber = getEffectDefinition(effect.type).parameters.find(({ kind }) => kind !== 'color');
  // A new value on a track with keys needs a key at the playhead, so a blocked track fixes the
  // field and the slider too. Without keys the value is the effect's rest value and needs no key,
  // so it can be edited even when the project has none left.
  const isFixed = isLocked || (isBlocked && track.length > 0);
  return (
    <div className={styles.parameter}>
      <div className={styles.line}>
        <button
          type="button"
          {...keyButtonStop('effect', key === firstNumber?.key)}
          className={classNames(styles.key, track.length > 0 && styles.animated)}
          aria-label={translate('Ключ эффекта: {v0}', { v0: label })}
          aria-pressed={keyHere !== undefined}
          disabled={isLocked || isBlocked}
          {...keySwitch(keyHere !== undefined, () =>
            change(toggleEffectKeyframe(effect, key, time.now(), fps, duration)),
          )}
        >
          <DiamondIcon weight={keyHere ? 'fill' : 'regular'} />
        </button>
        <label htmlFor={id} className={styles.name}>
          {label}
        </label>
        {keyHere && (
          <EffectEasingSelect
            effect={effect}
            parameter={key}
            keyframe={keyHere}
            label={translate('Плавность: {v0}', { v0: label })}
            disabled={isLocked}
            onChange={change}
          />
        )}
        <LiveNumberField
          id={id}
          value={value}
          min={min}
          max={max}
          step={step}
          decimals={2}
          unit={unit}
          disabled={isFixed}
          className={styles.number}
          onCommit={(typed) => change(withValueNow(edited, effect, key, typed))}
        />
      </div>
      <EffectParameterSlider
        edited={edited}
        effect={effect}
        parameter={parameter}
        disabled={isFixed}
        label={translate('{v0}: ползунок', { v0: label })}
      />
      {isFull && !keyHere && (
        <p className={panelStyles.note}>{translate('На этой дорожке уже 2 000 ключей. Удалите лишние ключи.')}</p>
      )}
    </div>
  );
}
