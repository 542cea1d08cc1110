import { isUnknownRequest, sha256HexBeside } from '#platform';
import { downloadDesignPicture, largestPicture, uploadDesignPicture } from '../cloud/designRequests';
import { getDesignPicture, keepDesignPicture } from './designPictures';
import { listDesigns } from './designStore';

/** How a user's server has a design. */
export interface CloudState {
  /** Whom it answers; nobody without a connection. */
  readonly userId: string | undefined;
  /** The device has an older state, or none. */
  readonly isNewer: boolean;
}

/** Lets the user's other devices show what a design looks like, once the server has it as it is here. Nobody waits for that. */
export async function shareDesignPicture(id: string, scope: string, userId: string): Promise<void> {
  try {
    const design = (await listDesigns(scope)).find((each) => each.id === id);
    const picture = await getDesignPicture(id, scope);
    if (!design?.baseVersion || design.dirty || !picture || picture.length > largestPicture) return;
    const hash = await sha256HexBeside(picture.slice());
    if (sent.get(`${userId} ${id}`) === hash) return;
    await uploadDesignPicture(id, picture, design.baseVersion, userId);
    sent.set(`${userId} ${id}`, hash);
  } catch (failure) {
    if (!isUnknownRequest(failure)) console.warn('The picture of a design was not sent:', failure);
  }
}

/** What this page has sent, as hashes: many saves leave the picture as it is. */
const sent = new Map<string, string>();

/** The picture that another device has shared of a design. That comes a little later than the design, so the server is asked each time. */
export async function getCloudPicture(id: string, scope: string, userId?: string): Promise<Uint8Array | undefined> {
  const kept = await getDesignPicture(id, scope, 'cloud');
  if (!userId) return kept;
  try {
    const known = kept && (await sha256HexBeside(kept.slice()));
    const picture = await downloadDesignPicture(id, userId, known);
    if (picture === 'known') return kept;
    if (picture) await keepDesignPicture(id, scope, picture, 'cloud');
    return picture;
  } catch (failure) {
    if (!isUnknownRequest(failure)) console.warn('The picture of a design did not come:', failure);
    return kept;
  }
}
