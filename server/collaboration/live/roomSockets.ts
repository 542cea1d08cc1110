import { archivedReason, CollaborationConflict, sharedLimits } from '#collaboration/document';
import type { CollaborationRoom } from '#collaboration/session';
import type { Sessions } from '../../accounts/sessions';
import { refusalOf } from '../../answers/answerErrors';
import { isTooIntricate } from '../../answers/isTooIntricate';
import { logFailure } from '../../answers/logFailure';
import { Refusal } from '../../answers/Refusal';
import type { VisitorSocket } from '../../answers/VisitorSocket';
import type { Memberships } from '../members/memberships';
import type { Receipt, SharedProjects } from '../projects/sharedProjects';
import type { KeepEarlier } from '../versions/keepEarlier';
import { Connection, closeCodes } from './Connection';
import { colorFor } from './colorFor';
import { hearGreeting } from './hearGreeting';
import { LiveRoom } from './LiveRoom';
import { greeting, type OperationMessage, pageMessage } from './messages';
import type { Tickets } from './tickets';

export interface RoomSockets {
  connect(socket: VisitorSocket): void;
  /** Tells everybody in the room of an operation that was accepted, and for whom the server made it, if it did. */
  tellOperation(roomId: string, receipt: Receipt, askedBy?: string): void;
  /** Tells everybody in the room that something beside the project changed. */
  tellChange(roomId: string): void;
  /** Has everybody in the room connect anew, which brings the whole project. */
  startAnew(roomId: string): void;
  /** Ends the connections of those who signed out or lost their access. Whoever gave it up gets a moment: their page is about to close the project. */
  checkAccess(leavingUserId?: string): void;
  end(): void;
}

interface RoomServices {
  sessions: Sessions;
  memberships: Memberships;
  projects: SharedProjects;
  tickets: Tickets;
  keepEarlier: KeepEarlier;
  /** The room as the user gets it. */
  roomFor(roomId: string, userId: string): CollaborationRoom;
}

const pulseMs = 30_000;
const mostConnections = 200;
/** Of one person, in all projects together. */
const mostOwnConnections = 20;
const leavingMs = 2000;

/** `ws` packs a message in parts only if the first of them has so many letters. Blanks before JSON say nothing. */
const leastPacked = ' '.repeat(1024);

/** The connections of all who have shared projects open. */
export function createRoomSockets(services: RoomServices): RoomSockets {
  const { sessions, memberships, projects, tickets, keepEarlier, roomFor } = services;
  const rooms = new Map<string, LiveRoom>();
  /** Their pages are about to close the project. Until then nothing more is heard of them. */
  const leaving = new WeakSet<Connection>();
  let hasEnded = false;
  const pulse = setInterval(() => {
    checkAccess();
    for (const { connections } of rooms.values()) for (const connection of connections) connection.checkPulse();
  }, pulseMs).unref();

  function greet(socket: VisitorSocket, text: string): void {
    const { ticket, lastRevision, pendingOperationIds } = greeting.parse(JSON.parse(text));
    const admission = tickets.redeem(ticket);
    if (!admission) throw new Error('The ticket is unknown.');
    const { roomId, userId } = admission;
    const room = rooms.get(roomId) ?? new LiveRoom();
    const isOwn = ({ user }: Connection) => user.id === userId;
    const own = [...rooms.values()].flatMap(({ connections }) => [...connections].filter(isOwn));
    const member = memberships.list(roomId).find(({ user }) => user.id === userId);
    if (own.length >= mostOwnConnections || !makeRoom(room, userId, member?.role === 'owner')) {
      socket.close(closeCodes.full);
      return;
    }
    const user = member?.user ?? { id: userId, username: null, avatarUrl: null };
    const connection = new Connection(socket, admission, user, colorFor(userId, room.connections));
    if (!hasAccess(connection)) return;
    const { project, ...card } = roomFor(roomId, userId);
    const ready = JSON.stringify({
      type: 'ready',
      acknowledgedOperationIds: projects.knownOperations(roomId, pendingOperationIds),
      knownOperationId: projects.operationAt(roomId, lastRevision),
      presence: room.participants,
      room: card,
    });
    const shared = room.projectText(card.revision, project);
    connection.begin(`${leastPacked}${ready.slice(0, -2)},"project":`, shared, '}}');
    room.connections.add(connection);
    rooms.set(roomId, room);
    socket.admit(userId, sharedLimits.message);
    socket.listen((message) => hear(connection, room, message));
    socket.onceClosed(() => {
      room.connections.delete(connection);
      if (room.connections.size) room.showViews();
      else {
        room.end();
        rooms.delete(roomId);
      }
    });
  }

  /**
   * Has whoever has most windows in a full project close one of them for somebody with fewer, and always for its owner. Pages come back by
   * themselves: those with equally many would push each other out for ever.
   */
  function makeRoom({ connections }: LiveRoom, userId: string, isOwner: boolean): boolean {
    if (connections.size < mostConnections) return true;
    const counts = new Map<string, number>();
    const countOf = ({ user }: Connection) => counts.get(user.id) ?? 0;
    for (const connection of connections) counts.set(connection.user.id, countOf(connection) + 1);
    const others = [...connections].filter(({ user }) => user.id !== userId);
    const richest = others.reduce((most, next) => (countOf(next) >= countOf(most) ? next : most));
    if (!isOwner && countOf(richest) < (counts.get(userId) ?? 0) + 2) return false;
    leaving.add(richest);
    richest.close('full');
    connections.delete(richest);
    return true;
  }

  /** Asked with every message: rights can end at any moment. */
  function hasAccess(connection: Connection): boolean {
    if (hasEnded) return false;
    const isSignedIn = sessions.isOpen(connection.admission.sessionId);
    const mayStay = isSignedIn && isMember(connection);
    const { roomId, userId } = connection.admission;
    if (!isSignedIn) connection.close('signedOut');
    else if (!mayStay)
      connection.close('accessEnded', memberships.lostByArchiving(roomId, userId) ? archivedReason : undefined);
    return mayStay;
  }

  const isMember = ({ admission: { roomId, userId } }: Connection) => memberships.roleOf(roomId, userId) !== undefined;

  function hear(connection: Connection, room: LiveRoom, text: string): void {
    if (leaving.has(connection) || !hasAccess(connection)) return;
    const message = readMessage(text);
    if (!message) connection.close('unreadable');
    else if (message.type === 'operation') takeOperation(connection, message);
    else if (message.type === 'presence') {
      connection.state = message.state;
      room.showViews();
    } else if (connection.hasAnswered()) room.showViews();
  }

  function takeOperation(connection: Connection, { operation, lostIds }: OperationMessage): void {
    const { roomId, userId } = connection.admission;
    try {
      memberships.check(roomId, userId, 'editor');
      const keep = keepEarlier(roomId);
      const receipt = lostIds
        ? projects.takeBack(roomId, userId, operation, lostIds)
        : projects.apply(roomId, userId, operation);
      if (receipt.isKnown) connection.send(JSON.stringify(messageOf(receipt)));
      else tellOperation(roomId, receipt);
      keep?.(userId);
    } catch (failure) {
      connection.send(JSON.stringify({ type: 'error', ...explain(failure, operation) }));
    }
  }

  function tellOperation(roomId: string, receipt: Receipt, askedBy?: string): void {
    rooms.get(roomId)?.tell({ ...messageOf(receipt), askedBy });
  }

  function letLeave(connection: Connection): void {
    leaving.add(connection);
    setTimeout(() => {
      leaving.delete(connection);
      hasAccess(connection);
    }, leavingMs).unref();
  }

  function checkAccess(leavingUserId?: string): void {
    for (const { connections } of rooms.values())
      for (const connection of connections)
        if (connection.admission.userId === leavingUserId && !isMember(connection)) letLeave(connection);
        else if (!leaving.has(connection)) hasAccess(connection);
  }

  sessions.watchEnds(() => checkAccess());

  return {
    connect: (socket) =>
      hearGreeting(socket, (text) => {
        try {
          greet(socket, text);
        } catch {
          socket.close(closeCodes.unreadable);
        }
      }),
    tellOperation,
    tellChange: (roomId) => rooms.get(roomId)?.tell({ type: 'metadata' }),
    startAnew(roomId) {
      for (const connection of rooms.get(roomId)?.connections ?? []) connection.close('startAnew');
    },
    checkAccess,
    end() {
      hasEnded = true;
      clearInterval(pulse);
      for (const room of rooms.values()) room.end();
    },
  };
}

function readMessage(text: string) {
  if (isTooIntricate(text, sharedLimits.operation.values)) return undefined;
  try {
    return pageMessage.safeParse(JSON.parse(text)).data;
  } catch {
    return undefined;
  }
}

const messageOf = ({ operation, revision }: Receipt) => ({ type: 'operation', operation, revision });

/** With the operation's id the page keeps it for the user to decide; without, it connects again and sends it once more. */
function explain(failure: unknown, operation: unknown): { message: string; status: number; operationId?: unknown } {
  const { id: operationId } = Object(operation) as { id?: unknown };
  if (failure instanceof CollaborationConflict) return { message: failure.message, status: 409, operationId };
  // What the document's checks refuse comes as a plain error with the text for the user.
  if (failure instanceof Refusal || Object(failure).constructor === Error)
    return {
      message: (failure as Error).message,
      status: failure instanceof Refusal ? failure.status : 400,
      operationId,
    };
  logFailure('An operation failed', failure);
  const { message, status } = refusalOf(failure);
  return { message, status };
}
