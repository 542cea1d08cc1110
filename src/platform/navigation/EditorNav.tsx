/*
 * Draws the tools as a row of buttons with a highlight and a panel of quick settings above them. A
 * click that counts as a tap goes through `choose`, which unfolds or folds the panel for the
 * active tool and hands other tools to `select`; a finished drag goes to `select` directly. The
 * active tool stays with the owner, who learns of a choice through `onSelect`, while the unfolding
 * is kept here. The drag, the highlight and the surface all work on the one `dock` element.
 */
import { type KeyboardEvent, useId, useRef, useState } from 'react';
import { classNames } from '../pieces/classNames';
import styles from './EditorNav.module.css';
import { handleRovingKeys } from './handleRovingKeys';
import { itemButtons } from './itemButtons';
import type { DockProps, NavItem } from './NavItem';
import { NavItemIcon } from './NavItemIcon';
import { useBarDrag } from './useBarDrag';
import { useDockHighlight } from './useDockHighlight';
import { useDockSurface } from './useDockSurface';
import { useOutsidePress } from './useOutsidePress';

/** The dock of the editor's tools. Pressing the active tool again unfolds its quick settings above. */
export function EditorNav({ items, activeId, onSelect, ariaLabel, className, style, expandedContent }: DockProps) {
  const dock = useRef<HTMLDivElement>(null);
  const panelId = useId();
  const [isExpanded, setIsExpanded] = useState(false);
  // Without content nothing unfolds, even while `isExpanded` is still true from before.
  const isUnfolded = isExpanded && Boolean(expandedContent);
  const surface = useDockSurface(dock, items, isUnfolded);
  const highlight = useDockHighlight(dock, items, activeId);
  useOutsidePress(dock, isUnfolded, () => setIsExpanded(false));

  const { handlers, isTap } = useBarDrag({
    // Sideways movement alone makes a drag here: 5 pixels to the side do, 30 straight up don't.
    isAlong: (dx) => Math.abs(dx) > 4,
    reach: { x: 46, y: 20 },
    onDrag: highlight.follow,
    onEnd(chooses) {
      // Comes before the check, so that the highlight is let go even when the finger chooses
      // nothing.
      const index = highlight.letGo();
      if (!chooses) return;
      focusItem(index);
      select(items[index]);
    },
  });

  /** The quick settings would cover what the tool is for. */
  function select({ id }: NavItem) {
    setIsExpanded(false);
    onSelect(id);
  }

  function focusItem(index: number) {
    if (dock.current) itemButtons(dock.current)[index]?.focus({ preventScroll: true });
  }

  function choose(item: NavItem, index: number) {
    // An active tool without settings is reported to the owner again like any other. A drag that
    // ends on the active tool never gets here, so it doesn't unfold the settings.
    if (item.id === activeId && expandedContent) {
      setIsExpanded(!isExpanded);
      highlight.popIcon(index, -2.4);
    } else select(item);
  }

  function foldOnEscape(event: KeyboardEvent) {
    // While the settings are folded, Escape passes on untouched to whoever else listens for it.
    if (event.key !== 'Escape' || !isUnfolded) return;
    event.preventDefault();
    event.stopPropagation();
    setIsExpanded(false);
    // The folded panel becomes inert and loses its content, so focus inside it would be lost. If
    // no item is active, the index is -1, no button is found and focus stays as it is.
    focusItem(items.findIndex(({ id }) => id === activeId));
  }

  // The least width is 60 pixels for each item plus 8, up to 352: four items give 248, six would
  // give 368 and get 352. A narrower container wins through `100%`. The content is mounted only
  // while unfolded, so state inside it doesn't outlast folding.
  return (
    <div
      ref={dock}
      role="toolbar"
      aria-label={ariaLabel}
      data-expanded={isUnfolded || undefined}
      data-dragging={highlight.isDragging || undefined}
      className={classNames(styles.dock, className)}
      style={{ minWidth: `min(100%, ${Math.min(352, 60 * items.length + 8)}px)`, ...style }}
      onKeyDown={foldOnEscape}
      {...handlers}
    >
      <div ref={surface.ground} className={styles.ground} />
      <section
        ref={surface.panel}
        id={panelId}
        aria-label={ariaLabel}
        aria-hidden={!isUnfolded}
        inert={!isUnfolded}
        className={styles.panel}
      >
        <div>{isUnfolded && expandedContent}</div>
      </section>
      <div className={styles.tools}>
        <div ref={highlight.row} className={styles.row} data-unlit={highlight.shownIndex < 0 || undefined}>
          {items.map((item, index) => (
            <button
              key={item.id}
              type="button"
              aria-pressed={item.id === activeId}
              {...(item.id === activeId &&
                expandedContent && { 'aria-expanded': isUnfolded, 'aria-controls': panelId })}
              data-item-id={item.id}
              data-preview={index === highlight.shownIndex || undefined}
              disabled={item.disabled}
              className={styles.item}
              onClick={(event) => isTap(event) && choose(item, index)}
              onKeyDown={(event) => dock.current && handleRovingKeys(event, index, itemButtons(dock.current), items)}
            >
              <NavItemIcon item={item} size={24} />
              <span>{item.label}</span>
            </button>
          ))}
          <span ref={highlight.drop} className={styles.highlight} />
          <div ref={highlight.cover} className={styles.cover} aria-hidden="true">
            {items.map((item) => (
              <span key={item.id} className={styles.item} aria-disabled={item.disabled}>
                <NavItemIcon item={item} size={24} filled />
                <span>{item.label}</span>
              </span>
            ))}
          </div>
        </div>
      </div>
    </div>
  );
}
