/*
 * Shows the layers of the current view under a title with their number, or an invitation to add a
 * shape when there are none. Actions and tools stay below in both cases. Adding goes through the
 * screen's sheet of shapes.
 */
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { StackIcon } from '@phosphor-icons/react/dist/csr/Stack';
import { translate } from '#platform';
import { Button, EmptyState, IconButton } from '#platform/ui';
import { useEditor } from '../useEditor';
import styles from './LayersPanel.module.css';
import { LayerActions } from './layers/LayerActions';
import { LayerList } from './layers/LayerList';
import { LayerTools } from './layers/LayerTools';
import { PanelTitle } from './PanelTitle';

/** The layers of the edited composition, and what can be done to their order. */
export function LayersPanel() {
  const { screen } = useEditor();
  const { count, isReadOnly } = useEditor(({ view, isReadOnly }) => ({ count: view.layers.length, isReadOnly }));
  // The plus in the header and the button of the empty panel share this. It is their disabled
  // state that keeps it from running in a read-only editor.
  const addShape = () => screen.openSheet('shapes');
  // With no layers the title still shows 0, as it leaves out only an undefined count, while the
  // list gives way to the empty state.
  return (
    <section className={styles.panel} aria-label={translate('Слои')}>
      <header className={styles.header}>
        <PanelTitle isPart count={count}>
          {translate('Слои')}
        </PanelTitle>
        <IconButton label={translate('Добавить слой')} disabled={isReadOnly} onClick={addShape}>
          <PlusIcon />
        </IconButton>
      </header>
      {count ? (
        <LayerList />
      ) : (
        <EmptyState icon={<StackIcon />} title={translate('Пока чистый холст')}>
          <Button disabled={isReadOnly} onClick={addShape}>
            {translate('Добавить фигуру')}
          </Button>
        </EmptyState>
      )}
      <footer className={styles.footer}>
        <LayerActions />
        <LayerTools />
      </footer>
    </section>
  );
}
