import { isRecord } from '#basics';

/** What a device has of plugins, or of packs. */
export interface DeviceLibrary<Entry> {
  /** The user's own and those from the community. */
  readonly imported: readonly Entry[];
  /** Ids of those that are in the editor; as `saved` also of built-in ones. */
  readonly installed: readonly string[];
  readonly saved: readonly string[];
}

interface LibraryRules<Entry> {
  readonly builtIn: readonly Entry[];
  readonly mostImported: number;
  idOf(entry: Entry): string;
  /** Reads an entry's file, or throws. */
  parse(text: string): Entry;
  /** What is stored; whatever is wrong with it counts as nothing, and is replaced at the next change. */
  load(): unknown;
  store(library: DeviceLibrary<Entry>): void;
  /** What the user reads when an id belongs to a built-in entry, or to none, and when there is no more room. */
  readonly faults: { readonly idTaken: string; readonly notFound: string; readonly full: string };
}

export function createDeviceLibrary<Entry>(rules: LibraryRules<Entry>) {
  const { builtIn, mostImported, idOf, parse, store, faults } = rules;
  const builtInEntry = (id: string) => builtIn.find((entry) => idOf(entry) === id);

  function read(): DeviceLibrary<Entry> {
    try {
      return normalised(rules.load());
    } catch {
      return emptyLibrary;
    }
  }

  function normalised(stored: unknown): DeviceLibrary<Entry> {
    if (!isRecord(stored)) return emptyLibrary;
    const { imported, installed, saved } = stored;
    if (!Array.isArray(imported) || !Array.isArray(installed) || !Array.isArray(saved)) return emptyLibrary;
    if (imported.length > mostImported) return emptyLibrary;
    const kept = new Map<string, Entry>();
    for (const entry of imported.flatMap(readable))
      if (!builtInEntry(idOf(entry)) && !kept.has(idOf(entry))) kept.set(idOf(entry), entry);
    const known = (ids: readonly unknown[]) =>
      [...new Set(ids)].filter((id): id is string => typeof id === 'string' && (kept.has(id) || !!builtInEntry(id)));
    return { imported: [...kept.values()], installed: known(installed), saved: known(saved) };
  }

  function readable(stored: unknown): Entry[] {
    try {
      return [parse(JSON.stringify(stored))];
    } catch {
      return [];
    }
  }

  const without = (entries: readonly Entry[], id: string) => entries.filter((entry) => idOf(entry) !== id);

  return {
    read,
    /** Adds or renews an entry and puts it into the editor, or takes it out. Gives it as it is stored. */
    install(given: Entry, isInstalled = true): Entry {
      const entry = parse(JSON.stringify(given));
      const id = idOf(entry);
      const own = builtInEntry(id);
      if (own && JSON.stringify(own) !== JSON.stringify(entry)) throw new Error(faults.idTaken);
      const { imported, installed, saved } = read();
      const next = own ? imported : [...without(imported, id), entry];
      if (next.length > mostImported) throw new Error(faults.full);
      store({ imported: next, installed: withMark(installed, id, isInstalled), saved });
      return entry;
    },
    disable(id: string): void {
      const library = read();
      store({ ...library, installed: withMark(library.installed, id, false) });
    },
    /** Forgets an entry; a built-in one only loses its marks. */
    remove(id: string): void {
      const { imported, installed, saved } = read();
      store({
        imported: without(imported, id),
        installed: withMark(installed, id, false),
        saved: withMark(saved, id, false),
      });
    },
    setSaved(id: string, isSaved: boolean): void {
      const library = read();
      if (![...builtIn, ...library.imported].some((entry) => idOf(entry) === id)) throw new Error(faults.notFound);
      store({ ...library, saved: withMark(library.saved, id, isSaved) });
    },
  };
}

const emptyLibrary = { imported: [], installed: [], saved: [] };

/** The ids with this one or without it. */
function withMark(ids: readonly string[], id: string, isMarked: boolean): readonly string[] {
  if (!isMarked) return ids.filter((each) => each !== id);
  return ids.includes(id) ? ids : [...ids, id];
}
