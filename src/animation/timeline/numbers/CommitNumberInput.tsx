import { clamp } from '../clamp';
import { NumberField, type NumberFieldProps } from './NumberField';

interface CommitNumberInputProps extends NumberFieldProps {
  /** The source text of its name. */
  label: string;
  onCommit(value: number): void;
}

/** A number within its owner's limits. */
export function CommitNumberInput({ onCommit, ...field }: CommitNumberInputProps) {
  const { value, min, max } = field;
  return (
    <NumberField
      {...field}
      onTyped={(typed) => {
        const next = clamp(typed, min, max);
        if (next !== value) onCommit(next);
      }}
    />
  );
}
