import { FrameCornersIcon } from '@phosphor-icons/react/dist/csr/FrameCorners';
import { type Color, colorToHex, contrastColor } from '#design/scene';
import { translate } from '#platform';
import { Button, classNames } from '#platform/ui';
import type { FrameRequest } from '../inspector/FrameCreator';
import styles from './EmptyPage.module.css';

interface EmptyPageProps {
  /** The page's own, on which the words have to be read in every theme. */
  color: Color;
  /** On a phone, an open panel lies over half of the canvas. */
  isCovered: boolean;
  disabled: boolean;
  onCreate(frame: FrameRequest): void;
}

/** How to begin, over a page without layers. Drawing goes on through it. */
export function EmptyPage({ color, isCovered, disabled, onCreate }: EmptyPageProps) {
  return (
    <div
      className={classNames(styles.hint, isCovered && styles.covered)}
      style={{ color: colorToHex(contrastColor(color)) }}
    >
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
