import type { PublicUser } from '#collaboration/session';
import { authorDisplayName, translate } from '#platform';

/** How a member is called in lists and under texts. */
export function participantName(user: PublicUser): string {
  return user.id === 'deleted' ? translate('Удалённый пользователь') : authorDisplayName(user, 'Участник');
}

/** The first letters of the first two words. */
export function participantInitials(name: string): string {
  const words = name.replace(/^@/, '').trim().split(/\s+/);
  return words
    .slice(0, 2)
    .map(([letter = '']) => letter)
    .join('')
    .toUpperCase();
}
