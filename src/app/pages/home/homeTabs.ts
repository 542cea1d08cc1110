import type { HomeTab } from '../../studio/StudioState';

/** The home page's tabs in their order, with their names. */
export const homeTabs: readonly { id: HomeTab; name: string }[] = [
  { id: 'recent', name: 'Recent works' },
  { id: 'saved', name: 'Saved' },
  { id: 'public', name: 'Your public works' },
];
