/*
 * Lets somebody choose the easing of one key from a fixed list and hands the changed effect to
 * `onChange`. The select shows the key's own easing, or an extra entry "own" while a custom curve
 * is in force. Choosing a named easing writes the key again at its same time and value, with null
 * in place of the curve.
 */
import {
  type EasingName,
  type Keyframe,
  keyEasingClass,
  type LayerEffect,
  setEffectKeyframe,
} from '#animation/document';
import { translate } from '#platform';
import { EasingGlyph } from '../../keys/EasingGlyph';
import styles from './EffectEasingSelect.module.css';

interface EffectEasingSelectProps {
  effect: LayerEffect;
  parameter: string;
  keyframe: Keyframe;
  /** In the current language. */
  label: string;
  disabled: boolean;
  onChange(effect: LayerEffect): void;
}

/** How the value goes from this key to the next. A curve of its own gives way to a named one. */
export function EffectEasingSelect({
  effect,
  parameter,
  keyframe,
  label,
  disabled,
  onChange,
}: EffectEasingSelectProps) {
  const { time, value, easing, bezier } = keyframe;
  // A key on "hold" counts as named even if it still carries a bezier, so the select then shows
  // "hold".
  const hasOwnCurve = bezier !== undefined && easing !== 'hold';
  return (
    <span className={styles.easing} data-tooltip={translate('Переход')}>
      <EasingGlyph easing={keyEasingClass(keyframe)} size={12} />
      <select
        aria-label={label}
        disabled={disabled}
        value={hasOwnCurve ? 'own' : easing}
        onChange={({ target }) => {
          // "own" is not among the options, so it finds nothing and the curve stays.
          const named = effectEasingOptions.find(({ id }) => id === target.value);
          if (named) onChange(setEffectKeyframe(effect, parameter, time, value, named.id, null));
        }}
      >
        {hasOwnCurve && <option value="own">{translate('Своя кривая')}</option>}
        {effectEasingOptions.map(({ id, name }) => (
          <option key={id} value={id}>
            {translate(name)}
          </option>
        ))}
      </select>
    </span>
  );
}

const effectEasingOptions: readonly { id: EasingName; name: string }[] = [
  { id: 'linear', name: 'Linear' },
  { id: 'ease-in', name: 'Ease in' },
  { id: 'ease-out', name: 'Ease out' },
  { id: 'ease-in-out', name: 'Ease in/out' },
  { id: 'hold', name: 'Hold' },
];
