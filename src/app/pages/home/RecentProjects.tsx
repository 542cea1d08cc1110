import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import { translate } from '#platform';
import { Button, EmptyState } from '#platform/ui';
import type { StudioState } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { CardGrid } from '../cards/CardGrid';
import { ProjectCard } from '../cards/ProjectCard';
import { Loading } from '../Loading';
import styles from './HomePage.module.css';

/** The user's own projects, newest first. */
export function RecentProjects() {
  const { projects: actions, imports } = useStudio();
  const projects = useStudio((state) => state.projects);
  const searchText = useStudio((state) => state.searchText);
  const areProjectsListed = useStudio((state) => state.areProjectsListed);
  const isCloudAwaited = useStudio(awaitsCloud);
  const hasGuestProjects = useStudio((state) => state.hasGuestProjects);
  const wanted = searchText.toLowerCase();
  // Nobody has checked the titles of projects from elsewhere.
  const found = projects.filter(({ title }) => String(title).toLowerCase().includes(wanted));
  if (!found.length && !areProjectsListed) return <Loading />;
  if (!projects.length && isCloudAwaited) return <Loading text={translate('Загружаем проекты…')} />;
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
      text={translate(
        hasGuestProjects && !projects.length ? guestProjectsStay : 'Начните с чистого листа или откройте готовый файл.',
      )}
    >
      <div className={styles.actions}>
        <Button onClick={actions.startNewProject}>{translate('Create animation')}</Button>
        <Button onClick={() => imports.chooseFile('project')}>{translate('Import SVG or project')}</Button>
      </div>
    </EmptyState>
  );
}

const guestProjectsStay =
  'Проекты, созданные до входа, остаются на этом устройстве и снова появятся, когда вы выйдете из аккаунта.';

/** Whether a user's projects may still come from the cloud for the first time. */
function awaitsCloud({
  account,
  isCloudListed,
  isCloudReachable,
  refreshGeneration,
  completedGeneration,
}: StudioState) {
  return account.user !== null && !isCloudListed && (isCloudReachable || refreshGeneration !== completedGeneration);
}
