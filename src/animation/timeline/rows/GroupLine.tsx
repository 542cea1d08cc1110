/*
 * Renders one row of the label column: a button that folds a group of properties, or a plain text
 * when no group is given. Open or closed is not kept here: a click rewrites the `collapsed` set in
 * the timeline store, and the new state comes back through isOpen.
 */
import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { translate } from '#platform';
import { remembered } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';
import styles from './Lines.module.css';
import type { TimelineLine } from './timelineLines';

interface GroupLineProps {
  layerId: string;
  top: number;
  height: number;
  /** Absent where a layer has no properties to show. */
  group?: Extract<TimelineLine, { kind: 'group' }>['group'];
  isOpen?: boolean;
}

/** The heading of a group of properties, or the word that there are none. */
export const GroupLine = remembered(function GroupLine({ layerId, top, height, group, isOpen }: GroupLineProps) {
  const { store } = useTimeline();

  // Names join layer and group, as in 'a:transform', so folding a group in one layer leaves the
  // same group of other layers alone.
  function toggle(name: string) {
    // A copy, because the set in the store must not change in place: a new reference marks the
    // change.
    const collapsed = new Set(store.getState().collapsed);
    // Set.delete returns false when the name was not there, so one line covers both directions.
    if (!collapsed.delete(name)) collapsed.add(name);
    store.setState({ collapsed });
  }

  return (
    <div data-line className={styles.line} style={{ top, height }}>
      <div className={styles.labels}>
        {group ? (
          <button
            type="button"
            className={styles.group}
            aria-expanded={isOpen}
            onClick={() => toggle(`${layerId}:${group.id}`)}
          >
            {isOpen ? <CaretDownIcon /> : <CaretRightIcon />}
            {translate(group.label)}
          </button>
        ) : (
          <span className={styles.empty}>{translate('Нет ключей')}</span>
        )}
      </div>
    </div>
  );
});
