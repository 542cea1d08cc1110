import type { CommunityWork } from '#cloud';
import { translate } from '#platform';
import styles from './WorkStatus.module.css';

/** Whether others see an own work, and what became of its last change. */
export function WorkStatus({ work: { status = 'approved', correction } }: { work: CommunityWork }) {
  const isPublic = status === 'approved';
  const name = isPublic && correction ? changeTexts[correction] : statusTexts[correction ?? status];
  return <p className={styles.status}>{translate(name ?? status)}</p>;
}

const statusTexts: Partial<Record<string, string>> = {
  approved: 'Опубликовано',
  pending: 'На проверке',
  rejected: 'Отклонено',
};

/** While others see the state before. */
const changeTexts: Partial<Record<string, string>> = {
  pending: 'Правка на проверке',
  rejected: 'Правка отклонена',
};
