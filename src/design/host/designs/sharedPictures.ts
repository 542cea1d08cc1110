import { isUnknownRequest, sha256HexBeside } from '#platform';
import { downloadDesignPicture, largestPicture, uploadDesignPicture } from '../cloud/designRequests';
import { getDesignPicture, keepDesignPicture } from './designPictures';

/** What a user's server has of a design. */
export interface CloudState {
  readonly userId: string;
  readonly updatedAt: string;
  /** The device has an older state, or none. */
  readonly isNewer: boolean;
}

/** Lets the user's other devices show what a design looks like, once the server has it. Nobody waits for that. */
export async function shareDesignPicture(id: string, scope: string, userId: string): Promise<void> {
  try {
    const picture = await getDesignPicture(id, scope);
    if (!picture || picture.length > largestPicture) return;
    const hash = await sha256HexBeside(picture.slice());
    if (sent.get(id) === hash) return;
    await uploadDesignPicture(id, picture, userId);
    sent.set(id, hash);
  } catch (failure) {
    if (!isUnknownRequest(failure)) console.warn('The picture of a design was not sent:', failure);
  }
}

/** What this page has sent, as hashes by the designs' ids: many saves leave the picture as it is. */
const sent = new Map<string, string>();

/** The picture that another device has shared of a design. */
export async function getCloudPicture(id: string, scope: string, cloud: CloudState): Promise<Uint8Array | undefined> {
  const { userId, updatedAt } = cloud;
  const kept = await getDesignPicture(id, scope, updatedAt);
  if (kept) return kept;
  try {
    const picture = await downloadDesignPicture(id, userId);
    if (picture) await keepDesignPicture(id, scope, picture, updatedAt);
    return picture;
  } catch (failure) {
    if (!isUnknownRequest(failure)) console.warn('The picture of a design did not come:', failure);
    return undefined;
  }
}
