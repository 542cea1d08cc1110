import { effectParamsAt, type LayerEffect } from '#animation/document';
import { HeldSlider } from '../../numbers/HeldSlider';
import { useTimeSource } from '../../panel/useTimeSource';
import type { EditedEffects } from '../EditedEffects';
import type { NumberParameter } from './EffectParameter';
import { openParameterEdit } from './openParameterEdit';

interface EffectParameterSliderProps {
  edited: EditedEffects;
  effect: LayerEffect;
  parameter: NumberParameter;
  disabled: boolean;
  /** In the current language. */
  label: string;
}

/** A number of an effect as it is at the playhead. */
export function EffectParameterSlider({ edited, effect, parameter, disabled, label }: EffectParameterSliderProps) {
  const { key, min, max, step } = parameter;
  return (
    <HeldSlider
      aria-label={label}
      // Tab leads from number to number, and their arrow keys do the same.
      tabIndex={-1}
      min={min}
      max={max}
      step={step}
      disabled={disabled}
      value={useTimeSource(edited.time, (time) => Number(effectParamsAt(effect, time).params[key]))}
      formatValue={(value) => String(Number(value.toFixed(2)))}
      onEdit={() => openParameterEdit(edited, effect, key)}
    />
  );
}
