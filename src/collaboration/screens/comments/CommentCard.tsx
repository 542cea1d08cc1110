/*
 * Shows one comment with its moment, text, state and, when open, its replies and the reply form.
 * What the user does goes as an action to run from usePanelControls, while opening and closing is
 * asked of the parent through onOpen. The form shares a ref with the card, so that the card's
 * button can put the caret into it.
 */
import { CheckCircleIcon } from '@phosphor-icons/react/dist/csr/CheckCircle';
import { ClockIcon } from '@phosphor-icons/react/dist/csr/Clock';
import { type Ref, useRef } from 'react';
import { flushSync } from 'react-dom';
import { ticksPerFrame } from '#collaboration/document';
import { translate } from '#platform';
import { Button, passFocusOn, TextArea } from '#platform/ui';
import { formatTickTime } from '../formatTickTime';
import type { CollaborationReply } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { AuthorLine } from '../people/AuthorLine';
import styles from './CommentsTab.module.css';
import type { CommentView } from './CommentView';
import { DiscussionControls } from './DiscussionControls';
import { useUnsentText } from './useUnsentText';

/**
 * The card doesn't remember whether it is open: it only asks, and the parent has to answer with a
 * new isOpen.
 */
interface CommentCardProps {
  comment: CommentView;
  /** Its replies show. */
  isOpen: boolean;
  onOpen(isOpen: boolean): void;
}

export function CommentCard({ comment, isOpen, onOpen }: CommentCardProps) {
  // Viewers can open the replies and jump to the moment, but get neither the reply form nor the
  // button that resolves; a resolved comment shows them a plain label instead.
  const canEdit = usePanel(({ snapshot }) => snapshot.room.role !== 'viewer');
  const { run, busy, isDisabled } = usePanelControls();
  const { id, author, createdAt, resolved, replies } = comment;
  // With no replies there is nothing to unfold, so the button then starts a reply and never closes
  // the card. With one reply or more, or for a viewer, it toggles.
  const isUnanswered = canEdit && !replies.length;
  const replyField = useRef<HTMLTextAreaElement>(null);

  function startReply(): void {
    // React would otherwise render the opened card only after this handler, and the ref of a
    // closed card's form would still be null below. flushSync puts the field into the page before
    // the next line reads it.
    flushSync(() => onOpen(true));
    const field = replyField.current;
    if (!field) return;
    // Behind what was typed before and not sent.
    field.selectionStart = field.value.length;
    field.focus();
  }

  return (
    <article ref={passFocusOn} className={styles.comment} data-resolved={resolved || undefined}>
      <AuthorLine author={author} createdAt={createdAt} />
      <Button
        kind="quiet"
        className={styles.moment}
        icon={<ClockIcon />}
        disabled={busy}
        onClick={() => {
          // Opened first and without waiting, so the replies show however the jump turns out.
          onOpen(true);
          run({ type: 'comment.jump', id });
        }}
      >
        {momentOf(comment)}
      </Button>
      <p className={styles.text}>{textOf(comment, 'Текст удалён. Ответы и привязка сохранены.')}</p>
      <DiscussionControls item={comment} kind="comment" />
      <div className={styles.actions}>
        <Button kind="quiet" aria-expanded={isOpen} onClick={isUnanswered ? startReply : () => onOpen(!isOpen)}>
          {isUnanswered ? translate('Ответить') : translate('Ответы: {count}', { count: replies.length })}
        </Button>
        {canEdit ? (
          <Button
            kind="quiet"
            disabled={isDisabled}
            icon={resolved && <CheckCircleIcon weight="fill" />}
            onClick={() => run({ type: 'comment.resolve', id, resolved: !resolved })}
          >
            {translate(resolved ? 'Открыть снова' : 'Отметить решённым')}
          </Button>
        ) : (
          resolved && <span>{translate('Решено')}</span>
        )}
      </div>
      {isOpen && (
        <div className={styles.replies}>
          {replies.map((reply) => (
            <div key={reply.id}>
              <AuthorLine author={reply.author} createdAt={reply.createdAt} />
              <p className={styles.text}>{textOf(reply, 'Текст удалён.')}</p>
              <DiscussionControls item={reply} kind="reply" />
            </div>
          ))}
          {canEdit && <ReplyForm commentId={id} field={replyField} />}
        </div>
      )}
    </article>
  );
}

function ReplyForm({ commentId, field }: { commentId: string; field: Ref<HTMLTextAreaElement> }) {
  const { run, isDisabled } = usePanelControls();
  // The unsent text goes by the comment's id, which sets it apart from the drafts of other cards
  // and from the form for new comments, which uses "project".
  const { text, setText, noteSent } = useUnsentText(commentId);
  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        event.preventDefault();
        // The callback gets the very string that was sent, not the field's content at that time:
        // the user may have typed on while the reply was under way.
        const sent = text.trim();
        run({ type: 'comment.reply', id: commentId, text: sent }, () => noteSent(sent));
      }}
    >
      <TextArea
        ref={field}
        label={translate('Ответить')}
        required
        maxLength={4000}
        rows={2}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Button type="submit" disabled={isDisabled || !text.trim()}>
        {translate('Отправить ответ')}
      </Button>
    </form>
  );
}

/**
 * A blocked author counts before a removed text, so a comment that is both shows the note about
 * blocking. The text itself is the user's own and isn't translated.
 */
function textOf({ blocked, removed, text }: CollaborationReply, removedText: string): string {
  if (blocked) return translate('Текст скрыт: автор заблокирован.');
  return removed ? translate(removedText) : text;
}

/** When it is about; in frames once its composition is gone, and with it the length of a frame. */
function momentOf({ anchor: { timeTick, endTick }, ticksPerSecond, targetDeleted }: CommentView): string {
  // A tick can fall between two frames, hence the rounding: ticks worth 2.4 frames read as frame
  // 2.
  const time = (ticks: number) =>
    ticksPerSecond
      ? formatTickTime(ticks, ticksPerSecond)
      : translate('Кадр {frame}', { frame: Math.round(ticks / ticksPerFrame) });
  // Compared with undefined because 0 is a tick like any other and mustn't pass for a missing end.
  const end = endTick === undefined ? '' : `–${time(endTick)}`;
  return time(timeTick) + end + (targetDeleted ? ` · ${translate('Исходный элемент удалён')}` : '');
}
