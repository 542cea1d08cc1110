/*
 * Lays out the line that a paint shares with its kind: what the caller puts in as its value, an
 * opacity where it can be edited, and the buttons to hide and remove. It keeps no state; clicks go
 * straight to the caller's callbacks, and what it shows changes only with its props.
 */
import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { IconButton, passFocusOn } from '#platform/ui';
import { PropertyPercent } from '../fields/PropertyPercent';
import type { ValueEdit } from '../fields/ValueEdit';
import styles from './PaintEditor.module.css';

interface PaintRowProps {
  label: string;
  value: ReactNode;
  isVisible: boolean;
  /** 0 to 1; undefined where the layers differ. */
  opacity?: number | undefined;
  /**
   * Without it the line has no opacity field, whatever `opacity` says.
   */
  opacityEdit?: ValueEdit<number>;
  onToggle(): void;
  onRemove(): void;
  /** Stands below the line. */
  children?: ReactNode;
}

/** One of a layer's fills, strokes or effects. */
export function PaintRow({
  label,
  value,
  isVisible,
  opacity,
  opacityEdit,
  onToggle,
  onRemove,
  children,
}: PaintRowProps) {
  // `undefined` takes `data-hidden` off a visible row. A plain `false` would be written out as
  // text, and a selector for the bare attribute would match that too.
  return (
    <fieldset ref={passFocusOn} aria-label={label} className={styles.paint} data-hidden={!isVisible || undefined}>
      <div className={styles.row}>
        {value}
        {opacityEdit && (
          <PropertyPercent
            label={translate('Непрозрачность %')}
            caption=""
            className={styles.opacity}
            value={opacity}
            edit={opacityEdit}
          />
        )}
        <IconButton label={translate('Скрыть / показать')} aria-pressed={isVisible} onClick={onToggle}>
          {isVisible ? <EyeIcon /> : <EyeSlashIcon />}
        </IconButton>
        <IconButton label={translate('Удалить')} onClick={onRemove}>
          <MinusIcon />
        </IconButton>
      </div>
      {children}
    </fieldset>
  );
}
