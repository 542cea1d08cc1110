/*
 * Shows the property groups as a row of tabs, of which only the chosen one is a stop for the Tab
 * key. Arrow keys move the focus, and a tab that gets the focus is chosen at once, so keyboard and
 * pointer both end in `onChoose`. The choice itself is kept by the owner and comes back as
 * `chosen`.
 */
import { type KeyframeGroup, keyframeGroupProperties, type Layer } from '#animation/document';
import { translate } from '#platform';
import { handleRovingKeys } from '#platform/ui';
import styles from './DockTabs.module.css';
import { keyframeDockGroups } from './keyframeDockGroups';

interface DockTabsProps {
  layer: Layer;
  chosen: KeyframeGroup;
  onChoose(group: KeyframeGroup): void;
}

/** The groups of properties that can be keyed. A dot marks those with keys. */
export function DockTabs({ layer, chosen, onChoose }: DockTabsProps) {
  return (
    <div
      role="tablist"
      aria-label={translate('Свойства таймлайна')}
      className={styles.tabs}
      onKeyDown={(event) => {
        // The buttons come in the order of `keyframeDockGroups`, so the index found there also
        // points at the chosen tab's button here.
        const tabs = [...event.currentTarget.querySelectorAll('button')];
        const index = keyframeDockGroups.findIndex(({ id }) => id === chosen);
        handleRovingKeys(event, index, tabs, tabs);
      }}
    >
      {keyframeDockGroups.map(({ id, label, Icon }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === chosen}
          aria-label={translate(label)}
          tabIndex={id === chosen ? 0 : -1}
          className={styles.tab}
          data-keyed={keyframeGroupProperties(id).some((property) => layer.tracks[property]?.length) || undefined}
          onClick={() => onChoose(id)}
          onFocus={() => onChoose(id)} // by an arrow key
        >
          <Icon />
          <span className={styles.name}>{translate(label)}</span>
        </button>
      ))}
    </div>
  );
}
