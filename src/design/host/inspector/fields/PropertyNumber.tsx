import type { PointerEvent } from 'react';
import { classNames, NumberField } from '#platform/ui';
import styles from './PropertyNumber.module.css';
import { startScrub } from './startScrub';
import type { ValueEdit } from './ValueEdit';

interface PropertyNumberProps {
  /** Its whole name; `caption` is what the field has room for. */
  label: string;
  caption?: string;
  /** null where there is none, or where there are several. */
  value: number | null;
  edit: ValueEdit<number>;
  min?: number;
  max?: number;
  unit?: string;
  disabled?: boolean;
  /** Shows where there is no number. */
  placeholder?: string;
  className?: string;
}

/** A number that is typed, or changed by drawing its name sideways. */
export function PropertyNumber({
  label,
  caption = label,
  value,
  edit,
  min = -1_000_000,
  max = 1_000_000,
  unit,
  disabled = false,
  placeholder,
  className,
}: PropertyNumberProps) {
  const scrub = (event: PointerEvent<HTMLElement>) => {
    if (value !== null && !disabled) startScrub(event, value, edit, { min, max });
  };
  return (
    <NumberField
      label={label}
      icon={
        caption && (
          <span className={styles.caption} onPointerDown={scrub}>
            {caption}
          </span>
        )
      }
      className={classNames(styles.field, className)}
      {...(unit && { unit })}
      {...(placeholder && { placeholder })}
      decimals={2}
      {...{ value, min, max, disabled }}
      onCommit={edit.set}
    />
  );
}
