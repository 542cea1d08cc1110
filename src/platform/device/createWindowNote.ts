/**
 * Something that this window remembers under a name, and that other windows of the browser can ask it for. A lock tells them whether anybody knows it,
 * so that nobody waits in vain. Browsers have locks over HTTPS; elsewhere each window knows only its own.
 */
export function createWindowNote<Note>() {
  let own: { name: string; note: Note } | undefined;
  let endAnswers = () => {};
  return {
    keep(name: string, note: Note): void {
      const isNew = own?.name !== name;
      own = { name, note };
      if (!isNew) return;
      endAnswers();
      endAnswers = answerWindows(name, () => own?.note);
    },
    find: async (name: string): Promise<Note | undefined> => (own?.name === name ? own.note : askWindows<Note>(name)),
  };
}

const question = '?';

/** Long work may keep the window that knows it from answering at once. */
const longestWaitMs = 5000;

async function askWindows<Note>(name: string): Promise<Note | undefined> {
  const { held = [] } = (await globalThis.navigator?.locks?.query()) ?? {};
  if (!held.some((lock) => lock.name === name)) return;
  const channel = new BroadcastChannel(name);
  const answer = new Promise<Note | undefined>((resolve) => {
    channel.onmessage = ({ data }) => data !== question && resolve(data);
    setTimeout(resolve, longestWaitMs);
  });
  channel.postMessage(question);
  return answer.finally(() => channel.close());
}

function answerWindows(name: string, note: () => unknown): () => void {
  const { locks } = globalThis.navigator ?? {};
  if (!locks) return () => {};
  const channel = new BroadcastChannel(name);
  channel.onmessage = ({ data }) => {
    if (data === question) channel.postMessage(note());
  };
  let release = () => {};
  const isOver = new Promise<void>((resolve) => {
    release = resolve;
  });
  locks.request(name, { mode: 'shared' }, () => isOver).catch(() => {}); // a page that ends has none
  return () => {
    channel.close();
    release();
  };
}
