import { type ReactNode, useLayoutEffect, useRef } from 'react';
import type { AnimationProject } from '#animation/document';
import { listen } from '#platform';
import { classNames, giveFocus } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { ComingEditor } from './ComingEditor';
import styles from './UntilNewest.module.css';

/**
 * Keeps the editor behind the project's picture as long as a newer version may take its place, so that nobody edits or trusts an old one. It is
 * built meanwhile.
 */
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
      <div className={classNames(styles.editor, isComing && styles.waiting)} inert={isComing}>
        {children}
      </div>
      {isComing && (
        <div className={styles.coming}>
          <ComingEditor project={project} />
        </div>
      )}
    </>
  );
}
