import type { AnimationProject } from '#animation/document';
import type { CommunityWork, SharedProjectInfo } from '#cloud';
import type { CollaborationSession } from '#collaboration/session';
import type { DesignSummary, RemoteDesignInfo } from '#design/host';
import type { AddonPack, addonCatalog } from '#extensions/addons';
import type { PackageKind } from '#extensions/packages';
import type { PluginManifest } from '#extensions/plugins';
import type { ServerConfig } from '#platform';
import type { DamagedProject, LocalProjectSummary } from '../device/projectSummaries';
import type { AccountContext } from './AccountContext';
import type { ProjectPurpose } from './account/signInPlace';

/** All that the screens show. Read it with `useStudio((state) => …)`; only the studio's operations change it. */
export interface StudioState {
  page: PageName;
  /** Counts the page switches that were asked for; only the newest is carried out. */
  pageSwitchCounter: number;
  /** Shared by the home page's filter and the community's search. */
  searchText: string;
  /** The notice line's source text; empty when it is hidden. */
  notice: string;
  /** Counts the notices: a second one with the same text shows anew. */
  noticeNumber: number;
  overlays: Partial<Overlays>;

  account: AccountContext;
  /** The last refresh reached the session and the configuration. */
  isOnline: boolean;
  /** The last refresh reached the session. */
  isCloudReachable: boolean;
  serverConfig: ServerConfig;
  /** The sign-in that is running, why the last one failed, and whether the user wanted something that takes an account. */
  signIn: { provider: SignInProvider | null; error: string; isNeeded?: boolean };
  /** Why somebody is no longer signed in who didn't sign out; "" when nobody is missing. */
  endedSession: string;
  /** The user is leaving the account or entering one here. */
  isAccountChanging: boolean;
  /** What stands in the settings' address field. */
  serverAddress: string;
  isConnecting: boolean;
  /** Counts the account refreshes that began, and names the last that ended. Projects are synced while both are equal. */
  refreshGeneration: number;
  completedGeneration: number;

  /** A reload left a project or design open, which isn't there again yet. */
  isReopening: boolean;
  /** What the editor shows in place of the pages. */
  openWork: OpenWork | null;
  /** The project that shows already while the cloud says whether it has a newer version. Until then nobody can edit it. */
  comingProjectId: string | null;
  /** Newest first. `device.readLocalProject` has the content of each. */
  projects: LocalProjectSummary[];
  /** Whether `projects` has been read from the device since the account changed. */
  areProjectsListed: boolean;
  /** Those that the device has and can't read, as far as the user has yet to know of them. */
  damagedProjects: readonly DamagedProject[];
  /** Why this device opens none of its projects; "" as long as it does. */
  storageFailure: string;
  /** The shared projects that the user can open, as the cloud last told, the last changed first. */
  sharedProjects: readonly SharedProjectInfo[];
  /** Whether the cloud's projects are among both, or on their way here. What happens in a shared project can change them. */
  isCloudListed: boolean;
  /** How many projects are still to come from the cloud. */
  awaitedProjects: number;
  /** Whether projects stay in the cloud because this device has no room for them. */
  isDeviceFull: boolean;
  /** Whether the cloud was asked for its projects in vain. */
  isCloudSilent: boolean;
  /** How many works a backup is through with, while it is being saved. */
  backup: { done: number; total: number } | null;
  /** What the last backup lacks, and why, in the user's language; "" when it has everything. */
  backupGaps: string;
  /** Whether this device keeps projects that a guest made, while somebody is signed in. */
  hasGuestProjects: boolean;
  /** The same of designs, as the design page last found them. */
  hasGuestDesigns: boolean;
  /** Projects whose versions on the device and in the cloud went apart. */
  conflictIds: ReadonlySet<string>;
  /** The editor's state of saving, as a source text. */
  saveStatus: string;
  /** The card whose menu is open. */
  openProjectMenu: string | null;
  homeTab: HomeTab;

  /** The design that is open on the design page. */
  activeDesignId: string | null;
  /** Saves the open design; with `afterDrag` once the user has let go of what they drag or type. Page switches and account changes wait for it. */
  designFlush: ((afterDrag?: boolean) => Promise<void>) | null;
  cloudDesigns: CloudDesigns | null;

  communitySection: CommunitySection;
  communityTab: CommunityTab;
  /** What everybody sees, as far as it is loaded. */
  works: CommunityWork[];
  savedWorks: CommunityWork[];
  /** What the user published, also while others don't see it. */
  ownWorks: CommunityWork[];
  /** Where the next parts of the lists begin; null after the last. */
  nextWorks: Record<CommunityTab, string | null>;
  communityError: string;
  isLoadingWorks: boolean;
  isForking: boolean;
  isOptimizingSticker: boolean;
  isOpeningFile: boolean;
  /** The plugin that a link asks to show; every link has its own request number. */
  pluginRequest: { id: string; request: number } | null;
  /** Grows with every publication, so that the catalogues load again. */
  packageRevision: number;
  /** The add-on packs on this device, and which of them ship with the studio. */
  addons: ReturnType<typeof addonCatalog> & { builtIn: readonly string[] };
  isFigmaBridgeSaved: boolean;
}

export const pageNames = ['home', 'design', 'feed', 'community', 'settings'] as const;

export type PageName = (typeof pageNames)[number];

export type HomeTab = 'recent' | 'saved' | 'public';

export type CommunitySection = 'works' | 'plugins' | 'addons' | 'kits';

export type CommunityTab = 'templates' | OwnList;

/** The lists of works that are the user's own affair. */
export type OwnList = 'saved' | 'yours';

export type SignInProvider = 'email' | 'telegram' | 'google' | 'apple';

export interface OpenWork {
  /** As it was opened; the editor's latest is in `snapshotRef`. */
  project: AnimationProject;
  /** The account it was opened in, where it is saved. */
  context: AccountContext;
  /** The session of a shared project, and what the server calls that. */
  session: CollaborationSession | null;
  roomId?: string;
}

/** The server's designs, with the account that they were loaded for. */
export interface CloudDesigns {
  scope: string;
  epoch: number;
  items: RemoteDesignInfo[];
}

/** The dialogs and sheets above the pages, each with what it is about. An open one has its entry in `overlays`. */
export interface Overlays {
  welcome: true;
  newProject: true;
  homeMenu: true;
  help: true;
  settingsDetail: SettingsSection;
  /** The project that waits for its deletion to be confirmed. */
  deleteTarget: LocalProjectSummary;
  guestWork: GuestWorkQuestion;
  aepImport: { file: File; context: AccountContext };
  /** A design from Figma, before the user decides to make a project of it. */
  figmaReview: { project: AnimationProject; warnings: string[]; isSaving: boolean };
  addonDetail: AddonPack;
  roomLibrary: { invitation: string };
  workDetail: CommunityWork;
  templatePicker: true;
  templatePublish: AnimationProject;
  packagePublish: { kind: PackageKind; value: PluginManifest | AddonPack };
}

/** Works that were made here without an account, before the user says which ones are theirs. */
export interface GuestWorkQuestion {
  projects: readonly LocalProjectSummary[];
  designs: readonly DesignSummary[];
  /** What somebody signed in for, who wanted it of the one project. */
  purpose?: ProjectPurpose;
}

export type SettingsSection =
  | 'Notifications and Sounds'
  | 'Privacy and Security'
  | 'Data and Storage'
  | 'Appearance'
  | 'Language'
  | 'Frestovane Features';
