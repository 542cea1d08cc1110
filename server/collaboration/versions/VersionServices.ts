import type { RoomSockets } from '../live/roomSockets';
import type { PictureStore } from '../pictures/pictureStore';
import type { SharedProjects } from '../projects/sharedProjects';
import type { SharedSpace } from '../projects/sharedSpace';
import type { ChangeProject } from './changeProject';

/** What the requests about checkpoints and variants need. */
export interface VersionServices {
  projects: SharedProjects;
  pictures: PictureStore;
  sockets: RoomSockets;
  space: SharedSpace;
  changeProject: ChangeProject;
}
