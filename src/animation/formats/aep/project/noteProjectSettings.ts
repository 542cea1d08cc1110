/*
 * Looks for signs of deeper colour and of colour management among the project's chunks, and adds
 * at most one warning for each of the two to the state's issues. Nothing is converted here.
 */
import { isRecord } from '#basics';
import type { AepChunk } from '../container/AepChunk';
import { riffChunkData } from '../container/findRiffChunk';
import { type AepReadState, addAepWarning } from './AepReadState';
import { parseJsonRecord } from './parseJsonRecord';

/** Warns of settings of the whole project that change its colours. */
export function noteProjectSettings(chunks: readonly AepChunk[], state: AepReadState): void {
  const header = riffChunkData(chunks, 'nnhd');
  // A header that is absent or too short gives undefined, and so no warning.
  if (header?.[24]) {
    const message =
      'This 16/32-bpc project will use the Frestovane 8-bit color pipeline; HDR/out-of-range colors are blocked separately.';
    addAepWarning(state, 'project-color-depth', message);
  }

  const profile = riffChunkData(chunks, 'cpid');
  const isManaged = settingsBehind('pcms', chunks).some(({ colorManagementSystem }) => colorManagementSystem === 1);
  const isLinear = ['lnrp', 'lnrb'].some((tag) => riffChunkData(chunks, tag));
  // Any one of three signs is enough: a profile, the setting in the JSON text, or linear blending.
  // A profile counts only if it has 16 bytes and at least one differs from 255.
  if (!(profile?.length === 16 && profile.some((byte) => byte !== 255)) && !isManaged && !isLinear) return;
  const name = settingsBehind('PwCs', chunks)
    .map(({ baseColorProfile }) => isRecord(baseColorProfile) && baseColorProfile.colorProfileName)
    .find((value) => typeof value === 'string');
  const message = `After Effects color management${name ? ` (${name.slice(0, 255)})` : ''}${isLinear ? ' and linear blending' : ''} is not reproduced: Frestovane preserves numerical components and interprets them as sRGB, so colors can differ.`;
  addAepWarning(state, 'project-color-management', message);
}

/** The records in the texts that directly follow chunks with the tag. */
function settingsBehind(tag: string, chunks: readonly AepChunk[]): Record<string, unknown>[] {
  // The text must come right after its tag, so `k - 1` has to index the unfiltered list. Longer
  // texts are passed over before parsing.
  return chunks
    .filter((chunk, k) => chunk.tag === 'Utf8' && chunk.data.length <= 65_536 && chunks[k - 1]?.tag === tag)
    .map(({ data }) => parseJsonRecord(data));
}
