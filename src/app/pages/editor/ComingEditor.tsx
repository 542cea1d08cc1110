/*
 * Draws a still frame of the editor's screen from the project alone, so that little moves when the
 * real editor takes its place. The way back already works here. The picture has its own error
 * boundary with an empty fallback: a project that cannot be drawn loses only its picture, not the
 * header or the way out.
 */
import type { CSSProperties } from 'react';
import type { AnimationProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { translate } from '#platform';
import { ErrorBoundary, GlyphIcon, PageTitle, WayBack } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { Loading } from '../Loading';
import styles from './ComingEditor.module.css';

/** Stands there while the editor is still on its way: the way back, the name and the picture are where the editor will have them. */
export function ComingEditor({ project }: { project: AnimationProject }) {
  const { editor } = useStudio();
  const { title, width, height, fps } = project;
  // Given both as the aspect ratio and as a custom property for the style sheet; 1080 × 1920 gives
  // 0.5625.
  const ratio = width / height;
  return (
    <main className={styles.screen} aria-busy="true">
      <header className={styles.header}>
        <WayBack label={translate('Назад к проектам')} onClick={editor.onClose}>
          <GlyphIcon name="logout" size={20} className={styles.back} />
        </WayBack>
        <div className={styles.title}>
          <PageTitle>{title}</PageTitle>
          <p>
            {width} × {height} · {fps} fps
          </p>
        </div>
      </header>
      <div className={styles.canvas}>
        <ErrorBoundary fallback={() => null}>
          <div className={styles.picture} style={{ aspectRatio: ratio, '--ratio': ratio } as CSSProperties}>
            <ProjectPreview project={project} />
          </div>
        </ErrorBoundary>
      </div>
      <Loading />
    </main>
  );
}
