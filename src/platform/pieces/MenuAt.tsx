import { type ReactNode, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { listen } from '../windowEvents';
import { Menu } from './Menu';
import styles from './MenuAt.module.css';

interface MenuAtProps {
  /** In the window, in pixels. */
  x: number;
  y: number;
  label: string;
  children: ReactNode;
  onClose(): void;
}

/** A menu at a place of the window. */
export function MenuAt({ x, y, children, ...rest }: MenuAtProps) {
  const { onClose } = rest;
  const [width] = useState(innerWidth);
  useEffect(
    () =>
      listen(window, {
        resize() {
          // What it was opened on lies elsewhere then, but not when the keyboard of a phone comes or goes.
          if (innerWidth !== width || matchMedia('(hover: hover)').matches) onClose();
        },
      }),
    [onClose, width],
  );
  // Outside whatever would cut it off. An editor in a dialog is the last one.
  return createPortal(
    // biome-ignore lint/a11y/useKeyWithClickEvents: the menu's own items take the keys, and a chosen one closes it
    // biome-ignore lint/a11y/noStaticElementInteractions: the same
    <div className={styles.place} style={{ left: x, top: y }} onClick={rest.onClose}>
      <Menu key={`${x} ${y}`} {...rest}>
        {children}
      </Menu>
    </div>,
    [...document.querySelectorAll('main')].at(-1) ?? document.body,
  );
}
