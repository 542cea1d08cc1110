import { isDeepEqual, isRecord } from '#basics';
import { guidToString, isGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { withoutLayout, withoutOrder } from './joinRecords';
import { withDataAsTexts, withParsedData } from './parsedPluginData';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Whoever deletes a variable, a collection or a style takes it from all layers. Where it is in the joined design nonetheless, as somebody else has changed it,
 * these layers have it again, unless they were changed otherwise as well. Answers with the same file where there are none.
 */
export function withLostLinks(file: Records, from: Records, joined: Records): Records {
  const lost = new Set([...from.keys()].filter((guid) => joined.has(guid) && !file.has(guid)));
  if (!lost.size) return file;
  const linked = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    const before = from.get(guid);
    if (!before || isDeepEqual(before, record)) return [];
    const [known, now] = [before, record].map((each) => withParsedData(withoutOrder(withoutLayout(each))));
    if (isDeepEqual(known, now) || !isWithout(lost, known, now)) return [];
    const { parentIndex, transform, size } = record;
    return [
      [
        guid,
        { ...before, ...(parentIndex && { parentIndex }), ...(transform && { transform }), ...(size && { size }) },
      ],
    ];
  });
  return linked.length ? new Map([...file, ...linked]) : file;
}

/**
 * Deleting a variable or a style takes it from all layers, which is no edit of what followed it: where somebody else has given such a layer another value
 * meanwhile, that counts. Answers with the same file where there are none.
 */
export function withValuesBehindLinks(file: Records, from: Records, other: Records): Records {
  const isShared = ({ type, styleType }: Fig.NodeChange) => type === 'VARIABLE' || styleType !== undefined;
  const lost = new Set([...from].flatMap(([guid, record]) => (isShared(record) && !file.has(guid) ? [guid] : [])));
  if (!lost.size) return file;
  const valued = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    const [before, now] = [from.get(guid), other.get(guid)];
    if (!before || !now || isDeepEqual(before, now)) return [];
    const changes = Object.entries(now).filter(([field, value]) => {
      const [known, own] = [before, record].map((each) => Reflect.get(each, field));
      const isOnlyLost = !isDeepEqual(known, own) && isWithout(lost, known, own);
      return isOnlyLost && !isDeepEqual(known, value) && !refersTo(lost, value);
    });
    return changes.length ? [[guid, { ...record, ...Object.fromEntries(changes) }]] : [];
  });
  return valued.length ? new Map([...file, ...valued]) : file;
}

/**
 * The same as if the file had lacked from the start the variables that were deleted elsewhere: what has come to follow them, such as a copy of a layer, keeps
 * their values alone. Variables that were changed here stay, and so do those of a collection that was.
 */
export function withoutLostVariables(file: Records, from: Records, other: Records): Records {
  const isGone = (guid: string | undefined) => guid !== undefined && from.has(guid) && !other.has(guid);
  const isVariable = ({ type }: Fig.NodeChange) => type === 'VARIABLE' || type === 'VARIABLE_SET';
  if (![...from].some(([guid, record]) => isVariable(record) && isGone(guid))) return file;
  const changed = [...file].filter(
    ([guid, record]) => !isDeepEqual(withoutOrder(record), withoutOrder(from.get(guid) ?? {})),
  );
  const kept = new Set(changed.flatMap(([guid, record]) => [guid, collectionOf(record) ?? guid]));
  const lost = new Set(
    [...from].flatMap(([guid, record]) => {
      const collection = collectionOf(record);
      const stays = kept.has(guid) || (isGone(collection) && kept.has(collection ?? ''));
      return isVariable(record) && isGone(guid) && !stays ? [guid] : [];
    }),
  );
  const refers = (record: Fig.NodeChange = {}) => !isVariable(record) && refersTo(lost, withParsedData(record));
  const freed = changed.flatMap(([guid, record]): [string, Fig.NodeChange][] =>
    refers(record) && !refers(from.get(guid))
      ? [[guid, withDataAsTexts(withoutLinks(lost, withParsedData(record)) as Fig.NodeChange)]]
      : [],
  );
  return freed.length ? new Map([...file, ...freed]) : file;
}

function collectionOf({ variableSetID }: Fig.NodeChange): string | undefined {
  return variableSetID?.guid && guidToString(variableSetID.guid);
}

/** Without the fields that name what was lost, and without the entries that say no more than such a field. */
function withoutLinks(lost: ReadonlySet<string>, value: unknown): unknown {
  const isLink = (part: unknown) =>
    typeof part === 'string' ? lost.has(part) : isRecord(part) && 'dataType' in part && refersTo(lost, part);
  if (Array.isArray(value))
    return value.flatMap((part) => {
      const isLost = isRecord(part) && (isLink(part.variableData) || refersTo(lost, part.variableSetID));
      return isLost ? [] : [withoutLinks(lost, part)];
    });
  if (!isRecord(value) || ArrayBuffer.isView(value)) return value;
  const fields = Object.entries(value).filter(([, part]) => !isLink(part));
  return Object.fromEntries(fields.map(([field, part]) => [field, withoutLinks(lost, part)]));
}

/** Whether `now` is the same as `before`, but for what refers to something that was lost. */
function isWithout(lost: ReadonlySet<string>, before: unknown, now: unknown): boolean {
  if (isDeepEqual(before, now)) return true;
  if (now === undefined) return refersTo(lost, before) || isDeepEqual(before, []);
  if (Array.isArray(before) && Array.isArray(now)) {
    let place = 0;
    for (const item of before) {
      if (place < now.length && isWithout(lost, item, now[place])) place++;
      else if (!refersTo(lost, item)) return false;
    }
    return place === now.length;
  }
  if (!isRecord(before) || !isRecord(now) || isGuid(before)) return false;
  return [...new Set([...Object.keys(before), ...Object.keys(now)])].every((field) =>
    isWithout(lost, before[field], now[field]),
  );
}

function refersTo(lost: ReadonlySet<string>, value: unknown): boolean {
  if (typeof value === 'string') return lost.has(value);
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return false;
  return isGuid(value) ? lost.has(guidToString(value)) : Object.values(value).some((part) => refersTo(lost, part));
}
