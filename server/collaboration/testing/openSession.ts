import { setTimeout as wait } from 'node:timers/promises';
import { WebSocket } from 'ws';
import type { AnimationProject } from '#animation/document';
import { CollaborationSession, downloadSharedMedia } from '#collaboration/session';
import { type CollaborationCacheEntry, claimTestRecord, dropTestEdits } from '#collaboration/session/testing';
import type { signIn } from '../../testing/killableServer';

type Ask = Awaited<ReturnType<typeof signIn>>;

/** Asks the server as a page does: what it refuses fails with its status and message. */
export async function answerTo(ask: Ask, path: string, request: RequestInit = {}) {
  const answer = await ask(path, request);
  const body = answer.status === 204 ? undefined : await answer.json();
  if (!answer.ok) throw Object.assign(new Error(body.error), { status: answer.status });
  return body;
}

/** A window with the shared project open. Those with the same `device` share what it keeps. Without `isRead` it has yet to read that. */
export async function openSession(
  address: string,
  ask: Ask,
  roomId: string,
  device = new Map<string, CollaborationCacheEntry>(),
  isRead = true,
) {
  const network = { isOn: true, delayMs: 0, sockets: new Set<WebSocket>() };
  const request = async (path: string, options: RequestInit) => {
    if (!network.isOn) throw new TypeError('Failed to fetch');
    if (network.delayMs) await wait(network.delayMs);
    return answerTo(ask, path, { method: options.method, body: options.body } as RequestInit);
  };
  let isKilled = false;
  let release = () => {};
  const kept = [...device.values()].find(({ room }) => room.id === roomId);
  const { room: encoded } = await answerTo(ask, `/api/collaboration/projects/${roomId}`).catch((failure) => {
    if (!kept) throw failure;
    return kept;
  });
  const room = await downloadSharedMedia(encoded, { roomId, cacheScope: '', request: request as never });
  const events = new EventTarget();
  const session = new CollaborationSession(room, ask.userId, address, {
    currentOrigin: () => (isKilled ? '' : address),
    request: request as never,
    openSocket(path) {
      const socket = new WebSocket(path);
      network.sockets.add(socket);
      socket.on('error', () => {}); // a close follows
      return socket as never; // it has all that the session uses of a browser's
    },
    async claimRecord(key) {
      const claimed = await claimTestRecord(device, key);
      release = claimed.release;
      return claimed;
    },
    readCache: async (key) => structuredClone(device.get(key)),
    writeCache: async (key, entry) => void (isKilled || device.set(key, structuredClone(entry))),
    leaveCache: async (key, entry) => void device.set(key, structuredClone(entry)),
    dropEdits: async (key) => void (isKilled || dropTestEdits(device, key)),
    forgetRecords: async () => {},
    events,
    isVisible: () => true,
    isOnline: () => network.isOn,
  });
  const started = session.start();
  if (isRead) await started;
  return {
    session,
    device,
    project: () => session.getSnapshot().project,
    status: () => session.getSnapshot().status,
    edit: (change: (project: AnimationProject) => AnimationProject) => {
      const { project } = session.getSnapshot();
      session.edit(project, change(project));
    },
    /** How often it has connected. */
    connections: () => network.sockets.size,
    /** From now on each request takes so much longer. */
    slowDown(ms: number) {
      network.delayMs = ms;
    },
    /** The window is gone from one moment to the next, and what it had no time for is lost. */
    kill() {
      isKilled = true;
      network.isOn = false;
      for (const socket of network.sockets) socket.terminate();
      release();
    },
    cutOff() {
      network.isOn = false;
      for (const socket of network.sockets) socket.terminate();
    },
    connect() {
      network.isOn = true;
      events.dispatchEvent(new Event('online'));
    },
  };
}
