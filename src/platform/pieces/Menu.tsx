import { type ComponentProps, type KeyboardEvent, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { swallowTouch } from '../gestures/swallowClick';
import { classNames } from './classNames';
import { giveFocus, hasFocusRing } from './giveFocus';
import styles from './Menu.module.css';
import { focusHeir } from './passFocusOn';
import { useSoftLeave } from './useSoftLeave';

interface MenuProps {
  /** What the menu is for. */
  label: string;
  children: ReactNode;
  /** Escape, Tab and a press elsewhere ask for it. */
  onClose(): void;
  className?: string;
}

/** A floating list of actions. The arrow keys go through it; whoever opens it says where it stands. */
export function Menu({ label, children, onClose, className }: MenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  const close = useRef(onClose);
  close.current = onClose;
  useSoftLeave(menu);
  useLayoutEffect(() => keepInWindow(menu.current), []);
  useEffect(() => {
    const before = document.activeElement;
    const hadRing = hasFocusRing(before);
    // What the menu is about may go with a press in it.
    let passOn: (() => void) | undefined;
    const onPress = () => {
      passOn = before && hadRing ? focusHeir(before) : undefined;
    };
    menu.current?.addEventListener('click', onPress, true);
    const [first] = items(menu.current);
    if (first) giveFocus(first);
    const onPointerDown = (event: PointerEvent) => {
      // The button that opened the menu closes it by itself.
      const isInside = event.composedPath().some((part) => part === menu.current || isOpener(part));
      if (isInside) return;
      swallowTouch(event);
      close.current();
    };
    document.addEventListener('pointerdown', onPointerDown, true);
    return () => {
      document.removeEventListener('pointerdown', onPointerDown, true);
      if (before instanceof HTMLElement && before.isConnected) giveFocus(before, hadRing);
      else passOn?.();
    };
  }, []);

  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step) {
      const all = items(menu.current);
      const next = all.indexOf(document.activeElement as HTMLElement) + step;
      all.at(next % all.length)?.focus();
    } else if (event.key === 'Escape' || event.key === 'Tab') onClose();
    else return;
    event.preventDefault();
    event.stopPropagation();
  }

  return (
    <div
      ref={menu}
      role="menu"
      aria-label={label}
      tabIndex={-1}
      className={classNames(styles.menu, className)}
      onKeyDown={onKeyDown}
    >
      {children}
    </div>
  );
}

interface MenuItemProps extends ComponentProps<'button'> {
  icon?: ReactNode;
  shortcut?: string;
  /** Why it is disabled. */
  obstacle?: string;
  /** Loses something; stands last. */
  dangerous?: boolean;
}

export function MenuItem({ icon, shortcut, obstacle, dangerous = false, className, children, ...rest }: MenuItemProps) {
  return (
    <button
      type="button"
      role="menuitem"
      className={classNames(styles.item, icon !== undefined && styles.pictured, dangerous && styles.danger, className)}
      {...rest}
    >
      {icon}
      {children}
      {shortcut && <span className={styles.shortcut}>{shortcut}</span>}
      {obstacle && <span className={styles.obstacle}>{obstacle}</span>}
    </button>
  );
}

function items(menu: HTMLElement | null): HTMLElement[] {
  return [...(menu?.querySelectorAll<HTMLElement>('[role^="menuitem"]:enabled') ?? [])];
}

function isOpener(part: EventTarget): boolean {
  return part instanceof Element && part.matches('[aria-haspopup="menu"][aria-expanded="true"]');
}

/** Moves the menu as far as it would stick out of the window. */
function keepInWindow(menu: HTMLElement | null): void {
  if (!menu) return;
  // It slides in from beside its place.
  menu.style.animation = 'none';
  const { left, right, top, bottom } = menu.getBoundingClientRect();
  menu.style.animation = '';
  const { clientWidth, clientHeight } = document.documentElement;
  const [x, y] = [wayInside(left, right, clientWidth), wayInside(top, bottom, clientHeight)];
  if (x || y) menu.style.translate = `${x}px ${y}px`;
}

function wayInside(start: number, end: number, windowSize: number): number {
  return Math.max(Math.min(0, windowSize - windowMargin - end), windowMargin - start);
}

const windowMargin = 8;
