import { ChatCircleIcon } from '@phosphor-icons/react/dist/csr/ChatCircle';
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { useAtTime, useHeldAt, useOwner } from '../panel/useTimeline';
import styles from './RulerMarks.module.css';

/** Where others are in a shared project, and what they have written. */
export function RulerMarks() {
  const collaboration = useOwner((input) => input.collaboration);
  const fps = useOwner(({ project }) => project.fps);
  if (!collaboration) return null;
  const { participants, comments, compositionId, onComment, onJump } = collaboration;
  return (
    <>
      {comments.map(({ id, frame, text }) => (
        <Mark key={id} time={frame / fps}>
          <button
            type="button"
            className={styles.comment}
            aria-label={translate('Комментарий: {text}', { text })}
            data-tooltip={text}
            onClick={() => onComment(id)}
          >
            <ChatCircleIcon size={14} weight="fill" />
          </button>
        </Mark>
      ))}
      {participants.map(({ id, userId, name, color, frame, ...place }) =>
        place.compositionId === compositionId && frame !== null ? (
          <Mark key={id} time={frame / fps}>
            <button
              type="button"
              className={styles.participant}
              style={{ background: color }}
              aria-label={translate('Позиция участника {name}', { name })}
              data-tooltip={name}
              onClick={() => onJump(userId)}
            >
              {name.slice(0, 10)}
            </button>
          </Mark>
        ) : null,
      )}
    </>
  );
}

/** Something at a time, as long as that is in view. At the very end it stands a little before it, where there is room. */
function Mark({ time, children }: { time: number; children: ReactNode }) {
  const isInView = useAtTime((_, { axis, xOf }) => {
    const { gutter, width } = axis();
    return xOf(time) >= gutter && xOf(time) <= width;
  });
  return isInView ? <PlacedMark time={time}>{children}</PlacedMark> : null;
}

function PlacedMark({ time, children }: { time: number; children: ReactNode }) {
  return (
    <div ref={useHeldAt(({ axis, xOf }) => Math.min(xOf(time), axis().width - 13))} className={styles.mark}>
      {children}
    </div>
  );
}
