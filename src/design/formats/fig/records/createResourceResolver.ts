import { guidToString, referenceToString } from '../identifiers/figGuid';
import type { NodeChange, StyleId } from '../schema/FigRecords';

/** Styles, variables, components and collections are all named in this way. */
export type ResourceReference = StyleId;

/** Finds what a reference means; nothing for what the file doesn't have. */
export type ResourceResolver = (reference: ResourceReference | undefined) => string | undefined;

/** Published resources are also named by a key, with or without a version. Where a file has one twice, the first counts. */
export function createResourceResolver(records: readonly NodeChange[]): ResourceResolver {
  const byKey = new Map<string, Map<string, string>>();
  for (const { guid, key, version = '' } of records) {
    if (!guid || !key) continue;
    const versions = byKey.get(key) ?? new Map<string, string>();
    if (!versions.has(version)) versions.set(version, guidToString(guid));
    byKey.set(key, versions);
  }
  return (reference) => {
    if (reference?.guid) return referenceToString(reference.guid);
    const { key = '', version } = reference?.assetRef ?? {};
    const versions = byKey.get(key);
    if (!versions || version) return versions?.get(version ?? '');
    return versions.get('') ?? (versions.size === 1 ? [...versions.values()][0] : undefined);
  };
}
