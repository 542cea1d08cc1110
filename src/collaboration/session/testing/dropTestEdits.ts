import { withoutEdits } from '../device/collaborationCache';
import type { CollaborationCacheEntry } from '../SessionState';

/** Drops the edits of a record as the studio does. */
export function dropTestEdits(device: Map<string, CollaborationCacheEntry>, key: string): void {
  const left = withoutEdits(key, device.get(key));
  if (left) device.set(key, left);
  else device.delete(key);
}
