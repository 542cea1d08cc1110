export type { ChromeAction } from './host/chrome/chromeActions';
export { defaultChromeState, type ScreenChromeState } from './host/chrome/NativeChromeState';
export type { NativeFrame } from './host/chrome/nativeFrameOf';
export { type Language, localeTags, type Preferences, type Theme, uiLanguages } from './preferences/Preferences';
export {
  getPreferences,
  initPreferences,
  subscribePreferences,
  updatePreferences,
} from './preferences/preferencesStore';
export { goneFromServerRecord } from './projects/goneFromServerRecord';
export { accountScope, guestScope, type LocalProjectRecord, type ServerProject } from './projects/LocalProjectRecord';
export {
  acknowledgeLocalProject,
  deleteLocalProject,
  listLocalProjectDocuments,
  listLocalProjects,
  readLocalProject,
  saveLocalProject,
  storeRemoteProject,
  updateLocalProject,
} from './projects/localProjects';
export { mergeRemoteProjects } from './projects/mergeRemoteProjects';
export { sameJson } from './projects/sameJson';
export type { AreaTexts } from './texts/TranslationEntry';
export { fillPlaceholders, type TextValues, translate } from './texts/translate';
export { addTexts } from './texts/translationTable';
