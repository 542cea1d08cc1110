import { isDeepEqual, withEdits } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { isGroup } from '../places/inSamePlaces';
import { joinTransforms } from '../places/joinTransforms';
import { withDataAsTexts, withParsedData } from './parsedPluginData';
import { recordShape } from './recordParts';

type Version = Fig.NodeChange | undefined;

/** A record with what two devices have made of it, and which of them did; of the same field `own` counts. */
export interface JoinedRecord {
  readonly record: Version;
  readonly isEdited: boolean;
  readonly isNewer: boolean;
}

/**
 * `isLaidOut` tells whether the place and the size of the layer follow from others, and `isPlaced` whether what only one device has changed has the places
 * that fit the other one's file.
 */
export function joinRecords(
  before: Version,
  own: Version,
  other: Version,
  isLaidOut: () => boolean,
  isPlaced: (isEdited: boolean) => boolean = () => false,
): JoinedRecord {
  const kept = own ?? other;
  if (before && kept && !(own && other)) {
    // What the other one adds moves its neighbours, and brings none of them back. Nor is a group back that only got another size by what is in it.
    const said = !own && isLaidOut() ? withoutLayout : isGroup(kept) ? withoutSize : withoutDerived;
    const [from, now] = [before, withoutCopiedModes(kept, before)].map((record) => said(withoutOrder(record)));
    const isChanged = !isDeepEqual(from, now);
    return {
      record: isChanged ? withoutPlaces(kept) : undefined,
      isEdited: !own || isChanged,
      isNewer: !other || isChanged,
    };
  }
  const [from, edited, newer] = [before, own, other].map((record) => record && withParsedData(withoutDerived(record)));
  const [isEdited, isNewer] = [!isDeepEqual(from, edited), !isDeepEqual(from, newer)];
  if (isEdited && isNewer) {
    const joined = withEdits(from, edited, newer, recordShape) as Fig.NodeChange; // with the fields of the two
    const transform = joinTransforms([from, edited, newer], joined);
    return { record: withDataAsTexts({ ...joined, ...(transform && { transform }) }), isEdited, isNewer };
  }
  const record = isEdited ? own : other;
  // How layers lie in an instance follows from its component, which may be another by now.
  const isSame = isDeepEqual(own?.derivedSymbolData, other?.derivedSymbolData);
  const rest = isEdited ? other : own;
  const isSettled =
    isSame ||
    (isEdited !== isNewer && isDeepEqual(before?.derivedSymbolData, rest?.derivedSymbolData) && isPlaced(isEdited));
  return { record: isSettled ? record : record && withoutPlaces(record), isEdited, isNewer };
}

/** What is worked out anew with every save says nothing of edits, and fits no other ones. */
function withoutDerived({ derivedTextData: _text, ...record }: Fig.NodeChange): Fig.NodeChange {
  return withoutPlaces(record);
}

/** Whoever adds a mode gives each variable a value for that, which is one that it has, and changes none of them by that. */
export function withoutCopiedModes(record: Fig.NodeChange, before: Version): Fig.NodeChange {
  const { entries: known = [] } = before?.variableDataValues ?? {};
  const { variableDataValues } = record;
  if (!variableDataValues || !known.length) return record;
  const entries = variableDataValues.entries?.filter(
    ({ modeID, variableData }) =>
      known.some((each) => isDeepEqual(each.modeID, modeID)) ||
      !known.some((each) => isDeepEqual(each.variableData, variableData)),
  );
  return { ...record, variableDataValues: { ...variableDataValues, ...(entries && { entries }) } };
}

/** What lies beside a layer can change its order, too. */
export function withoutOrder(record: Fig.NodeChange): Fig.NodeChange {
  const { parentIndex } = record;
  return parentIndex ? { ...record, parentIndex: { ...parentIndex, position: '' } } : record;
}

/** Nor do the place and the size of a layer that others have moved. */
export function withoutLayout(record: Fig.NodeChange): Fig.NodeChange {
  const {
    transform: _place,
    size: _size,
    fillGeometry: _fill,
    strokeGeometry: _stroke,
    ...said
  } = withoutDerived(record);
  return said;
}

function withoutSize(record: Fig.NodeChange): Fig.NodeChange {
  const { transform } = record;
  return { ...withoutLayout(record), ...(transform && { transform }) };
}

function withoutPlaces({
  derivedSymbolData: _places,
  derivedSymbolDataLayoutVersion: _version,
  ...record
}: Fig.NodeChange): Fig.NodeChange {
  return record;
}
