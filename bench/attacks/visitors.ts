import { WebSocket } from 'ws';
import type { AnimationProject } from '#animation/document';
import { termsVersion } from '../../server/community/publishing';

export type Visitors = ReturnType<typeof createVisitors>;

/** Somebody with a network address of their own, or one account of many at the same. */
export interface Visitor {
  userId: string;
  headers: Record<string, string>;
  /** Asks "GET /api/…" and gives the answer's JSON, also that of a refusal. */
  ask(line: string, body?: unknown): Promise<Answer>;
}

// biome-ignore lint/suspicious/noExplicitAny: whoever asks knows what is answered
type Answer = { status: number; body: any };

/** All who can come to a server that has the test switches. */
export function createVisitors(address: string) {
  function visitor(from: string): Visitor {
    const headers: Record<string, string> = { 'X-Forwarded-For': from, 'Content-Type': 'application/json' };
    return {
      userId: '',
      headers,
      async ask(line, body) {
        const [method, path] = line.split(' ');
        const request = { method, headers, ...(body !== undefined && { body: JSON.stringify(body) }) };
        const answer = await fetch(address + path, request);
        const text = await answer.text();
        return {
          status: answer.status,
          body: text.startsWith('{') ? JSON.parse(text) : undefined,
        };
      },
    };
  }

  async function signIn(name: string, from: string): Promise<Visitor> {
    const user = visitor(from);
    const request = { method: 'POST', headers: user.headers, body: JSON.stringify({ name }) };
    const answer = await fetch(`${address}/test/sign-in`, request);
    const session = await answer.json();
    user.headers.Cookie = answer.headers.getSetCookie()[0].split(';')[0];
    user.headers['X-CSRF-Token'] = session.csrfToken;
    await user.ask('POST /api/community/terms', { version: termsVersion });
    return Object.assign(user, { userId: session.user.id });
  }

  const openSocket = ({ headers }: Visitor) =>
    new WebSocket(`${address.replace('http', 'ws')}/api/collaboration/socket`, { headers }).on('error', () => {});

  return {
    address,
    visitor,
    signIn,
    openSocket,
    /** Makes a shared project in which the others are editors, and gives its id. */
    async share(owner: Visitor, project: AnimationProject, others: readonly Visitor[] = []): Promise<string> {
      const { body } = await owner.ask('POST /api/collaboration/projects', { project });
      if (!body.room) throw new Error(body.error);
      const path = `/api/collaboration/projects/${body.room.id}`;
      for (const other of others) {
        const invite = await owner.ask(`POST ${path}/invites`, { role: 'editor' });
        await other.ask('POST /api/collaboration/join', { token: invite.body.token });
      }
      return body.room.id;
    },
    /** A window in a shared project, once it is open there. `hear` gets what it is told from then on. */
    async join(user: Visitor, projectId: string, hear: (message: Answer['body']) => void = () => {}) {
      const { ticket } = (await user.ask('POST /api/collaboration/ticket', { projectId })).body;
      const socket = openSocket(user);
      const say = (message: object) => socket.send(JSON.stringify(message));
      socket.once('open', () => say({ type: 'authenticate', ticket, lastRevision: 0, pendingOperationIds: [] }));
      await new Promise<void>((resolve) => {
        socket.once('close', () => resolve());
        socket.on('message', (text) => {
          const message = JSON.parse(String(text));
          if (message.type === 'ready') resolve();
          if (message.type === 'ping') say({ type: 'pong' });
          else hear(message);
        });
      });
      return { socket, say };
    },
  };
}
