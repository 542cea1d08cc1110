import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import type { ComponentProps, ReactNode } from 'react';
import { translate } from '#platform';
import { Button, classNames, IconButton } from '#platform/ui';
import styles from './SidePanel.module.css';

interface SidePanelProps extends Pick<ComponentProps<'aside'>, 'onChange' | 'onClick'> {
  /** What the panel is called, whatever it shows. */
  label: string;
  title: string;
  /** The other thing that the panel can show. */
  other: { title: string; icon: ReactNode; onShow(): void };
  /** On a phone, where it lies over the canvas. */
  isOpen: boolean;
  onClose(): void;
  children: ReactNode;
}

/** A panel beside the canvas, which shows one of two things. */
export function SidePanel({ label, title, other, isOpen, onClose, children, ...listeners }: SidePanelProps) {
  return (
    <aside aria-label={label} className={classNames(styles.panel, isOpen && styles.open)} {...listeners}>
      <header className={styles.head}>
        <h2>{title}</h2>
        <Button kind="quiet" icon={other.icon} onClick={other.onShow}>
          {other.title}
        </Button>
        <IconButton className={styles.close} label={translate('Закрыть панель')} onClick={onClose}>
          <XIcon />
        </IconButton>
      </header>
      {children}
    </aside>
  );
}
