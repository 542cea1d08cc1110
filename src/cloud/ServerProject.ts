import type { AnimationProject } from '#animation/document';

/** A project as the server lists it. */
export interface ServerProject {
  id: string;
  project: AnimationProject;
  version: number;
  /** Tells apart what has the same version; older servers give none. */
  checksum?: string;
  /** What the version that the device knows was on the server, when there is a newer one. */
  knownChecksum?: string;
  /** The checksums of the versions between the one that the device knows and this one. */
  earlierVersions?: string[];
  /** What the device has had arrived, and this version comes from it. */
  hadUnsent?: boolean;
  /** The server left it there when a shared project ended, and nobody has changed it since. */
  wasShared?: boolean;
}
