/*
 * Plays the server of a shared project in memory and opens real sessions on it, so that tests need
 * no network. The closure holds the project, its receipts and the project's state at each
 * revision, and all windows from `join` work on these. What a session sends comes through its
 * socket to `hear`, an operation goes on to `takeOperation`, and its receipt goes out to the
 * sockets that are ready. Sockets open in a microtask and much of a session is asynchronous, so a
 * test calls `settle` before it looks at results.
 */
import type { AnimationProject } from '#animation/document';
import {
  applyChanges,
  CollaborationConflict,
  type CollaborationOperation,
  normaliseCollaborationProject,
  rememberedOperations,
} from '#collaboration/document';
import { createTestClock } from '#platform/testing';
import type { CollaborationRoom, RoomRole } from '../CollaborationRoom';
import { CollaborationSession } from '../CollaborationSession';
import type { RoomSocket } from '../connection/RoomConnection';
import type { CollaborationCacheEntry } from '../SessionState';
import type { CollaborationSessionDependencies } from '../sessionServices';
import { claimTestRecord } from './claimTestRecord';
import { dropTestEdits } from './dropTestEdits';

interface Receipt {
  readonly operation: CollaborationOperation;
  /**
   * One more than the receipt's index in `receipts`: the first operation makes revision 1.
   */
  readonly revision: number;
}

/**
 * `-readonly` makes the fields writable, since `hang` has to set `readyState`.
 */
type TestSocket = { -readonly [Field in keyof RoomSocket]: RoomSocket[Field] } & {
  userId: string;
  sent: object[];
  /** It has the whole project, so it hears of operations from now on. */
  isReady: boolean;
};

/** A shared project with a server that answers at once, and as many windows on it as a test wants. */
export function createTestRoom(start: AnimationProject) {
  let project = normaliseCollaborationProject(start);
  const receipts: Receipt[] = [];
  // `states[k]` is the project at revision k, so there is one state more than there are receipts.
  // `goBackTo` relies on that.
  const states = [project];
  const sockets = new Set<TestSocket>();
  const roles = new Map<string, RoomRole>();
  /** What the server does; tests lose, refuse or hold answers with it, or let it remember fewer operations. */
  const server = {
    isReachable: true,
    sockets: 'open' as 'open' | 'refused' | 'silent',
    losesAnswers: false,
    isFull: false as boolean | 'for the user',
    remembers: rememberedOperations,
    /** It says no more than it has to: it names no operations that it took, and never pings. */
    isTerse: false,
  };

  // With five receipts and `remembers` at 2, the fifth is `operationId`, and `slice(-3, -1)` gives
  // the third and the fourth as the earlier ones. Without receipts, or when terse, a `false` is
  // spread, which adds nothing.
  const roomOf = (userId: string): CollaborationRoom => ({
    id: 'room',
    revision: receipts.length,
    ...(receipts.length > 0 &&
      !server.isTerse && {
        operationId: receipts[receipts.length - 1].operation.id,
        earlierOperationIds: receipts.slice(-1 - server.remembers, -1).map(({ operation }) => operation.id),
      }),
    role: roles.get(userId) ?? 'editor',
    archived: false,
    members: [],
    project,
    updatedAt: project.updatedAt,
  });

  // Messages go as JSON text, so server and session share no objects. When answers get lost, the
  // server has done its work all the same.
  function tell(socket: TestSocket, message: object): void {
    const event = { data: JSON.stringify(message) } as MessageEvent;
    if (sockets.has(socket) && !server.losesAnswers) socket.onmessage?.call(socket as never, event);
  }

  function hang(socket: TestSocket, code = 1006, reason = ''): void {
    // `delete` answers false the second time, so `onclose` runs once however often a socket is
    // hung up.
    if (!sockets.delete(socket)) return;
    socket.readyState = 3;
    socket.onclose?.call(socket as never, { code, reason } as CloseEvent);
  }

  function hear(socket: TestSocket, text: string): void {
    const message = JSON.parse(text);
    socket.sent.push(message);
    if (message.type === 'authenticate') {
      const known = receipts.map(({ operation }) => operation.id);
      const acknowledgedOperationIds = message.pendingOperationIds.filter((id: string) => known.includes(id));
      // Revisions count from 1 and indexes from 0. At revision 0 the index is -1, which gives
      // undefined.
      const knownOperationId = server.isTerse ? undefined : receipts[message.lastRevision - 1]?.operation.id;
      const room = roomOf(socket.userId);
      tell(socket, { type: 'ready', room, acknowledgedOperationIds, knownOperationId, presence: [] });
      if (!server.isTerse) tell(socket, { type: 'ping' });
      // A window whose "ready" was lost lacks the project, so it mustn't hear of operations
      // either.
      socket.isReady = !server.losesAnswers;
    } else if (message.type === 'operation') takeOperation(socket, message);
  }

  function takeOperation(
    socket: TestSocket,
    { operation, lostIds }: { operation: CollaborationOperation; lostIds?: readonly string[] },
  ): void {
    if (server.isFull) {
      // The operation is named only if the room has run out for this user, and not if the server
      // as a whole is full.
      const operationId = server.isFull === 'for the user' ? operation.id : undefined;
      tell(socket, { type: 'error', message: 'Нет места', status: 507, operationId });
      return;
    }
    // An operation that is sent again after a lost answer gets its first receipt, and that goes to
    // the sender alone. Nothing is applied twice.
    const known = receipts.find((each) => each.operation.id === operation.id);
    if (known) {
      tell(socket, { type: 'operation', ...known });
      return;
    }
    try {
      // Lost operations can be made up for only on top of the latest revision. If this or
      // `applyChanges` throws, `project` is still the old one.
      if (lostIds && operation.baseRevision !== receipts.length) throw new CollaborationConflict();
      project = applyChanges(project, operation.changes);
    } catch (failure) {
      tell(socket, { type: 'error', message: (failure as Error).message, status: 409, operationId: operation.id });
      return;
    }
    // Each lost id takes a revision without changes. At revision 3, two of them become 4 and 5,
    // and the operation itself becomes 6.
    for (const id of lostIds ?? []) {
      receipts.push({ operation: { ...operation, id, changes: [] }, revision: receipts.length + 1 });
      states.push(project);
    }
    const receipt = { operation, revision: receipts.length + 1 };
    receipts.push(receipt);
    states.push(project);
    // The sender is among them: for it this is the acknowledgement.
    for (const each of sockets) if (each.isReady) tell(each, { type: 'operation', ...receipt });
  }

  /** A window of a user. Windows of one device share what it keeps. */
  function join(
    userId: string,
    {
      device = new Map<string, CollaborationCacheEntry>(),
      ...dependencies
    }: Partial<CollaborationSessionDependencies> & { device?: Map<string, CollaborationCacheEntry> } = {},
  ) {
    const clock = createTestClock();
    const events = new EventTarget();
    const shown: AnimationProject[] = [];
    let socket: TestSocket | undefined;
    const session = new CollaborationSession(roomOf(userId), userId, 'https://studio.test', {
      clock,
      events,
      isVisible: () => true,
      isOnline: () => server.isReachable,
      currentOrigin: () => 'https://studio.test',
      currentUserId: () => userId,
      request: async () => {
        // `fetch` fails with a `TypeError` too when there is no network.
        if (!server.isReachable) throw new TypeError('Нет сети');
        return { ticket: 'ticket', userId, socketPath: '/api/collaboration/socket' };
      },
      openSocket: () => {
        const opened: TestSocket = {
          userId,
          sent: [],
          isReady: false,
          readyState: 1,
          bufferedAmount: 0,
          onopen: null,
          onmessage: null,
          onclose: null,
          send: (text) => hear(opened, String(text)),
          // A dead line doesn't even answer that.
          close: (code) => server.losesAnswers || hang(opened, code),
        };
        // `socket()` and `hang()` of a window mean the one that was opened last.
        socket = opened;
        sockets.add(opened);
        // The session can set its handlers only after it has got the socket. A "silent" server
        // neither opens nor closes it.
        queueMicrotask(() => {
          if (server.sockets === 'open') opened.onopen?.call(opened as never, new Event('open'));
          else if (server.sockets === 'refused') hang(opened);
        });
        return opened;
      },
      claimRecord: (key) => claimTestRecord(device, key),
      readCache: async (key) => device.get(key),
      // The device keeps a copy, so what happens to the entry later doesn't reach it.
      writeCache: async (key, entry) => void device.set(key, structuredClone(entry)),
      leaveCache: async (key, entry) => void device.set(key, structuredClone(entry)),
      dropEdits: async (key) => dropTestEdits(device, key),
      forgetRecords: async () => {},
      encodeOperation: async (operation) => operation,
      decodeOperation: async (operation) => operation,
      decodeRoom: async (room) => room,
      ...dependencies,
    });
    session.onProject = (next) => shown.push(next);
    return {
      session,
      clock,
      events,
      device,
      shown,
      project: () => session.getSnapshot().project,
      status: () => session.getSnapshot().status,
      /** Changes the project as the editor would, on top of what it shows. */
      edit: (change: (project: AnimationProject) => AnimationProject) => {
        const { project: before } = session.getSnapshot();
        return session.edit(before, change(before));
      },
      socket: () => socket,
      hang: (code?: number, reason?: string) => socket && hang(socket, code, reason),
    };
  }

  return {
    join,
    server,
    roles,
    receipts,
    project: () => project,
    /** The server's data come back from a backup. */
    goBackTo(revision: number) {
      receipts.length = revision;
      // One more than the receipts, for the state at revision 0.
      states.length = revision + 1;
      project = states[revision];
      // Walks a copy, as `hang` takes each socket out of the set.
      for (const socket of [...sockets]) hang(socket);
    },
    /** Lets everything happen that waits for nothing but its turn. */
    async settle() {
      // Goes through a hundred rounds of microtasks. No real timer can fire meanwhile.
      for (let k = 0; k < 100; k++) await Promise.resolve();
    },
  };
}
