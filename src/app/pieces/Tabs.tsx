import type { KeyboardEvent } from 'react';
import { classNames } from './classNames';
import styles from './Tabs.module.css';

interface TabsProps<Id extends string> {
  /** What the tabs choose, for people who don't see them. */
  label: string;
  tabs: readonly { id: Id; name: string }[];
  chosen: Id;
  onChoose(id: Id): void;
  /** Shows a dot for each tab and tells the names only to those who don't see it. */
  asDots?: boolean;
  className?: string;
}

/** A few views of which one shows. The arrow keys go from tab to tab. */
export function Tabs<Id extends string>({ label, tabs, chosen, onChoose, asDots = false, className }: TabsProps<Id>) {
  function moveByKey(event: KeyboardEvent<HTMLDivElement>) {
    const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    if (!step) return;
    event.preventDefault();
    const next = (tabs.findIndex(({ id }) => id === chosen) + step + tabs.length) % tabs.length;
    onChoose(tabs[next].id);
    (event.currentTarget.children[next] as HTMLElement).focus();
  }
  return (
    <div
      role="tablist"
      aria-label={label}
      className={classNames(asDots ? styles.dots : styles.tabs, className)}
      onKeyDown={moveByKey}
    >
      {tabs.map(({ id, name }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === chosen}
          tabIndex={id === chosen ? 0 : -1}
          className={asDots ? styles.dot : styles.tab}
          {...(asDots && { 'aria-label': name })}
          onClick={() => onChoose(id)}
        >
          {!asDots && name}
        </button>
      ))}
    </div>
  );
}
