export {
  hasAnalyticsConsent,
  setAnalyticsConsent,
  storedDeviceToken,
  withdrawAnalytics,
} from './cloud/analyticsConsent';
export { deleteCloudProject, listCloudProjects, projectQuery, uploadCloudProject } from './cloud/cloudProjects';
export { counterBody, counterPath, countInstall, countView } from './cloud/communityCounters';
export * from './cloud/communityRequests';
export { createCloudSyncController } from './cloud/createCloudSyncController';
export * from './cloud/creatorRequests';
export { type ApiRequest, fetchApi } from './cloud/fetchApi';
export * from './cloud/packageRequests';
export { serverOrigin, setServerAddress } from './cloud/serverOrigin';
export { loadServerConfig, loadSession } from './cloud/serverSession';
export { deployment } from './deployment';
export { goneFromServerRecord } from './device/goneFromServerRecord';
export { accountScope, guestScope, type LocalProjectRecord, type ServerProject } from './device/LocalProjectRecord';
export {
  acknowledgeLocalProject,
  deleteLocalProject,
  listLocalProjectDocuments,
  listLocalProjects,
  readLocalProject,
  saveLocalProject,
  storeRemoteProject,
  updateLocalProject,
} from './device/localProjects';
export { mergeRemoteProjects } from './device/mergeRemoteProjects';
export { sameJson } from './device/sameJson';
export { keepUnsavedProject } from './device/unsavedProjects';
export { type FileKind, fileKindByName } from './files/fileKinds';
export { fileTitle } from './files/fileTitle';
export { recognizeFile } from './files/recognizeFile';
export { bytesToBase64 } from './host/bytesToBase64';
export {
  callNativeBridge,
  callNativeBridgeWithId,
  nativeResultError,
} from './host/callNativeBridge';
export type { ChromeAction } from './host/chrome/chromeActions';
export { defaultChromeState } from './host/chrome/NativeChromeState';
export type { NativeFrame } from './host/chrome/nativeFrameOf';
export { configureBridgeBackend } from './host/configureBridgeBackend';
export { finishNativeVideo } from './host/finishNativeVideo';
export {
  type CreatorProfile,
  type HostBridge,
  hostBridge,
  hostWindow,
  isNativeShell,
  type NativeResult,
} from './host/HostShell';
export {
  hasCapability,
  hasDesignNavigation,
  hasFeedNavigation,
  hasNativeAccount,
  hasNativeChrome,
  hasWorkspaceSettings,
  nativeSignInMethod,
  preferencesHost,
} from './host/hostCapabilities';
export { openExternalUrl } from './host/openExternalUrl';
export { saveBlob } from './host/saveBlob';
export { rubberBand } from './navigation/rubberBand';
export { isApplePlatform } from './palette/isApplePlatform';
export type { PaletteCommand, PaletteMode } from './palette/PaletteCommand';
export { formatShortcut, labelWithShortcut, shortcutKeyLabels } from './palette/shortcutLabels';
export {
  hasCommandModifier,
  isCommandPaletteKey,
  isRedoKey,
  isShortcutHelpKey,
  isUndoKey,
  type KeyPress,
  keyName,
} from './palette/shortcuts';
export { isModalOpen } from './pieces/modalSurfaces';
export { type Language, localeTags, type Preferences, type Theme, uiLanguages } from './preferences/Preferences';
export {
  getPreferences,
  initPreferences,
  subscribePreferences,
  updatePreferences,
} from './preferences/preferencesStore';
export { propertyLabel, propertyLabels } from './properties/propertyLabels';
export { propertyRanges } from './properties/propertyRanges';
export { timelinePropertyGroups } from './properties/timelinePropertyGroups';
export {
  deleteAccount,
  loadSessionUser,
  signInWithEmail,
  signInWithProvider,
  signInWithTelegram,
  signOut,
} from './signIn/signIn';
export type { AccountUser } from './studio/AccountContext';
export { authorDisplayName } from './studio/account/authorDisplayName';
export { browserServices } from './studio/browserServices';
export type { CommunityWork, FeedWork } from './studio/CommunityWork';
export { createStudio } from './studio/createStudio';
export { failureMessage, isAbort } from './studio/failures';
export type { RoomLoaders } from './studio/otherRooms';
export { fileBaseName } from './studio/projects/fileBaseName';
export { projectFormats } from './studio/projects/newProject';
export type { AnimationEditorProps } from './studio/rooms/EditorRoom';
export type { TemplateDraft, TemplateFormat } from './studio/rooms/ExtensionsRoom';
export { englishSources } from './texts/englishSources';
export type { AreaTexts } from './texts/TranslationEntry';
export { fillPlaceholders, type TextValues, translate } from './texts/translate';
export { translateCount } from './texts/translateCount';
export { addTexts } from './texts/translationTable';
