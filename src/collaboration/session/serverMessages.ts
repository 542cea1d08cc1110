import { type CollaborationOperation, isPlainRecord } from '#collaboration/document';
import { type CollaborationParticipant, type CollaborationRoom, roomRoles } from './CollaborationRoom';

export function fieldsOf(answer: unknown): Readonly<Record<string, unknown>> {
  return isPlainRecord(answer) ? answer : {};
}

/** The state of the project when the connection begins. Its pictures are references yet. */
export function readyMessage(message: Readonly<Record<string, unknown>>) {
  const { room, acknowledgedOperationIds, presence, knownOperationId } = message;
  const { revision, role } = fieldsOf(room);
  if (!isRevision(revision, 0) || !isRole(role) || !Array.isArray(acknowledgedOperationIds))
    throw new Error('Invalid collaboration snapshot');
  return {
    room: room as CollaborationRoom, // its project is checked once its pictures are there
    acknowledged: new Set<unknown>(acknowledgedOperationIds),
    /** What made the last revision that the page told of, as the server remembers it. */
    knownOperationId,
    presence: (presence ?? []) as readonly CollaborationParticipant[], // as our server sends them
  };
}

/** An operation that the server has accepted, the user's own included. Its pictures are references yet. */
export function operationMessage({ operation, revision, askedBy }: Readonly<Record<string, unknown>>) {
  if (!isRevision(revision, 1)) throw new Error('Invalid operation revision');
  return {
    operation: operation as CollaborationOperation, // it is checked once its pictures are there
    revision,
    /** The user for whom the server made it. */
    askedBy,
  };
}

function isRevision(value: unknown, min: number): value is number {
  return Number.isSafeInteger(value) && (value as number) >= min;
}

function isRole(value: unknown): boolean {
  return (roomRoles as readonly unknown[]).includes(value);
}
