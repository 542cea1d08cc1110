import { clamp } from '../clamp';
import { NumberField, type NumberFieldProps } from './NumberField';

interface TimelineNumberInputProps extends NumberFieldProps {
  /** The source text of its name. */
  label: string;
  /** The field has got the focus, and somebody may begin to type. */
  onStart(): void;
  onCommit(value: number): void;
}

/** A property's value in the timeline. Without limits of its own it keeps to what a project can hold. */
export function TimelineNumberInput({ onCommit, ...field }: TimelineNumberInputProps) {
  const { value, min = -farthest, max = farthest } = field;
  return (
    <NumberField
      {...field}
      onTyped={(typed) => {
        const next = clamp(typed, min, max);
        if (Math.abs(next - value) > leastChange) onCommit(next);
      }}
    />
  );
}

const farthest = 100_000;

/** A value that was computed, such as a scale in percent, differs from the typed one in its last digits. */
const leastChange = 1e-8;
