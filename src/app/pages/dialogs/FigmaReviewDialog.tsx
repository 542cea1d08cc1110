/*
 * Previews a project read from Figma, with its size, layer count and warnings, and creates it when
 * the user confirms. The whole review comes from the overlay's state, and createFromFigmaReview is
 * called without arguments. An error boundary surrounds the preview alone, so a picture that fails
 * to draw leaves the texts and the button usable.
 */
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { ProjectPreview } from '#animation/document/ui';
import { translate } from '#platform';
import { Button, DialogActions, ErrorBoundary, ModalDialog } from '#platform/ui';
import type { Overlays } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import styles from './FigmaReviewDialog.module.css';

/** Shows what came from Figma, and what of it looks different here, before it becomes a project. */
export function FigmaReviewDialog({ about }: { about: Overlays['figmaReview'] }) {
  const { pages, imports } = useStudio();
  // While isSaving is true the button is busy and onClose does nothing, so the review can't be
  // dismissed halfway through. Each warning is its own React key, so the texts must differ from
  // one another.
  const { project, warnings, isSaving } = about;
  return (
    <ModalDialog title={translate('Импорт из Figma')} onClose={() => isSaving || pages.closeOverlay('figmaReview')}>
      <ErrorBoundary>
        <div className={styles.picture}>
          <ProjectPreview project={project} />
        </div>
      </ErrorBoundary>
      <div>
        <h3 className={styles.title}>{project.title}</h3>
        <p className={styles.size}>
          {project.width} × {project.height} {translate('· Векторных слоёв:')} {project.layers.length}
        </p>
      </div>
      <p>{translate('Будет создан новый проект. Слои можно двигать, редактировать и анимировать ключами.')}</p>
      {warnings.length > 0 && (
        <section aria-label={translate('Особенности импорта Figma')}>
          <h3 className={styles.title}>{translate('Проверьте перед импортом')}</h3>
          <ul className={styles.warnings}>
            {warnings.map((warning) => (
              <li key={warning}>{translate(warning)}</li>
            ))}
          </ul>
        </section>
      )}
      <DialogActions>
        <Button kind="main" icon={<PlusIcon weight="bold" />} busy={isSaving} onClick={imports.createFromFigmaReview}>
          {translate(isSaving ? 'Сохранение…' : 'Создать проект из Figma')}
        </Button>
      </DialogActions>
    </ModalDialog>
  );
}
