import type { DBSchema } from 'idb';
import { connectDatabase } from './connectDatabase';
import { fillSpaceReserve } from './spaceReserve';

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

/** What edits began from, and when they did. */
interface Note {
  key: string;
  inStep: Copy;
  editedAt: number;
  /** The same by the page's own clock, which nobody sets. Only this page can read it. */
  editedIn?: { page: number; ms: number };
}

interface NoteSchema extends DBSchema {
  projects: { key: string; value: Note };
  designs: NoteSchema['projects'];
}

/**
 * Remembers on the device what the last edits began from, until the cloud has them. Whoever comes back to a project can begin before it has what they did
 * at another device: then the edits go on top of that, since they came later. It takes both to tell that from versions that have parted, also for the
 * next page where one has ended before it could send its edits.
 */
export function createLastInStep<Stored extends Copy>(store: 'projects' | 'designs') {
  let lastTurn: Promise<unknown> = Promise.resolve();

  /** One after another. Edits that nobody knows the beginning of become a version of their own, so none waits for this. */
  function inNotes<Result>(
    work: (notes: Awaited<ReturnType<typeof open>>) => Promise<Result>,
  ): Promise<Result | undefined> {
    const turn = lastTurn
      .then(open)
      .then(work)
      .catch((failure) => void console.warn('The device doesn’t remember what edits began from:', failure));
    lastTurn = turn;
    return turn;
  }

  /** Hears what an edit takes the place of. */
  function noteEdit(key: string, replaced: Stored, leftAt?: number): void {
    if (replaced.dirty || replaced.baseVersion === undefined) return;
    const editedIn = { page: performance.timeOrigin, ms: performance.now() };
    const begin = leftAt === undefined ? { editedAt: Date.now(), editedIn } : { editedAt: leftAt };
    inNotes(async (notes) => {
      // The edits themselves come first.
      if (await fillSpaceReserve()) await notes.put(store, { key, inStep: replaced, ...begin });
    });
  }

  /** What the edits of a copy began from, if the cloud had its newer version by then, and nothing where nobody knows that. No two clocks are compared. */
  async function find(key: string, edited: Copy, askAge: AskAge<Stored>): Promise<Stored | undefined> {
    if (!edited.dirty || edited.baseVersion === undefined) return;
    const note = await inNotes((notes) => notes.get(store, key));
    if (note?.inStep.baseVersion !== edited.baseVersion) return;
    const found = note as Note & { inStep: Stored }; // only `noteEdit` writes there
    const secondsOfEdits = ageOf(found) / 1000;
    const seconds = await askAge(found.inStep);
    // It counts whole ones.
    return typeof seconds === 'number' && seconds + 1 > secondsOfEdits ? found.inStep : undefined;
  }

  return {
    noteEdit,
    find,
    /** The cloud has all edits. */
    forget: (key: string) => void inNotes((notes) => notes.delete(store, key)),
    /** Forgets what other pages have left there and nobody needs. */
    tidy: (read: (key: string) => Promise<Partial<Copy> | undefined>) =>
      inNotes(async (notes) => {
        for (const key of await notes.getAllKeys(store)) {
          const copy = await read(key);
          if (!copy || copy.dirty === false) await notes.delete(store, key);
        }
      }),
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

/** How old edits are, at least. Where somebody has set the clock back since, it is unknown, so they may be older than anything. */
function ageOf({ editedAt, editedIn }: Note): number {
  const age = Date.now() - editedAt;
  if (age < 0) return Number.POSITIVE_INFINITY;
  // The page's clock may have stood while the device slept.
  return editedIn?.page === performance.timeOrigin ? Math.max(age, performance.now() - editedIn.ms) : age;
}

const open = connectDatabase<NoteSchema>('frestovane-in-step', 1, (database) => {
  database.createObjectStore('projects', { keyPath: 'key' });
  database.createObjectStore('designs', { keyPath: 'key' });
});
