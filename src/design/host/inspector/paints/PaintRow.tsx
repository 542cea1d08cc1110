import { EyeIcon } from '@phosphor-icons/react/dist/csr/Eye';
import { EyeSlashIcon } from '@phosphor-icons/react/dist/csr/EyeSlash';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf, type ValueEdit } from '../fields/ValueEdit';
import styles from './PaintEditor.module.css';

interface PaintRowProps {
  label: string;
  value: ReactNode;
  isVisible: boolean;
  /** 0 to 1. */
  opacity?: number;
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
  opacity = 1,
  opacityEdit,
  onToggle,
  onRemove,
  children,
}: PaintRowProps) {
  return (
    <fieldset aria-label={label} className={styles.paint} data-hidden={!isVisible || undefined}>
      <div className={styles.row}>
        {value}
        {opacityEdit && (
          <PropertyNumber
            label={translate('Непрозрачность %')}
            caption=""
            className={styles.opacity}
            unit="%"
            value={opacity * 100}
            min={0}
            max={100}
            edit={partOf(opacityEdit, (percent) => percent / 100)}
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
