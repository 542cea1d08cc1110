import { createWindowNote } from './createWindowNote';

/** What a device has of a project or design, and the version of the cloud that it comes from. */
interface Copy {
  dirty: boolean;
  baseVersion?: number | undefined;
  conflict?: boolean | undefined;
}

type Change<Stored> = (stored: Stored | undefined) => Stored | null | undefined;

/** For how many seconds the cloud has had its newest version, if it also had `inStep`. */
type AskAge<Stored> = (inStep: Stored) => Promise<number | '' | undefined>;

/** A newer version of the cloud, and how this device keeps what it belongs to. */
interface NewerVersion<Stored> {
  key: string;
  askAge: AskAge<Stored>;
  /** Changes the record in one transaction. */
  update(change: Change<Stored>): Promise<void>;
  stateOf(stored: Stored): string;
  /** The record with the newer version, or in conflict with it. */
  take: Change<Stored>;
  /** Gives what puts the edits that made `edited` of `inStep` on top of the newer version; nothing where they don't fit there. */
  join(inStep: Stored, edited: Stored): Promise<((taken: Stored) => Stored) | undefined>;
}

/**
 * Remembers what the last edits began from, for all windows of the browser. Whoever comes back to an open project can begin before it has what they did
 * at another device: then the edits go on top of that, since they came later. It takes both to tell that from versions that have parted.
 */
export function createLastInStep<Stored extends Copy>() {
  const last = createWindowNote<{ inStep: Stored; editedAt: number }>();
  const nameOf = (key: string, { baseVersion }: Copy) => `frestovane-in-step ${key} ${baseVersion}`;

  /** Hears what an edit takes the place of. */
  function noteEdit(key: string, replaced: Stored): void {
    if (!replaced.dirty) last.keep(nameOf(key, replaced), { inStep: replaced, editedAt: Date.now() });
  }

  /** What the edits of a copy began from, if the cloud had its newer version by then, and nothing where nobody knows that. No two clocks are compared. */
  async function find(key: string, edited: Copy, askAge: AskAge<Stored>): Promise<Stored | undefined> {
    const found = edited.dirty && edited.baseVersion !== undefined && (await last.find(nameOf(key, edited)));
    if (!found) return;
    const secondsOfEdits = (Date.now() - found.editedAt) / 1000;
    const seconds = await askAge(found.inStep);
    // It counts whole ones.
    return typeof seconds === 'number' && seconds + 1 > secondsOfEdits ? found.inStep : undefined;
  }

  return {
    noteEdit,
    find,
    /** Keeps a newer version, under edits that began only since the cloud had it. With others it is in conflict. */
    async takeUnderEdits({ key, askAge, update, stateOf, take, join }: NewerVersion<Stored>): Promise<void> {
      /** What would be in conflict, and what puts its edits on top. */
      let parted: Stored | undefined;
      let putOnTop: ((taken: Stored) => Stored) | undefined;
      for (;;) {
        const tried = parted;
        parted = undefined;
        await update((stored) => {
          const changed = take(stored);
          if (!stored || !changed?.conflict) return changed;
          if (!tried || stateOf(tried) !== stateOf(stored)) {
            parted = stored;
            return;
          }
          const taken = putOnTop && take({ ...stored, dirty: false });
          if (!putOnTop || !taken) return changed;
          noteEdit(key, taken);
          return putOnTop(taken);
        });
        if (!parted) return;
        const inStep = await find(key, parted, askAge);
        putOnTop = inStep && (await join(inStep, parted));
      }
    },
  };
}
