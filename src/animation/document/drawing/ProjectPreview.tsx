import { useId, useLayoutEffect, useRef } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import { createPreviewPlayer, type OnStandstill, type PreviewPlayer } from './previewPlayer';

interface ProjectPreviewProps {
  project: AnimationProject;
  /** Plays the project in a loop; otherwise one frame stands, the first unless it is empty. */
  animate?: boolean;
  onStandstill?: OnStandstill | undefined;
  className?: string;
}

/** A project's living picture. */
export function ProjectPreview({ project, animate = false, onStandstill, className = '' }: ProjectPreviewProps) {
  const box = useRef<HTMLDivElement>(null);
  const player = useRef<PreviewPlayer>(null);
  const listener = useRef(onStandstill);
  listener.current = onStandstill;
  const namespace = useId();

  useLayoutEffect(() => {
    if (!box.current) return;
    player.current = createPreviewPlayer(box.current, namespace, (goOn) => listener.current?.(goOn));
    return () => player.current?.close();
  }, [namespace]);
  useLayoutEffect(() => player.current?.show(project, animate), [project, animate]);

  const classes = ['project-preview', className, project.background === 'transparent' && 'checkerboard'];
  return <div ref={box} className={classes.filter(Boolean).join(' ')} aria-hidden="true" />;
}
