import { isDeepEqual, isRecord, lostInJoin, type Statements } from '#basics';
import { applyAffine } from '#design/scene';
import { guidToString, isGuid } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';
import { withoutTaken } from '../components/followingComponent';
import { isGroup, isSameTurn, parentOf, unmoved } from '../places/inSamePlaces';
import { isLaidOut } from '../places/isLaidOut';
import { getsFirstValues, isCalledAfterValues, withAllValues } from '../variants/completeVariants';
import { withoutCopiedModes, withoutLayout, withoutOrder } from './joinRecords';
import { withParsedData } from './parsedPluginData';
import { recordShape } from './recordParts';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/** Refuses the records of a file that lack something of the two files that they were joined of. It looks at nothing but the four. */
export function checkJoinedRecords(
  files: readonly [base: Records, own: Records, other: Records],
  joined: Records,
): void {
  const all = [...files, joined];
  const isSame = (guid: string) => {
    const [first, ...others] = all.map((records) => records.get(guid));
    return others.every((record) => isDeepEqual(record, first));
  };
  const changed = new Set([...new Set(all.flatMap((records) => [...records.keys()]))].filter((guid) => !isSame(guid)));
  // What lies in a group that was moved has moved as well.
  for (const guid of joined.keys()) if (groupsAround(joined, guid).some((each) => changed.has(each))) changed.add(guid);
  const [base, own, other, result] = all.map((records) => statementsOf(records, changed, all));
  const lost = [
    ...lostInJoin(base, [own, other], result),
    ...lostTargets([base, own, result], files[1], joined),
    ...lostTargets([base, other, result], files[2], joined),
  ];
  if (lost.length) throw new Error(`The joined design lacks ${lost.join(', ')}`);
}

/** What one side has said anew of a layer, style or variable that is no longer there. */
function lostTargets(
  [base, side, result]: readonly Statements[],
  records: Records,
  joined: Records,
): readonly string[] {
  const isLost = (guid: string) => records.has(guid) && !joined.has(guid);
  return [...side].flatMap(([name, fields]) => {
    const [before, now] = [base, result].map((statements) => statements.get(name));
    const said = Object.keys(fields).filter(
      (field) => !isDeepEqual(fields[field], before?.[field]) && isDeepEqual(fields[field], now?.[field]),
    );
    const path = Object.keys(fields).filter((field) => said.length && field.endsWith('.guidPath'));
    return [...said, ...path].flatMap((field) =>
      targetsOf(fields[field])
        .filter(isLost)
        .map((guid) => `${name} ${field} ${guid}`),
    );
  });
}

/** Modes and properties have names of the same form, which say nothing of records. */
const ownNames: ReadonlySet<string> = new Set([
  'id',
  'defID',
  'defId',
  'propDefId',
  'parentPropDefId',
  'modeID',
  'variableModeID',
]);

function targetsOf(value: unknown): readonly string[] {
  if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return [];
  if (isGuid(value)) return [guidToString(value)];
  return Object.entries(value).flatMap(([name, part]) => (ownNames.has(name) ? [] : targetsOf(part)));
}

/** What is said of each record, and of each thing that it lists. */
function statementsOf(records: Records, guids: ReadonlySet<string>, all: readonly Records[]): Statements {
  const statements = new Map<string, Record<string, unknown>>();
  const say = (value: unknown, path: readonly string[], thing: string, fields: Record<string, unknown>) => {
    const names = Array.isArray(value) && recordShape.isSplit(path) ? recordShape.namesOf(path, value) : [];
    if (Array.isArray(value) && new Set(names).size === value.length) {
      for (const [k, item] of value.entries()) {
        const name = `${thing} ${path.at(-1)} ${names[k]}`;
        const itemFields = {};
        statements.set(name, itemFields);
        say(item, [...path, names[k]], name, itemFields);
      }
    } else if (isRecord(value) && recordShape.isSplit(path))
      for (const [field, part] of Object.entries(value)) say(part, [...path, field], thing, fields);
    else fields[path.join('.')] = value;
  };
  for (const guid of guids) {
    const known = records.get(guid);
    if (!known) continue;
    const isLost = !all.at(-1)?.has(guid);
    const record = isLost ? withoutCopiedModes(withoutTaken([known, records]), all[0].get(guid)) : known;
    const { size } = record;
    const { name, ...said } = withParsedData(withoutOrder(withoutLayout(withAllValues(record, all))));
    const isNamed = !isCalledAfterValues(records, record) && !getsFirstValues(all[3], [all[1], all[2]], guid);
    const rest = isNamed ? { ...said, name } : said;
    // Where something was in a group says nothing once it is deleted: that moves with the group.
    const isGone = isLost && all.some((each) => groupsAround(each, guid).length);
    const isPlaced = !isGone && !movesAlong(all, records, guid);
    const isFree = isPlaced && !all.some((each) => isGroup(each.get(guid))) && !isLaidOut(all, guid);
    const fields = {
      ...(isFree && { place: placeOf(records, guid, isTurned(all, guid)) }),
      ...(isFree && isSized(record) && { size }),
    };
    statements.set(guid, fields);
    say(rest, [], guid, fields);
  }
  return statements;
}

/** Others are as large as what they hold or show. */
const isSized = ({ type, stackMode = 'NONE' }: Fig.NodeChange) =>
  stackMode === 'NONE' && type !== 'TEXT' && type !== 'INSTANCE';

/**
 * The frame that holds a layer, and where it lies in that: it goes along with the frame, but no group may move it. That is its corner, or for one that was
 * turned about its middle, that.
 */
function placeOf(records: Records, guid: string, fromMiddle: boolean): readonly unknown[] {
  const { size = { x: 0, y: 0 } } = records.get(guid) ?? {};
  const start = fromMiddle ? { x: size.x / 2, y: size.y / 2 } : { x: 0, y: 0 };
  const around = [guid, ...groupsAround(records, guid)];
  const { x, y } = around.reduce((place, each) => applyAffine(records.get(each)?.transform ?? unmoved, place), start);
  return [parentOf(records.get(around.at(-1) ?? guid)), ...[x, y].map((each) => Math.round(each * 100) / 100)];
}

/** Whether a new layer lies in a group that was moved where nobody knew of it. */
function movesAlong(files: readonly Records[], records: Records, guid: string): boolean {
  const elsewhere = files.filter((file) => !file.has(guid));
  return groupsAround(records, guid).some((group) => {
    const [first, ...others] = elsewhere.flatMap((file) => file.get(group)?.transform ?? []);
    return others.some((each) => !isDeepEqual(each, first));
  });
}

function isTurned(files: readonly Records[], guid: string): boolean {
  const [first, ...others] = files.flatMap((records) => records.get(guid)?.transform ?? []);
  return others.some((each) => !isSameTurn(first, each));
}

function groupsAround(records: Records, guid: string): readonly string[] {
  const parent = parentOf(records.get(guid));
  return parent !== undefined && isGroup(records.get(parent)) ? [parent, ...groupsAround(records, parent)] : [];
}
