import { bytesToHex } from '@noble/hashes/utils.js';
import type { AnimationProject } from '#animation/document';

/** What the server calls this state of a project: the checksum and the length that end its packed text. */
export async function projectChecksum(project: AnimationProject): Promise<string> {
  const packed = new Blob([JSON.stringify(project)]).stream().pipeThrough(new CompressionStream('gzip'));
  const end = new Uint8Array(await new Response(packed).arrayBuffer()).slice(-8);
  return bytesToHex(end);
}
