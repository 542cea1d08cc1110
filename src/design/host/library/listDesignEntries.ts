import { newestFirst } from '#platform';
import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import type { DesignSummary } from '../designs/DesignDocument';

/** A design of the library: on the device, on the server, or on both. */
export interface DesignEntry extends DesignSummary {
  /** The server's version, when it has the design. */
  remoteVersion?: number;
}

/** Whether the server has a newer version, of which the list tells and this device has nothing to show. */
export function isOutdated({ dirty, baseVersion = 0, remoteVersion = 0 }: DesignEntry): boolean {
  return !dirty && remoteVersion > baseVersion;
}

/** The designs of a device and its server as one list, newest first. */
export function listDesignEntries(
  scope: string,
  local: readonly DesignSummary[],
  cloud: readonly RemoteDesignInfo[],
): DesignEntry[] {
  const entries = new Map<string, DesignEntry>(local.map((design) => [design.id, design]));
  for (const { version, ...remote } of cloud) {
    const here = entries.get(remote.id) ?? { ...remote, scope, dirty: false };
    const isNewer = version > (here.baseVersion ?? 0);
    entries.set(remote.id, {
      ...here,
      ...(isNewer && !here.dirty && remote),
      remoteVersion: version,
      conflict: here.conflict || (here.dirty && isNewer),
    });
  }
  return [...entries.values()].sort(newestFirst);
}
