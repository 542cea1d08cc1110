/*
 * Draws a preview of a converted project in a frame of the project's own proportions, with its
 * layer count and length below.
 */
import type { AnimationProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { translate, translateCount } from '#platform';
import styles from './ConvertedProject.module.css';

/** The first frame of the project that the import will make. */
export function ConvertedProject({ project }: { project: AnimationProject }) {
  const { width, height, layers, duration } = project;
  // The duration is rounded to three places without trailing zeros, so 2 stays 2 and 1.23456
  // becomes 1.235.
  return (
    <figure className={styles.figure}>
      <div className={styles.frame} style={{ aspectRatio: `${width} / ${height}` }}>
        <ProjectPreview project={project} />
      </div>
      <figcaption>{`${translateCount(layers.length, 'layers')} · ${Number(duration.toFixed(3))} ${translate('сек')}`}</figcaption>
    </figure>
  );
}
