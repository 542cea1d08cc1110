/**
 * Everything that the pages take from other rooms, by the door it comes through. The first page does without them, so only
 * their types are imported here: start-up hands over the loaders.
 */
export interface OtherRooms {
  /**
   * Pick names the exports that the pages may use. Using another one is a type error until it is
   * added here, and a loader needs to give no more than these.
   */
  editor: Pick<typeof import('#animation/editor/ui'), 'AnimationEditor'>;
  formats: Pick<
    typeof import('#animation/formats'),
    'importLottie' | 'refusedFileText' | 'importSvg' | 'openPicture' | 'openVideo' | 'optimizeExternalTgs'
  >;
  formatScreens: Pick<typeof import('#animation/formats/ui'), 'AepImportSheet'>;
  collaboration: Pick<
    typeof import('#collaboration/session'),
    | 'CollaborationSession'
    | 'shareProject'
    | 'downloadSharedMedia'
    | 'isRetryableError'
    | 'listUnsentRooms'
    | 'moveCollaborationCache'
    | 'readCachedRoom'
    | 'clearCollaborationCache'
    | 'clearSharedMediaScope'
  >;
  collaborationScreens: Pick<
    typeof import('#collaboration/screens/ui'),
    'CollaborationProjectPanel' | 'CollaborationRoomLibraryController'
  >;
  addons: Pick<
    typeof import('#extensions/addons'),
    | 'addonCatalog'
    | 'builtInAddonPacks'
    | 'disableAddonPack'
    | 'installAddonPack'
    | 'largestAddonFile'
    | 'parseAddonPack'
    | 'removeAddonPack'
    | 'setAddonSaved'
  >;
  addonScreens: Pick<typeof import('#extensions/addons/ui'), 'PluginPicker'>;
  assistantScreens: Pick<typeof import('#extensions/assistant/ui'), 'AiAssistantPanel' | 'takeAppliedAiProject'>;
  /**
   * Apart from pluginScreens, so that checking the id in a plugin link doesn't load the panel.
   */
  plugins: Pick<typeof import('#extensions/plugins'), 'isPluginPublicationId'>;
  pluginScreens: Pick<typeof import('#extensions/plugins/ui'), 'PluginsPanel'>;
  extensionScreens: typeof import('#extensions/community/ui');
  packageScreens: typeof import('#extensions/packages/ui');
  /**
   * Upload code takes getDesign, uploadDesign and acknowledgeDesign from here, so the first design
   * to be sent may have to wait for this room.
   */
  designLibrary: Pick<
    typeof import('#design/host'),
    | 'DamagedDesign'
    | 'acknowledgeDesign'
    | 'deleteRemoteDesign'
    | 'designFromFile'
    | 'downloadDesign'
    | 'fetchDesignList'
    | 'figmaTransferToProject'
    | 'findUnknownDesigns'
    | 'getDesign'
    | 'inheritDesign'
    | 'insertUiKitComponents'
    | 'keepDesignFiles'
    | 'letOthersGiveWay'
    | 'listDesigns'
    | 'maxCloudDesignBytes'
    | 'mergeDesignLibrary'
    | 'moveDesign'
    | 'readFigmaTransferLink'
    | 'removeDesign'
    | 'saveImportedDesign'
    | 'saveUiKit'
    | 'shareDesignPicture'
    | 'takeUnderEdits'
    | 'uploadDesign'
  >;
  designFormats: Pick<typeof import('#design/formats'), 'validateDesignBytes'>;
  kitDesigns: typeof import('#design/host/kits/design');
  kitScreens: Pick<typeof import('#design/host/ui'), 'UiKitsScreen' | 'FigmaBridgeCard'>;
  /**
   * The same door as kitScreens under a second name: each has its own loader, and a test can
   * replace one without the other.
   */
  designScreens: Pick<typeof import('#design/host/ui'), 'DesignLibraryScreen' | 'DesignPicture' | 'readDesignsAhead'>;
}

/**
 * Follows from the properties above. A new room therefore needs a loader at once, since
 * RoomLoaders has no optional entries.
 */
export type RoomName = keyof OtherRooms;

/** One loader for each room, such as `{ editor: () => import('#animation/editor/ui') }`. */
export type RoomLoaders = { [Name in RoomName]: () => Promise<OtherRooms[Name]> };

export interface Rooms {
  /**
   * The name decides the type of the result: load('plugins') promises an object with
   * isPluginPublicationId.
   */
  load<Name extends RoomName>(name: Name): Promise<OtherRooms[Name]>;
  /** The room's own loader, for screens. */
  loaderOf<Name extends RoomName>(name: Name): () => Promise<OtherRooms[Name]>;
}
