/*
 * Ties one user's id to the server's calls, so that code that compares projects or designs needn't
 * pass it along and can't mix accounts. Neither shelf keeps any state: each call goes straight on.
 */
import type { CloudShelf } from '../../device/mergeRemoteProjects';
import type { OtherRooms } from '../otherRooms';
import { checkReadable } from '../pages/followUpdates';
import type { Server, StudioServices } from '../StudioServices';

/** The projects that a user has on the server. */
export function cloudShelf(services: StudioServices, userId: string): Required<CloudShelf> {
  const { server } = services;
  // `Required` makes the optional members of the type compulsory here, so callers may use them
  // without a check.
  return {
    list: (known, unsent) => server.listCloudProjects(userId, known, unsent),
    findMissing: (states) => server.findMissingProjects(states, userId),
    age: (id, from) => server.secondsInCloud({ kind: 'project', id, from }, userId),
    get: (id, known, unsent) => server.getCloudProject(id, userId, known, unsent),
    checkReadable: (project) => checkReadable(services, project),
  };
}

/** And the designs. */
export function designShelf(server: Server, designs: OtherRooms['designLibrary'], userId: string) {
  // The design library is handed in already loaded, so this needs no wait.
  return {
    download: (id: string) => designs.downloadDesign(id, undefined, userId),
    age: (id: string, from: string) => server.secondsInCloud({ kind: 'design', id, from }, userId),
  };
}
