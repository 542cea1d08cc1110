import type { ComponentType } from 'react';
import type { AccountUser } from '#platform';

/** Shapes and presets that somebody packed; it runs no code. */
export interface AddonPack {
  schemaVersion: 1;
  metadata: { id: string; name: string; description: string; author: string; version: string };
  shapes: { id: string; name: string }[];
  effectPresets: { id: string; name: string }[];
  /** Ids of built-in motion presets. */
  motionPresets: string[];
}

export interface AddonCatalog {
  /** The built-in packs, then the imported ones. */
  packs: AddonPack[];
  /** Ids, like `saved`. */
  installed: string[];
  saved: string[];
}

/** What the pages use of the extensions. Every write of the library announces "brindlarc-plugins-changed". */
export interface Extensions {
  isPluginPublicationId(id: string): boolean;
  parseAddonPack(text: string): AddonPack;
  installAddonPack(pack: AddonPack): AddonPack;
  disableAddonPack(id: string): void;
  removeAddonPack(id: string): void;
  setAddonSaved(id: string, saved: boolean): void;
  addonCatalog(): AddonCatalog;
  builtInAddonPacks: readonly AddonPack[];
}

export type PackageKind = 'extension' | 'addon';

/** The catalogue of plugins and add-ons. */
export interface PackageScreens {
  PackagePublishForm: ComponentType<{ kind: PackageKind; value: unknown; onClose(): void; onPublished(): void }>;
  CommunityPackages: ComponentType<{
    kind: PackageKind;
    user: AccountUser | null;
    tab: string;
    query: string;
    /** A change loads the list again. */
    revision: number;
    notify(text: string): void;
    requireLogin(): void;
    openPublicationId?: string;
    openRequest?: number;
    onPublicationOpened?(): void;
  }>;
  PluginLibraryScreen: ComponentType<{
    tab: string;
    searchQuery: string;
    notify(text: string): void;
    focusPluginId?: string;
    onPublish(plugin: unknown): void;
  }>;
}
