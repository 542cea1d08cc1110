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

/** The pages that lead away from the home page. */
export const pageTable: Partial<Record<PageName, PageEntry>> = {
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
    heading: 'Vux - Community',
    load: async () => (await import('./community/CommunityPage')).CommunityPage,
  },
  settings: {
    title: 'Settings',
    load: async () => (await import('./settings/SettingsPage')).SettingsPage,
  },
};
