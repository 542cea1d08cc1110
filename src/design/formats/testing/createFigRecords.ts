import type * as Fig from '../fig/schema/FigRecords';

/** The GUID that all of a test's records have in common but for its number. */
export function guid(localID: number): Fig.GUID {
  return { sessionID: 1, localID };
}

export function path(...localIDs: number[]): Fig.GUIDPath {
  return { guids: localIDs.map(guid) };
}

/** A record in the one with the number `parent`; 1 is the first page of `createFigRecords`. Records lie in the order of their numbers. */
export function layer(type: Fig.NodeType, id: number, parent: number, fields: Fig.NodeChange = {}): Fig.NodeChange {
  const position = String.fromCharCode(33 + Math.floor(id / 90), 33 + (id % 90));
  return { guid: guid(id), phase: 'CREATED', parentIndex: { guid: guid(parent), position }, type, ...fields };
}

/** A document with one page, and these records in it. */
export function createFigRecords(...records: Fig.NodeChange[]): Fig.NodeChange[] {
  return [
    { guid: guid(0), phase: 'CREATED', type: 'DOCUMENT', name: 'Document' },
    layer('CANVAS', 1, 0, { name: 'Page' }),
    ...records,
  ];
}
