import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import { translate } from '#platform';
import { Button, EmptyState } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { CardGrid } from '../cards/CardGrid';
import { ProjectCard } from '../cards/ProjectCard';
import { Loading } from '../Loading';
import styles from './HomePage.module.css';

/** The user's own projects, newest first. */
export function RecentProjects() {
  const { projects: actions, imports } = useStudio();
  const { projects, searchText, areProjectsListed } = useStudio(({ projects, searchText, areProjectsListed }) => ({
    projects,
    searchText,
    areProjectsListed,
  }));
  const wanted = searchText.toLowerCase();
  // Nobody has checked the titles of projects from elsewhere.
  const found = projects.filter(({ title }) => String(title).toLowerCase().includes(wanted));
  if (!found.length && !areProjectsListed) return <Loading />;
  if (found.length)
    return (
      <CardGrid>
        {found.map((project) => (
          <ProjectCard key={project.id} project={project} />
        ))}
      </CardGrid>
    );
  return (
    <EmptyState
      icon={<FilmSlateIcon />}
      title={translate('No projects yet')}
      text={translate('Начните с чистого листа или откройте готовый файл.')}
    >
      <div className={styles.actions}>
        <Button onClick={actions.startNewProject}>{translate('Create animation')}</Button>
        <Button onClick={() => imports.chooseFile('project')}>{translate('Import SVG or project')}</Button>
      </div>
    </EmptyState>
  );
}
