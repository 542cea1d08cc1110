import type { RoomName } from '../otherRooms';

/** The studio's hidden file inputs. */
export type FileChooser = 'project' | 'sticker' | 'addon' | 'figma';

type ChosenFile = [ending: string, room?: RoomName];

/** The endings of the files that each of them offers, with the room that reads them. */
export const chosenFiles: Record<FileChooser, ChosenFile[]> = {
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
