/*
 * Builds the comma-separated list of endings for a file chooser. Endings whose room is absent are
 * dropped, those without a room stay, and the table's order is kept.
 */
import type { RoomName, Rooms } from '../otherRooms';
import type { FileChooser } from '../Studio';

/** The endings of the files that a chooser offers: those whose readers exist. */
export function acceptedNames(rooms: Rooms, kind: FileChooser): string {
  // Without `formats` but with `formatScreens`, `project` gives `.json,.aep`.
  return choosers[kind]
    .filter(([, room]) => !room || rooms.has(room))
    .map(([ending]) => ending)
    .join(',');
}

type ChosenFile = [ending: string, room?: RoomName];

const choosers: Record<FileChooser, ChosenFile[]> = {
  project: [
    ['.svg', 'formats'],
    ['.json'],
    ['.tgs', 'formats'],
    ['.aep', 'formatScreens'],
    ...['.png', '.jpg', '.jpeg', '.webp', '.mp4', '.mov', '.webm'].map((ending): ChosenFile => [ending, 'formats']),
  ],
  sticker: [['.tgs']],
  addon: [['.vuxplugin.json'], ['.json']],
  figma: [['.vuxfigma.json'], ['.vuxkit.json'], ['.json']],
};
