import type { DesignRecord, RemoteDesignInfo } from '#design/host';
import { conflictText, statusOf } from '#platform';
import { shownCloudDesigns } from '../designs/shownCloudDesigns';
import type { Studio } from '../Studio';
import { compareDesigns } from './compareDesigns';
import { without } from './listProject';
import type { CloudItem } from './UploadQueue';

/** Sends a design's changes to the server; the design library checks what it confirms. */
export async function uploadDesign(studio: Studio, item: CloudItem): Promise<void> {
  const { id, context, userId, isLive } = item;
  const designs = await studio.rooms.load('designLibrary');
  const record = await designs.getDesign(id, context.scope);
  if (!record?.dirty || !isLive()) return;
  if (record.conflict) throw new Error(conflictText(record.isGone));
  try {
    const { document, baseVersion, earlierStates } = record;
    const { design } = await designs.uploadDesign(document, baseVersion, undefined, userId, earlierStates);
    await designs.acknowledgeDesign(document, context.scope, design.version);
    designs.shareDesignPicture(id, context.scope, userId);
    if (studio.account.isAccountCurrent(context)) listCloudDesign(studio, design);
  } catch (failure) {
    if (statusOf(failure) !== 409 || !(await catchUp(studio, item, record))) throw failure;
    await uploadDesign(studio, item);
  }
}

/** Finds out what the server has in place of the refused design's base: often an upload from here whose answer got lost. True when the device knows more than before. */
async function catchUp(
  studio: Studio,
  { id, context, userId, isLive }: CloudItem,
  refused: DesignRecord,
): Promise<boolean> {
  await compareDesigns(studio, { context, userId, isCurrent: isLive }, id);
  const record = await (await studio.rooms.load('designLibrary')).getDesign(id, context.scope);
  return record?.conflict === true || record?.baseVersion !== refused.baseVersion;
}

/** Puts a confirmed design into the server's list, unless that knows a later version. */
function listCloudDesign({ state, store }: Studio, design: RemoteDesignInfo): void {
  const { scope, epoch } = state.account;
  const items = shownCloudDesigns(state);
  if (items.some(({ id, version }) => id === design.id && version > design.version)) return;
  store.setState({ cloudDesigns: { scope, epoch, items: [...without(items, design.id), design] } });
}
