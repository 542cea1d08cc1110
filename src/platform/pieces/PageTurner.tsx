import { translate } from '../texts/translate';
import { Button } from './Button';
import styles from './PageTurner.module.css';

interface PageTurnerProps {
  /** The number of the page, and of how many where that is known. */
  place: string | number;
  isFirst: boolean;
  isLast: boolean;
  /** The next page is on its way. */
  isWaiting?: boolean;
  onTurn(by: 1 | -1): void;
}

/** Leads through the pages of a list. */
export function PageTurner({ place, isFirst, isLast, isWaiting = false, onTurn }: PageTurnerProps) {
  return (
    <nav className={styles.pages} aria-label={translate('Страницы')}>
      <Button disabled={isFirst || isWaiting} onClick={() => onTurn(-1)}>
        {translate('Назад')}
      </Button>
      {place}
      <Button disabled={isLast || isWaiting} onClick={() => onTurn(1)}>
        {translate('Далее')}
      </Button>
    </nav>
  );
}
