/*
 * Narrows the catalogue by a search text and a category. Both are kept in the panel's store and
 * not here, so whatever lists the entries reads the same values. The row of categories can also be
 * scrolled with a mouse wheel.
 */
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button, TextField } from '#platform/ui';
import type { EffectsPanelModel } from '../createEffectsPanel';
import styles from './CatalogueFilter.module.css';

interface CatalogueFilterProps {
  panel: EffectsPanelModel;
  /** The categories with their names in the current language. */
  categories: readonly { id: string; name: string }[];
}

/** A mouse can't swipe: its wheel moves the row sideways. */
function scrollByWheel(row: HTMLElement | null) {
  const scroll = (event: WheelEvent) => {
    // Leaves the event to the browser when it already moves sideways, as from a touchpad, or when
    // the whole row fits and there is nothing to scroll.
    if (!row || event.deltaX || row.scrollWidth <= row.clientWidth) return;
    event.preventDefault();
    row.scrollLeft += event.deltaY;
  };
  // preventDefault works only in a listener that isn't passive, which is why this one is added by
  // hand. React calls the returned function when the row goes.
  row?.addEventListener('wheel', scroll, { passive: false });
  return () => row?.removeEventListener('wheel', scroll);
}

/** Finds something in a long list. */
export function CatalogueFilter({ panel, categories }: CatalogueFilterProps) {
  const { query, category } = useStore(panel.store);
  return (
    <>
      <TextField
        type="search"
        icon={<MagnifyingGlassIcon />}
        aria-label={translate('Поиск эффектов')}
        placeholder={translate('Найти эффект')}
        value={query}
        onChange={({ target }) => panel.store.setState({ query: target.value })}
      />
      <fieldset ref={scrollByWheel} className={styles.categories} aria-label={translate('Категории эффектов')}>
        {categories.map(({ id, name }) => (
          <Button
            key={id}
            kind="quiet"
            aria-pressed={id === category}
            onClick={({ currentTarget: button }) => {
              panel.store.setState({ category: id });
              // Shows the neighbours, and in a low panel more of the list.
              const isLow = (button.closest('section')?.clientHeight ?? 0) < 400;
              // A panel 350 pixels high brings the row to its top, and one of 600 scrolls
              // vertically no more than needed.
              button.scrollIntoView({ inline: 'center', block: isLow ? 'start' : 'nearest' });
            }}
          >
            {name}
          </Button>
        ))}
      </fieldset>
    </>
  );
}
