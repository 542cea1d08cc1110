import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import type { ReactNode } from 'react';
import styles from './EffectCard.module.css';

interface EffectCardProps {
  /** What a press does, for people who don't see the card. */
  name: string;
  label: string;
  /** Small print below. */
  note: string;
  description?: string;
  disabled: boolean;
  onAdd(): void;
  /** The picture. */
  children: ReactNode;
}

/** A picture of what an effect does; a press puts the effect on the layer. */
export function EffectCard({ name, label, note, description, disabled, onAdd, children }: EffectCardProps) {
  return (
    <button
      type="button"
      className={styles.card}
      aria-label={name}
      {...(description && { 'aria-description': description, 'data-tooltip': description })}
      disabled={disabled}
      onClick={onAdd}
    >
      <span className={styles.picture}>
        {children}
        <PlusIcon className={styles.plus} weight="bold" />
      </span>
      <span className={styles.label}>{label}</span>
      {note && (
        <span aria-hidden="true" className={styles.note}>
          {note}
        </span>
      )}
    </button>
  );
}
