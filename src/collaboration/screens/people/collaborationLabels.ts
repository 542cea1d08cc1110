import type { CollaborationStatus, RoomRole } from '#collaboration/session';

export const collaborationRoleLabels: Readonly<Record<RoomRole, string>> = {
  owner: 'Владелец',
  editor: 'Редактор',
  viewer: 'Наблюдатель',
};

export const connectionStatusLabels: Readonly<Record<CollaborationStatus, string>> = {
  connecting: 'Подключение',
  reconnecting: 'Переподключение',
  offline: 'Нет соединения',
  syncing: 'Синхронизация',
  conflict: 'Конфликт изменений',
  synced: 'Все изменения сохранены',
};

/** Whether the server hears what is asked of it. */
export const isConnected = (status: CollaborationStatus) => status === 'synced' || status === 'syncing';
