import type { Studio } from '../Studio';
import type { StudioState } from '../StudioState';

/** What the lists say of projects that this device can't read, without those whose loss the user knows of. */
export function listDamage(
  { services }: Pick<Studio, 'services'>,
  scope: string,
): Pick<StudioState, 'damagedProjects'> {
  const known = readKnownLosses(services.storage);
  const damaged = services.device.damagedProjects(scope);
  return { damagedProjects: damaged.filter(({ id, isLost }) => !isLost || !known.includes(id)) };
}

/** The user has read that projects are lost, and needn't read it at every visit. */
export function acceptLosses({ services, store }: Studio): void {
  const { damagedProjects } = store.getState();
  const lost = damagedProjects.flatMap(({ id, isLost }) => (isLost ? [id] : []));
  store.setState({ damagedProjects: damagedProjects.filter(({ isLost }) => !isLost) });
  try {
    services.storage.setItem(key, [...readKnownLosses(services.storage), ...lost].join(' '));
  } catch {
    // The next visit says it again.
  }
}

function readKnownLosses(storage: Studio['services']['storage']): string[] {
  try {
    return storage.getItem(key)?.split(' ') ?? [];
  } catch {
    return [];
  }
}

const key = 'vux-known-losses:v1';

export const someAreUnread =
  'Часть проектов сейчас не читается на этом устройстве. Не очищайте данные браузера, а загрузите страницу заново.';
