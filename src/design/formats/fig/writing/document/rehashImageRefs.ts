import { bytesToHex, ENGINE_PLUGIN_ID, NodeMetadataKeys } from '#design/scene';
import { hexToBytes } from '../../images/hexToBytes';
import { hashImageBytes } from '../../images/imageBytes';
import { visitImages } from '../../images/visitImages';
import type * as Fig from '../../schema/FigRecords';

/**
 * Gives every picture in the records the hash of its bytes, by which files name it, and tells the new hash of each old one that the records name,
 * beside those that are told already. The records change in place.
 */
export function rehashImageRefs(
  records: readonly Fig.NodeChange[],
  images: ReadonlyMap<string, Uint8Array>,
  hashes = new Map<string, string>(),
): ReadonlyMap<string, string> {
  const newHash = (old: string) => {
    const bytes = images.get(old);
    if (bytes && !hashes.has(old)) hashes.set(old, hashImageBytes(bytes));
    return hashes.get(old) ?? old;
  };
  const passes = (value: object) => {
    if (!isPluginData(value)) return false;
    rehashShader(value, newHash);
    return true;
  };
  visitImages(
    records,
    (image) => {
      image.hash = rehashed(image.hash, newHash);
    },
    passes,
  );
  return hashes;
}

function rehashed(hash: string | Uint8Array, newHash: (old: string) => string): string | Uint8Array {
  if (typeof hash === 'string') return newHash(hash);
  const old = bytesToHex(hash);
  const current = newHash(old);
  return current === old ? hash : hexToBytes(current);
}

function isPluginData(value: object): value is Fig.PluginData {
  return 'pluginID' in value && 'key' in value;
}

function rehashShader(entry: Fig.PluginData, newHash: (old: string) => string): void {
  if (entry.pluginID !== ENGINE_PLUGIN_ID || entry.key !== NodeMetadataKeys.shader.key) return;
  const shader = NodeMetadataKeys.shader.decode(entry.value);
  if (!shader?.image) return;
  const image = newHash(shader.image);
  if (image !== shader.image) entry.value = NodeMetadataKeys.shader.encode({ ...shader, image });
}
