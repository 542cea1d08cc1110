/*
 * Draws each action twice: as a plain drop that a filter melts together with the others, and as a
 * real button that takes focus, clicks and keys. `useBubbles` moves both whenever `isOpen`
 * changes, and `useBubbleDrag` sets new targets on the same springs while a bubble is pulled.
 * Drops, buttons and springs are matched by index alone, so they have to keep the order of
 * `actions`.
 */
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react';
import { translate } from '#platform';
import { GooFilter, giveFocus, handleRovingKeys, useReducedMotion } from '#platform/ui';
import type { GooeyAction } from './GooeyAction';
import styles from './GooeyActionMenu.module.css';
import { useBubbleDrag } from './useBubbleDrag';
import { useBubbles } from './useBubbles';

interface GooeyActionMenuProps {
  /** The source text of its name. */
  label: string;
  /** One to four. */
  actions: readonly GooeyAction[];
}

/** A round button with its actions around it: they flow out of it like drops and back into it. It is open from the start. */
export function GooeyActionMenu({ label, actions }: GooeyActionMenuProps) {
  // With no action enabled the menu starts folded, and its button is disabled, so it can't be
  // unfolded.
  const hasChoice = actions.some(({ disabled }) => !disabled);
  const [isOpen, setOpen] = useState(hasChoice);
  /** The one bubble that Tab reaches. */
  const [tabStop, setTabStop] = useState(() => actions.findIndex(({ disabled }) => !disabled));
  const drops = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const plus = useRef<HTMLButtonElement>(null);
  const bubbles = useBubbles({ drops, list, plus }, actions.length, isOpen);
  const dragOf = useBubbleDrag(bubbles, actions.length);
  const gooId = useId();
  const isStill = useReducedMotion();

  useEffect(() => {
    if (!isOpen) return;
    // Not at once: the dialog around the menu takes the focus first.
    const frame = requestAnimationFrame(() => {
      // `:enabled` passes over disabled bubbles, which can't take the focus.
      const first = list.current?.querySelector<HTMLElement>('button:enabled');
      if (first) giveFocus(first);
    });
    // A menu that is folded or removed before the frame comes must not pull the focus to itself
    // any more.
    return () => cancelAnimationFrame(frame);
  }, [isOpen]);

  function moveFocus(event: KeyboardEvent, index: number): void {
    // Stands in for the event with its key renamed, so that ArrowDown is handled as ArrowRight;
    // other keys pass as they are. The methods are wrapped because they have to be called on the
    // real event.
    const press = {
      key: onwardKeys[event.key] ?? event.key,
      preventDefault: () => event.preventDefault(),
      stopPropagation: () => event.stopPropagation(),
    };
    // Disabled bubbles are among the buttons too, so `index` means the same in both lists.
    if (list.current) handleRovingKeys(press, index, list.current.querySelectorAll('button'), actions);
  }

  // The drops have an element of their own so that the filter melts them but not the icons and
  // names. The button's own drop comes last and so doesn't shift the others' indices. A folded
  // menu stays mounted, since the springs still have to move its bubbles back; `inert` keeps it
  // out of reach meanwhile.
  return (
    <div className={styles.menu}>
      <GooFilter id={gooId} blur={10} outside={[0.2, 0.2]} />
      <div ref={drops} className={styles.drops} style={isStill ? {} : { filter: `url("#${gooId}")` }}>
        {actions.map(({ id }) => (
          <span key={id} />
        ))}
        <span className={styles.main} />
      </div>
      <button
        ref={plus}
        type="button"
        className={styles.plus}
        aria-label={translate(label)}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        disabled={!hasChoice}
        onClick={() => setOpen(!isOpen)}
        onKeyDown={({ key }) => key in onwardKeys && setOpen(true)}
      >
        <PlusIcon size={24} weight="bold" />
      </button>
      <div ref={list} role="menu" aria-label={translate(label)} inert={!isOpen}>
        {actions.map(({ id, label: name, icon, disabled = false, onSelect }, index) => (
          <button
            key={id}
            type="button"
            role="menuitem"
            className={styles.bubble}
            disabled={disabled}
            tabIndex={index === tabStop ? 0 : -1}
            {...dragOf(index)}
            onFocusCapture={() => setTabStop(index)}
            onClick={onSelect}
            onKeyDown={(event) => moveFocus(event, index)}
          >
            {icon}
            <span>{translate(name)}</span>
          </button>
        ))}
      </div>
    </div>
  );
}

/** Around a circle, up and down lead on like left and right. */
const onwardKeys: Record<string, string> = { ArrowUp: 'ArrowLeft', ArrowDown: 'ArrowRight' };
