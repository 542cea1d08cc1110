/** The browser's windows tell each other here which project or design one of them has just written or deleted. */
const channelName = 'frestovane-projects';

/** What a record holds now; no state when it was deleted. */
export interface StoredChange {
  key: string;
  state: string | undefined;
}

export function announceChange(change: StoredChange): void {
  const channel = new BroadcastChannel(channelName);
  channel.postMessage(change);
  channel.close();
}

/** Hears of every change of a project or design on this device, those of its own window included. The result ends that. */
export function watchStoredChanges(react: (change: StoredChange) => void): () => void {
  const channel = new BroadcastChannel(channelName);
  channel.onmessage = ({ data }: MessageEvent<StoredChange>) => react(data);
  return () => channel.close();
}
