/*
 * Ties each command name to a test of the reported state. `parseChromeAction` finds the name among
 * the table's keys and runs its test on the screen's current state. The tests narrow step by step:
 * first the screen, then the page, then what a single command needs, such as something to undo. An
 * open dialog or a closing editor isn't looked at here, since the parser refuses those beforehand.
 */
import type { NativeChromeState } from './NativeChromeState';
import type { NativeFrame } from './nativeFrameOf';

/** When the screen that reports `state` accepts a command of the shell. */
export const chromeActions = {
  'page.home': isHomeScreen,
  'page.design': isHomeScreen,
  'page.community': isHomeScreen,
  'page.settings': isHomeScreen,
  'page.feed': isHomeScreen,
  'home.create': isHomePage,
  'home.import': isHomePage,
  'home.menu': isHomePage,
  'account.connect': (state) => isHomeScreen(state) && isUsableFrame(state.accountFrame),
  'community.templates': isCommunityPage,
  'community.saved': isCommunityPage,
  'community.yours': isCommunityPage,
  'community.section.works': hasCommunitySections,
  'community.section.plugins': hasCommunitySections,
  'community.section.addons': hasCommunitySections,
  'community.section.kits': hasCommunitySections,
  'editor.back': isEditor,
  'editor.export': isEditor,
  'editor.plugins': isEditor,
  'editor.layers': isEditor,
  'editor.composition': isEditor,
  'editor.workspace-settings': isEditor,
  'editor.undo': (state) => isEditor(state) && state.canUndo,
  'editor.redo': (state) => isEditor(state) && state.canRedo,
  'tool.shapes': isEditor,
  'tool.movement': isEditor,
  'tool.install': isEditor,
  'tool.pen': isEditor,
  'tool.effects': isEditor,
  'playback.previous': (state) => hasPlayback(state) && state.canUndo,
  'playback.next': (state) => hasPlayback(state) && state.canRedo,
  'playback.toggle': hasPlayback,
  'playback.loop': hasPlayback,
  'playback.expand': hasPlayback,
} satisfies Record<string, (state: NativeChromeState) => boolean>;

/**
 * The table is the only list of commands: `satisfies` keeps its keys as literal names, so a new
 * row widens this type too.
 */
export type ChromeAction = keyof typeof chromeActions;

function isHomeScreen({ screen }: NativeChromeState): boolean {
  return screen === 'home';
}

function isHomePage(state: NativeChromeState): boolean {
  return isHomeScreen(state) && state.page === 'home';
}

function isCommunityPage(state: NativeChromeState): boolean {
  return isHomeScreen(state) && state.page === 'community';
}

function hasCommunitySections(state: NativeChromeState): boolean {
  return isCommunityPage(state) && state.communitySection !== undefined;
}

function isEditor(state: NativeChromeState): boolean {
  return !isHomeScreen(state);
}

function hasPlayback(state: NativeChromeState): boolean {
  return isEditor(state) && state.playbackVisible;
}

/**
 * The place may lie partly outside the window, so x and y can be negative: x = -20 with a size of
 * 44 × 44 passes, a width of 0 or 16385 doesn't.
 */
function isUsableFrame(frame: NativeFrame | null | undefined): boolean {
  if (!frame) return false;
  const { x, y, width, height } = frame;
  const isWithin = (length: number) => Math.abs(length) <= 16384;
  return [x, y, width, height].every(isWithin) && width > 0 && height > 0;
}
