import type { ComponentType } from 'react';
import type { RoomName, Rooms } from '../studio/otherRooms';
import type { PageName } from '../studio/StudioState';

interface PageEntry {
  /** The source text of its title. */
  title: string;
  /** Its title stands on the page itself, and the header leads back to the community. */
  isInCommunity?: true;
  /** Its screen, which is loaded when it is first shown. */
  load(): Promise<ComponentType>;
  /** The room without which there is no such page. */
  room?: RoomName;
}

/** The pages that lead away from the home page. */
export const pageTable: Partial<Record<PageName, PageEntry>> = {
  design: {
    title: 'Дизайн',
    load: async () => (await import('./design/DesignPage')).DesignPage,
    room: 'designScreens',
  },
  feed: {
    title: 'Лента шаблонов',
    isInCommunity: true,
    load: async () => (await import('./feed/FeedPage')).FeedPage,
    room: 'extensionScreens',
  },
  community: {
    title: 'Community',
    load: async () => (await import('./community/CommunityPage')).CommunityPage,
  },
  settings: {
    title: 'Settings',
    load: async () => (await import('./settings/SettingsPage')).SettingsPage,
  },
};

/** Whether the page can be shown by now. */
export function hasPage(rooms: Rooms, page: PageName): boolean {
  const room = pageTable[page]?.room;
  return !room || rooms.has(room);
}
