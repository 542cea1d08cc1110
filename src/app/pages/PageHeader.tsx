/*
 * Builds the top row of a page, whose content depends on the page's name and its table entry.
 * Community pages get a way back where the others show the app's name; the home page adds the
 * menu, import and creation buttons around it. The account button reads the signed-in user from
 * the studio state itself and disappears for guests.
 */
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { ListIcon } from '@phosphor-icons/react/dist/csr/List';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { authorDisplayName, translate } from '#platform';
import { Avatar, Button, classNames, IconButton, PageTitle } from '#platform/ui';
import type { PageName } from '../studio/StudioState';
import { useStudio } from '../studio/useStudio';
import { BackToCommunity } from './community/BackToCommunity';
import styles from './PageShell.module.css';
import { pageEntry } from './pageTable';

/** Says where one is; on the home page, also how to begin. */
export function PageHeader({ page }: { page: PageName }) {
  const { projects, imports } = useStudio();
  const isHome = page === 'home';
  // Holds either a component or a plain tag name. The capital letter matters, since JSX would take
  // a lowercase name for an element called that.
  const Name = isHome ? PageTitle : 'span'; // the others have their title below
  // A page without a table entry falls through to the app's name, because the optional chaining
  // yields undefined.
  return (
    <section className={styles.header} aria-label={translate('Действия проекта')}>
      {isHome && (
        <IconButton
          label={translate('Основное меню')}
          className={classNames(styles.button, styles.menu)}
          onClick={projects.openMainMenu}
        >
          <ListIcon />
        </IconButton>
      )}
      {pageEntry(page)?.isInCommunity ? (
        <BackToCommunity className={styles.back} />
      ) : (
        <Name className={styles.title}>Frestovane</Name>
      )}
      {isHome && (
        <>
          <OpenAccount />
          <IconButton
            label={translate('Импорт SVG или проекта')}
            className={styles.button}
            onClick={() => imports.chooseFile('project')}
          >
            <DownloadSimpleIcon />
          </IconButton>
          <IconButton
            label={translate('Новый проект')}
            className={classNames(styles.button, styles.create)}
            onClick={projects.startNewProject}
          >
            <PlusIcon weight="bold" size={18} />
          </IconButton>
        </>
      )}
    </section>
  );
}

/** Whose works these are: others may use the same browser, and nobody signs out. */
function OpenAccount() {
  const { pages } = useStudio();
  const user = useStudio((state) => state.account.user);
  // Only a signed-in user has works under a name, so guests see no button at all.
  if (!user) return null;
  // The second argument is a text to show in place of a name, so it is also what the spoken label
  // would contain then.
  const name = authorDisplayName(user, 'Аккаунт Frestovane');
  return (
    <Button
      kind="quiet"
      className={styles.account}
      aria-label={translate('Аккаунт: {name}', { name })}
      onClick={() => pages.goTo('settings')}
    >
      <Avatar user={user} />
      <span>{name}</span>
    </Button>
  );
}
