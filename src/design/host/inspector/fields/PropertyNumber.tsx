import { type PointerEvent, useRef } from 'react';
import { generateId } from '#basics';
import { translate } from '#platform';
import { classNames, NumberField } from '#platform/ui';
import styles from './PropertyNumber.module.css';
import { startScrub } from './startScrub';
import type { ValueEdit } from './ValueEdit';

interface PropertyNumberProps {
  /** Its whole name; `caption` is what the field has room for. */
  label: string;
  caption?: string;
  /** null where there is none, undefined where the layers differ. */
  value: number | null | undefined;
  edit: ValueEdit<number>;
  /** Whether arrow keys change the layers at once. */
  isLive?: boolean;
  /** For a length of which percent are shares of something that each layer has of its own. */
  shareEdit?: ValueEdit<(whole: number) => number>;
  min?: number;
  max?: number;
  unit?: string;
  disabled?: boolean;
  /** Shows where there is no number. */
  placeholder?: string;
  /** For a value that layers can do without: somebody has emptied the field. */
  onClear?(): void;
  className?: string;
}

/** A number that is typed, or changed by drawing its name sideways. */
export function PropertyNumber({
  label,
  caption = label,
  value,
  edit,
  isLive = true,
  shareEdit,
  min = -1_000_000,
  max = 1_000_000,
  unit,
  disabled = false,
  placeholder,
  onClear,
  className,
}: PropertyNumberProps) {
  /** The key of all that happens until the field is left. */
  const visit = useRef('');
  // Where there is no room for a name, there is none for the word either.
  const hint = value === undefined ? (caption ? translate('Разные') : '—') : placeholder;
  const drawn = typeof value === 'number' &&
    !disabled && {
      className: classNames(styles.caption, styles.drawn),
      onPointerDown: (event: PointerEvent<HTMLElement>) => startScrub(event, value, edit, { min, max }),
    };

  /** Each number is for the layers as they were when the field was entered, or what is rounded on the way would add up. */
  function write<Next>(of: ValueEdit<Next>, next: Next): void {
    of.takeBack(visit.current);
    of.set(next, visit.current);
  }

  return (
    <NumberField
      label={label}
      icon={
        caption && (
          <span className={styles.caption} {...drawn}>
            {caption}
          </span>
        )
      }
      className={classNames(styles.field, className)}
      {...(unit && { unit })}
      {...(hint && { placeholder: hint })}
      {...(onClear &&
        typeof value === 'number' && {
          whenEmpty: () => {
            edit.takeBack(visit.current);
            onClear();
          },
        })}
      decimals={2}
      value={value ?? null}
      min={min}
      max={max}
      disabled={disabled}
      onStart={() => {
        visit.current = generateId();
      }}
      onCommit={(next) => write(edit, next)}
      {...(isLive && { onTakeBack: () => edit.takeBack(visit.current) })}
      {...(shareEdit && { onShare: (numberOf) => write(shareEdit, numberOf) })}
    />
  );
}
