import { ImageBrokenIcon } from '@phosphor-icons/react/dist/csr/ImageBroken';
import type { CSSProperties, ReactNode } from 'react';
import { classNames, ErrorBoundary } from '#platform/ui';
import type { AnimationProject } from '../project/AnimationProject';
import { ProjectPreview } from './ProjectPreview';
import styles from './ProjectTile.module.css';
import type { OnStandstill } from './previewPlayer';

interface ProjectTileProps {
  project?: AnimationProject | undefined;
  animate?: boolean;
  onStandstill?: OnStandstill;
  /** An icon has taken the picture's place. */
  onFailure?: (() => void) | undefined;
  /** What stands there without a project. */
  children?: ReactNode;
  className?: string | undefined;
}

/** A project's picture on a square ground. One that can't be drawn leaves the ground. */
export function ProjectTile({
  project,
  animate = false,
  onStandstill,
  onFailure,
  children,
  className,
}: ProjectTileProps) {
  const ground = project?.background === 'transparent' ? 'checkerboard' : styles.plain;
  return (
    <span className={classNames(styles.tile, ground, className)}>
      <ErrorBoundary key={project?.id} fallback={() => <ImageBrokenIcon size={36} />}>
        {project ? (
          <span className={styles.picture} style={placeInTile(project)}>
            <ProjectPreview project={project} animate={animate} onStandstill={onStandstill} onFailure={onFailure} />
          </span>
        ) : (
          children
        )}
      </ErrorBoundary>
    </span>
  );
}

/** A square picture fills the tile; another format stands in it like a sheet of paper, transparent work like a sticker. */
function placeInTile({ width, height, background }: AnimationProject): CSSProperties {
  const isSheet = width !== height && background !== 'transparent';
  const share = background === 'transparent' ? 82 : isSheet ? 86 : 100;
  const ratio = width / height;
  return { width: `${share * Math.min(1, ratio)}%`, aspectRatio: ratio, ...(isSheet && { borderRadius: 8 }) };
}
