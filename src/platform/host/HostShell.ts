import type { Preferences } from '../preferences/Preferences';
import type { NativeChromeState } from './chrome/NativeChromeState';

declare global {
  // The host shell, which is the Android, iOS or desktop app around the page, puts these objects on the page before the studio starts.
  // It may replace them later, so they are looked up anew each time.
  var BrindlarcNative: HostBridge | undefined;
  var BrindlarcPreferences: HostPreferences | undefined;
  var BrindlarcBrowserAuth: HostBrowserAuth | undefined;
  var BrindlarcWindow: HostWindow | undefined;
  /** Belongs to the web view of iOS. */
  var webkit: { messageHandlers?: { brindlarc?: HostMessages } } | undefined;
}

export function hostBridge(): HostBridge | undefined {
  return globalThis.BrindlarcNative;
}

export function hostPreferences(): HostPreferences | undefined {
  return globalThis.BrindlarcPreferences;
}

export function hostBrowserAuth(): HostBrowserAuth | undefined {
  return globalThis.BrindlarcBrowserAuth;
}

export function hostWindow(): HostWindow | undefined {
  return globalThis.BrindlarcWindow;
}

/** The way to an iOS shell that also works before its bridge stands. */
export function hostMessages(): HostMessages | undefined {
  return globalThis.webkit?.messageHandlers?.brindlarc;
}

/** Whether the page runs inside a host shell. */
export function isNativeShell(): boolean {
  return Boolean(hostBridge() || hostMessages());
}

/** The id under which the shell answers an operation, by a "brindlarc-native-result" event on the window. */
type OperationId = string;

/** What the shell does for the page. An older shell may lack any of it. */
export interface HostBridge {
  /** "ios", "android", "macos" or another. */
  platform?: string;
  capabilities?: HostCapabilities;

  saveFile?(fileName: string, mimeType: string, base64: string): OperationId;
  /** Tells the shell which server it makes the page's requests to; empty when none is connected. */
  configureBackend?(origin: string): OperationId;
  /** Answers with the server's `status` and its parsed JSON as `data`. `body` is empty when there is none. */
  apiRequest?(requestId: string, path: string, method: string, body: string): OperationId;

  /** Signs in with e-mail or Telegram. How it ends is told by "brindlarc-auth-changed", as for the other two. */
  beginLogin?(): OperationId;
  beginAppleLogin?(): OperationId;
  beginGoogleLogin?(): OperationId;

  setPreferences?(preferences: Preferences): OperationId;
  /** Answers with the choices for the project, as do the next three with theirs, or with `cancelled` or no data when dismissed. */
  presentNewProject?(defaultTitle: string): OperationId;
  presentMainMenu?(): OperationId;
  presentCreatorProfile?(profile: CreatorProfile): OperationId;
  presentCreatorStats?(stats: CreatorStats): OperationId;

  /** The three steps of a video answer under the video's id, which the page chooses. */
  startVideo?(videoId: string, width: number, height: number, fps: number): unknown;
  addVideoFrame?(videoId: string, frame: number, pngBase64: string): unknown;
  /** Answered as `saveFile` once the file is kept; a failure may come as `finishVideo`. */
  finishVideo?(videoId: string, fileName: string): unknown;
  /** Not answered, like the next two. */
  cancelVideo?(videoId: string): void;
  openExternal?(address: string): void;
  updateChrome?(state: NativeChromeState): void;
}

/** A desktop shell that keeps the preferences but has no bridge. */
export interface HostPreferences {
  capabilities?: HostCapabilities;
  setPreferences?(preferences: Preferences): OperationId;
}

/** Opens sign-in pages in the device's own browser. */
export interface HostBrowserAuth {
  capabilities?: HostCapabilities;
  openBrowserSignIn?(address: string): OperationId;
}

export interface HostWindow {
  isFullscreen?: boolean;
  capabilities?: HostCapabilities;
  setFullscreen?(on: boolean): void;
  /** Packs a design file. */
  build_fig_file?(parts: HostFigParts): Promise<ArrayLike<number>>;
}

/** What a design file is made of, with bytes as lists of numbers. */
export interface HostFigParts {
  schemaDeflated: number[];
  kiwiData: number[];
  thumbnailPng: number[];
  metaJson: string;
  images: { name: string; data: number[] }[];
  figKiwiVersion?: number;
}

export interface HostMessages {
  postMessage(message: { operation: 'openExternal'; url: string } | { operation: 'pluginLinksReady' }): void;
}

/** What a shell says it can do. A flag counts only when it is exactly 1. */
export type HostCapabilities = Partial<Record<HostCapability, unknown>>;

export type HostCapability =
  | 'preferences'
  | 'browserAuthProviders'
  | 'externalBrowserAuth'
  | 'nativeChrome'
  | 'contentButtons'
  | 'workspaceSettings'
  | 'feedNavigation'
  | 'designNavigation'
  | 'nativeAccount'
  | 'communityBrowser'
  | 'nativeSheets'
  | 'creatorSheets'
  | 'fullscreen';

/** The shell's answer to one operation. */
export interface NativeResult {
  id: string;
  operation: string;
  ok?: boolean;
  /** Why it failed, in words for the user. */
  error?: string;
  /** The user dismissed it. */
  cancelled?: boolean;
  /** The HTTP status of a server's answer. */
  status?: number;
  /** The server was not reached. */
  transportError?: boolean;
  data?: unknown;
}

/** How a creator presents themselves. */
export interface CreatorProfile {
  displayName: string;
  bio: string;
  telegramChannel: string;
}

/** A creator's figures; at most 50 items. */
export interface CreatorStats {
  summary: unknown;
  items: { id: string; title: string; views: number; installs: number; saves: number; kind: string }[];
  trackingSince: unknown;
}
