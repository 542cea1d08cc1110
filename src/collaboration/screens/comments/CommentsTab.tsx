/*
 * Shows the project's comments under a filter, with the form for a new one on top for anybody who
 * isn't a viewer. Comments, project and role come from the panel's state. The filter and the id of
 * the open card are kept here, so a card is told whether it is open and reports back through
 * `onOpen`, and at most one id is open at a time.
 */
import { useState } from 'react';
import { translate } from '#platform';
import { SelectField } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import { CommentCard } from './CommentCard';
import { CommentForm } from './CommentForm';
import styles from './CommentsTab.module.css';
import { commentView } from './CommentView';

type Filter = 'open' | 'resolved' | 'all';

/** What people say about moments of the project. `selectedCommentId` is the one that was chosen elsewhere. */
export function CommentsTab({ selectedCommentId }: { selectedCommentId: string | null }) {
  const { comments, project, canEdit } = usePanel(({ comments, snapshot }) => ({
    comments,
    project: snapshot.project,
    canEdit: snapshot.room.role !== 'viewer',
  }));
  // A comment chosen elsewhere may be resolved already, and the filter "open" would hide its card.
  // Like `openId`, this reads the prop on mount only; a later change of it moves neither.
  const [filter, setFilter] = useState<Filter>(selectedCommentId ? 'all' : 'open');
  const [openId, setOpenId] = useState(selectedCommentId);
  // For "resolved" the right side is true, for "open" it is false, so one comparison serves both.
  const shown = comments.filter(({ resolved }) => filter === 'all' || resolved === (filter === 'resolved'));
  return (
    <>
      {canEdit && <CommentForm />}
      <SelectField
        label={translate('Показать комментарии')}
        options={filters.map(({ id, name }) => ({ id, name: translate(name) }))}
        value={filter}
        onChange={(chosen) => setFilter(chosen)}
      />
      {!shown.length && <p className={styles.empty}>{translate('Здесь пока нет комментариев.')}</p>}
      {shown.map((comment) => (
        <CommentCard
          key={comment.id}
          comment={commentView(comment, project)}
          isOpen={comment.id === openId}
          onOpen={(isOpen) => setOpenId(isOpen ? comment.id : null)}
        />
      ))}
    </>
  );
}

const filters: readonly { id: Filter; name: string }[] = [
  { id: 'open', name: 'Открытые' },
  { id: 'resolved', name: 'Решённые' },
  { id: 'all', name: 'Все комментарии' },
];
