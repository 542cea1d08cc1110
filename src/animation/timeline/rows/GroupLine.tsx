import { CaretDownIcon } from '@phosphor-icons/react/dist/csr/CaretDown';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { translate } from '#platform';
import { useTimeline } from '../panel/useTimeline';
import styles from './Lines.module.css';
import type { TimelineLine } from './timelineLines';

/** The heading of a group of properties, or the word that there are none. */
export function GroupLine({ line }: { line: Extract<TimelineLine, { kind: 'group' | 'noKeys' }> }) {
  const { store } = useTimeline();
  const { layer, top, height } = line;

  function toggle(name: string) {
    const collapsed = new Set(store.getState().collapsed);
    if (!collapsed.delete(name)) collapsed.add(name);
    store.setState({ collapsed });
  }

  return (
    <div data-line className={styles.line} style={{ top, height }}>
      <div className={styles.labels}>
        {line.kind === 'noKeys' ? (
          <span className={styles.empty}>{translate('Нет ключей')}</span>
        ) : (
          <button
            type="button"
            className={styles.group}
            aria-expanded={line.isOpen}
            onClick={() => toggle(`${layer.id}:${line.group.id}`)}
          >
            {line.isOpen ? <CaretDownIcon /> : <CaretRightIcon />}
            {translate(line.group.label)}
          </button>
        )}
      </div>
    </div>
  );
}
