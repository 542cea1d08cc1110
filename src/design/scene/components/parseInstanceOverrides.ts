/*
 * Stored data of unknown shape becomes fresh override maps: `pairs` sifts each list, and
 * `readFields` unwraps its entries into the map it is given.
 */
import { isRecord } from '#basics';
import { createInstanceOverrides, type InstanceOverridesDraft } from './InstanceOverrides';

/** Reads overrides from their stored form, lists of pairs; whatever is no such pair is left out. */
export function parseInstanceOverrides(stored: unknown): InstanceOverridesDraft {
  const overrides = createInstanceOverrides();
  if (!isRecord(stored)) return overrides;
  readFields(stored.self, overrides.self);
  for (const [nodeId, fields] of pairs(stored.descendants)) {
    // A repeated node id replaces the earlier fields whole; they are not merged.
    overrides.descendants.set(nodeId, readFields(fields, new Map()));
  }
  return overrides;
}

function readFields(stored: unknown, fields: Map<string, unknown>): Map<string, unknown> {
  for (const [field, entry] of pairs(stored)) {
    if (!isRecord(entry)) continue;
    // The key stays with the value undefined, so `has` still finds the override.
    if (entry.defined === false) fields.set(field, undefined);
    // Cloned, so the overrides share no objects with `stored`.
    if (entry.defined === true && 'value' in entry) fields.set(field, structuredClone(entry.value));
  }
  return fields;
}

function pairs(stored: unknown): [string, unknown][] {
  if (!Array.isArray(stored)) return [];
  return stored.filter((pair) => Array.isArray(pair) && pair.length === 2 && typeof pair[0] === 'string');
}
