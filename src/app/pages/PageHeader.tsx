import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { ListIcon } from '@phosphor-icons/react/dist/csr/List';
import { translate } from '#platform';
import { classNames, GlyphIcon, IconButton, PageTitle } from '#platform/ui';
import type { PageName } from '../studio/StudioState';
import { useStudio } from '../studio/useStudio';
import { BackToCommunity } from './community/BackToCommunity';
import styles from './PageShell.module.css';
import { pageTable } from './pageTable';

/** Says which page it is; on the home page, also how to begin. */
export function PageHeader({ page }: { page: PageName }) {
  const { projects, imports } = useStudio();
  const isHome = page === 'home';
  const entry = pageTable[page];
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
      {entry?.isInCommunity ? (
        <BackToCommunity className={styles.back} />
      ) : (
        <PageTitle key={page} className={styles.title}>
          {entry ? translate(entry.title) : 'Frestovane'}
        </PageTitle>
      )}
      {isHome && (
        <>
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
            <GlyphIcon filled name="plus" size={18} />
          </IconButton>
        </>
      )}
    </section>
  );
}
