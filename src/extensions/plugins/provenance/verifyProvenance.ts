import { sameJson } from '#basics';
import { getPublishedPlugin } from '#cloud';
import { isGone } from '#platform';
import { type AgePolicy, defaultAgePolicy, isDigest, parseAgePolicy } from '../age/AgePolicy';
import { ageGateTexts } from '../age/ageGateTexts';
import { builtInPlugins } from '../library/builtInPlugins';
import type { PluginManifest } from '../PluginManifest';
import { communityOrigin, readProvenanceRecords } from './ProvenanceRecord';
import { packageDigest } from './packageDigest';

const builtInPolicy: AgePolicy = { minimumAge: 4, classified: true, sha256: '' };

const isBuiltIn = (plugin: PluginManifest) => builtInPlugins.some((own) => sameJson(own, plugin));

/** For whom a plugin is, as far as this device knows. */
export function agePolicyOf(plugin: PluginManifest): AgePolicy {
  if (isBuiltIn(plugin)) return builtInPolicy;
  try {
    return parseAgePolicy(readProvenanceRecords().get(plugin.id)?.policy);
  } catch {
    return defaultAgePolicy;
  }
}

/** For whom a publication is, as the server says now; also one's own that waits for its review. */
export async function getPluginAgePolicy(publicationId: string): Promise<AgePolicy> {
  const { plugin } = await getPublishedPlugin(publicationId).catch((failure) => {
    if (isGone(failure)) return getPublishedPlugin(publicationId, true);
    throw failure;
  });
  return parseAgePolicy(plugin);
}

/**
 * For whom a plugin is that is about to run. One from the community has to be the very one that its server publishes now;
 * one from a file counts as unclassified.
 */
export async function verifyProvenance(plugin: PluginManifest): Promise<AgePolicy> {
  if (isBuiltIn(plugin)) return builtInPolicy;
  const record = readProvenanceRecords().get(plugin.id);
  if (!record) return defaultAgePolicy;
  const origin = communityOrigin();
  const { publicationId, sourceId, creators, sha256 } = record;
  if (record.origin !== origin) throw new Error(ageGateTexts.server);
  if (typeof publicationId !== 'string' || typeof sourceId !== 'string' || !isTexts(creators) || !isDigest(sha256))
    throw new Error(ageGateTexts.invalid);
  if ((await packageDigest({ ...plugin, id: sourceId }, creators)) !== sha256) throw new Error(ageGateTexts.changed);
  const policy = await getPluginAgePolicy(publicationId).catch((failure) => {
    throw isGone(failure) ? new Error(ageGateTexts.withdrawn, { cause: failure }) : failure;
  });
  if (communityOrigin() !== origin || policy.sha256 !== sha256) throw new Error(ageGateTexts.changed);
  return policy;
}

function isTexts(value: unknown): value is readonly string[] {
  return Array.isArray(value) && value.every((text) => typeof text === 'string');
}
