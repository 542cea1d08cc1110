import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { HashIcon } from '@phosphor-icons/react/dist/csr/Hash';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { TextTIcon } from '@phosphor-icons/react/dist/csr/TextT';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type CSSProperties, type ReactNode, useState } from 'react';
import type { Editor } from '#design/editor';
import type { DesignNode } from '#design/scene';
import { translate } from '#platform';
import { classNames, IconButton, TextField } from '#platform/ui';
import type { DesignShell } from '../shell/createDesignShell';
import styles from './LayersPanel.module.css';
import { layerTreeRows } from './layerTreeRows';

interface LayersPanelProps {
  shell: DesignShell;
  editor: Editor;
  isOpen: boolean;
  onClose(): void;
}

/** The pages of the design, and the layers of the one that shows. */
export function LayersPanel({ shell, editor, isOpen, onClose }: LayersPanelProps) {
  const { graph, state } = editor;
  const [query, setQuery] = useState('');
  const [collapsed, setCollapsed] = useState<ReadonlySet<string>>(() => closedAtFirst(editor));
  const rows = layerTreeRows(graph, state.currentPageId, collapsed, query);

  function toggle(id: string): void {
    const next = new Set(collapsed);
    if (!next.delete(id)) next.add(id);
    setCollapsed(next);
  }

  return (
    <aside aria-label={translate('Слои')} className={classNames(styles.panel, isOpen && styles.open)}>
      <div className={styles.head}>
        <h2>{translate('Слои')}</h2>
        <IconButton className={styles.close} label={translate('Закрыть панель')} onClick={onClose}>
          <XIcon />
        </IconButton>
      </div>
      <ul aria-label={translate('Страница')} className={styles.pages}>
        {editor.getPages().map(({ id, name }) => (
          <li key={id}>
            <button
              type="button"
              aria-current={id === state.currentPageId ? 'page' : undefined}
              onClick={() => shell.act(() => editor.switchPage(id))}
            >
              {name}
            </button>
          </li>
        ))}
      </ul>
      <TextField
        type="search"
        icon={<MagnifyingGlassIcon />}
        aria-label={translate('Найти слой')}
        placeholder={translate('Найти слой')}
        value={query}
        onChange={({ target }) => setQuery(target.value)}
      />
      {rows.length ? (
        <ul className={styles.layers}>
          {rows.map(({ node, depth }) => {
            const { id, name, childIds, visible } = node;
            const isSelected = state.selectedIds.has(id);
            return (
              <li
                key={id}
                data-selected={isSelected || undefined}
                data-stem={isOfComponent(node) || undefined}
                data-hidden={!visible || undefined}
                style={{ '--depth': Math.min(depth, 9) } as CSSProperties}
              >
                <button
                  type="button"
                  aria-label={translate('Раскрыть слой')}
                  aria-expanded={!collapsed.has(id)}
                  disabled={!childIds.length}
                  className={styles.caret}
                  onClick={() => toggle(id)}
                >
                  {childIds.length > 0 && <CaretRightIcon size={12} />}
                </button>
                <button
                  type="button"
                  aria-pressed={isSelected}
                  className={styles.name}
                  onClick={({ shiftKey, metaKey, ctrlKey }) =>
                    shell.act(() => editor.select([id], shiftKey || metaKey || ctrlKey))
                  }
                  onDoubleClick={() =>
                    shell.act(() => {
                      editor.select([id]);
                      editor.zoomToSelection();
                    })
                  }
                >
                  {iconOf(node)}
                  <span>{name}</span>
                </button>
              </li>
            );
          })}
        </ul>
      ) : (
        <p className={styles.empty}>{translate(query ? 'Слои не найдены' : 'На этой странице пока нет слоёв.')}</p>
      )}
    </aside>
  );
}

/** Long lists open closed. */
function closedAtFirst({ graph }: Editor): ReadonlySet<string> {
  if (graph.nodes.size <= 300) return new Set();
  return new Set(
    [...graph.getAllNodes()].flatMap(({ id, type, childIds }) => (type !== 'CANVAS' && childIds.length ? id : [])),
  );
}

/** Components, and all that stems from them. */
function isOfComponent({ type }: DesignNode): boolean {
  return type === 'COMPONENT' || type === 'COMPONENT_SET' || type === 'INSTANCE';
}

function iconOf({ type, fills }: DesignNode): ReactNode {
  if (type === 'TEXT') return <TextTIcon size={16} />;
  if (type === 'COMPONENT' || type === 'COMPONENT_SET' || type === 'INSTANCE') return <DiamondIcon size={16} />;
  if (type === 'FRAME' || type === 'SECTION' || type === 'GROUP') return <HashIcon size={16} />;
  return fills.some((fill) => fill.type === 'IMAGE') ? <ImageIcon size={16} /> : <SquareIcon size={16} />;
}
