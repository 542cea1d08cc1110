import type { AccountUser } from '#platform';
import type { StudioServices } from '../StudioServices';

type Storage = StudioServices['storage'];

/** The user who was signed in on this server last, so that the studio starts with the right projects when it is offline. */
export function readCachedProfile(storage: Storage, origin: string): AccountUser | null {
  try {
    const profile: unknown = JSON.parse(storage.getItem(profileKey(origin)) ?? 'null');
    if (!isProfile(profile)) return null;
    const { id, username, avatarUrl, displayName, bio, telegramChannel } = profile;
    return {
      id,
      username,
      avatarUrl,
      displayName: shortText(displayName, 64),
      bio: shortText(bio, 240),
      telegramChannel: shortText(telegramChannel, 32),
    };
  } catch {
    return null;
  }
}

/** Keeps the signed-in user of this server, or forgets the last one. */
export function writeCachedProfile(storage: Storage, origin: string, user: AccountUser | null): void {
  try {
    if (!user) {
      storage.removeItem(profileKey(origin));
      return;
    }
    const { id, username, avatarUrl, displayName, bio, telegramChannel } = user;
    const profile = {
      id,
      username,
      avatarUrl,
      displayName: displayName ?? '',
      bio: bio ?? '',
      telegramChannel: telegramChannel ?? '',
    };
    storage.setItem(profileKey(origin), JSON.stringify(profile));
  } catch {
    // The next start then waits for the server to say who is signed in.
  }
}

function profileKey(origin: string): string {
  return `vux-profile:${origin}`;
}

function isProfile(
  value: unknown,
): value is Record<string, unknown> & Pick<AccountUser, 'id' | 'username' | 'avatarUrl'> {
  if (typeof value !== 'object' || value === null) return false;
  const { id, username, avatarUrl } = value as Record<string, unknown>;
  return typeof id === 'string' && isTextOrNull(username) && isTextOrNull(avatarUrl);
}

function isTextOrNull(value: unknown): boolean {
  return value === null || typeof value === 'string';
}

function shortText(value: unknown, longest: number): string {
  return typeof value === 'string' ? value.slice(0, longest) : '';
}
