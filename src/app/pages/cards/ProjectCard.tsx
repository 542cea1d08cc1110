import type { AnimationProject } from '#animation/document';
import { translate } from '#platform';
import { useStudio } from '../../studio/useStudio';
import { Card } from './Card';
import { ProjectActions } from './ProjectActions';
import styles from './ProjectCard.module.css';

/** One of the user's own projects. */
export function ProjectCard({ project }: { project: AnimationProject }) {
  const { cards } = useStudio();
  const hasConflict = useStudio(({ conflictIds }) => conflictIds.has(project.id));
  const wasShared = useStudio(({ sharedCopies }) => sharedCopies.has(project));
  return (
    <Card
      project={project}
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
          wasShared && <p className={styles.origin}>{translate('Копия закрытого совместного проекта')}</p>
        )
      }
    >
      <ProjectActions project={project} />
    </Card>
  );
}
