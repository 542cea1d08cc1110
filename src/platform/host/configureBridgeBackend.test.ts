/*
 * Checks the order and the memory of `configureBridgeBackend` by the calls that a test shell
 * notes. The module under test keeps its queue and the last server told from one test to the next,
 * while each test installs a shell with a bridge of its own.
 */
import { afterEach, expect, test } from 'vitest';
import { configureBridgeBackend } from './configureBridgeBackend';
import { createTestHostShell, type TestHostShell } from './testing/createTestHostShell';

let shell: TestHostShell | undefined;

afterEach(() => shell?.remove());

const toldOrigins = () => shell?.calls.map(({ args }) => args[0]);

test('a shell is told each server once, one at a time, and again after it was loaded anew', async () => {
  let running = 0;
  // Counts the answers under way; a second call before the first has ended would make it 2.
  const reply = async () => {
    running += 1;
    expect(running).toBe(1);
    await new Promise((resolve) => setTimeout(resolve));
    running -= 1;
    return {};
  };
  shell = createTestHostShell({ replies: { configureBackend: reply } });
  await Promise.all(['https://a.test', 'https://a.test', 'https://b.test'].map(configureBridgeBackend));
  expect(toldOrigins()).toEqual(['https://a.test', 'https://b.test']);
  // The server is the one told last, but the bridge is a new object, so it is told again.
  shell.install();
  await configureBridgeBackend('https://b.test');
  expect(toldOrigins()).toEqual(['https://a.test', 'https://b.test', 'https://b.test']);
});

test('a refusal is forgotten, and the next call asks again', async () => {
  shell = createTestHostShell({ replies: { configureBackend: () => ({ ok: false, error: 'Занято' }) } });
  // Both calls are queued before either fails. The second still asks for itself, so two refusals
  // and one success make three calls.
  const refused = configureBridgeBackend('https://c.test');
  const retried = configureBridgeBackend('https://c.test');
  await expect(refused).rejects.toThrow('Занято');
  await expect(retried).rejects.toThrow('Занято');
  shell.replies = {};
  await configureBridgeBackend('https://c.test');
  expect(shell.calls).toHaveLength(3);
});

test('without a bridge nothing can be told', async () => {
  shell = createTestHostShell({ objects: ['webkit'] });
  await expect(configureBridgeBackend('')).rejects.toThrow('Мост приложения ещё не готов. Откройте редактор заново.');
});
