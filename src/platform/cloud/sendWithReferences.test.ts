import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { errorWithStatus } from '../host/errorWithStatus';
import { sendWithReferences } from './sendWithReferences';
import { serverConnection, setServerAddress } from './serverOrigin';

beforeEach(() => setServerAddress(''));

function answerSync(abilities: object): void {
  vi.stubGlobal('fetch', async () => Response.json({ revision: '1', ...abilities }));
  onTestFinished(() => void vi.unstubAllGlobals());
}

const whole = 'whole';

test.each([
  ['has all pictures', true, 3, [{ version: 4 }], [[]]],
  ['lacks one', true, 3, [{ lacking: ['a'] }, { version: 4 }], [[], ['a']]],
  [
    'lacks what it was just sent',
    true,
    3,
    [{ lacking: ['a'] }, { lacking: ['a'] }, { version: 4 }],
    [[], ['a'], whole],
  ],
  ['has no version yet', true, undefined, [{ version: 1 }], [whole]],
  ['hasn’t said that it takes references', undefined, 3, [{ version: 4 }], [whole]],
])('to a server that %s goes what it needs', async (_, takesLess, base, answers, expected) => {
  serverConnection().abilities = { takesLess };
  const sent: unknown[] = [];
  const send = async (what: unknown) => {
    sent.push(what);
    return answers[sent.length - 1];
  };
  expect(await sendWithReferences(base, () => send(whole), send)).toEqual(answers.at(-1));
  expect(sent).toEqual(expected);
});

test('an older server that has taken the place of a newer one gets everything at once, and so does what comes next', async () => {
  const connection = serverConnection();
  connection.abilities = { takesLess: true };
  answerSync({});
  const sendWithout = vi.fn().mockRejectedValue(errorWithStatus('Не прочитать', 400));
  const send = () =>
    sendWithReferences(
      3,
      async () => ({ version: 4, isPacked: connection.abilities?.takesLess === true }),
      sendWithout,
    );
  expect([await send(), await send()]).toEqual([
    { version: 4, isPacked: false },
    { version: 4, isPacked: false },
  ]);
  expect(sendWithout).toHaveBeenCalledOnce();
});

test.each([undefined, 3])('what the same server refuses, made from version %s, isn’t sent again', async (base) => {
  serverConnection().abilities = { takesLess: true };
  answerSync({ takesLess: true });
  const send = vi.fn().mockRejectedValue(errorWithStatus('В облаке может быть до 100 дизайнов.', 400));
  await expect(sendWithReferences(base, send, send)).rejects.toThrow('до 100 дизайнов');
  expect(send).toHaveBeenCalledOnce();
});
