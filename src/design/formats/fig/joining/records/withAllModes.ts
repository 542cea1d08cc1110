import { isDeepEqual } from '#basics';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;

/**
 * Whoever deletes a mode takes its values from all variables, and layers that have chosen it show the first one. Where it is in the joined design nonetheless, as
 * somebody else has changed it, they have all that again; and a variable that was made without knowing of a mode has the value of the first one there. Answers
 * with the same file where nothing lacks a mode.
 */
export function withAllModes(file: Records, from: Records, joined: Records): Records {
  const completed = [...file].flatMap(([guid, record]): [string, Fig.NodeChange][] => {
    if (!joined.has(guid)) return [];
    const complete = withModesOfLayer([file, from, joined], withValues([from, joined], record, guid), guid);
    return complete === record ? [] : [[guid, complete]];
  });
  return completed.length ? new Map([...file, ...completed]) : file;
}

function withValues([from, joined]: readonly Records[], record: Fig.NodeChange, guid: string): Fig.NodeChange {
  const { variableSetID, variableDataValues } = record;
  const entries = variableDataValues?.entries ?? [];
  if (!entries.length) return record;
  const modes = modesOf(joined, variableSetID);
  const missing = modes.flatMap(({ id }) => (id && !valueIn(joined.get(guid), id) && !valueIn(record, id) ? id : []));
  if (!missing.length) return record;
  const first = valueIn(record, modes[0].id) ?? entries[0];
  const added = missing.map((modeID) => valueIn(from.get(guid), modeID) ?? { ...first, modeID });
  return { ...record, variableDataValues: { ...variableDataValues, entries: [...entries, ...added] } };
}

function withModesOfLayer(
  [file, from, joined]: readonly Records[],
  record: Fig.NodeChange,
  guid: string,
): Fig.NodeChange {
  const { variableModeBySetMap } = record;
  const entries = variableModeBySetMap?.entries?.map((entry) => {
    const { variableSetID, variableModeID } = entry;
    const chosen = from
      .get(guid)
      ?.variableModeBySetMap?.entries?.find((each) => isDeepEqual(each.variableSetID, variableSetID));
    const has = (records: Records) =>
      modesOf(records, variableSetID).some(({ id }) => isDeepEqual(id, chosen?.variableModeID));
    const [first] = modesOf(file, variableSetID);
    const isLost = chosen && !has(file) && has(joined) && isDeepEqual(variableModeID, first?.id);
    return isLost ? chosen : entry;
  });
  const isSame = !entries || entries.every((entry, k) => entry === variableModeBySetMap?.entries?.[k]);
  return isSame ? record : { ...record, variableModeBySetMap: { ...variableModeBySetMap, entries } };
}

function modesOf(records: Records, collection: Fig.VariableSetID | undefined): readonly Fig.VariableSetMode[] {
  return records.get(collection?.guid ? guidToString(collection.guid) : '')?.variableSetModes ?? [];
}

function valueIn(
  variable: Fig.NodeChange | undefined,
  mode: Fig.GUID | undefined,
): Fig.VariableDataValuesEntry | undefined {
  return variable?.variableDataValues?.entries?.find(({ modeID }) => isDeepEqual(modeID, mode));
}
