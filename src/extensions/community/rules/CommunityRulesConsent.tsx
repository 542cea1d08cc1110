import { translate } from '#platform';
import { CheckBox } from '#platform/ui';
import styles from './CommunityRulesConsent.module.css';

interface CommunityRulesConsentProps {
  accepted: boolean;
  /** Others see publications only after somebody has approved them. */
  isReviewed: boolean;
  onChange(accepted: boolean): void;
  disabled?: boolean;
}

/** What must not be published, and the box without which nothing is. */
export function CommunityRulesConsent({
  accepted,
  isReviewed,
  onChange,
  disabled = false,
}: CommunityRulesConsentProps) {
  return (
    <div className={styles.consent}>
      <p>
        {translate(
          'Запрещены незаконные материалы, травля, спам и нарушение авторских прав. Публикуйте только то, на что у вас есть права.',
        )}
        {isReviewed && ` ${translate('Новые публикации проходят проверку перед показом другим участникам.')}`}
      </p>
      <CheckBox checked={accepted} disabled={disabled} onChange={onChange}>
        {translate('Принимаю правила комьюнити и разрешаю сохранять и изменять копии этой работы.')}
      </CheckBox>
    </div>
  );
}
