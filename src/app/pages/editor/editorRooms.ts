import type { EditorRooms } from '#animation/editor/ui';
import { withTexts } from '#platform';
import type { Rooms } from '../../studio/otherRooms';

/** What the animation editor shows of rooms that it doesn't know itself. */
export function editorRooms(rooms: Rooms): EditorRooms {
  return {
    addons: () => rooms.load('addonScreens'),
    assistant: () => rooms.load('assistantScreens'),
    joining: () => withTexts(import('#collaboration/document')),
    kits: async () => ({ ...(await rooms.load('kitScreens')), ...(await rooms.load('designLibrary')) }),
    plugins: () => rooms.load('pluginScreens'),
  };
}
