import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { AnimationProject } from '#animation/document';
import { listen } from '#platform';
import { giveFocus } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { ComingEditor } from './ComingEditor';
import styles from './UntilNewest.module.css';

/** Shows the editor, in which nobody can do anything as long as a newer version of the project may take its place. */
export function UntilNewest({ project, children }: { project: AnimationProject; children: ReactNode }) {
  const isComing = useStudio(({ comingProjectId }) => comingProjectId === project.id);
  const focused = useRef<Element>(null);
  useLayoutEffect(() => {
    if (!isComing) {
      if (focused.current instanceof HTMLElement) giveFocus(focused.current, false);
      return;
    }
    focused.current = document.activeElement;
    const stop = (event: Event) => event.stopImmediatePropagation();
    return listen(window, { keydown: stop, paste: stop }, true);
  }, [isComing]);
  return (
    <>
      <div className={styles.editor} inert={isComing}>
        {children}
      </div>
      {isComing && <Waiting project={project} />}
    </>
  );
}

/** Mostly the cloud has answered before anybody reaches for the first control. Otherwise they see what they wait for, and can go back. */
function Waiting({ project }: { project: AnimationProject }) {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLong(true), 600);
    return () => clearTimeout(timer);
  }, []);
  return (
    isLong && (
      <div className={styles.coming}>
        <ComingEditor project={project} />
      </div>
    )
  );
}
