import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { FrameRequest } from '../inspector/FrameCreator';
import styles from './EmptyPage.module.css';

/** How to begin, over a page without layers. Drawing goes on through it. */
export function EmptyPage({ disabled, onCreate }: { disabled: boolean; onCreate(frame: FrameRequest): void }) {
  return (
    <div className={styles.hint}>
      <strong>{translate('Начните с фрейма')}</strong>
      <p>{translate('Нарисуйте рабочую область на холсте или создайте фрейм готового размера.')}</p>
      <Button
        icon={<FrameCornersIcon />}
        disabled={disabled}
        onClick={() => onCreate({ name: translate('Фрейм'), width: 512, height: 512 })}
      >
        {translate('Создать фрейм 512 × 512')}
      </Button>
    </div>
  );
}
