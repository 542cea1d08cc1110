import type { ClaimedRecord } from '../device/claimRecord';

/** What the open windows of each device hold. */
const held = new WeakMap<object, Set<string>>();
let windows = 0;

/** Claims a record as a browser's windows do. Whatever isn't released belongs to a window that is open. */
export async function claimTestRecord(device: Map<string, unknown>, key: string): Promise<ClaimedRecord> {
  const taken = held.get(device) ?? new Set();
  held.set(device, taken);
  const ownKey = taken.has(key) ? `${key}~${++windows}` : key;
  taken.add(ownKey);
  let isHeld = true;
  return {
    key: ownKey,
    async takeLeft(take) {
      for (const left of [...device.keys()]) {
        if (taken.has(left) || left.split('~')[0] !== key) continue;
        taken.add(left);
        await take(left).finally(() => taken.delete(left));
      }
    },
    release() {
      // By then it may be another window's.
      if (isHeld) taken.delete(ownKey);
      isHeld = false;
    },
  };
}
