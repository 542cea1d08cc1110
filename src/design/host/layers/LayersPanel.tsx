/*
 * Puts the page list on top and below it either the layer tree, with its search field and buttons,
 * or the list of components. The choice, the search text and the closed layers are held here,
 * above the parts that come and go, so they outlast a switch between the two. Whether a press adds
 * to the selection lives in the editor's store instead, because the canvas reads it as well.
 */
import { DiamondsFourIcon } from '@phosphor-icons/react/dist/csr/DiamondsFour';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { SelectionAllIcon } from '@phosphor-icons/react/dist/csr/SelectionAll';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { Editor } from '#design/editor';
import { translate } from '#platform';
import { IconButton, remembered, TextField } from '#platform/ui';
import { SidePanel } from '../panels/SidePanel';
import type { DesignShell } from '../shell/createDesignShell';
import { useEditorRefresh } from '../shell/useEditorRefresh';
import { ComponentList } from './ComponentList';
import { LayerButtons } from './LayerButtons';
import styles from './LayersPanel.module.css';
import { LayerTree } from './LayerTree';
import { PageList } from './PageList';
import { useClosedLayers } from './useClosedLayers';

interface LayersPanelProps {
  shell: DesignShell;
  editor: Editor;
  /** On a phone, where it lies over the canvas. */
  isOpen: boolean;
  onClose(): void;
}

/** The pages of the design, and the layers of the one that shows or all components. */
export const LayersPanel = remembered(({ shell, editor, isOpen, onClose }: LayersPanelProps) => {
  // The editor stays the same object while its contents change, so the props alone would not have
  // the panel drawn anew.
  useEditorRefresh(editor);
  const [showsComponents, setShowsComponents] = useState(false);
  // Kept as typed, so that a space at the end stays in the field; the tree gets it trimmed.
  const [query, setQuery] = useState('');
  const isAdding = useStore(editor.store, (state) => state.addsToSelection);
  const hasList = !showsComponents;
  // The canvas goes by it, too, so it is off before nobody sees it any more.
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the list goes or comes
  useEffect(() => () => editor.setAddsToSelection(false), [editor, isOpen, hasList]);
  // Called here and not in the tree, which is unmounted while the components show.
  const closedLayers = useClosedLayers(editor);
  // Goes into the label of the button for selecting several, as in "· 3", and is left out at zero.
  const { size } = editor.state.selectedIds;
  // The second title names the button that leads to the other list, so the two swap places with
  // each switch.
  const [title, otherTitle] = showsComponents ? ['Компоненты', 'Слои'] : ['Слои', 'Компоненты'];
  const other = {
    title: translate(otherTitle),
    icon: showsComponents ? <StackIcon /> : <DiamondsFourIcon />,
    onShow: () => setShowsComponents(!showsComponents),
  };

  return (
    <SidePanel label={translate('Слои')} title={translate(title)} other={other} isOpen={isOpen} onClose={onClose}>
      <div className={styles.body}>
        <PageList shell={shell} editor={editor} />
        {hasList && (
          <div className={styles.search}>
            <TextField
              type="search"
              icon={<MagnifyingGlassIcon />}
              aria-label={translate('Найти слой')}
              placeholder={translate('Найти слой')}
              value={query}
              onChange={({ target }) => setQuery(target.value)}
            />
            <IconButton
              label={`${translate('Выбрать несколько')}${size ? ` · ${size}` : ''}`}
              aria-pressed={isAdding}
              active={isAdding}
              onClick={() => editor.setAddsToSelection(!isAdding)}
            >
              <SelectionAllIcon />
            </IconButton>
          </div>
        )}
        <div className={styles.layers}>
          {showsComponents ? (
            <ComponentList shell={shell} editor={editor} />
          ) : (
            <LayerTree
              shell={shell}
              editor={editor}
              closedLayers={closedLayers}
              query={query.trim()}
              isAdding={isAdding}
              isOpen={isOpen}
            />
          )}
        </div>
      </div>
      {hasList && <LayerButtons shell={shell} editor={editor} />}
    </SidePanel>
  );
});
