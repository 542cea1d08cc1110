import { searchForm } from '#basics';
import { packTextSync, unpack } from '../answers/packedText';
import { picturesIn } from '../answers/picturesIn';
import { diskSpace } from '../database/freeSpace';
import type { Database } from '../database/openDatabase';
import { designDetailsIn, designIn, kitWithPlainDesign } from '../kits/KitContent';
import { jsonWithPlainPictures } from './jsonWithPlainPictures';
import type { PublicationKind } from './Publication';
import { stateName } from './stateName';

/**
 * Publications from earlier versions of the studio, of which a step of the tables has made a list: their photos may still tell where they were taken, and
 * searches find them by older rules. All of them take up to hours and as much of the disk as they are large, so each is a small write of its own. Nobody
 * gets one that is still on the list.
 */
export interface Renewal {
  /** The ids of those that wait, the newest first. */
  list(): string[];
  /** Does nothing for those that don't wait. Returns false where the disk has too little room for it: people's own work needs the rest. */
  renew(id: string): boolean;
  /** What is shown of a publication, packed. */
  content(id: string): Buffer | undefined;
  /** What lists say of a publication that waits: it goes out renewed, also where the disk has no room to store it so. */
  details(row: { id: string; details: string }): string;
  /**
   * What `find` gives once all of it is renewed, as far as that is possible, one after another. Within a transaction nothing is: others would wait for all of
   * it, and on a full disk the rest would go as well.
   */
  renewed<Row extends { id: string; isOlder: 0 | 1 }>(find: () => Row[]): Generator<void, Row[]>;
}

/** For queries that `renewed` gets: whether the publication is on the list. */
export const isOlder = 'number IN (SELECT number FROM olderPublications) AS isOlder';

/** For queries: what a publication is found by, also while it waits. */
export const findableText = 'iif(number IN (SELECT number FROM olderPublications), searchForm(searchText), searchText)';

export function createRenewal(database: Database, readFreeSpace = () => diskSpace(database)): Renewal {
  const list = database
    .prepare<[], string>('SELECT id FROM publications JOIN olderPublications USING (number) ORDER BY number DESC')
    .pluck();
  const findOlder = database
    .prepare<[string], number>('SELECT number FROM publications JOIN olderPublications USING (number) WHERE id = ?')
    .pluck();
  const forget = database.prepare('DELETE FROM olderPublications WHERE number = ?');
  const readContent = database.prepare<[string], Buffer>('SELECT content FROM publications WHERE id = ?').pluck();
  const renameRejection = database.prepare(
    'UPDATE OR IGNORE rejections SET state = ? WHERE publicationId = ? AND state = ?',
  );
  const states = [
    ['publications', 'id'],
    ['corrections', 'publicationId'],
  ].map(([table, key]) => ({
    read: database.prepare<[string], State>(`
      SELECT (SELECT kind FROM publications WHERE publications.id = state.${key}) AS kind, title, description, searchText, details, byteLength, content
      FROM ${table} AS state WHERE ${key} = ?`),
    write: database.prepare<[State & { id: string }]>(`
      UPDATE ${table} SET searchText = @searchText, details = @details, byteLength = @byteLength, content = @content
      WHERE ${key} = @id`),
  }));

  const measure = database
    .prepare<[string], number>(`
      SELECT length(content) + (SELECT total(length(content)) FROM corrections WHERE publicationId = id)
      FROM publications WHERE id = ?`)
    .pluck();
  /** By those that are stored. */
  const plainDetails = new Map<string, string>();

  const write = database.transaction((id: string) => {
    const number = findOlder.get(id);
    if (number === undefined) return;
    for (const { read, write } of states) {
      const state = read.get(id);
      const renewed = state && renewedState(state);
      if (!renewed || renewed === state) continue;
      write.run({ ...renewed, id });
      renameRejection.run(stateName(renewed), id, stateName(state));
    }
    forget.run(number);
  });

  function renew(id: string): boolean {
    if (findOlder.get(id) === undefined) return true;
    // For a while it lies there twice, and in the journal.
    if (readFreeSpace() < Math.max(leastSpace, 3 * (measure.get(id) ?? 0))) return false;
    try {
      write.immediate(id);
      return true;
    } catch (failure) {
      if (/^SQLITE_(FULL|IOERR_SHM)/.test(Object(failure).code)) return false;
      throw failure;
    }
  }

  /** Whether it is renewed. A damaged one takes no others along; `renewBesideWork` tells of it. */
  function tryToRenew(id: string): boolean {
    try {
      return renew(id);
    } catch {
      return false;
    }
  }

  return {
    list: () => list.all(),
    renew,
    content(id) {
      if (tryToRenew(id)) return readContent.get(id);
      const state = states[0].read.get(id);
      return state && renewedState(state).content;
    },
    details({ id, details }) {
      const known = plainDetails.get(details);
      if (known !== undefined) return known;
      const state = states[0].read.get(id);
      const json = state && plainJson(state);
      const plain = json ? detailsOf(state, json) : details;
      plainDetails.set(details, plain);
      return plain;
    },
    *renewed(find) {
      const rows = find();
      const older = database.inTransaction ? [] : rows.filter((row) => row.isOlder);
      for (const { id } of older) {
        tryToRenew(id);
        yield;
      }
      return older.length ? find() : rows;
    },
  };
}

/** Bytes that people's work has for itself: everybody who signs in writes a little. */
export const leastSpace = 16 * 1024 * 1024;

interface State {
  kind: PublicationKind;
  title: string;
  description: string;
  searchText: string;
  /** JSON text. */
  details: string;
  byteLength: number;
  content: Buffer;
}

/** The very same state where nothing is to be changed. */
function renewedState(state: State): State {
  const searchText = searchForm(`${state.title} ${state.description}`);
  const json = plainJson(state);
  if (!json) return searchText === state.searchText ? state : { ...state, searchText };
  const content = packTextSync(json, state.kind === 'kit' ? [...picturesIn(json), designIn(json)] : undefined);
  return { ...state, searchText, details: detailsOf(state, json), byteLength: json.length, content };
}

function detailsOf(state: State, json: Buffer): string {
  const details = JSON.parse(state.details);
  if (details.design) Object.assign(details.design, designDetailsIn(json));
  return JSON.stringify(details);
}

/** Nothing where no photo tells where it was taken, and for what is damaged, which nobody can open. */
function plainJson({ kind, content }: State): Buffer | undefined {
  try {
    const json = unpack(content);
    const withPlainPictures = jsonWithPlainPictures(json);
    const plain = kind === 'kit' ? kitWithPlainDesign(withPlainPictures) : withPlainPictures;
    return plain === json ? undefined : plain;
  } catch (failure) {
    console.warn('A publication can’t be read:', failure);
    return undefined;
  }
}
