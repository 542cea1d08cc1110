import type { NativeFrame } from './nativeFrameOf';

/** What a screen tells the host shell, which draws the studio's bars and controls around and over the page. */
export interface ScreenChromeState {
  screen: 'home' | 'editor';
  page: 'home' | 'design' | 'feed' | 'community' | 'settings';
  title: string;
  modalOpen: boolean;
  /** The editor is on its way out. */
  closing: boolean;
  canUndo: boolean;
  canRedo: boolean;
  playing: boolean;
  loop: boolean;
  /** The playback area shows more than its one row. */
  expanded: boolean;
  playbackVisible: boolean;
  playbackFrame: NativeFrame | null;
  activeTool: 'shapes' | 'effects' | 'pen' | 'movement';
  communityTab: 'templates' | 'saved' | 'yours';
  communityFrame: NativeFrame | null;
  /** Present only when the shell draws the community's switcher and search field, like the two below. */
  communitySection?: 'works' | 'plugins' | 'addons' | 'kits';
  communityQuery?: string;
  communitySearchFrame?: NativeFrame | null;
  /** Present only when the shell draws the account button; null while somebody is signed in. */
  accountFrame?: NativeFrame | null;
}

/** The whole report as the shell gets it. */
export interface NativeChromeState extends ScreenChromeState {
  version: 1;
  /** Names the screen that reports. The shell repeats it in its events, so that none reaches a later screen. */
  scopeID: string;
  /** Present only when the shell draws copies of the page's buttons. */
  contentButtons?: NativeContentButton[];
}

/** A button of the page that the shell may draw itself. */
export interface NativeContentButton {
  id: string;
  label: string;
  frame: NativeFrame;
  disabled: boolean;
  /** It is the main button, or switched on. */
  prominent: boolean;
  /** It stands in a dialog. */
  modal: boolean;
}

/** What both screens start from. */
export const defaultChromeState = {
  modalOpen: false,
  closing: false,
  canUndo: false,
  canRedo: false,
  playing: false,
  loop: true,
  expanded: false,
  playbackVisible: false,
  activeTool: 'movement',
  playbackFrame: null,
  communityTab: 'templates',
  communityFrame: null,
} satisfies Partial<ScreenChromeState>;
