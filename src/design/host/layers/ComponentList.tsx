/*
 * Lists the components of the open design and places an instance of the one that is pressed. The
 * rows are worked out from the scene graph on each render and go to the list that layer rows also
 * use, with depth 1 for variants. A press runs through the shell, which places the instance and
 * then reveals it.
 */
import { useRef } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode, SceneGraph } from '#design/scene';
import { getPreferences, translate } from '#platform';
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
              // A component has no default variant and is placed itself. Without an id nothing was
              // placed, so there is nothing to reveal.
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

/** By name, and variants below their set. */
function componentRows(graph: SceneGraph): LayerTreeRow[] {
  // Numbers compare by value, so "Button 2" stands before "Button 10".
  const { compare } = new Intl.Collator(getPreferences().language, { numeric: true });
  // Variants are left out here because their set brings them in below; otherwise they would be
  // listed twice.
  return [...graph.getAllNodes()]
    .filter((node) => isComponentOrSet(node) && graph.parentOf(node)?.type !== 'COMPONENT_SET')
    .sort((one, other) => compare(one.name, other.name))
    .flatMap((node) => {
      // Variants keep the order they have in the set, while the top level is sorted by name.
      const variants = node.type === 'COMPONENT_SET' ? graph.getChildren(node.id).filter(isComponentOrSet) : [];
      return [{ node, depth: 0 }, ...variants.map((variant) => ({ node: variant, depth: 1 }))];
    });
}

/** Deleted ones stay in files for as long as instances show them. */
function isComponentOrSet({ type, source }: DesignNode): boolean {
  return (type === 'COMPONENT' || type === 'COMPONENT_SET') && !source.fig.rawNodeFields.isSoftDeleted;
}
