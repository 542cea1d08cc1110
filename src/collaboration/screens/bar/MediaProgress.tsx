/*
 * Shows a floating progress bar while the snapshot has media progress, and nothing otherwise. A
 * total of 0 is divided as 1, so 0 of 0 gives 0 and not NaN.
 */
import { translate } from '#platform';
import { ProgressBar } from '#platform/ui';
import { usePanel } from '../panel/usePanel';
import styles from './RecoveryBar.module.css';

/** How far the project's pictures have come on their way. */
export function MediaProgress() {
  const progress = usePanel(({ snapshot }) => snapshot.mediaProgress);
  if (!progress) return null;
  return (
    <div role="status" className={styles.floating}>
      <ProgressBar text={translate('Ресурсы проекта')} share={progress.loaded / (progress.total || 1)} />
    </div>
  );
}
