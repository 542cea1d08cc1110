/*
 * Every request to the server takes the one way of `fetchApi` (`src/platform/cloud/`), files that of `fetchFile` beside it, and every operation of
 * the host shell, the app around the page on phones and desktops, that of `callNativeBridge` (`src/platform/host/`). `HostShell.ts` lists all that
 * a shell may offer. `serverConnection()` is a new record for each server that gets connected, so whoever kept the old one can tell that its
 * answer came too late.
 *
 * The built page opens without its server, too: `tools/page/offlinePlugin.js` puts `offlineWorker.js` beside it, which keeps the files of one
 * build on the device. The page itself always comes from the server when that answers.
 */

import './texts/rows';

export { type Clock, pageClock } from './Clock';
export type { AccountUser } from './cloud/AccountUser';
export { deviceToken, hasAnalyticsConsent, setAnalyticsConsent, withdrawAnalytics } from './cloud/analyticsConsent';
export { type AskedFor, type AskServer, addressOf, askServer, askThrough, bodyText } from './cloud/askServer';
export { authorDisplayName } from './cloud/authorDisplayName';
export { conflictText } from './cloud/conflictText';
export { createCloudSyncController } from './cloud/createCloudSyncController';
export { createKnownRevision, type KnownRevision } from './cloud/createKnownRevision';
export { extraFields } from './cloud/extraFields';
export { type ApiRequest, fetchApi, sentBytes } from './cloud/fetchApi';
export { fetchFile } from './cloud/fetchFile';
export { goneFromServerRecord } from './cloud/goneFromServerRecord';
export { isGone } from './cloud/isGone';
export { isUnknownRequest } from './cloud/isUnknownRequest';
export { mayPass } from './cloud/mayPass';
export type { ServerConfig } from './cloud/ServerConfig';
export { type EditedItem, secondsInCloud } from './cloud/secondsInCloud';
export { sendWithReferences } from './cloud/sendWithReferences';
export { serverAbilities } from './cloud/serverAbilities';
export {
  beforeServerChange,
  earlierOrigins,
  serverConnection,
  serverOrigin,
  setServerAddress,
} from './cloud/serverOrigin';
export { endSession, hasEndedSession, loadServerConfig, loadSession } from './cloud/serverSession';
export {
  isCloudFull,
  isForeignAnswer,
  isTooLarge,
  isTooLargeForCloud,
  isTooLargeForProxy,
  statusWithoutCloud,
} from './cloud/uploadRefusals';
export { withTimeLimit } from './cloud/withTimeLimit';
export { defaultColor, normalizeHexColor } from './colors/normalizeHexColor';
export { deployment } from './deployment';
export { connectDatabase } from './device/connectDatabase';
export { createLastInStep } from './device/createLastInStep';
export { createSaveTimer } from './device/createSaveTimer';
export { createStoredSettings } from './device/createStoredSettings';
export { createUnsavedStore } from './device/createUnsavedStore';
export { damaged, type Found, readEach, readRecord, withRecord } from './device/damagedRecords';
export { inTransaction, isDeviceFull, type StoreFailureTexts } from './device/inTransaction';
export { forgetsWorks, keepStorage } from './device/keepStorage';
export { losesLateRequests } from './device/losesLateRequests';
export { isNotedDamaged, noteReading } from './device/lostRecords';
export { designDatabaseName, mayHaveDesigns } from './device/mayHaveDesigns';
export { jsonWithNames, withNamedTexts } from './device/namedTexts';
export { announceChange, type StoredChange, watchStoredChanges } from './device/otherWindows';
export { saveLeftWork } from './device/saveLeftWork';
export { fillSpaceReserve, lookForRoom, offerRoom, withRoom, withRoomOfOthers } from './device/spaceReserve';
export { readStoredText } from './device/storedText';
export { failureMessage, isAbort } from './failureMessage';
export { copiedFiles } from './files/copiedFiles';
export { isDesignPage, isPastedText } from './files/copiedLayers';
export { type FileKind, fileKindByName } from './files/fileKinds';
export { fileBaseName, fileTitle, isFigFile } from './files/fileNames';
export { designsAmong, isDesignFile } from './files/isDesignFile';
export { jsonFileText } from './files/jsonFileText';
export { loadDownload } from './files/loadDownload';
export { recognizeFile } from './files/recognizeFile';
export { takeEach } from './files/takeEach';
export { fitForDrawing } from './gestures/fitForDrawing';
export { followScreenKeyboard } from './gestures/followScreenKeyboard';
export { followShownPart } from './gestures/followShownPart';
export { holdMiddlePaste } from './gestures/holdMiddlePaste';
export { isDrag } from './gestures/isDrag';
export { keepPage, keepPageDuringDrags } from './gestures/keepPage';
export { keepPageScale } from './gestures/keepPageScale';
export { startPinchAsWheel } from './gestures/pinchAsWheel';
export { pointerWay } from './gestures/pointerWay';
export { swallowClick } from './gestures/swallowClick';
export { untilLetGo, watchHand } from './gestures/watchHand';
export { drawsWithCard } from './graphicsCard';
export { callNativeBridge, callNativeBridgeWithId, type NativeCallOptions } from './host/callNativeBridge';
export type { ChromeAction } from './host/chrome/chromeActions';
export { defaultChromeState, type ScreenChromeState } from './host/chrome/NativeChromeState';
export type { NativeFrame } from './host/chrome/nativeFrameOf';
export type { ChromeImport } from './host/chrome/parseChromeEvent';
export { configureBridgeBackend } from './host/configureBridgeBackend';
export { errorWithStatus, refusalCode, statusOf } from './host/errorWithStatus';
export { finishNativeVideo } from './host/finishNativeVideo';
export {
  type CreatorProfile,
  type HostBridge,
  hostBridge,
  hostBrowserAuth,
  hostMessages,
  hostPreferences,
  hostWindow,
  isNativeShell,
} from './host/HostShell';
export {
  hasCapability,
  hasDesignNavigation,
  hasNativeAccount,
  hasNativeChrome,
  hasWorkspaceSettings,
  nativeSignInMethod,
  preferencesHost,
} from './host/hostCapabilities';
export { isWithinOtherApp } from './host/isWithinOtherApp';
export { openExternalUrl } from './host/openExternalUrl';
export { saveBlob } from './host/saveBlob';
export { saveJson } from './host/saveJson';
export { isHeldDelete } from './isHeldDelete';
export { isKeyOfText } from './isKeyOfText';
export { isNoControl } from './isNoControl';
export { isTextEntryTarget } from './isTextEntryTarget';
export { keepFromBrowser } from './keepFromBrowser';
export { keepFromHistory } from './keepFromHistory';
export { rubberBand } from './navigation/rubberBand';
export { newestFirst } from './newestFirst';
export { packText } from './packText';
export type { PaletteCommand, PaletteMode } from './palette/PaletteCommand';
export { formatShortcut, labelWithShortcut } from './palette/shortcutLabels';
export {
  hasCommandModifier,
  isCommandPaletteKey,
  isShortcutHelpKey,
  isUndoKey,
  type KeyPress,
  pressedShortcut,
} from './palette/shortcuts';
export { isWalking, leaveClicked } from './pieces/isWalking';
export { isModalOpen } from './pieces/modalSurfaces';
export { numberText } from './pieces/numberText';
export { handOverTyped } from './pieces/selectOnEntry';
export { type Language, localeTags, type Preferences, type Theme, uiLanguages } from './preferences/Preferences';
export {
  getPreferences,
  initPreferences,
  preferencesKey,
  subscribePreferences,
  updatePreferences,
} from './preferences/preferencesStore';
export { sha256Hex, sha256HexBeside } from './sha256Hex';
export { derivedStore, type ReadableStore } from './state/derivedStore';
export { withDuties } from './state/withDuties';
export type { AreaTexts } from './texts/AreaTexts';
export { shortDate } from './texts/shortDate';
export { type TextValues, translate } from './texts/translate';
export { translateCount } from './texts/translateCount';
export { addTexts, withTexts } from './texts/translationTable';
export { detailOf, fire, listen } from './windowEvents';

// Agreed names, and what they need, that nothing in the studio takes from here: others may rely on them.

export { isApplePlatform, keyName } from '#basics';
export { storedDeviceToken } from './cloud/analyticsConsent';
export { nativeResultError } from './host/callNativeBridge';
export type { NativeResult } from './host/HostShell';
export { hasFeedNavigation } from './host/hostCapabilities';
export { shortcutKeyLabels } from './palette/shortcutLabels';
export { isRedoKey } from './palette/shortcuts';
export { fillPlaceholders } from './texts/translate';
