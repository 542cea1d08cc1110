import { sha256Hex } from '#platform';
import type { PluginManifest } from '../PluginManifest';

/** The digest that the server states of a published plugin. The order of the manifest's fields counts. */
export async function packageDigest(manifest: PluginManifest, creators: readonly string[]): Promise<string> {
  return sha256Hex(new TextEncoder().encode(JSON.stringify({ kind: 'extension', package: manifest, creators })));
}
