import type { CSSProperties, ReactNode, RefObject } from 'react';
import type { LayerTreeRow } from './layerTreeRows';
import styles from './RowList.module.css';
import { useRowsInView } from './useRowsInView';

interface RowListProps {
  list: RefObject<HTMLUListElement | null>;
  label: string;
  rows: readonly LayerTreeRow[];
  /** Layers whose rows stay in the page when they are scrolled away: with its row, the focus would go, or what is dragged. */
  kept?: readonly (string | undefined)[];
  children(row: LayerTreeRow, index: number): ReactNode;
}

/** Layers one below the other, however many: only the rows in view are in the page. */
export function RowList({ list, label, rows, kept = [], children }: RowListProps) {
  const [from, to] = useRowsInView(list, rows.length);
  const shown = rows.flatMap(({ node }, index) =>
    (index >= from && index < to) || kept.includes(node.id) ? index : [],
  );
  return (
    <ul ref={list} aria-label={label} className={styles.list} style={{ '--rows': rows.length } as CSSProperties}>
      {shown.map((index) => (
        <li
          key={rows[index].node.id}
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
