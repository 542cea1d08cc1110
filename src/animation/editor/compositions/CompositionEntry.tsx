/*
 * Lays out one row of the composition library: a preview, the name with size, duration and layer
 * count, and whatever controls the caller passes as children.
 */
import type { ReactNode } from 'react';
import { type AnimationProject, type Composition, compositionAsProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { numberText, translate, translateCount } from '#platform';
import { classNames, passFocusOn, useReducedMotion } from '#platform/ui';
import styles from './CompositionEntry.module.css';

interface CompositionEntryProps {
  /**
   * Needed beside the composition because compositionAsProject takes the whole project and an id
   * to make what the preview draws.
   */
  project: AnimationProject;
  composition: Composition;
  isActive: boolean;
  /** What can be done with it. */
  children: ReactNode;
}

/** A composition of the library with its living picture. */
export function CompositionEntry({ project, composition, isActive, children }: CompositionEntryProps) {
  const { id, name, width, height, duration, layers } = composition;
  // People who ask their system for less motion get a still picture, also when the setting is the
  // only thing that differs.
  const isStill = useReducedMotion();
  return (
    <div ref={passFocusOn} className={classNames(styles.entry, isActive && styles.active)}>
      <ProjectPreview project={compositionAsProject(project, id)} animate={!isStill} className={styles.picture} />
      <span className={styles.texts}>
        {name}
        <small>
          {`${width} × ${height} · ${numberText(duration)} ${translate('сек')} · ${translateCount(layers.length, 'layers')}`}
        </small>
      </span>
      {children}
    </div>
  );
}
