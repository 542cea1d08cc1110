import { translate } from '#platform';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import { useStudio } from '../../studio/useStudio';
import { Card } from './Card';
import { ProjectActions } from './ProjectActions';
import styles from './ProjectCard.module.css';

/** One of the user's own projects. */
export function ProjectCard({ project }: { project: LocalProjectSummary }) {
  const { cards } = useStudio();
  const hasConflict = useStudio(({ conflictIds }) => conflictIds.has(project.id));
  return (
    <Card
      project={project}
      read={cards.read}
      title={project.title}
      label={translate('Открыть проект ') + project.title}
      onOpen={() => cards.open(project)}
      onContextMenu={(event) => {
        event.preventDefault();
        cards.toggleMenu(project);
      }}
      note={
        hasConflict ? (
          <p className={styles.conflict}>{translate('Есть разные версии · создайте копию')}</p>
        ) : (
          project.wasShared && <p className={styles.origin}>{translate('Копия закрытого совместного проекта')}</p>
        )
      }
    >
      <ProjectActions project={project} />
    </Card>
  );
}
