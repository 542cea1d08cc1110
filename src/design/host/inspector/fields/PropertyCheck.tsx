import type { ReactNode } from 'react';
import { CheckBox } from '#platform/ui';

interface PropertyCheckProps {
  /** undefined where the layers differ. */
  value: boolean | undefined;
  onChange(isOn: boolean): void;
  children: ReactNode;
}

/** Something that the selected layers do or don't. */
export function PropertyCheck({ value, onChange, children }: PropertyCheckProps) {
  return (
    <CheckBox
      ref={(box) => {
        if (box) box.indeterminate = value === undefined;
      }}
      checked={value ?? false}
      onChange={onChange}
    >
      {children}
    </CheckBox>
  );
}
