import type { CollaborationSnapshot, CollaborationStatus, RoomRole } from '#collaboration/session';

export const collaborationRoleLabels: Readonly<Record<RoomRole, string>> = {
  owner: 'Владелец',
  editor: 'Редактор',
  viewer: 'Наблюдатель',
};

const connectionStatusLabels: Readonly<Record<CollaborationStatus, string>> = {
  connecting: 'Подключение',
  reconnecting: 'Переподключение',
  offline: 'Нет соединения',
  syncing: 'Синхронизация',
  conflict: 'Конфликт изменений',
  synced: 'Все изменения сохранены',
};

/** What the user reads of the connection. Nobody who has lost access has a conflict with anybody. */
export function connectionLabel({
  status,
  isLockedOut,
  isWithoutRoom,
}: Pick<CollaborationSnapshot, 'status' | 'isLockedOut' | 'isWithoutRoom'>): string {
  if (isLockedOut) return 'Нет доступа';
  return isWithoutRoom ? 'Нет места на сервере' : connectionStatusLabels[status];
}

/** Whether the server hears what is asked of it. */
export const isConnected = (status: CollaborationStatus) => status === 'synced' || status === 'syncing';
