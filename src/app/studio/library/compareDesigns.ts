import type { KnownDesign } from '#design/host';
import type { AccountContext } from '../AccountContext';
import type { OtherRooms } from '../otherRooms';
import type { Studio } from '../Studio';
import { designShelf } from './cloudShelf';

interface Comparison {
  context: AccountContext;
  userId: string;
  isCurrent(): boolean;
  /** What the server's list has to wait for before it counts. */
  untilSent?(): Promise<void>;
  /** Hears that the server has something else than this device. */
  expectNewer?(): void;
}

/** Compares an account's designs on this device with the cloud, or only the one with `onlyId`, and shows and gives what both have. */
export async function compareDesigns(
  studio: Studio,
  { context, userId, isCurrent, untilSent, expectNewer }: Comparison,
  onlyId?: string,
): ReturnType<OtherRooms['designLibrary']['mergeDesignLibrary']> {
  const { scope, epoch } = context;
  const library = await studio.rooms.load('designLibrary');
  const cloud = designShelf(studio.services.server, library, userId);
  const fetchList = async () => {
    const list = await library.fetchDesignList(undefined, userId);
    await untilSent?.();
    return { ...list, cloud };
  };
  const findUnknown = (known: Record<string, KnownDesign>) => {
    expectNewer?.();
    return library.findUnknownDesigns(known, userId);
  };
  const compared = await library.mergeDesignLibrary(scope, fetchList, isCurrent, findUnknown, onlyId);
  if (!compared || !isCurrent()) return;
  studio.store.setState({ cloudDesigns: { scope, epoch, items: compared.designs } });
  return compared;
}
