import { isRecord } from '#basics';
import { serverOrigin } from '#platform';
import { type AgePolicy, parseAgePolicy } from '../age/AgePolicy';
import { ageGateTexts } from '../age/ageGateTexts';
import { storePlugins } from '../library/storePlugins';
import type { PluginManifest } from '../PluginManifest';
import { packageDigest } from './packageDigest';

/** Where an installed plugin comes from, and what exactly was published there. */
export interface ProvenanceRecord {
  /** The server that it was installed from. */
  readonly origin: string;
  readonly publicationId: string;
  /** The id that the plugin was published with. */
  readonly sourceId: string;
  readonly creators: readonly string[];
  /** The checksum of the published package. */
  readonly sha256: string;
  readonly policy: AgePolicy;
}

const storageKey = 'frestovane-plugin-provenance:v1';

const mostRecords = 64;

/** The records by the ids of the installed plugins. What they hold is unread. */
export function readProvenanceRecords(): ReadonlyMap<string, Partial<Record<keyof ProvenanceRecord, unknown>>> {
  try {
    const stored: Record<string, unknown> = JSON.parse(localStorage.getItem(storageKey) ?? '{}');
    return new Map(Object.entries(stored).flatMap(([id, record]) => (isRecord(record) ? [[id, record]] : [])));
  } catch {
    return new Map();
  }
}

function writeRecords(records: ReturnType<typeof readProvenanceRecords>): void {
  storePlugins(storageKey, Object.fromEntries(records));
}

/**
 * Notes where a plugin comes from, if it is what the server's policy speaks of. Of too many records the oldest goes.
 * The result brings back what was noted before, for a plugin that can't be installed after all.
 */
export async function recordProvenance(
  localId: string,
  publicationId: string,
  manifest: PluginManifest,
  creators: readonly string[],
  given: AgePolicy,
): Promise<() => void> {
  const origin = communityOrigin();
  const policy = parseAgePolicy(given);
  const sha256 = await packageDigest(manifest, creators);
  if (sha256 !== policy.sha256) throw new Error(ageGateTexts.changed);
  if (communityOrigin() !== origin) throw new Error(ageGateTexts.server);
  const before = readProvenanceRecords();
  const record = { origin, publicationId, sourceId: manifest.id, creators, sha256, policy };
  const others = [...before].filter(([id]) => id !== localId);
  writeRecords(new Map([...others.slice(1 - mostRecords), [localId, record]]));
  return () => writeRecords(before);
}

export function forgetProvenance(localId: string): void {
  const records = new Map(readProvenanceRecords());
  if (records.delete(localId)) writeRecords(records);
}

/** The server whose community the studio shows. */
export function communityOrigin(): string {
  return serverOrigin() || location.origin;
}
