/*
 * Drives the profile editor through its buttons and fields against a stubbed server, with and
 * without a host shell that has sheets of its own. `openEditor` renders the editor with spies for
 * its callbacks; `openInShell` first sets up the shell and a server address, then does the same. A
 * test changes what the server says by replacing an entry in `server.answers`, which works in the
 * middle of a test too.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { setServerAddress } from '#platform';
import { createTestHostShell, serverReplies, type TestHostShell } from '#platform/testing';
import { stubServer } from '../testing/stubServer';
import { CreatorProfileEditor } from './CreatorProfileEditor';

const user = { id: 'anna', username: 'anna', avatarUrl: null };
const profile = { displayName: 'Анна', bio: '', telegramChannel: '' };
/**
 * Ids and titles count from 0, so `statistics(51)` ends with "Плагин 50". That last title tells
 * whether a list was shown in full.
 */
const statistics = (count: number) => ({
  totals: { views: 1, installs: 2, saves: 3, publications: count },
  items: Array.from({ length: count }, (_, k) => ({
    id: `${k}`,
    kind: 'extension',
    title: `Плагин ${k}`,
    status: 'approved',
    views: 0,
    installs: 0,
    saves: 0,
  })),
  measurementStartedAt: '2026-10-12T00:00:00Z',
});

let server: ReturnType<typeof stubServer>;
let shell: TestHostShell | undefined;

beforeEach(() => {
  // Built anew for each test, so an answer that one test replaced doesn't reach the next. The
  // reply to PUT echoes the body, which lets a test read what was sent from what `onUserChanged`
  // received.
  server = stubServer({
    'GET /api/profile': () => ({ profile }),
    'PUT /api/profile': (body) => ({ user: { ...user, ...(body as object) }, profile: body }),
    'GET /api/creator/analytics': () => statistics(51),
  });
});

// Undoes what `openInShell` may have set up. `shell` is cleared as well, since tests without a
// shell share the variable.
afterEach(async () => {
  shell?.remove();
  shell = undefined;
  await setServerAddress('');
  vi.unstubAllGlobals();
});

async function openEditor() {
  const [notify, onUserChanged] = [vi.fn(), vi.fn()];
  const screen = await render(
    <CreatorProfileEditor user={user} isCurrent={() => true} notify={notify} onUserChanged={onUserChanged} />,
  );
  return {
    screen,
    notify,
    onUserChanged,
    press: (name: string) => userEvent.click(screen.getByRole('button', { name })),
  };
}

/** A host shell with sheets of its own. Its requests reach the same stand-in. */
async function openInShell(replies: TestHostShell['replies']) {
  // A test's own `replies` are spread last, so they win over those that lead to the server. The
  // shell has to be there before a row is pressed, because that is when the editor looks for the
  // host's sheets.
  shell = createTestHostShell({
    capabilities: { creatorSheets: 1 },
    replies: { ...serverReplies(globalThis.fetch), ...replies },
  });
  await setServerAddress('https://studio.test');
  return openEditor();
}

test('a channel that can’t be one is refused, and what was typed stays', async () => {
  const { screen, notify, onUserChanged, press } = await openEditor();
  await press('Изменить профиль');
  const name = screen.getByLabelText('Имя в комьюнити');
  await expect.element(name).toHaveValue('Анна');
  await userEvent.fill(name, 'Анна Ветрова');
  // The name pattern wants a letter first and has no room for a space, so "9 lives" fails on both
  // counts and `saveProfile` throws before any PUT.
  await userEvent.fill(screen.getByLabelText('Telegram-канал'), '9 lives');
  await press('Сохранить профиль');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('https://t.me/username.');
  await expect.element(name).toHaveValue('Анна Ветрова');
  await userEvent.fill(screen.getByLabelText('Telegram-канал'), '@Anna_Motion');
  await press('Сохранить профиль');
  await expect.poll(() => notify.mock.lastCall).toEqual(['Профиль сохранён']);
  expect(onUserChanged.mock.lastCall).toMatchObject([{ displayName: 'Анна Ветрова', telegramChannel: 'anna_motion' }]);
});

test('a profile that could not be loaded can’t be overwritten', async () => {
  const answer = server.answers['GET /api/profile'];
  // Replaced before the press, because the profile is asked for only once the sheet opens.
  server.answers['GET /api/profile'] = () => {
    throw new Error('Сервер занят');
  };
  const { screen, press } = await openEditor();
  await press('Изменить профиль');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Сервер занят');
  await expect.element(screen.getByLabelText('О себе')).toBeDisabled();
  // The good answer has to be back before "Повторить" is pressed, or the second attempt would fail
  // like the first.
  server.answers['GET /api/profile'] = answer;
  await press('Повторить');
  await expect.element(screen.getByLabelText('О себе')).toBeEnabled();
});

test('what the host shell’s sheet lets through and the server can’t take is mended here', async () => {
  const edited = { ...profile, bio: 'Рисую', telegramChannel: '9 lives' };
  // The sheet's answer has the right shape, three strings, so it passes the schema in
  // `presentProfile`. `saveProfile` then refuses the channel, and the editor opens its own form
  // with the draft and the reason.
  const { screen, press } = await openInShell({ presentCreatorProfile: async () => ({ data: edited }) });
  await press('Изменить профиль');
  await expect.element(screen.getByRole('alert')).toHaveTextContent('Укажите публичный Telegram-канал');
  await expect.element(screen.getByLabelText('О себе')).toHaveValue('Рисую');
});

test('a dismissed sheet of the host shell changes nothing', async () => {
  const { screen, notify, press } = await openInShell({ presentCreatorProfile: async () => ({ cancelled: true }) });
  await press('Изменить профиль');
  // The row is disabled while an opening runs. Waiting for it to be enabled puts the checks below
  // after the sheet's answer, as they would also pass if nothing had happened yet.
  await expect.element(screen.getByRole('button', { name: 'Изменить профиль' })).toBeEnabled();
  expect(notify).not.toHaveBeenCalled();
  expect(server.requests.filter((request) => request.startsWith('PUT'))).toEqual([]);
});

test('the host shell shows the statistics of up to 50 publications, the studio those of more', async () => {
  const { screen, press } = await openInShell({});
  await press('Статистика публикаций');
  // 51 publications are one more than `mostHostItems`, so the studio's own sheet opens and lists
  // the last of them too.
  await expect.element(screen.getByRole('heading', { name: 'Плагин 50' })).toBeInTheDocument();
  await press('Закрыть');
  server.answers['GET /api/creator/analytics'] = () => statistics(50);
  await press('Статистика публикаций');
  // Gives undefined until the shell has been called, hence the polling below.
  const shown = () => shell?.calls.find(({ operation }) => operation === 'presentCreatorStats')?.args[0];
  await expect.poll(shown).toMatchObject({ summary: { publications: 50 }, trackingSince: '2026-10-12T00:00:00Z' });
  // Key 49 is the fiftieth and last item. Its kind left the server as "extension" and reached the
  // shell as "plugin".
  expect(shown()).toMatchObject({ items: { 49: { id: '49', title: 'Плагин 49', kind: 'plugin' } } });
});
