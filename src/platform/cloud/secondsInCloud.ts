import { askServer } from './askServer';
import { isUnknownRequest } from './isUnknownRequest';

/** A project or design, and what the edits that a device has of it began from: the checksum of a project, the date of a design. */
export interface EditedItem {
  kind: 'project' | 'design';
  id: string;
  from: string;
}

/** For how long the server has had its version. Nothing where it can't tell, as other servers can't, or never had what the edits began from. */
export async function secondsInCloud(edited: EditedItem, userId: string): Promise<number | undefined> {
  try {
    const { seconds } = await askServer('GET /api/sync/age', { query: { userId, ...edited }, cache: 'no-store' });
    return typeof seconds === 'number' ? seconds : undefined;
  } catch (failure) {
    if (!isUnknownRequest(failure)) throw failure;
  }
}
