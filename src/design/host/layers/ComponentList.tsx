import { useRef } from 'react';
import type { Editor } from '#design/editor';
import type { SceneGraph } from '#design/scene';
import { translate } from '#platform';
import type { DesignShell } from '../shell/createDesignShell';
import { LayerMark } from './LayerMark';
import styles from './LayersPanel.module.css';
import type { LayerTreeRow } from './layerTreeRows';
import { placeInstance } from './placeInstance';
import { RowList } from './RowList';

/** The components of the design. A press puts an instance into it. */
export function ComponentList({ shell, editor }: { shell: DesignShell; editor: Editor }) {
  const list = useRef<HTMLUListElement>(null);
  const rows = componentRows(editor.graph);
  if (!rows.length) {
    const text = 'Выберите слои и создайте компонент в свойствах. Здесь появятся его экземпляры.';
    return <p className={styles.empty}>{translate(text)}</p>;
  }
  return (
    <RowList list={list} label={translate('Компоненты')} rows={rows}>
      {({ node }) => (
        <button
          type="button"
          className={styles.component}
          onClick={() =>
            shell.act(() => {
              // A set shows itself as its first variant.
              const variant = editor.getDefaultVariantForComponentSet(node.id);
              const id = placeInstance(editor, (variant ?? node).id);
              if (id) editor.revealNodes([id]);
            })
          }
        >
          <LayerMark node={node} />
          <span>{node.name}</span>
        </button>
      )}
    </RowList>
  );
}

/** Variants stand below their set. */
function componentRows(graph: SceneGraph): LayerTreeRow[] {
  const rows: LayerTreeRow[] = [];
  for (const node of graph.getAllNodes()) {
    // Deleted ones stay in files for as long as instances show them.
    if (node.source.fig.rawNodeFields.isSoftDeleted) continue;
    if (node.type === 'COMPONENT' && graph.parentOf(node)?.type !== 'COMPONENT_SET') rows.push({ node, depth: 0 });
    if (node.type !== 'COMPONENT_SET') continue;
    rows.push({ node, depth: 0 });
    for (const variant of graph.getChildren(node.id))
      if (variant.type === 'COMPONENT') rows.push({ node: variant, depth: 1 });
  }
  return rows;
}
