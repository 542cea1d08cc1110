import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import type { Track } from '#animation/document';
import { translate } from '#platform';
import { classNames, IconButton } from '#platform/ui';
import { useAtTime, useOwner } from '../panel/useTimeline';
import styles from './KeyToggle.module.css';
import { keyNear } from './keyNear';
import { keySwitch } from './keySwitch';

interface KeyToggleProps {
  track: Track | undefined;
  /** The button's name, which depends on whether there is a key at the playhead. */
  label(isKeyed: boolean): string;
  disabled: boolean;
  onToggle(): void;
}

/** Adds a key at the playhead, or removes the one that is there. */
export function KeyToggle({ track, label, disabled, onToggle }: KeyToggleProps) {
  const fps = useOwner(({ project }) => project.fps);
  const isKeyed = useAtTime((time) => !!keyNear(track, time, fps));
  return (
    <IconButton
      label={label(isKeyed)}
      data-tooltip={translate(isKeyed ? 'Удалить ключ' : 'Добавить ключ')}
      className={classNames(isKeyed && styles.keyed)}
      disabled={disabled}
      {...keySwitch(isKeyed, onToggle)}
    >
      <DiamondIcon weight={isKeyed ? 'fill' : 'regular'} />
    </IconButton>
  );
}
