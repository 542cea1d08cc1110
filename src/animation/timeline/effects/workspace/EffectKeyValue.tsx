/*
 * Shows a number parameter as it is at the playhead and writes a typed number back there. The
 * displayed value follows the time source, so between two keys it is the effect's value at that
 * moment, not that of a selected key. A typed value goes through `withValueNow` to a changed
 * effect, which `changeEffect` then passes on.
 */
import { effectParamsAt, type LayerEffect } from '#animation/document';
import { translate } from '#platform';
import { LiveNumberField } from '../../numbers/LiveNumberField';
import { useTimeSource } from '../../panel/useTimeSource';
import styles from '../../properties/KeyEditor.module.css';
import { effectLabel } from '../catalogue/findInCatalogue';
import { changeEffect, type EditedEffects, withValueNow } from '../EditedEffects';
import type { NumberParameter } from '../parameters/EffectParameter';

interface EffectKeyValueProps {
  edited: EditedEffects;
  effect: LayerEffect;
  parameter: NumberParameter;
}

/** The parameter's value at the playhead, to be typed. */
export function EffectKeyValue({ edited, effect, parameter }: EffectKeyValueProps) {
  // The lock is the only thing that disables the field here; the range and the step come from the
  // parameter's definition.
  const { time, isLocked } = edited;
  const { key, label, min, max, step, unit } = parameter;
  return (
    <LiveNumberField
      label={translate('Эффект: {v0}, {v1}', { v0: translate(effectLabel(effect.type)), v1: translate(label) })}
      value={useTimeSource(time, (now) => Number(effectParamsAt(effect, now).params[key]))}
      min={min}
      max={max}
      step={step}
      unit={unit}
      disabled={isLocked}
      className={styles.wide}
      onCommit={(typed) => changeEffect(edited, withValueNow(edited, effect, key, typed))}
    />
  );
}
