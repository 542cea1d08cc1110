/*
 * Fits a project summary into the general card: it supplies the title, the reader for the content,
 * the actions and a note. Opening and the context menu both go to the shared `cards` actions. The
 * note is worked out from the studio state and the summary, and shows at most one of three things.
 */
import { UsersThreeIcon } from '@phosphor-icons/react/dist/csr/UsersThree';
import { conflictText, translate } from '#platform';
import { Button } from '#platform/ui';
import type { LocalProjectSummary } from '../../device/projectSummaries';
import { sharedFrom } from '../../studio/projects/sharedFrom';
import { useStudio } from '../../studio/useStudio';
import { Card } from './Card';
import { ProjectActions } from './ProjectActions';
import styles from './ProjectCard.module.css';

/** One of the user's own projects. */
export function ProjectCard({ project }: { project: LocalProjectSummary }) {
  const { cards } = useStudio();
  return (
    <Card
      project={project}
      read={cards.read}
      title={project.title}
      label={translate('Открыть проект ') + project.title}
      onOpen={() => cards.open(project)}
      onContextMenu={(event) => {
        // Keeps the browser's own context menu from appearing along with the project's.
        event.preventDefault();
        // This is the same toggle as the options button's, so both ways act on one menu.
        cards.toggleMenu(project);
      }}
      note={<ProjectNote project={project} />}
    >
      <ProjectActions project={project} />
    </Card>
  );
}

/** What tells the project from others that look like it. */
function ProjectNote({ project }: { project: LocalProjectSummary }) {
  const { cards } = useStudio();
  const hasConflict = useStudio(({ conflictIds }) => conflictIds.has(project.id));
  const shared = useStudio((state) => sharedFrom(state, project.id));
  // The order of these returns is the priority. A project that has a conflict and was also shared
  // once shows only the conflict, and the link to a shared project comes last.
  if (hasConflict) return <p className={styles.conflict}>{translate(conflictText(project.isGone))}</p>;
  if (project.wasShared) return <p className={styles.origin}>{translate('Копия закрытого совместного проекта')}</p>;
  if (!shared) return null;
  return (
    <>
      <p className={styles.origin}>{translate('Личная копия')}</p>
      <Button className={styles.shared} icon={<UsersThreeIcon />} onClick={() => cards.openShared(shared)}>
        {translate('Открыть общий')}
      </Button>
    </>
  );
}
