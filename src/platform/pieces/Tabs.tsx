import { type CSSProperties, type KeyboardEvent, useRef } from 'react';
import { handleRovingKeys } from '../navigation/handleRovingKeys';
import { classNames } from './classNames';
import styles from './Tabs.module.css';
import { useTabHighlight } from './useTabHighlight';

interface TabsProps<Id extends string> {
  /** What the tabs choose, for people who don't see them. */
  label: string;
  tabs: readonly { id: Id; name: string }[];
  chosen: Id;
  onChoose(id: Id): void;
  /** Shows a dot for each tab, and its name to those who point at it or don't see it. */
  asDots?: boolean;
  className?: string;
}

/** A few views of which one shows. The arrow keys, Home and End go from tab to tab. */
export function Tabs<Id extends string>({ label, tabs, chosen, onChoose, asDots = false, className }: TabsProps<Id>) {
  const row = useRef<HTMLDivElement>(null);
  const highlight = useTabHighlight(row, tabs, chosen);

  function moveByKey(event: KeyboardEvent<HTMLDivElement>) {
    const buttons = [...event.currentTarget.querySelectorAll('button')];
    const from = buttons.indexOf(event.target as HTMLButtonElement);
    handleRovingKeys(event, from, buttons, buttons);
    const to = buttons.indexOf(document.activeElement as HTMLButtonElement);
    if (to >= 0 && to !== from) onChoose(tabs[to].id);
  }

  return (
    <div
      ref={row}
      role="tablist"
      aria-label={label}
      className={classNames(asDots ? styles.dots : styles.tabs, className)}
      onKeyDown={moveByKey}
    >
      {tabs.map(({ id, name }, k) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === chosen}
          tabIndex={id === chosen ? 0 : -1}
          className={asDots ? styles.dot : styles.tab}
          {...(asDots && { 'aria-label': name, 'data-tooltip': name, style: leaning((tabs.length - 1) / 2 - k) })}
          onClick={() => onChoose(id)}
        >
          {!asDots && name}
        </button>
      ))}
      {!asDots && <span ref={highlight} className={styles.highlight} />}
    </div>
  );
}

/** How many places a dot is from the middle one. */
const leaning = (places: number) => ({ '--lean': places }) as CSSProperties;
