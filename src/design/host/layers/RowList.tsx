import type { CSSProperties, ReactNode, RefObject } from 'react';
import type { LayerTreeRow } from './layerTreeRows';
import styles from './RowList.module.css';
import { useRowsInView } from './useRowsInView';

interface RowListProps {
  list: RefObject<HTMLUListElement | null>;
  label: string;
  rows: readonly LayerTreeRow[];
  /** Places of rows that stay in the page when they are scrolled away: with its row, the focus would go, or what is dragged. */
  kept?: readonly number[];
  children(row: LayerTreeRow, index: number): ReactNode;
}

/** Layers one below the other, however many: only the rows in view are in the page. */
export function RowList({ list, label, rows, kept = [], children }: RowListProps) {
  const [from, to] = useRowsInView(list, rows.length);
  const places = new Set(kept.filter((index) => index >= 0));
  for (let index = from; index < Math.min(to, rows.length); index++) places.add(index);
  const shown = [...places].sort((a, b) => a - b);
  return (
    <ul ref={list} aria-label={label} className={styles.list} style={{ '--rows': rows.length } as CSSProperties}>
      {shown.map((index) => (
        // biome-ignore lint/a11y/useAriaPropsSupportedByRole: items of a list may have a level
        <li
          key={rows[index].node.id}
          aria-level={rows[index].depth + 1}
          aria-setsize={rows.length}
          aria-posinset={index + 1}
          style={{ '--row': index, '--depth': Math.min(rows[index].depth, 9) } as CSSProperties}
        >
          {children(rows[index], index)}
        </li>
      ))}
    </ul>
  );
}
