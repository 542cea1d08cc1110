/*
 * Shows the advice about texts, with a button beside it only where the services have
 * `onOpenDesigns`. The button goes through `saving.openDesigns` instead of calling that service
 * directly.
 */
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { useEditor } from '../useEditor';
import { wayOfTexts } from './searchAdvice';
import styles from './WayOfTexts.module.css';

/** Says where texts come from, and leads there. */
export function WayOfTexts() {
  const { services, saving } = useEditor();
  return (
    <span className={styles.way}>
      {wayOfTexts()}
      {services.onOpenDesigns && <Button onClick={saving.openDesigns}>{translate('Перейти в дизайн')}</Button>}
    </span>
  );
}
