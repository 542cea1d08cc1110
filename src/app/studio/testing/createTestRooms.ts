import type { OtherRooms, RoomLoaders } from '../otherRooms';

/** The rooms that a test has. Of the others, screens stay on their way, those that the studio enters by itself are empty, and the rest can't be loaded. */
export function createTestRooms(rooms: Partial<RoomLoaders> = {}): RoomLoaders {
  const missing = async (): Promise<never> => {
    throw new Error('The test has no such room.');
  };
  const onItsWay = () => new Promise<never>(() => {});
  return {
    addons: missing,
    addonScreens: onItsWay,
    assistantScreens: onItsWay,
    collaboration: async () => emptyCollaboration,
    collaborationScreens: onItsWay,
    designFormats: missing,
    designLibrary: async () => emptyDesignLibrary,
    designScreens: onItsWay,
    editor: missing,
    extensionScreens: onItsWay,
    formats: missing,
    formatScreens: onItsWay,
    kitDesigns: missing,
    kitScreens: onItsWay,
    packageScreens: onItsWay,
    plugins: missing,
    pluginScreens: onItsWay,
    ...rooms,
  };
}

const emptyCollaboration = {
  clearCollaborationCache: async () => {},
  clearSharedMediaScope: async () => {},
  listUnsentRooms: async () => [],
  moveCollaborationCache: async () => false,
} as unknown as OtherRooms['collaboration'];

const emptyDesignLibrary = {
  fetchDesignList: async () => ({ designs: [] }),
  letOthersGiveWay: async () => false,
  listDesigns: async () => [],
  mergeDesignLibrary: async () => undefined,
} as unknown as OtherRooms['designLibrary'];
