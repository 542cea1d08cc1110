/*
 * Shows a share as percent through `PropertyNumber` and turns entries back with `partOf`: 0.25
 * shows as 25, and a typed 40 reaches the caller's edit as 0.4. Undefined stays undefined, so
 * differing layers still show as such.
 */
import type { ComponentProps } from 'react';
import { PropertyNumber } from './PropertyNumber';
import { partOf, type ValueEdit } from './ValueEdit';

interface PropertyPercentProps
  extends Pick<ComponentProps<typeof PropertyNumber>, 'label' | 'caption' | 'className' | 'isLive'> {
  /** 0 to 1; undefined where the layers differ. */
  value: number | undefined;
  edit: ValueEdit<number>;
}

/** A share, typed in percent. */
export function PropertyPercent({ value, edit, ...rest }: PropertyPercentProps) {
  return (
    <PropertyNumber
      {...rest}
      unit="%"
      value={value && value * 100}
      min={0}
      max={100}
      edit={partOf(edit, (percent) => percent / 100)}
    />
  );
}
