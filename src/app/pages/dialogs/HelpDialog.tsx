/*
 * Shows a short numbered guide and, below it, a line of keyboard shortcuts. The shortcut line is
 * translated first, and then each ⌘ followed by a letter is rewritten for the user's platform: ⌘Z
 * is passed on as `Mod+Z`. A translation must therefore keep the ⌘ right before its letter.
 */
import { formatShortcut, translate } from '#platform';
import { ModalDialog } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import styles from './HelpDialog.module.css';

/** The four steps from an empty canvas to a finished file. */
export function HelpDialog() {
  const { pages } = useStudio();
  return (
    <ModalDialog wide title={translate('От первой точки до анимации')} onClose={() => pages.closeOverlay('help')}>
      <ol className={styles.steps}>
        {steps.map(([heading, text], k) => (
          <li key={heading}>
            <span className={styles.number}>{`0${k + 1}`}</span>
            <h3>{translate(heading)}</h3>
            <p>{translate(text)}</p>
          </li>
        ))}
      </ol>
      <p className={styles.note}>
        <b>{translate('На компьютере')}</b>{' '}
        {translate(
          'Space — воспроизведение · ⌘Z — отмена · ⌘D — копия слоя · Delete — удаление · стрелки — сдвиг · K — ключи трансформации',
        ).replace(/⌘(\w)/g, (_, key) => formatShortcut(`Mod+${key}`))}
      </p>
    </ModalDialog>
  );
}

/**
 * Pairs of heading and text. The order gives the number, so the first is 01, and the heading is
 * also the React key, so no two may be alike.
 */
const steps = [
  [
    'Добавьте форму',
    'Shapes → фигура или «Нарисовать самому». В режиме пера касайтесь холста для точек; потяните новую точку, чтобы создать кривую.',
  ],
  [
    'Поставьте первый ключ',
    'Выберите слой и время. Нажмите ромб у свойства — появится ключевой кадр. Включите Auto key, чтобы новые изменения добавляли ключи.',
  ],
  [
    'Создайте движение',
    'Переместите указатель времени и измените позицию, масштаб, поворот или прозрачность. Выберите плавность перехода.',
  ],
  [
    'Сохраните результат',
    'Export → MP4, WebM, GIF, Lottie, SVG, PNG или TGS. Для Telegram: 512 × 512, 60 FPS, не более 3 секунд, замкнутый цикл и до 64 КБ.',
  ],
];
