import { generateId } from '#basics';
import { listRecords, windowMark } from './collaborationCache';

/** A window's own part of what the device keeps of a shared project. */
export interface ClaimedRecord {
  /** The key of the record that belongs to this window alone. */
  readonly key: string;
  /** Hands over the keys of what windows that are gone have left, one after another. Nobody else reads them meanwhile. */
  takeLeft(take: (key: string) => Promise<void>): Promise<void>;
  release(): void;
}

/** How long other windows may take to say what they hold. */
const answerMs = 150;

/** Two windows on one project would overwrite each other's edits, so the second gets a record of its own. */
export async function claimRecord(key: string): Promise<ClaimedRecord> {
  let ownKey = key;
  let release = await holdRecord(key);
  if (!release) {
    // Another window may have given it back just now.
    await answerTime();
    release = await holdRecord(key);
  }
  if (!release) {
    ownKey = key + windowMark + generateId();
    release = await holdRecord(ownKey);
  }
  return {
    key: ownKey,
    async takeLeft(take) {
      let failure: unknown;
      for (const left of await listRecords(key)) {
        if (left === ownKey) continue;
        const giveBack = await holdRecord(left);
        const isTaken = giveBack && take(left).finally(giveBack);
        // One that can't be read keeps nothing else from being taken over.
        await isTaken?.catch((reason) => {
          failure = reason;
        });
      }
      if (failure) throw failure;
    },
    release: () => release?.(),
  };
}

/** What gives the record back, unless another window has it. */
function holdRecord(key: string): Promise<(() => void) | undefined> {
  // Only safe addresses have locks, and a server at home is none.
  const locks = globalThis.navigator?.locks;
  return locks ? holdByLock(locks, key) : holdByAsking(key);
}

/** A window has its locks for as long as it lives, also while the device lets it sleep. */
function holdByLock(locks: LockManager, key: string): Promise<(() => void) | undefined> {
  return new Promise((resolve, reject) => {
    const hold = (lock: Lock | null) => (lock ? new Promise<void>((release) => resolve(release)) : resolve(undefined));
    locks.request(`frestovane-collaboration:${key}`, { ifAvailable: true }, hold).catch(reject);
  });
}

type Message = { readonly asks: string; readonly id: string } | { readonly holds: string };

async function holdByAsking(key: string): Promise<(() => void) | undefined> {
  const id = generateId();
  let isHeld = false;
  let isTaken = false;
  const channel = new BroadcastChannel('frestovane-collaboration');
  const tell = (message: Message) => channel.postMessage(message);
  channel.onmessage = ({ data }: MessageEvent<Message>) => {
    if ('holds' in data) isTaken ||= data.holds === key;
    else if (data.asks !== key) return;
    // When two ask at the same time, the one with the smaller id gets it.
    else if (isHeld || id < data.id) tell({ holds: key });
    else isTaken = true;
  };
  tell({ asks: key, id });
  await answerTime();
  if (isTaken) {
    channel.close();
    return undefined;
  }
  isHeld = true;
  return () => channel.close();
}

const answerTime = () => new Promise((resolve) => setTimeout(resolve, answerMs));
