import { NumberField, type NumberFieldProps } from './NumberField';

interface EffectNumberInputProps extends NumberFieldProps {
  /** The label that names the field points to it. */
  id: string;
  min: number;
  max: number;
  onValue(value: number): void;
}

/** An effect's parameter. It hands over what was typed; the effect itself keeps it within its limits. */
export function EffectNumberInput({ onValue, ...field }: EffectNumberInputProps) {
  return <NumberField {...field} onTyped={(typed) => typed !== field.value && onValue(typed)} />;
}
