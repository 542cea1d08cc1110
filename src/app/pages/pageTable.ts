import type { ComponentType } from 'react';
import type { PageName } from '../studio/StudioState';

interface PageEntry {
  /** The source text of its title. */
  title: string;
  /** Its first heading, where that has other words. */
  heading?: string;
  /** Its title stands on the page itself, and the header leads back to the community. */
  isInCommunity?: true;
  /** Its screen, which is loaded when it is first shown. */
  load(): Promise<ComponentType>;
}

/** The pages that lead away from the home page, which has no row. */
export const pageTable: Readonly<Record<Exclude<PageName, 'home'>, PageEntry>> = {
  design: {
    title: 'Дизайн',
    load: async () => (await import('./design/DesignPage')).DesignPage,
  },
  feed: {
    title: 'Лента шаблонов',
    heading: 'Feed',
    isInCommunity: true,
    load: async () => (await import('./feed/FeedPage')).FeedPage,
  },
  community: {
    title: 'Community',
    heading: 'Frestovane - Community',
    load: async () => (await import('./community/CommunityPage')).CommunityPage,
  },
  settings: {
    title: 'Settings',
    load: async () => (await import('./settings/SettingsPage')).SettingsPage,
  },
};

export function pageEntry(page: PageName): PageEntry | undefined {
  return page === 'home' ? undefined : pageTable[page];
}
