import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import type { Keyframe, Track } from '#animation/document';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { useAtTime, useOwner, useTimeline } from '../panel/useTimeline';
import { keysBeside } from './keyNear';

interface KeyJumpProps {
  track: Track | undefined;
  /** 0 is the key before the playhead, 1 the one after it. */
  side: 0 | 1;
  label: string;
  onGo(key: Keyframe): void;
}

/** Goes to the next key of a track, or back to the last one. */
export function KeyJump({ track, side, label, onGo }: KeyJumpProps) {
  const { time } = useTimeline().core.owner;
  const fps = useOwner(({ project }) => project.fps);
  const keyAt = (now: number) => keysBeside(track, now, fps)[side];
  const hasKey = useAtTime((now) => !!keyAt(now));
  return (
    <IconButton
      label={label}
      data-tooltip={translate(side ? 'Следующий ключ' : 'Предыдущий ключ')}
      disabled={!hasKey}
      onClick={() => {
        const key = keyAt(time.now());
        if (key) onGo(key);
      }}
    >
      {side ? <CaretRightIcon /> : <CaretLeftIcon />}
    </IconButton>
  );
}
