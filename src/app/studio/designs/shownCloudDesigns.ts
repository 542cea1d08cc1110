import type { RemoteDesignInfo } from '#design/host';
import type { StudioState } from '../StudioState';

/** The server's designs, once they are loaded for this account. */
export function shownCloudDesigns({ account, cloudDesigns }: StudioState): RemoteDesignInfo[] {
  const isOwn = cloudDesigns?.scope === account.scope && cloudDesigns.epoch === account.epoch;
  return isOwn ? cloudDesigns.items : notLoaded;
}

const notLoaded: RemoteDesignInfo[] = [];
