import { PauseIcon } from '@phosphor-icons/react/dist/csr/Pause';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import { type ReactNode, useState } from 'react';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import type { AnimationProject } from '../project/AnimationProject';
import styles from './PlayablePreview.module.css';
import { ProjectTile } from './ProjectTile';

interface PlayablePreviewProps {
  project?: AnimationProject | undefined;
  plays: boolean;
  /** The preview waits for something else, and plays again when that has passed. */
  isHeld?: boolean;
  onToggle(): void;
  /** An icon has taken the picture's place. */
  onFailure?: () => void;
  /** What stands there without a project. */
  children?: ReactNode;
}

/** A project's living picture, with the button that stops it. One that is too slow for the page stands still until the user plays it. */
export function PlayablePreview({
  project,
  plays,
  isHeld = false,
  onToggle,
  onFailure,
  children,
}: PlayablePreviewProps) {
  const [standstill, setStandstill] = useState<{ project: AnimationProject | undefined; goOn(): void }>();
  const isSlow = project !== undefined && standstill?.project === project;

  function toggle() {
    if (isSlow) {
      setStandstill(undefined);
      standstill.goOn();
    }
    if (!isSlow || !plays) onToggle();
  }

  return (
    <div className={styles.preview}>
      <ProjectTile
        project={project}
        animate={plays && !isHeld}
        onStandstill={(goOn) => setStandstill({ project, goOn })}
        onFailure={onFailure}
      >
        {children}
      </ProjectTile>
      {project && (
        <IconButton
          label={translate(plays && !isSlow ? 'Приостановить превью' : 'Воспроизвести превью')}
          className={styles.button}
          onClick={toggle}
        >
          {plays && !isSlow ? <PauseIcon weight="fill" /> : <PlayIcon weight="fill" />}
        </IconButton>
      )}
    </div>
  );
}
