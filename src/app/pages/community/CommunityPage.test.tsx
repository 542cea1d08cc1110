/*
 * Mounts the community page in a browser around a test studio, steers it by clicks or by writes to
 * the store, then checks the drawn page and the studio's state. Most tests start from
 * openCommunity, which fills the state before the first draw. The plugin test builds its own
 * studio, because it has to supply a room.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { createProject } from '#animation/document';
import type { CommunityWork } from '#cloud';
import type { OtherRooms } from '../../studio/otherRooms';
import type { StudioState } from '../../studio/StudioState';
import { anna, boris, createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider } from '../../studio/useStudio';
import { AppDialogs } from '../AppDialogs';
import { CommunityPage } from './CommunityPage';

/**
 * The title doubles as the id, and the id is the React key of a card, so works of one test need
 * different titles.
 */
const workOf = (title: string, author: CommunityWork['author']): CommunityWork => ({
  id: title,
  title,
  description: '',
  author,
  saved: false,
  saves: 0,
  project: createProject(title),
});

/**
 * Each screen prints the id it receives, so the text on the page tells whether PluginsSection sent
 * a link to the catalogue or to the library.
 */
const packageScreens: OtherRooms['packageScreens'] = {
  PackagePublishForm: () => <form />,
  CommunityPackages: ({ openPublicationId }) => <p>Каталог {openPublicationId}</p>,
  PluginLibraryScreen: ({ focusPluginId }) => <p>Библиотека {focusPluginId}</p>,
};

/**
 * The order matters: tests take works[0] as Anna's own work and works[1] as the one by somebody
 * else.
 */
const works = [workOf('Кот', anna), workOf('Кит', boris)];

/**
 * Signs in as Anna or leaves a guest. The given state is spread last, so it wins over the defaults
 * set here, ownWorks among them.
 */
async function openCommunity(isSignedIn: boolean, state: Partial<StudioState> = {}) {
  const { studio } = createTestStudio();
  const account = { ...studio.state.account, user: isSignedIn ? anna : null };
  studio.store.setState({ page: 'community', account, works, ownWorks: [works[0]], ...state });
  const screen = await render(
    <StudioProvider value={studio}>
      <CommunityPage />
      <AppDialogs />
    </StudioProvider>,
  );
  // A function rather than a list, because the cards must be read again after each change of the
  // filter.
  const shown = () =>
    screen
      .getByRole('article')
      .elements()
      .map((card) => card.querySelector('h3')?.textContent);
  return { studio, screen, shown };
}

test('the filter shows everybody’s works, the saved or one’s own, and asks a guest to sign in', async () => {
  const { studio, screen, shown } = await openCommunity(true, { savedWorks: [works[1]] });
  expect(shown()).toEqual(['Кот', 'Кит']);
  const filter = screen.getByRole('combobox', { name: 'Показать в комьюнити' });
  await userEvent.selectOptions(filter, 'Сохранённые');
  expect(shown()).toEqual(['Кит']);
  await userEvent.selectOptions(filter, 'Мои публикации');
  expect(shown()).toEqual(['Кот']);
  // Replaces the user alone, so the filter stays at one's own works and that list has to offer the
  // sign-in.
  studio.store.setState({ account: { ...studio.state.account, user: null } });
  await userEvent.click(screen.getByRole('button', { name: 'Войти в аккаунт' }));
  expect(studio.state.overlays.welcome).toBe(true);
});

test('only an own work can be withdrawn', async () => {
  const { studio, screen } = await openCommunity(true);
  await userEvent.click(screen.getByRole('button', { name: 'Кит' }));
  // A locator looks for its element anew at each use. This one finds nothing in the dialog of
  // Boris's work and later finds the button in Anna's.
  const withdraw = screen.getByRole('button', { name: 'Снять публикацию' });
  expect(withdraw.elements()).toHaveLength(0);
  await userEvent.click(screen.getByRole('button', { name: 'Закрыть' }));
  await userEvent.click(screen.getByRole('button', { name: 'Кот' }));
  await userEvent.click(withdraw);
  // The first click merely opens the question, so both works must still be there.
  expect(studio.state.works).toEqual(works);
  // Two buttons bear this name by now, the one in the work's dialog and the one that confirms. The
  // question is drawn after its button, so the last is the confirmation.
  await userEvent.click(withdraw.last());
  await expect.poll(() => studio.state.notice).toBe('Публикация снята');
  expect(studio.state.works).toEqual([works[1]]);
});

test('the section of plugins shows the one that a link asks for', async () => {
  const { studio } = createTestStudio(null, { rooms: { packageScreens: async () => packageScreens } });
  const screen = await render(<CommunityPage />, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  await userEvent.click(screen.getByRole('tab', { name: 'Плагины' }));
  // The prefix 'builtin-' is cut off, which leaves 'wiggle' for the library. The id 'a1' below has
  // no prefix and goes to the catalogue whole.
  studio.store.setState({ pluginRequest: { id: 'builtin-wiggle', request: 1 } });
  await expect.element(screen.getByText('Библиотека wiggle')).toBeVisible();
  studio.store.setState({ pluginRequest: { id: 'a1', request: 2 } });
  await expect.element(screen.getByText('Каталог a1')).toBeVisible();
});

test('nobody reads that they lack add-ons before the library is read', async () => {
  const { studio, screen } = await openCommunity(true, { communitySection: 'addons' });
  await expect.element(screen.getByText('Пакеты на устройстве')).toBeVisible();
  // Checked after the heading above has appeared; before that, the text would be missing merely
  // because the section wasn't drawn.
  const lack = screen.getByText('Импортируйте первое дополнение');
  expect(lack.elements()).toHaveLength(0);
  studio.store.setState({ addons: { packs: [], installed: [], saved: [], builtIn: ['shapes'] } });
  await expect.element(lack).toBeVisible();
});

test('a host shell that draws the community’s controls leaves only the way to one’s own page', async () => {
  // Set before rendering, because the page and its tools read the host bridge while they draw.
  globalThis.BrindlarcNative = { platform: 'ios', capabilities: { nativeChrome: 1, communityBrowser: 1 } };
  const { screen } = await openCommunity(true);
  expect(screen.getByRole('searchbox').elements()).toHaveLength(0);
  expect(screen.getByRole('combobox').elements()).toHaveLength(0);
  await expect.element(screen.getByRole('button', { name: 'Кабинет автора' })).toBeVisible();
  globalThis.BrindlarcNative = undefined;
});
