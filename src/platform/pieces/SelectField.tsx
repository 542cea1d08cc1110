import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { type ComponentProps, type MouseEvent, useRef } from 'react';
import { classNames } from './classNames';
import styles from './SelectField.module.css';
import fieldStyles from './TextField.module.css';

interface SelectOption<Id> {
  id: Id;
  name: string;
  disabled?: boolean;
  /** The heading under which it stands, in the current language. */
  group?: string;
}

interface SelectFieldProps<Id extends string | number> extends Omit<ComponentProps<'select'>, 'onChange' | 'value'> {
  /** Stands at the left; a field without one needs an `aria-label`. */
  label?: string;
  /** The options of one group follow each other. */
  options: readonly SelectOption<Id>[];
  value: Id;
  onChange(id: Id): void;
}

/** A field whose value is one of a few, chosen in the device's own list. */
export function SelectField<Id extends string | number>({
  label,
  options,
  value,
  onChange,
  className,
  ...rest
}: SelectFieldProps<Id>) {
  const select = useRef<HTMLSelectElement>(null);
  /** Beside the list itself, a press would only give it the focus. */
  const open = ({ target }: MouseEvent) => {
    if (target !== select.current && !select.current?.disabled) select.current?.showPicker?.();
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the list itself answers to the keyboard
    <label className={classNames(fieldStyles.field, styles.field, className)} onClick={open}>
      {label && <span className={fieldStyles.label}>{label}</span>}
      <select
        ref={select}
        className={styles.select}
        value={value}
        onChange={({ target }) => onChange(options[target.selectedIndex].id)}
        {...rest}
      >
        {[...new Set(options.map(({ group }) => group))].map((heading) => {
          const list = options
            .filter(({ group }) => group === heading)
            .map(({ id, name, disabled }) => (
              <option key={id} value={id} disabled={disabled}>
                {name}
              </option>
            ));
          if (!heading) return list;
          return (
            <optgroup key={heading} label={heading}>
              {list}
            </optgroup>
          );
        })}
      </select>
      <CaretDownIcon size={12} className={styles.caret} />
    </label>
  );
}
