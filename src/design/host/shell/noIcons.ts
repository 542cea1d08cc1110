import type { IconProvider } from '#design/formats';

/** The design page asks no service for icons. */
export const noIcons: IconProvider = {
  search: async () => ({ icons: [], total: 0, collections: {} }),
  icons: async () => new Map(),
  previews: async () => new Map(),
  collections: async () => [],
  browse: async () => [],
};
