/*
 * Shows a kit's components in a dialog with a search and pages, and hands the chosen identifiers
 * to `shelf.insert`. The choice, the query and the page are local state; the matches and the
 * number of pages are worked out anew at each render. The choice doesn't depend on the search: a
 * component that is filtered out or on another page stays chosen, is counted and gets inserted.
 */
import { CheckIcon } from '@phosphor-icons/react/dist/csr/Check';
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import { useStore } from 'zustand';
import { ProjectPreview } from '#animation/document/ui';
import { textMatches } from '#basics';
import { translate, translateCount } from '#platform';
import { Button, classNames, DialogActions, ModalDialog, PageTurner, TextField, useReducedMotion } from '#platform/ui';
import type { UiKit } from '../UiKit';
import { uiKitLimits } from '../uiKitLimits';
import type { KitShelf } from './createKitShelf';
import styles from './KitPicker.module.css';

/** The components of one kit, from which the user chooses what to insert. */
export function KitPicker({ shelf, kit, insertLabel }: { shelf: KitShelf; kit: UiKit; insertLabel: string }) {
  const isBusy = useStore(shelf.store, (state) => state.isBusy);
  // Identifiers in the order of choosing, which needn't be the kit's order.
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const [query, setQuery] = useState('');
  // Previews stand still for users who prefer reduced motion.
  const isStill = useReducedMotion();
  const [page, setPage] = useState(0);
  // Holds the matches of all pages, so the button that chooses what was found also takes
  // components that aren't in view.
  const found = kit.components.filter(({ name }) => textMatches(name, query));
  // With 12 to a page, 25 matches would make 3 pages, the last with one component. No match makes
  // 0 pages, which hides the turner just as 1 does.
  const pages = Math.ceil(found.length / pageSize);
  // Makes a new array each time, since React ignores a state that is the same object. Taking `a`
  // out of [a, b] and choosing it again gives [b, a].
  const toggle = (id: string) =>
    setChosen(chosen.includes(id) ? chosen.filter((each) => each !== id) : [...chosen, id]);

  return (
    <ModalDialog wide title={kit.metadata.name} onClose={shelf.closePicker}>
      <p className={styles.note}>
        {translate('Выберите компоненты для вставки. Исходный набор остаётся в библиотеке.')}
      </p>
      <TextField
        type="search"
        icon={<MagnifyingGlassIcon />}
        aria-label={translate('Поиск компонентов')}
        placeholder={translate('Найти компонент')}
        value={query}
        onChange={({ target }) => {
          setQuery(target.value);
          // A new query can leave fewer pages. Without this, someone on the fourth page whose
          // search leaves two would see an empty list.
          setPage(0);
        }}
      />
      <div className={styles.choice}>
        <span>
          {translate('Выбрано:')} {chosen.length}
        </span>
        {chosen.length ? (
          <Button kind="quiet" onClick={() => setChosen([])}>
            {translate('Снять выбор')}
          </Button>
        ) : (
          <Button kind="quiet" disabled={!found.length} onClick={() => setChosen(found.map(({ id }) => id))}>
            {translate('Выбрать найденные')}
          </Button>
        )}
      </div>
      <div className={styles.components}>
        {found.slice(page * pageSize, (page + 1) * pageSize).map(({ id, name, project }) => {
          const isChosen = chosen.includes(id);
          return (
            <button
              key={id}
              type="button"
              aria-label={translate('Компонент: {v0}', { v0: name })}
              aria-pressed={isChosen}
              data-tooltip="cut"
              className={classNames(styles.component, isChosen && styles.chosen)}
              onClick={() => toggle(id)}
            >
              <ProjectPreview animate={!isStill} project={project} className={styles.preview} />
              <b>{name}</b>
              <small>{translateCount(project.layers.length, 'layers')}</small>
              <span className={styles.mark}>{isChosen ? <CheckIcon weight="bold" /> : <PlusIcon />}</span>
            </button>
          );
        })}
      </div>
      {pages > 1 && (
        <PageTurner
          place={`${page + 1} / ${pages}`}
          isFirst={page === 0}
          isLast={page === pages - 1}
          onTurn={(by) => setPage(page + by)}
        />
      )}
      <DialogActions>
        <Button kind="main" busy={isBusy} disabled={!chosen.length} onClick={() => shelf.insert([...chosen])}>
          {`${insertLabel} · ${chosen.length}`}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}

/**
 * Bounds how many previews are mounted at once, each of which may be animating.
 */
const pageSize = uiKitLimits.sideBySide;
