import type { DesignSummary } from '../designs/DesignDocument';
import { listDesigns } from '../designs/designStore';
import { readPictureAhead } from '../designs/useDesignPicture';

/** The designs on the device as they were last read, by scope: whoever comes to their list has it in the first frame, and what has changed a moment later. */
export const knownDesigns = new Map<string, readonly DesignSummary[]>();

/** Reads what somebody will probably want to see next. */
export async function readDesignsAhead(scope: string): Promise<void> {
  if (knownDesigns.has(scope)) return;
  const designs = await listDesigns(scope);
  await Promise.all(designs.slice(0, mostSeen).map(({ id }) => readPictureAhead(id, scope)));
  // Whoever has come to the list meanwhile has read it anew.
  if (!knownDesigns.has(scope)) knownDesigns.set(scope, designs);
}

/** More cards than these no window shows at once. */
const mostSeen = 12;
