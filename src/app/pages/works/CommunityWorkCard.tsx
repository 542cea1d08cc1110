import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import type { CommunityWork } from '#cloud';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { Card } from '../cards/Card';
import { Author } from './Author';
import styles from './CommunityWorkCard.module.css';
import { WorkStatus } from './WorkStatus';

interface CommunityWorkCardProps {
  work: CommunityWork;
  /** Says what others see of it, in place of its author. */
  showsStatus?: boolean;
}

/** A published animation: its picture, its author, and the mark that keeps it for the user. */
export function CommunityWorkCard({ work, showsStatus = false }: CommunityWorkCardProps) {
  const { community } = useStudio();
  const { title, project, author, saved } = work;
  return (
    <Card
      project={project}
      title={title}
      label={title}
      note={showsStatus ? <WorkStatus work={work} /> : <Author user={author} />}
      onOpen={() => community.openWork(work)}
    >
      <IconButton
        label={translate(saved ? 'Убрать из сохранённых' : 'Сохранить работу')}
        className={styles.save}
        onClick={() => community.toggleWorkSaved(work)}
      >
        <BookmarkSimpleIcon weight={saved ? 'fill' : 'regular'} />
      </IconButton>
    </Card>
  );
}
