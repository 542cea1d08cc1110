/*
 * Shows a row of page buttons, one of which is drawn as the shown one. During a drag `itemAt`
 * turns the finger's place into an item, which `previewId` holds as a preview over the owner's
 * `activeId`. Letting go ends the preview and may report a choice through `onSelect`; a tap or
 * click reports its own item without a preview.
 */
import { useRef, useState } from 'react';
import { classNames } from '../pieces/classNames';
import styles from './FloatingNav.module.css';
import { handleRovingKeys } from './handleRovingKeys';
import { itemButtons } from './itemButtons';
import type { BarProps } from './NavItem';
import { NavItemIcon } from './NavItemIcon';
import { nearestIndex } from './nearestIndex';
import { useBarDrag } from './useBarDrag';
import { useShownLabel } from './useShownLabel';

/** The bar that leads from page to page. Only the shown item has its label open. */
export function FloatingNav({ items, activeId, onSelect, ariaLabel, className, style }: BarProps) {
  const bar = useRef<HTMLElement>(null);
  const [previewId, setPreviewId] = useState<string>();
  // An id that is not among the items gives -1, which becomes 0: the first item is then shown
  // open, though `aria-current` marks none.
  const shownIndex = Math.max(
    0,
    items.findIndex(({ id }) => id === (previewId ?? activeId)),
  );
  const indicator = useShownLabel(bar, items, shownIndex, activeId);

  /** The enabled item nearest to a finger. */
  function itemAt(clientX: number) {
    const buttons = bar.current ? itemButtons(bar.current) : [];
    const index = nearestIndex(buttons.map(choosableCentre), clientX);
    return { id: items[index].id, button: buttons[index] };
  }

  const { handlers, isTap } = useBarDrag({
    // Movement in any direction counts here: 3 pixels across and 5 down make about 5.8, which is
    // more than 5.
    isAlong: (dx, dy) => Math.hypot(dx, dy) > 5,
    reach: { x: 12, y: 16 },
    onDrag: (clientX) => setPreviewId(itemAt(clientX).id),
    onEnd(chooses, clientX) {
      // Cleared before anything else, so that a drag that chooses nothing falls back to showing
      // the active item.
      setPreviewId(undefined);
      if (!chooses) return;
      // Looked up anew from where the finger was lifted, since the last preview may belong to an
      // earlier place.
      const { id, button } = itemAt(clientX);
      button.focus({ preventScroll: true });
      onSelect(id);
    },
  });

  return (
    <nav ref={bar} aria-label={ariaLabel} className={classNames(styles.bar, className)} style={style} {...handlers}>
      <span ref={indicator} className={styles.indicator} />
      {items.map((item, index) => (
        <button
          key={item.id}
          type="button"
          aria-label={item.label}
          {...(item.id === activeId && { 'aria-current': 'page' })}
          data-item-id={item.id}
          data-preview={index === shownIndex || undefined}
          {...(index === shownIndex && { 'data-tooltip': 'false' })}
          disabled={item.disabled}
          className={classNames(styles.item, item.id === activeId && 'selected')}
          onClick={(event) => isTap(event) && onSelect(item.id)}
          onKeyDown={(event) => bar.current && handleRovingKeys(event, index, itemButtons(bar.current), items)}
        >
          <NavItemIcon item={item} size={24} filled={index === shownIndex} />
          <span className={styles.label}>
            <span>{item.label}</span>
          </span>
        </button>
      ))}
    </nav>
  );
}

/**
 * Measured from the window's left edge, as the finger's `clientX` is: a button at 100 that is 40
 * wide has its centre at 120. A disabled one lies infinitely far away, so an enabled one is always
 * nearer.
 */
function choosableCentre(button: HTMLButtonElement): number {
  const { left, width } = button.getBoundingClientRect();
  return button.disabled ? Number.POSITIVE_INFINITY : left + width / 2;
}
