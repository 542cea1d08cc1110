import { useEffect, useId, useMemo, useState } from 'react';
import type { AnimationProject } from '../project/AnimationProject';
import { evaluateScene } from './evaluateScene';
import { sceneToSvgDocument } from './sceneToSvgDocument';

interface ProjectPreviewProps {
  project: AnimationProject;
  /** Plays the project in a loop; otherwise its first frame stands. */
  animate?: boolean;
  className?: string;
}

/** A project's living picture. */
export function ProjectPreview({ project, animate = false, className = '' }: ProjectPreviewProps) {
  const namespace = useId();
  const time = usePreviewTime(animate, project);
  const scene = useMemo(() => evaluateScene(project), [project]);
  const markup = useMemo(() => sceneToSvgDocument(scene, time, { namespace }), [scene, time, namespace]);
  const classes = ['project-preview', className, project.background === 'transparent' && 'checkerboard'];
  return (
    <div
      className={classes.filter(Boolean).join(' ')}
      aria-hidden="true"
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the frame writer escapes every text and number
      dangerouslySetInnerHTML={{ __html: markup }}
    />
  );
}

/** Seconds into the loop, at most 30 times a second and only while the page can be seen. */
function usePreviewTime(animate: boolean, { duration, fps }: AnimationProject): number {
  const [time, setTime] = useState(0);
  useEffect(() => {
    if (!animate) return;
    const step = 1000 / Math.min(fps, 30);
    let started: number | undefined;
    let shown = Number.NEGATIVE_INFINITY;
    let request = requestAnimationFrame(function show(now) {
      started ??= now;
      if (!document.hidden && now - shown >= step) {
        setTime(((now - started) / 1000) % duration);
        shown = now;
      }
      request = requestAnimationFrame(show);
    });
    return () => cancelAnimationFrame(request);
  }, [animate, duration, fps]);
  return animate ? time : 0;
}
