/*
 * Runs an installed Firefox without a window on a temporary profile, and turns `photograph` and
 * `ask` into commands over one WebSocket. Firefox writes the socket's address to its output, where
 * `startProgram` finds it. The commands go to the one tab that is there at the start, so a caller
 * must await each call before the next. `close` ends the program and removes the profile.
 */
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import { type Photographer, pictureSize, settled } from './Photographer';
import { startProgram } from './startProgram';

/** Any installed Firefox. Playwright drives only its own, so this speaks WebDriver BiDi, as every Firefox does. */
export async function openFirefox(): Promise<Photographer | undefined> {
  const profile = await mkdtemp(join(tmpdir(), 'firefox-'));
  const words = ['--headless', '--no-remote', '--remote-debugging-port=0', '--profile', profile];
  // Port 0 lets Firefox choose a free one. The second name is tried only when the first gives no
  // program.
  const program =
    (await startProgram('firefox', words, /ws:\/\/\S+/)) ?? (await startProgram('firefox-esr', words, /ws:\/\/\S+/));
  if (!program) {
    await rm(profile, { recursive: true });
    return undefined;
  }
  const socket = new WebSocket(`${program.said}/session`);
  await once(socket, 'open');
  const waiting: ((answer: Answer) => void)[] = [];
  socket.on('message', (text) => {
    const answer: Answer = JSON.parse(String(text));
    // Messages without an id, such as events, look up index -1, find nothing and are passed over.
    waiting[answer.id ?? -1]?.(answer);
  });

  /** biome-ignore lint/suspicious/noExplicitAny: answers differ with each method, and a wrong one ends the command at once. */
  async function ask(method: string, params: object): Promise<any> {
    // The id is the place that the resolver takes in `waiting`: the third command has id 2 and is
    // stored at index 2. Nothing may be awaited between reading the length and pushing, or two
    // commands could share an id.
    socket.send(JSON.stringify({ id: waiting.length, method, params }));
    const { type, result, message } = await new Promise<Answer>((resolve) => waiting.push(resolve));
    if (type !== 'success') throw new Error(`${method}: ${message}`);
    return result;
  }

  await ask('session.new', { capabilities: {} });
  const { contexts } = await ask('browsingContext.getTree', {});
  const { context } = contexts[0];
  await ask('browsingContext.setViewport', { context, viewport: pictureSize, devicePixelRatio: 1 });
  return {
    async photograph(url) {
      await ask('browsingContext.navigate', { context, url, wait: 'complete' });
      await settled();
      return Buffer.from((await ask('browsingContext.captureScreenshot', { context })).data, 'base64');
    },
    async ask(url, expression) {
      await ask('browsingContext.navigate', { context, url, wait: 'complete' });
      // Answers come as descriptions of values, so lists travel as text.
      const text = `(async () => JSON.stringify(await ${expression}))()`;
      const script = { expression: text, target: { context }, awaitPromise: true };
      const { result, exceptionDetails } = await ask('script.evaluate', script);
      if (exceptionDetails) throw new Error(exceptionDetails.text);
      return JSON.parse(result.value);
    },
    async close() {
      program.end();
      // `end` doesn't wait until Firefox is gone, so it may still write while the folder is being
      // removed; the retries cover that.
      await rm(profile, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

interface Answer {
  id?: number;
  type: string;
  result?: unknown;
  message?: string;
}
