import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { AccountUser } from '../AccountContext';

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

export interface TemplateDraft {
  title: string;
  description: string;
}

export type TemplateFormat = 'sticker' | 'post' | 'story';

/** What the pages show of the creators and their templates. */
export interface ExtensionScreens {
  FeedScreen: ComponentType<{
    identity: string;
    /** What the feed remembers between visits. */
    cache: { current: unknown };
    user: AccountUser | null;
    isCurrent(): boolean;
    onCreate(): void;
    onUse(workId: string): Promise<void>;
    requireLogin(): void;
    notify(text: string): void;
  }>;
  TemplatePicker: ComponentType<{
    projects: AnimationProject[];
    onClose(): void;
    onChoose(project: AnimationProject): void;
    onNew(format: TemplateFormat): void;
  }>;
  TemplatePublishForm: ComponentType<{
    project: AnimationProject;
    initial?: TemplateDraft;
    onDraft(draft: TemplateDraft): void;
    onClose(): void;
    onEdit(): void;
    onPublish(title: string, description: string): Promise<void>;
  }>;
  CreatorProfileSheet: ComponentType<{ user: AccountUser }>;
  CreatorTelegramLink: ComponentType<{ handle: string; channel?: boolean }>;
  CreatorProfileEditor: ComponentType<{
    user: AccountUser;
    isCurrent(): boolean;
    notify(text: string): void;
    onUserChanged(user: AccountUser): void;
  }>;
  ReportDialog: ComponentType<{
    kind: 'work';
    id: string;
    authorId: string;
    signedIn: boolean;
    notify(text: string): void;
    onChange(): void;
  }>;
  DeleteAccountDialog: ComponentType<{ notify(text: string): void; onDelete(): Promise<void> }>;
}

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
