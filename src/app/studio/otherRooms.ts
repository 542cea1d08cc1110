import type { Collaboration, CollaborationScreens } from './rooms/CollaborationRoom';
import type { DesignFormats, DesignLibrary, DesignScreens } from './rooms/DesignRoom';
import type { EditorScreens } from './rooms/EditorRoom';
import type { ExtensionScreens, Extensions, PackageScreens } from './rooms/ExtensionsRoom';
import type { FormatScreens, Formats } from './rooms/FormatsRoom';

/**
 * Everything that the pages take from other rooms, by the door it comes through.
 * Those rooms import this one, so they are never imported here: start-up hands over the loaders of those that exist.
 */
export interface OtherRooms {
  editor: EditorScreens;
  formats: Formats;
  formatScreens: FormatScreens;
  collaboration: Collaboration;
  collaborationScreens: CollaborationScreens;
  extensions: Extensions;
  extensionScreens: ExtensionScreens;
  packageScreens: PackageScreens;
  designLibrary: DesignLibrary;
  designScreens: DesignScreens;
  designFormats: DesignFormats;
}

export type RoomName = keyof OtherRooms;

/** One loader for each room, such as `{ editor: () => import('#animation/editor/ui') }`. A missing one means a missing room. */
export type RoomLoaders = { [Name in RoomName]?: () => Promise<OtherRooms[Name]> };

export interface Rooms {
  /** Whether the room exists. Screens leave out what would lead into a missing one. */
  has(name: RoomName): boolean;
  load<Name extends RoomName>(name: Name): Promise<OtherRooms[Name]>;
}

export function openRooms(loaders: RoomLoaders): Rooms {
  return {
    has: (name) => loaders[name] !== undefined,
    async load(name) {
      const load = loaders[name];
      if (!load) throw new Error('Эта часть студии недоступна.');
      return load();
    },
  };
}
