/*
 * Plays a given project in a dialog, in a box with the project's own proportions: 1920 by 1080
 * gives a ratio of about 1.78. The error boundary lies inside the dialog, so a project that fails
 * to render leaves the title and the closing in place.
 */
import type { AnimationProject } from '#animation/document';
import { ProjectPreview } from '#animation/document/ui';
import { translate } from '#platform';
import { ErrorBoundary, ModalDialog, useReducedMotion } from '#platform/ui';
import styles from './PreviewDialog.module.css';

interface PreviewDialogProps {
  name: string;
  project: AnimationProject;
  onClose(): void;
}

/** Plays a saved state beside the project. */
export function PreviewDialog({ name, project, onClose }: PreviewDialogProps) {
  // People who ask their system for less motion get the picture without animation.
  const isStill = useReducedMotion();
  return (
    <ModalDialog title={name} onClose={onClose}>
      <ErrorBoundary>
        <div className={styles.picture} style={{ aspectRatio: project.width / project.height }}>
          <ProjectPreview project={project} animate={!isStill} />
        </div>
      </ErrorBoundary>
      <p>{translate('Предпросмотр не изменяет совместный проект.')}</p>
    </ModalDialog>
  );
}
