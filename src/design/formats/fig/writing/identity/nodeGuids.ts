import type { DesignNode } from '#design/scene';
import { type FigGuid, guidToString } from '../../identifiers/figGuid';
import type { FigWriteContext } from '../FigWriteContext';

const largestNumber = 0x7fffffff;

/** Reads an id that can name a record; nothing for any other. */
export function parseFigGuidId(text: string | null | undefined, largest = largestNumber): FigGuid | undefined {
  const [, session, local] = /^(\d+):(\d+)$/.exec(text ?? '') ?? [];
  const guid = { sessionID: Number(session), localID: Number(local) };
  return guid.sessionID <= largest && guid.localID <= largest ? guid : undefined;
}

/** Reads an id of a property or mode, for which files use larger numbers, too. That of a new property becomes the same one with every save. */
export function parseOwnGuid(text: string): FigGuid | undefined {
  const [, ...digits] = /^prop:([\da-f]{8})([\da-f]{8})$/.exec(text) ?? [];
  const [sessionID, localID] = digits.map((each) => Number.parseInt(each, 16) & largestNumber);
  return digits.length ? { sessionID, localID } : parseFigGuidId(text, 0xfffffffe);
}

/**
 * The name in its file of a node that the design doesn't have. A layer from a file that was deleted since is called "0:" and a number, which
 * names something else there.
 */
export function absentNodeGuid(nodeId: string | null | undefined): FigGuid | undefined {
  const guid = parseFigGuidId(nodeId);
  return guid?.sessionID ? guid : undefined;
}

type Identities = Pick<FigWriteContext, 'assignedGuidValues' | 'localIdCounter'>;

/** An identifier that nothing in the file has. */
export function freshGuid({ assignedGuidValues, localIdCounter }: Identities, sessionID = 1): FigGuid {
  let guid: FigGuid;
  do guid = { sessionID, localID: localIdCounter.value++ };
  while (assignedGuidValues.has(guidToString(guid)));
  assignedGuidValues.add(guidToString(guid));
  return guid;
}

/** A node keeps the identifier of its record, unless another node has taken that. Nothing for a node that the design doesn't have. */
export function nodeGuidForWrite(context: FigWriteContext, nodeId: string): FigGuid | undefined {
  const { graph, nodeIdToGuid, assignedGuidValues } = context;
  const node = graph.getNode(nodeId);
  const known = nodeIdToGuid.get(nodeId);
  if (!node || known) return known;
  const own = ownRecordGuid(context, node);
  const isFree = own && !assignedGuidValues.has(guidToString(own));
  const guid = isFree ? own : freshGuid(context);
  nodeIdToGuid.set(nodeId, guid);
  assignedGuidValues.add(guidToString(guid));
  return guid;
}

function ownRecordGuid({ recordOwners }: FigWriteContext, { id, source }: DesignNode): FigGuid | undefined {
  const guid = parseFigGuidId(source.id);
  return guid && (!recordOwners || recordOwners.get(guidToString(guid)) === id) ? guid : undefined;
}

export function propertyGuidForWrite(context: FigWriteContext, propertyId: string): FigGuid {
  const known = context.propertyIdToGuid.get(propertyId) ?? parseOwnGuid(propertyId);
  if (known) return known;
  const guid = freshGuid(context);
  context.propertyIdToGuid.set(propertyId, guid);
  return guid;
}
