import { PauseIcon } from '@phosphor-icons/react/dist/csr/Pause';
import { PlayIcon } from '@phosphor-icons/react/dist/csr/Play';
import type { ReactNode } from 'react';
import type { AnimationProject } from '#animation/document';
import { ProjectTile } from '#animation/document/ui';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import styles from './PlayablePreview.module.css';

interface PlayablePreviewProps {
  project?: AnimationProject | undefined;
  plays: boolean;
  /** The preview waits for something else, and plays again when that has passed. */
  isHeld: boolean;
  onToggle(): void;
  /** What stands there without a project. */
  children?: ReactNode;
}

/** A project's living picture, with the button that stops it. */
export function PlayablePreview({ project, plays, isHeld, onToggle, children }: PlayablePreviewProps) {
  return (
    <div className={styles.preview}>
      <ProjectTile project={project} animate={plays && !isHeld}>
        {children}
      </ProjectTile>
      {project && (
        <IconButton
          label={translate(plays ? 'Приостановить превью' : 'Воспроизвести превью')}
          className={styles.button}
          onClick={onToggle}
        >
          {plays ? <PauseIcon weight="fill" /> : <PlayIcon weight="fill" />}
        </IconButton>
      )}
    </div>
  );
}
