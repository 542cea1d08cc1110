/*
 * Draws the main navigation from a fixed list and turns a press into a page change. The feed has
 * no item of its own, so the community item is marked as active there. A press on home while at
 * home opens a menu instead.
 */
import { translate } from '#platform';
import { NavigationBar } from '#platform/ui';
import type { PageName } from '../studio/StudioState';
import { useStudio } from '../studio/useStudio';
import styles from './PageShell.module.css';

/** The way from page to page. */
export function PageBar({ page }: { page: PageName }) {
  const { pages } = useStudio();
  return (
    <NavigationBar
      items={items.map((item) => ({ ...item, label: translate(item.label) }))}
      activeId={page === 'feed' ? 'community' : page}
      onSelect={(id) => {
        if (id === 'home' && page === 'home') pages.openOverlay('homeMenu');
        // The bar gives back an id of its items.
        else pages.goTo(id as PageName);
      }}
      ariaLabel={translate('Основная навигация')}
      className={styles.bar}
    />
  );
}

/**
 * The ids double as page names: a pressed id goes to `goTo` unchanged.
 */
const items = [
  { id: 'home', label: 'Главная', icon: 'home' },
  { id: 'design', label: 'Дизайн', icon: 'pen' },
  { id: 'community', label: 'Community', icon: 'community' },
  { id: 'settings', label: 'Settings', icon: 'settings' },
] as const;
