/*
 * Shows a project through a preview player that draws into a plain div, and swaps in an icon of
 * the same proportions once the player reports failure. React only owns the div: one effect
 * creates the player and closes it on unmount, a second hands it the project and whether to play.
 * Failure travels back through a callback into state, which decides between the two on the next
 * render.
 */
import { ImageBrokenIcon } from '@phosphor-icons/react/dist/csr/ImageBroken';
import { useId, useLayoutEffect, useRef, useState } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import styles from './ProjectPreview.module.css';
import { createPreviewPlayer, type OnStandstill, type PreviewPlayer } from './previewPlayer';

interface ProjectPreviewProps {
  project: AnimationProject;
  /** Plays the project in a loop; otherwise one frame stands, the first unless it is empty. */
  animate?: boolean;
  onStandstill?: OnStandstill | undefined;
  /** An icon has taken its place. */
  onFailure?: (() => void) | undefined;
  className?: string;
}

/** A project's living picture, or an icon when it can't be drawn, at least not without holding the page. */
export function ProjectPreview({
  project,
  animate = false,
  onStandstill,
  onFailure,
  className = '',
}: ProjectPreviewProps) {
  // Holds the project that failed rather than a flag: the same object keeps its icon, while an
  // edited copy is tried again without any reset.
  const [failed, setFailed] = useState<AnimationProject>();
  const classes = ['project-preview', className, project.background === 'transparent' && 'checkerboard'];
  const giveUp = () => {
    setFailed(project);
    onFailure?.();
  };
  const shown = { project, className: classes.filter(Boolean).join(' ') };
  if (failed !== project)
    return <Picture {...shown} animate={animate} onStandstill={onStandstill} onFailure={giveUp} />;
  return (
    <div className={shown.className} aria-hidden="true">
      <span className={styles.icon} style={{ aspectRatio: project.width / project.height }}>
        <ImageBrokenIcon size={36} />
      </span>
    </div>
  );
}

interface PictureProps extends ProjectPreviewProps {
  animate: boolean;
  onFailure(): void;
}

function Picture({ project, animate, onStandstill, onFailure, className }: PictureProps) {
  const box = useRef<HTMLDivElement>(null);
  const player = useRef<PreviewPlayer>(null);
  const listener = useRef({ onStandstill, onFailure });
  // Renewed on each render, so that the player calls the latest callbacks although it was created
  // with the first.
  listener.current = { onStandstill, onFailure };
  const namespace = useId();

  useLayoutEffect(() => {
    if (!box.current) return;
    player.current = createPreviewPlayer(box.current, namespace, {
      onStandstill: (goOn) => listener.current.onStandstill?.(goOn),
      onFailure: () => listener.current.onFailure(),
    });
    return () => player.current?.close();
  }, [namespace]);
  // Has to stand below the effect that creates the player, since React runs them in this order and
  // the first `show` would otherwise find none.
  useLayoutEffect(() => player.current?.show(project, animate), [project, animate]);

  return <div ref={box} className={className} aria-hidden="true" />;
}
