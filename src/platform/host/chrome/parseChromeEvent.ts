import { type ChromeAction, chromeActions } from './chromeActions';
import { isBase64Text } from './isBase64Text';
import type { NativeChromeState } from './NativeChromeState';

/** Whether the shell's event is meant for the screen that reports `state`, and not for one that is gone or on its way out. */
export function isForScreen(detail: unknown, state: NativeChromeState): detail is Record<string, unknown> {
  if (typeof detail !== 'object' || detail === null) return false;
  const { version, scopeID } = detail as Record<string, unknown>;
  return !state.closing && version === 1 && scopeID === state.scopeID;
}

/** The command in a "brindlarc-chrome-action", if the screen can follow it now. */
export function parseChromeAction(detail: unknown, state: NativeChromeState): ChromeAction | undefined {
  if (!isForScreen(detail, state) || state.modalOpen) return;
  const action = (Object.keys(chromeActions) as ChromeAction[]).find((name) => name === detail.action);
  return action && chromeActions[action](state) ? action : undefined;
}

/** A file that the user picked in the shell, or why none came. */
export type ChromeImport =
  { error: string } | { filename: string; text: string } | { filename: string; base64: string };

/** What a "brindlarc-chrome-import" brings, if the home page can take it now. */
export function parseChromeImport(detail: unknown, state: NativeChromeState): ChromeImport | undefined {
  if (!isForScreen(detail, state) || state.modalOpen || state.screen !== 'home' || state.page !== 'home') return;
  const { error, filename, text, base64 } = detail;
  if (typeof error === 'string' && error.length <= 240) return { error };
  if (typeof filename !== 'string' || filename.length > 255 || !importableName.test(filename)) return;
  if (/\.aep$/i.test(filename)) return !('text' in detail) && isBase64Text(base64) ? { filename, base64 } : undefined;
  const isText = !('base64' in detail) && typeof text === 'string' && text.length <= 8_000_000;
  return isText ? { filename, text } : undefined;
}

/** The text in a "brindlarc-community-search", if the shell's search field stands on the screen. */
export function parseCommunitySearch(detail: unknown, state: NativeChromeState): string | undefined {
  const hasField =
    state.screen === 'home' && state.page === 'community' && state.communitySection && state.communitySearchFrame;
  if (!isForScreen(detail, state) || state.modalOpen || !hasField) return;
  const { value } = detail;
  return typeof value === 'string' && value.length <= 200 ? value : undefined;
}

/** No slash, no backslash, no control character. */
const importableName = /^[ -.0-[\]-~\u0080-\uffff]*\.(svg|json|aep)$/i;
