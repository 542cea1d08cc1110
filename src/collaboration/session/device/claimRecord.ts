import { generateId } from '#basics';
import { listWindowRecords, windowMark } from './collaborationCache';

/** The record of a shared project that belongs to this window alone. */
export interface ClaimedRecord {
  readonly key: string;
  /** The keys of what windows that are gone have left; nobody else will read it. */
  readonly left: readonly string[];
  release(): void;
}

type Message = { readonly asks: string; readonly id: string } | { readonly holds: string };

/** How long other windows may take to say what they hold. */
const answerMs = 150;

/** Two windows on one project would overwrite each other's edits, so the second gets a record of its own. The next opening reads it. */
export function claimRecord(key: string): Promise<ClaimedRecord> {
  // Only safe addresses have locks, and a server at home is none.
  const locks = globalThis.navigator?.locks;
  return locks ? claimByLock(locks, key) : claimByAsking(key);
}

/** A window has its lock for as long as it lives, also while the device lets it sleep. */
async function claimByLock(locks: LockManager, key: string): Promise<ClaimedRecord> {
  const ownKey = key + windowMark + generateId();
  let release = await takeLock(locks, key);
  if (!release) {
    // This window may have given it back just now.
    await new Promise((resolve) => setTimeout(resolve, answerMs));
    release = await takeLock(locks, key);
  }
  if (!release) return { key: ownKey, left: [], release: (await takeLock(locks, ownKey)) ?? (() => {}) };
  const { held = [] } = await locks.query();
  const taken = new Set(held.map(({ name }) => name));
  return { key, left: (await listWindowRecords(key)).filter((each) => !taken.has(lockOf(each))), release };
}

const lockOf = (key: string) => `frestovane-collaboration:${key}`;

/** What gives the lock back, unless another window has it. */
function takeLock(locks: LockManager, key: string): Promise<(() => void) | undefined> {
  return new Promise((resolve, reject) => {
    const hold = (lock: Lock | null) => (lock ? new Promise<void>((release) => resolve(release)) : resolve(undefined));
    locks.request(lockOf(key), { ifAvailable: true }, hold).catch(reject);
  });
}

async function claimByAsking(key: string): Promise<ClaimedRecord> {
  const id = generateId();
  const taken = new Set<string>();
  let held = '';
  const channel = new BroadcastChannel('frestovane-collaboration');
  const tell = (message: Message) => channel.postMessage(message);
  channel.onmessage = ({ data }: MessageEvent<Message>) => {
    if ('holds' in data) taken.add(data.holds);
    else if (data.asks !== key) return;
    // Of two that ask at the same time the one with the smaller id gets it.
    else if (held || id < data.id) tell({ holds: held || key });
    else taken.add(key);
  };
  tell({ asks: key, id });
  await new Promise((resolve) => setTimeout(resolve, answerMs));
  const isFirst = !taken.has(key);
  held = isFirst ? key : key + windowMark + id;
  const left = isFirst ? (await listWindowRecords(key)).filter((each) => !taken.has(each)) : [];
  return { key: held, left, release: () => channel.close() };
}
