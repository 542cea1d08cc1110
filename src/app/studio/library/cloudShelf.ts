import type { CloudShelf } from '../../device/mergeRemoteProjects';
import type { OtherRooms } from '../otherRooms';
import type { Server } from '../StudioServices';

/** The projects that a user has on the server. */
export function cloudShelf(server: Server, userId: string): Required<CloudShelf> {
  return {
    list: (known, unsent) => server.listCloudProjects(userId, known, unsent),
    findMissing: (states) => server.findMissingProjects(states, userId),
    age: (id, from) => server.secondsInCloud({ kind: 'project', id, from }, userId),
    get: (id, known, unsent) => server.getCloudProject(id, userId, known, unsent),
  };
}

/** And the designs. */
export function designShelf(server: Server, designs: OtherRooms['designLibrary'], userId: string) {
  return {
    download: (id: string) => designs.downloadDesign(id, undefined, userId),
    age: (id: string, from: string) => server.secondsInCloud({ kind: 'design', id, from }, userId),
  };
}
