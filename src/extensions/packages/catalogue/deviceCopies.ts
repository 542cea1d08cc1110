import type { PackagePublication } from '#cloud';
import { addonCatalog } from '#extensions/addons';
import { readPluginLibrary, readProvenanceRecords } from '#extensions/plugins';
import type { PackageKind } from '../PackageKind';

/** What a device has of a publication: nothing that is in the editor, an older state of it, or the very same. */
export type DeviceCopy = 'none' | 'older' | 'installed';

/** The id under which a device keeps a publication, whatever id it was published with. */
export function communityLocalId(publicationId: string): string {
  return `community-${publicationId}`;
}

/** Looks through the device's library once, and then answers for each publication. */
export const readDeviceCopies: Record<PackageKind, () => (publication: PackagePublication) => DeviceCopy> = {
  extension() {
    const { imported, installed } = readPluginLibrary();
    const records = readProvenanceRecords();
    const versions = new Map(imported.map(({ id, version }) => [id, `${version} ${records.get(id)?.sha256}`]));
    // An author may publish other code under the same version.
    return copiesIn(versions, installed, ({ version, agePolicy }) => `${version} ${Object(agePolicy).sha256}`);
  },
  addon() {
    const { packs, installed } = addonCatalog();
    const versions = new Map(packs.map(({ metadata }) => [metadata.id, metadata.version]));
    return copiesIn(versions, installed, ({ version }) => version);
  },
};

function copiesIn(
  versions: ReadonlyMap<string, string>,
  installed: readonly string[],
  versionOf: (publication: PackagePublication) => string,
) {
  return (publication: PackagePublication): DeviceCopy => {
    const id = communityLocalId(publication.id);
    const version = versions.get(id);
    if (version !== undefined && version !== versionOf(publication)) return 'older';
    return installed.includes(id) ? 'installed' : 'none';
  };
}
