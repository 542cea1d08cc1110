import { updateProfile } from '#cloud';
import { type AccountUser, type CreatorProfile, translate } from '#platform';
import { normaliseTelegramHandle, telegramAddress } from './normaliseTelegramHandle';

/** Saves how the signed-in user presents themselves. A channel that can't be one is refused before it is sent. */
export async function saveProfile(profile: CreatorProfile): Promise<AccountUser> {
  const telegramChannel = normaliseTelegramHandle(profile.telegramChannel);
  if (telegramChannel === undefined) {
    const example = telegramAddress('username');
    throw new Error(translate('Укажите публичный Telegram-канал: @username или {example}.', { example }));
  }
  return (await updateProfile({ ...profile, telegramChannel })).user;
}
