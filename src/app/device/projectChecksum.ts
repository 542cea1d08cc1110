import { bytesToHex } from '@noble/hashes/utils.js';
import type { AnimationProject } from '#animation/document';
import { packText } from '#platform';

/** What the server calls this state of a project: the checksum and the length that end its packed text. */
export async function projectChecksum(project: AnimationProject): Promise<string> {
  return bytesToHex((await packText(JSON.stringify(project))).slice(-8));
}
