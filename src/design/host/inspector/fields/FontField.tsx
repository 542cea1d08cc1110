/*
 * A button that shows the current font and opens `FontPicker` in a portal at the topmost place.
 * The picker exists only while it is open, so each opening starts with an empty search and a new
 * list. The choice goes to the caller, who does the writing.
 */
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { useState } from 'react';
import { createPortal } from 'react-dom';
import { translate } from '#platform';
import { topmostPlace } from '#platform/ui';
import styles from './FontField.module.css';
import { FontPicker } from './FontPicker';

interface FontFieldProps {
  label: string;
  /** undefined where the layers differ. */
  value: string | undefined;
  onChange(family: string): void;
}

/** The font of letters, chosen among those of the studio and the device. */
export function FontField({ label, value, onChange }: FontFieldProps) {
  const [isOpen, setIsOpen] = useState(false);
  const shown = value ?? translate('Разные');
  return (
    <>
      <button
        type="button"
        aria-haspopup="dialog"
        aria-label={`${label}: ${shown}`}
        className={styles.field}
        onClick={() => setIsOpen(true)}
      >
        <span>{label}</span>
        <span className={styles.family}>{shown}</span>
        <CaretDownIcon size={12} />
      </button>
      {isOpen &&
        createPortal(
          <FontPicker
            chosen={value}
            onChoose={(family) => {
              setIsOpen(false);
              // Choosing the same font again only closes the picker. Where layers differ `value`
              // is undefined, so any family counts as a change.
              if (family !== value) onChange(family);
            }}
            onClose={() => setIsOpen(false)}
          />,
          topmostPlace(),
        )}
    </>
  );
}
