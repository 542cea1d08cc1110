import { setTimeout as wait } from 'node:timers/promises';
import { WebSocket } from 'ws';
import type { AnimationProject } from '#animation/document';
import { CollaborationSession, downloadSharedMedia } from '#collaboration/session';
import type { signIn } from '../../testing/killableServer';

type Ask = Awaited<ReturnType<typeof signIn>>;

/** Asks the server as a page does: what it refuses fails with its status and message. */
export async function answerTo(ask: Ask, path: string, request: RequestInit = {}) {
  const answer = await ask(path, request);
  const body = answer.status === 204 ? undefined : await answer.json();
  if (!answer.ok) throw Object.assign(new Error(body.error), { status: answer.status });
  return body;
}

/** A window with the shared project open. Windows with the same `device` are one after another on the same device. */
export async function openSession(address: string, ask: Ask, roomId: string, device = new Map<string, unknown>()) {
  const network = { isOn: true, delayMs: 0, sockets: new Set<WebSocket>() };
  const request = async (path: string, options: RequestInit) => {
    if (!network.isOn) throw new TypeError('Failed to fetch');
    if (network.delayMs) await wait(network.delayMs);
    return answerTo(ask, path, { method: options.method, body: options.body } as RequestInit);
  };
  const { room: encoded } = await answerTo(ask, `/api/collaboration/projects/${roomId}`);
  const room = await downloadSharedMedia(encoded, { roomId, cacheScope: '', request: request as never });
  const events = new EventTarget();
  const session = new CollaborationSession(room, ask.userId, address, {
    currentOrigin: () => address,
    request: request as never,
    openSocket(path) {
      const socket = new WebSocket(path);
      network.sockets.add(socket);
      socket.on('error', () => {}); // a close follows
      return socket as never; // it has all that the session uses of a browser's
    },
    claimRecord: async (key) => ({ key, takeLeft: async () => {}, release() {} }),
    readCache: async (key) => structuredClone(device.get(key)) as never,
    writeCache: async (key, entry) => void device.set(key, structuredClone(entry)),
    events,
    isVisible: () => true,
    isOnline: () => network.isOn,
  });
  await session.start();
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
