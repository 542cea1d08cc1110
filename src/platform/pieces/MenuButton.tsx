import { type ReactNode, useState } from 'react';
import { flushSync } from 'react-dom';
import { classNames } from './classNames';
import { Menu } from './Menu';
import styles from './MenuButton.module.css';

/** What makes a button the opener of a menu. */
export interface MenuOpener {
  'aria-haspopup': 'menu';
  'aria-expanded': boolean;
  onClick(): void;
}

/** Makes an action close the menu first, so that it finds the focus where it had been. */
export type ClosingMenu = (act: () => void) => () => void;

interface MenuButtonProps {
  /** What the menu is for. */
  label: string;
  className?: string | undefined;
  /** The menu stands over its button. */
  above?: boolean;
  button(opener: MenuOpener): ReactNode;
  children(closing: ClosingMenu): ReactNode;
}

/** A button with a menu. */
export function MenuButton({ label, className, above = false, button, children }: MenuButtonProps) {
  const [isOpen, setOpen] = useState(false);
  const closing: ClosingMenu = (act) => () => {
    flushSync(() => setOpen(false));
    act();
  };
  return (
    <div className={classNames(styles.menu, className)}>
      {button({ 'aria-haspopup': 'menu', 'aria-expanded': isOpen, onClick: () => setOpen(!isOpen) })}
      {isOpen && (
        <Menu label={label} className={classNames(styles.list, above && styles.above)} onClose={() => setOpen(false)}>
          {children(closing)}
        </Menu>
      )}
    </div>
  );
}
