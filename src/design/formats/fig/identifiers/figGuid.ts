import { isRecord } from '#basics';
import type { GUID } from '../schema/FigRecords';

/** Names everything in a .fig file. */
export type FigGuid = GUID;

/** What files write where a reference leads nowhere. */
export const NULL_FIG_GUID: FigGuid = { sessionID: 0xffffffff, localID: 0xffffffff };

export function isNullGuid({ sessionID, localID }: FigGuid): boolean {
  return sessionID === NULL_FIG_GUID.sessionID && localID === NULL_FIG_GUID.localID;
}

export function isGuid(value: unknown): value is FigGuid {
  return isRecord(value) && 'sessionID' in value && 'localID' in value;
}

/** The id that layers, variables and modes of a file have in a design. Ask `isNullGuid` first. */
export function guidToString({ sessionID, localID }: FigGuid): string {
  return `${sessionID}:${localID}`;
}

/** What a reference leads to; nothing where it leads nowhere. */
export function referenceToString(guid: FigGuid | undefined): string | undefined {
  return guid && !isNullGuid(guid) ? guidToString(guid) : undefined;
}

/** Parts that aren't numbers become NaN, which is written as 0. */
export function parseGuid(text: string): FigGuid {
  const [, sessionID, localID] = /^(?:VariableID:|VariableCollectionId:)?(\d+):(\d+)$/.exec(text) ?? [
    '',
    ...text.split(':'),
  ];
  return { sessionID: Number.parseInt(sessionID, 10), localID: Number.parseInt(localID, 10) };
}
