import { searchForm } from '#basics';
import { packTextSync, unpack, unpackedSize } from '../answers/packedText';
import type { Database } from '../database/openDatabase';
import { kitDetails, kitWithPlainDesign } from '../kits/KitContent';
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
  /** Does nothing for those that don't wait. */
  renew(id: string): void;
  /** What is shown of a publication, packed. */
  content(id: string): Buffer | undefined;
  /**
   * What `find` gives once all of it is renewed, as far as that is possible. Within a transaction nothing is: others would wait for all of it, and on a full
   * disk the rest would go as well.
   */
  renewed<Row extends { id: string; isOlder: 0 | 1 }>(find: () => Row[]): Row[];
}

/** For queries that `renewed` gets: whether the publication is on the list. */
export const isOlder = 'number IN (SELECT number FROM olderPublications) AS isOlder';

export function createRenewal(database: Database): Renewal {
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

  const renew = database.transaction((id: string) => {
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

  /** Whether it is renewed. A damaged one takes no others along; `renewBesideWork` tells of it. */
  function tryToRenew(id: string): boolean {
    try {
      renew.immediate(id);
      return true;
    } catch {
      return false;
    }
  }

  return {
    list: () => list.all(),
    renew: renew.immediate,
    content(id) {
      if (findOlder.get(id) === undefined || tryToRenew(id)) return readContent.get(id);
      const state = states[0].read.get(id);
      return state && renewedState(state).content;
    },
    renewed(find) {
      const rows = find();
      const older = database.inTransaction ? [] : rows.filter((row) => row.isOlder);
      for (const { id } of older) tryToRenew(id);
      return older.length ? find() : rows;
    },
  };
}

/** Whether the disk has no room at the moment, or somebody else writes for long. */
export const isPassing = (failure: unknown) => /^SQLITE_(FULL|BUSY|IOERR_SHM)/.test(Object(failure).code);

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
  const content = plainContent(state);
  if (content === state.content) return searchText === state.searchText ? state : { ...state, searchText };
  const details = JSON.parse(state.details);
  if (details.design) Object.assign(details.design, kitDetails(content).design);
  return { ...state, searchText, details: JSON.stringify(details), byteLength: unpackedSize(content), content };
}

/** What is damaged stays as it is: nobody can open it. */
function plainContent({ kind, content }: State): Buffer {
  try {
    const json = unpack(content);
    const withPlainPictures = jsonWithPlainPictures(json);
    const plain = kind === 'kit' ? kitWithPlainDesign(withPlainPictures) : withPlainPictures;
    return plain === json ? content : packTextSync(plain);
  } catch (failure) {
    console.warn('A publication can’t be read:', failure);
    return content;
  }
}
