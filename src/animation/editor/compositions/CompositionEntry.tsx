import type { ReactNode } from 'react';
import { type AnimationProject, type Composition, compositionAsProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { numberText } from '#animation/timeline';
import { translate } from '#app';
import { classNames } from '#app/ui';
import styles from './CompositionEntry.module.css';

interface CompositionEntryProps {
  project: AnimationProject;
  composition: Composition;
  isActive: boolean;
  /** What can be done with it. */
  children: ReactNode;
}

/** A composition of the library with its living picture. */
export function CompositionEntry({ project, composition, isActive, children }: CompositionEntryProps) {
  const { id, name, width, height, duration, layers } = composition;
  const texts = translate('{width} × {height} · {duration}с · {count} слоёв', {
    ...{ width, height, duration: numberText(duration) },
    count: layers.length,
  });
  return (
    <div className={classNames(styles.entry, isActive && styles.active)}>
      <ProjectPreview project={compositionAsProject(project, id)} animate className={styles.picture} />
      <span className={styles.texts}>
        {name}
        <small>{texts}</small>
      </span>
      {children}
    </div>
  );
}
