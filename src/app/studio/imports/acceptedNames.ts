import type { RoomName, Rooms } from '../otherRooms';
import type { FileChooser } from '../Studio';

/** The endings of the files that a chooser offers: those whose readers exist. */
export function acceptedNames(rooms: Rooms, kind: FileChooser): string {
  return choosers[kind]
    .filter(([, room]) => !room || rooms.has(room))
    .map(([ending]) => ending)
    .join(',');
}

const choosers: Record<FileChooser, [ending: string, room?: RoomName][]> = {
  project: [['.svg', 'formats'], ['.json'], ['.tgs', 'formats'], ['.aep', 'formatScreens']],
  sticker: [['.tgs']],
  addon: [['.vuxplugin.json'], ['.json']],
  figma: [['.vuxfigma.json'], ['.vuxkit.json'], ['.json']],
};
