/*
 * Starts WebKit's driver through a shell and speaks WebDriver to it over HTTP. The shell says
 * "started" even when the driver is missing, so it's the first session request that shows whether
 * WebKit is there. Later requests carry the session's id in their path and share its one window.
 */
import { type Photographer, pictureSize, settled } from './Photographer';
import { startProgram } from './startProgram';

/** WebKitGTK, which draws as Safari does. Without a screen it gets one of its own. */
export async function openWebKit(): Promise<Photographer | undefined> {
  // From 20000 to 39999.
  const port = 20_000 + Math.floor(Math.random() * 20_000);
  // The driver runs in the background, and `wait` keeps the shell alive as long as it does.
  const command = `WebKitWebDriver --port=${port} & echo started; wait`;
  const screen = ['-a', '-s', '-screen 0 1600x1200x24', 'sh', '-c', command];
  const program = process.env.DISPLAY
    ? await startProgram('sh', ['-c', command], /started/)
    : await startProgram('xvfb-run', screen, /started/);
  if (!program) return undefined;

  async function ask(path: string, body?: object): Promise<unknown> {
    // With a body it's a POST, without one a GET, as for the screenshot.
    const answer = await fetch(`http://localhost:${port}/session${path}`, {
      ...(body && { method: 'POST', body: JSON.stringify(body) }),
    });
    const { value } = await answer.json();
    if (!answer.ok) throw new Error(`WebKit: ${value.message}`);
    return value;
  }

  const session = await firstAnswer(() => ask('', { capabilities: {} }));
  if (!session) {
    program.end();
    return undefined;
  }
  const { sessionId } = session as { sessionId: string };
  const { width, height } = pictureSize;
  // The window's own bars count towards this size, so it's larger than a picture: 1380 by 1160.
  await ask(`/${sessionId}/window/rect`, { x: 0, y: 0, width: width + 100, height: height + 200 });
  return {
    async photograph(url) {
      await ask(`/${sessionId}/url`, { url });
      await settled();
      return Buffer.from(String(await ask(`/${sessionId}/screenshot`)), 'base64');
    },
    async ask(url, expression) {
      await ask(`/${sessionId}/url`, { url });
      // WebDriver adds its callback after `args`; as these are empty, it is `arguments[0]`. The
      // expression must therefore give a promise.
      return ask(`/${sessionId}/execute/async`, { script: `${expression}.then(arguments[0])`, args: [] });
    },
    async close() {
      await fetch(`http://localhost:${port}/session/${sessionId}`, { method: 'DELETE' });
      program.end();
    },
  };
}

/** The driver needs a moment before it listens. */
async function firstAnswer(ask: () => Promise<unknown>): Promise<unknown> {
  // Twenty tries with half a second after each, so about ten seconds before WebKit counts as
  // absent.
  for (let tries = 0; tries < 20; tries++) {
    try {
      return await ask();
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 500));
    }
  }
  return undefined;
}
