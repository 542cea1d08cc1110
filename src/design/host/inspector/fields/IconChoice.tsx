import { type ReactNode, useId } from 'react';
import { classNames } from '#platform/ui';
import styles from './IconChoice.module.css';

interface IconChoiceProps<Id extends string> {
  label: string;
  options: readonly { id: Id; name: string; icon: ReactNode }[];
  /** One that isn't offered leaves all of them off, and so do layers that differ. */
  value: string | undefined;
  onChange(id: Id): void;
  className?: string;
}

/** One of a few, each told by its icon. */
export function IconChoice<Id extends string>({ label, options, value, onChange, className }: IconChoiceProps<Id>) {
  const group = useId();
  return (
    <div role="radiogroup" aria-label={label} className={classNames(styles.choice, className)}>
      {options.map(({ id, name, icon }) => (
        <label key={id} className={styles.option} title={name} data-tooltip={name}>
          <input type="radio" name={group} aria-label={name} checked={id === value} onChange={() => onChange(id)} />
          {icon}
        </label>
      ))}
    </div>
  );
}
