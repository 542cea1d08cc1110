import { isDeepEqual } from '#basics';
import { mergedConsumptionEntries } from '../../reading/variableBindings';
import type * as Fig from '../../schema/FigRecords';
import { isSlot, slotContentsOf } from '../components/slotContentsOf';
import type { JoinedRecord } from '../records/joinRecords';
import { arrangesAnew } from './arrangesAnew';
import { isGroup, parentOf } from './inSamePlaces';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Version = Fig.NodeChange | undefined;

/** Notes which layers of a joined file have places or sizes that neither device has worked out, so that they have yet to be laid out. */
export function createUnsettled([from, own, other]: readonly [base: Records, own: Records, other: Records]) {
  const [mineSays, theirsSays] = [own, other].map((file) => saysOtherValues(from, file));
  const [editedIn, newerIn] = [new Set<string>(), new Set<string>()];
  const unsettled: string[] = [];
  let hasOtherSlots = false;
  return {
    add: (guids: readonly string[]) => void unsettled.push(...guids),
    /** Hears what the versions of a record have become. */
    note(guid: string, known: readonly Version[], { record, isEdited, isNewer }: JoinedRecord): void {
      const [before, mine, theirs] = known;
      // Nobody has laid it out with what its variables say by now.
      const isOutdated = mineSays ? theirsSays || isNewer : theirsSays && isEdited;
      // The size that it has follows from what only one of them has made of its letters.
      const hasOtherLetters =
        record?.type === 'TEXT' && ![mine, theirs].some((each) => isDeepEqual(each?.size, before?.size));
      const followsVariables = record !== undefined && mergedConsumptionEntries(record).length > 0;
      if (hasLostPlaces(known, record) || hasOtherLetters || (isOutdated && followsVariables)) unsettled.push(guid);
      for (const [version, changed] of [
        [mine, editedIn],
        [theirs, newerIn],
      ] as const) {
        if (!arrangesAnew(before, version)) continue;
        changed.add(guid);
        if (isSlot(version)) hasOtherSlots = true;
      }
      for (const home of known.map(parentOf)) {
        if (home === undefined) continue;
        if (isEdited) editedIn.add(home);
        if (isNewer) newerIn.add(home);
      }
    },
    layersIn(joined: Records): readonly string[] {
      const arranges = (guid: string) => {
        const record = joined.get(guid);
        return isGroup(record) || !['NONE', undefined].includes(record?.stackMode);
      };
      const hasOtherContents = (record: Fig.NodeChange) =>
        slotContentsOf(record).some((guid) => editedIn.has(guid) || newerIn.has(guid));
      return [
        ...[...editedIn].filter((guid) => newerIn.has(guid) && arranges(guid)),
        ...(hasOtherSlots ? [...joined].flatMap(([guid, record]) => (hasOtherContents(record) ? [guid] : [])) : []),
        ...unsettled,
      ];
    },
  };
}

/** Whether an instance no longer says where the layers lie that it shows. */
export function hasLostPlaces(known: readonly Version[], record: Version): boolean {
  return record !== undefined && !record.derivedSymbolData && known.some((version) => version?.derivedSymbolData);
}

/** Whether the variables of a file say anything else to layers than before. */
function saysOtherValues(from: Records, file: Records): boolean {
  const saidBy = ({ variableDataValues, variableModeBySetMap, variableSetModes }: Fig.NodeChange) => [
    variableDataValues,
    variableModeBySetMap,
    variableSetModes,
  ];
  return [...file].some(([guid, record]) => {
    const before = from.get(guid);
    return before !== undefined && !isDeepEqual(saidBy(before), saidBy(record));
  });
}
