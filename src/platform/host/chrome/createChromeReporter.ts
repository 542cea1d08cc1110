/*
 * Keeps the shell's picture of one screen current and carries the shell's events back to that
 * screen. A report is built from the latest state, gets the page's buttons if the shell draws
 * them, is fitted to the bridge and goes out only if it differs from the last. Events are checked
 * against the state at the moment they arrive, not the one last sent. `show` before `start` only
 * stores the screen. Whoever calls `start` must run the function it returns, which also gives the
 * buttons back to the page.
 */
import { generateId } from '#basics';
import { isModalOpen } from '../../pieces/modalSurfaces';
import { hostBridge } from '../HostShell';
import { hasContentButtons, hasNativeChrome, hasWorkspaceSettings } from '../hostCapabilities';
import type { ChromeAction } from './chromeActions';
import { createNativeControls } from './createNativeControls';
import { fitChromeStateToCapabilities } from './fitChromeStateToCapabilities';
import type { NativeChromeState, ScreenChromeState } from './NativeChromeState';
import {
  type ChromeImport,
  isForScreen,
  parseChromeAction,
  parseChromeImport,
  parseCommunitySearch,
} from './parseChromeEvent';
import { watchLayout } from './watchLayout';

/** What a screen shows, and what it does when the user presses, picks or types something in the shell's own controls. */
export interface ChromeScreen {
  state: ScreenChromeState;
  onAction(action: ChromeAction): void;
  onImport?: ((file: ChromeImport) => void) | undefined;
  onSearch?: ((text: string) => void) | undefined;
}

export interface ChromeReporter {
  /** Takes over how the screen is now. */
  show(screen: ChromeScreen): void;
  /** Describes the screen to the shell and follows the shell's events; the result ends both. */
  start(): () => void;
}

/** One screen's talk with a shell that draws the studio's bars. */
export function createChromeReporter(firstScreen: ChromeScreen): ChromeReporter {
  const scopeID = generateId();
  const controls = createNativeControls();
  let screen = firstScreen;
  let isReporting = false;
  let sent: { to?: unknown; text?: string } = {};

  function currentState(): NativeChromeState {
    const { state } = screen;
    // `Array.from` splits by code points, so an emoji at place 120 stays whole, where cutting the
    // string itself could leave half of a surrogate pair.
    const title = Array.from(state.title).slice(0, 120).join('');
    // The fixed fields come after the spread so that they win. A dialog counts as open even if the
    // screen's own state doesn't mention it.
    return { ...state, title, version: 1, scopeID, modalOpen: state.modalOpen || isModalOpen() };
  }

  function report() {
    const bridge = hostBridge();
    if (!hasNativeChrome(bridge)) return;
    const state = currentState();
    if (hasContentButtons(bridge)) state.contentButtons = controls.collect();
    const fitted = fitChromeStateToCapabilities(state, bridge);
    const text = JSON.stringify(fitted);
    // A new bridge object gets the report even when the text is the same, because it hasn't
    // received one yet.
    if (sent.to === bridge && sent.text === text) return;
    sent = { to: bridge, text };
    bridge.updateChrome(fitted);
  }

  const receivers: Record<string, (detail: unknown) => void> = {
    'brindlarc-native-ready': report,
    'brindlarc-chrome-action'(detail) {
      const action = parseChromeAction(detail, currentState());
      // The command table knows only the screen's state, so what the shell is capable of is
      // checked here.
      if (action === 'editor.workspace-settings' && !hasWorkspaceSettings(hostBridge())) return;
      if (action) screen.onAction(action);
    },
    'brindlarc-chrome-import'(detail) {
      const file = parseChromeImport(detail, currentState());
      if (file) screen.onImport?.(file);
    },
    'brindlarc-content-action'(detail) {
      if (hasContentButtons(hostBridge()) && isForScreen(detail, currentState())) controls.invoke(detail.id);
    },
    'brindlarc-community-search'(detail) {
      const text = parseCommunitySearch(detail, currentState());
      if (text !== undefined) screen.onSearch?.(text);
    },
  };

  return {
    show(next) {
      // Only the state is compared. New callbacks are taken over without a report, and `screen`
      // must be replaced first because `report` reads it.
      const hasChanged = JSON.stringify(next.state) !== JSON.stringify(screen.state);
      screen = next;
      if (isReporting && hasChanged) report();
    },
    start() {
      isReporting = true;
      // Forgetting the last report makes a second `start` send again, even if nothing on the
      // screen changed.
      sent = {};
      report();
      const mutations = hasContentButtons(hostBridge()) ? treeAndButtons : tree;
      const stopWatching = watchLayout([document.body], report, mutations);
      const listening = new AbortController();
      for (const [event, receive] of Object.entries(receivers))
        window.addEventListener(event, (e) => receive((e as CustomEvent).detail), { signal: listening.signal });
      // The buttons are given back last: a report after `dispose` would mark them for the shell
      // again.
      return () => {
        isReporting = false;
        stopWatching();
        listening.abort();
        controls.dispose();
      };
    },
  };
}

const tree: MutationObserverInit = { childList: true, subtree: true };

/**
 * The attributes that `collect` itself sets, such as aria-hidden and tabindex, must stay out of
 * this filter, or each report could set off another.
 */
const treeAndButtons: MutationObserverInit = {
  ...tree,
  characterData: true,
  attributeFilter: ['disabled', 'aria-disabled', 'class', 'aria-pressed', 'aria-label'],
};
