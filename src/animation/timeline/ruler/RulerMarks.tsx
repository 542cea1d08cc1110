/*
 * Places the comments and the other participants of a shared project on the ruler, each at the
 * time of its frame. Participants are first reduced to those in this composition, then grouped
 * where their marks would overlap, and a group shares one mark. Clicks go back to the
 * collaboration by the comment's id or the participant's userId.
 */
import { ChatCircleIcon } from '@phosphor-icons/react/dist/csr/ChatCircle';
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { useHeldAt, useOwner } from '../panel/useTimeline';
import { besideEachOther, mostNamed, shortName } from './besideEachOther';
import { participantsHere } from './participantsHere';
import styles from './RulerMarks.module.css';
import { useIsInView } from './useIsInView';

/** Where others are in a shared project, and what they have written. */
export function RulerMarks({ pixelsPerSecond }: { pixelsPerSecond: number }) {
  const collaboration = useOwner((input) => input.collaboration);
  const fps = useOwner(({ project }) => project.fps);
  // Stands after both hooks, since React needs the same hooks in each render, with or without a
  // collaboration.
  if (!collaboration) return null;
  const { comments, onComment, onJump } = collaboration;
  // Whoever remains has a finite frame, so the divisions below give real times.
  const others = participantsHere(collaboration);
  // The grouping reckons the widths by this same condition. If the two differed, names would
  // overlap or flags stand in needless groups.
  const hasNames = others.length <= mostNamed;
  // A group is never empty, and its first member is the leftmost, which gives the whole row its
  // place and its key.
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
      {besideEachOther(others, pixelsPerSecond / fps).map((group) => (
        <Mark key={group[0].id} time={group[0].frame / fps}>
          <div className={styles.participants}>
            {group.map(({ id, userId, name, color }) => (
              <button
                key={id}
                type="button"
                className={hasNames ? styles.participant : styles.flag}
                style={{ background: color }}
                aria-label={translate('Позиция участника {name}', { name })}
                data-tooltip={name}
                onClick={() => onJump(userId)}
              >
                {hasNames && shortName(name)}
              </button>
            ))}
          </div>
        </Mark>
      ))}
    </>
  );
}

/** Something at a time, as long as that is in view. At the very end it stands a little before it, where there is room. */
function Mark({ time, children }: { time: number; children: ReactNode }) {
  // In an area 1000 pixels wide nothing stands further right than 987, so a mark at 995 moves back
  // by 8.
  const place = useHeldAt(({ axis, xOf }) => Math.min(xOf(time), axis().width - 13));
  return (
    useIsInView(time) && (
      <div ref={place} className={styles.mark}>
        {children}
      </div>
    )
  );
}
