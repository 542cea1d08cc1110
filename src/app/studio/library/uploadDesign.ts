import type { RemoteDesignInfo } from '#design/host';
import { shownCloudDesigns } from '../designs/shownCloudDesigns';
import type { Studio } from '../Studio';
import { without } from './listProject';
import type { CloudItem } from './UploadQueue';

/** Sends a design's changes to the server; the design library checks what it confirms. */
export async function uploadDesign(studio: Studio, { id, context, userId, isLive }: CloudItem): Promise<void> {
  if (!studio.rooms.has('designLibrary')) return;
  const designs = await studio.rooms.load('designLibrary');
  const record = await designs.getDesign(id, context.scope);
  if (!record?.dirty || !isLive()) return;
  if (record.conflict) throw new Error('Есть разные версии · создайте копию');
  const { design } = await designs.uploadDesign(record.document, record.baseVersion, undefined, userId);
  await designs.acknowledgeDesign(record.document, context.scope, design.version);
  if (studio.account.isAccountCurrent(context)) listCloudDesign(studio, design);
}

/** Puts a confirmed design into the server's list, unless that knows a later version. */
function listCloudDesign({ state, store }: Studio, design: RemoteDesignInfo): void {
  const { scope, epoch } = state.account;
  const items = shownCloudDesigns(state);
  if (items.some(({ id, version }) => id === design.id && version > design.version)) return;
  store.setState({ cloudDesigns: { scope, epoch, items: [...without(items, design.id), design] } });
}
