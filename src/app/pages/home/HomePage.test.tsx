/*
 * Checks in a real browser what the home page shows and where its buttons lead. `openHome` puts a
 * state straight into the store of a test studio and renders the page on it, without starting the
 * studio. Tests about reading the device or the cloud start it themselves, and those about
 * pictures first save, upload or open whole projects. Many expectations are about time: some wait
 * for a change, others demand the right content in the very first frame and so must not wait.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type AnimationProject, createLayer, createProject, setKeyframe } from '#animation/document';
import { saveLocalProject } from '../../device/localProjects';
import { summaryOf } from '../../device/projectSummaries';
import type { StudioState } from '../../studio/StudioState';
import { anna, createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider } from '../../studio/useStudio';
import { AppDialogs } from '../AppDialogs';
import { HomePage } from './HomePage';

/**
 * The store's list holds summaries, not whole projects, so every project passes through here on
 * its way into the state.
 */
const listed = (project: AnimationProject) => summaryOf({ project, dirty: false });
/**
 * The two titles differ in a single letter, so a search that is only roughly right would find
 * both.
 */
const cat = listed(createProject('Кот'));
const whale = listed(createProject('Кит'));

async function openHome(state: Partial<StudioState> = {}) {
  const { studio } = createTestStudio();
  // The state is set before the first render, and `state` is spread last, so a test can replace
  // these defaults, too.
  studio.store.setState({ projects: [cat, whale], areProjectsListed: true, ...state });
  const screen = await render(
    <StudioProvider value={studio}>
      <HomePage />
      <AppDialogs />
    </StudioProvider>,
  );
  return { studio, screen };
}

test('the search keeps the projects whose title has its text, and the empty state leads to a new one', async () => {
  // Capitals and a space at the end must not matter: this still has to find «Кот».
  const { studio, screen } = await openHome({ searchText: 'КОТ ' });
  await expect.element(screen.getByRole('heading', { name: 'Кот' })).toBeVisible();
  expect(screen.getByRole('heading', { name: 'Кит' }).elements()).toHaveLength(0);
  // No title has this word, so the list gives way to the empty state, whose button the next step
  // needs.
  studio.pages.setSearchText('лиса');
  await screen.getByRole('button', { name: 'Создать анимацию' }).click();
  await expect.element(screen.getByRole('dialog', { name: 'Новая анимация' })).toBeVisible();
});

test('until the device has been read, nothing says that there are no projects', async () => {
  // An empty list alone proves nothing: as long as `areProjectsListed` is false the page shows
  // that it is loading.
  const { studio, screen } = await openHome({ projects: [], areProjectsListed: false });
  expect(screen.getByText('Пока нет проектов').elements()).toHaveLength(0);
  studio.store.setState({ areProjectsListed: true });
  await expect.element(screen.getByText('Пока нет проектов')).toBeVisible();
});

test('a user’s projects are loading until the cloud has answered, and those of a guest aren’t lost', async () => {
  // A user whose cloud can be reached but hasn't listed anything yet is the case in which the page
  // waits.
  const signedIn = { account: { origin: '', user: anna, scope: '', epoch: 0 }, isCloudReachable: true };
  const { studio, screen } = await openHome({ ...signedIn, projects: [], hasGuestProjects: true });
  await expect.element(screen.getByText('Загружаем проекты…')).toBeVisible();
  // Silence ends the waiting without an answer, so the page may say neither that it is loading nor
  // that there are no projects.
  studio.store.setState({ isCloudSilent: true });
  await expect.element(screen.getByText('Облако недоступно')).toBeVisible();
  // A complete listing counts more than the silence, which is still set here. Only now may the
  // page call the list empty, and it adds the note about the guest's projects.
  studio.store.setState({ isCloudListed: true });
  await expect.element(screen.getByText('Пока нет проектов')).toBeVisible();
  await expect
    .element(screen.getByText('На этом устройстве есть проекты, созданные без входа в аккаунт.'))
    .toBeVisible();
  // A full device comes before the general text, although guest projects are still there.
  studio.store.setState({ isDeviceFull: true });
  await expect.element(screen.getByText('Нет места для проектов')).toBeVisible();
});

test('whoever can’t open the device’s projects reads why, and waits for nothing', async () => {
  const { studio } = createTestStudio(anna);
  const reason = 'В другом окне открыта новая версия студии. Загрузите эту страницу заново.';
  // This has to be in place before `start`, which makes the studio read the list. The message must
  // reach the page as it is.
  vi.spyOn(studio.services.device, 'listProjectSummaries').mockRejectedValue(new Error(reason));
  // `start` runs at once; only what it returns waits for the end of the test.
  onTestFinished(studio.start());
  const screen = await render(
    <StudioProvider value={studio}>
      <HomePage />
    </StudioProvider>,
  );
  await expect.element(screen.getByText(reason)).toBeVisible();
  // The cloud hasn't listed this user's projects either, but the device's failure is checked first
  // and must not hide behind a loading text.
  expect(screen.getByText('Загружаем проекты…').elements()).toHaveLength(0);
});

test('whoever has only shared projects reads where they are, and a copy of one’s own leads to the shared one', async () => {
  // The shared project names the cat as its `projectId`. That link is what later marks the cat's
  // card as a personal copy.
  const sharedProjects = [{ id: 'room', title: 'Кот', projectId: cat.id }];
  const { studio, screen } = await openHome({ projects: [], sharedProjects });
  await expect.element(screen.getByText('Общие открывает кнопка «Совместные проекты».')).toBeVisible();
  // Now the same project is in the user's own list, too, and its card has to point to the shared
  // one.
  studio.store.setState({ projects: [cat, whale] });
  await expect.element(screen.getByText('Личная копия')).toBeVisible();
  await screen.getByRole('button', { name: 'Открыть общий' }).click();
  // The test's server has no such project.
  await expect.poll(() => studio.state.overlays.roomLibrary).toBeTruthy();
});

test('a project that nobody can show leaves the others alone and can be deleted', async () => {
  // Records on a device may be older than all checks.
  const broken = JSON.parse('{ "id": "broken", "title": { "text": "Лиса" } }');
  // The title is an object instead of a string. Matching it against the search must not throw, or
  // the healthy card beside it would vanish as well.
  const { screen } = await openHome({ projects: [broken, cat] });
  await expect.element(screen.getByRole('heading', { name: 'Кот' })).toBeVisible();
  // The label ends with the title, which is of no use for a broken project, so only its beginning
  // is matched.
  await screen
    .getByRole('button', { name: /^Действия/ })
    .first()
    .click();
  await screen.getByRole('menuitem', { name: 'Удалить' }).click();
  await expect.element(screen.getByRole('dialog', { name: 'Удалить проект?' })).toBeVisible();
});

// Each row has a name, the state laid over that of a guest, and the end of the expected sentence.
// The full stops count: without one, «из ваших проектов» would match the other texts as well. In
// the last row `isGone` is set together with a conflict and must win over it.
test.each([
  ['as a guest', {}, 'из ваших проектов.'],
  ['signed in', { account: { origin: '', user: anna, scope: '', epoch: 0 } }, 'из ваших проектов и аккаунта.'],
  ['in conflict', { conflictIds: new Set([cat.id]) }, 'из ваших проектов только на этом устройстве.'],
  [
    'the last copy there is',
    { conflictIds: new Set([cat.id]), overlays: { deleteTarget: { ...cat, isGone: true } } },
    'из ваших проектов.',
  ],
])('the question before deleting says from where: %s', async (_, state, place) => {
  // As `state` comes last, the last row can replace the whole `overlays` and with it the project
  // to delete.
  const { screen } = await openHome({ overlays: { deleteTarget: cat }, ...state });
  await expect.element(screen.getByRole('dialog')).toHaveTextContent(`«Кот» будет удалён ${place}`);
});

test('a project plays while the mouse rests anywhere on its card, and its title opens it, too', async () => {
  const empty = createProject('Кот');
  // Together with the second keyframe below, x goes from 100 to 400, so a playing preview has
  // other markup than a resting one.
  const star = setKeyframe(createLayer('star', empty), 'x', 0, 100, 'linear');
  const moving = { ...empty, layers: [setKeyframe(star, 'x', 3, 400)] };
  // The list gets only a summary, so the layers have to be saved where the card can read them.
  await saveLocalProject(moving);
  const { studio, screen } = await openHome({ projects: [listed(moving)] });
  const layer = () => screen.container.querySelector('.project-preview g')?.outerHTML;
  await expect.poll(layer).toBeTruthy();
  // Taken once the picture is there, this is the still frame that playing has to leave.
  const resting = layer();
  // The mouse rests on the title and not on the picture, since the whole card has to react.
  await userEvent.hover(screen.getByRole('heading', { name: 'Кот' }));
  await expect.poll(layer).not.toBe(resting);
  await userEvent.click(screen.getByText('Кот', { exact: true }));
  await expect.poll(() => studio.state.openWork?.project.id).toBe(moving.id);
});

test('a project that comes from the cloud has its picture as soon as its card is there', async () => {
  const { studio, server } = createTestStudio(anna);
  const empty = createProject('Кот');
  // The project is only in the cloud, so its card can't appear before the studio has started and
  // fetched it.
  await server.uploadCloudProject({ ...empty, layers: [createLayer('star', empty)] }, undefined, anna.id);
  const screen = await render(
    <StudioProvider value={studio}>
      <HomePage />
    </StudioProvider>,
  );
  // Asked for when the card comes, the frame begins before anybody has seen that.
  const firstCard = new Promise<Element>((resolve) => {
    // It watches before the studio starts, so that it can't miss the first card. The clone freezes
    // the markup of that frame: a picture that comes later doesn't reach it and can't make the
    // test pass.
    new MutationObserver(() => {
      const card = screen.container.querySelector('article');
      if (card) requestAnimationFrame(() => resolve(card.cloneNode(true) as Element));
    }).observe(screen.container, { childList: true, subtree: true });
  });
  onTestFinished(studio.start());
  expect((await firstCard).querySelector('.project-preview g')).toBeTruthy();
});

test('whoever comes back finds the pictures and their place in the first frame, and above all what was edited meanwhile', async () => {
  // The dates run from 40 milliseconds after the epoch down to 1, so «Кот 0» is the newest and the
  // array already has the page's order.
  const projects = Array.from({ length: 40 }, (_, k) => {
    const empty = createProject(`Кот ${k}`);
    return { ...empty, layers: [createLayer('star', empty)], updatedAt: new Date(40 - k).toISOString() };
  });
  for (const project of projects) await saveLocalProject(project);
  const { studio } = createTestStudio();
  studio.store.setState({ projects: projects.map(listed), areProjectsListed: true });
  // A paragraph stands in for the editor. The wrapper stays through every rerender, so the page
  // comes and goes while the studio remains the same.
  const screen = await render(<p>Редактор</p>, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  // Counts tiles that reach more than 20 pixels into the window. The check of the length is needed
  // because `every` is true for an empty list.
  const isWhole = (home: Element) => {
    const inView = [...home.querySelectorAll('article > button')].filter((tile) => {
      const { top, bottom } = tile.getBoundingClientRect();
      return bottom > 20 && top < innerHeight - 20;
    });
    return inView.length > 0 && inView.every((tile) => tile.querySelector('.project-preview g'));
  };
  const come = async () => {
    await screen.rerender(<Home />);
    return screen.container.querySelector('main') ?? document.body;
  };
  const home = await come();
  // Far enough down that returning to the top would show.
  home.scrollTop = 600;
  await expect.poll(() => isWhole(home)).toBe(true);
  await screen.rerender(<p>Редактор</p>);
  // From here on reading a project never ends, so the pictures have to come from what was kept in
  // memory.
  vi.spyOn(studio.services.device, 'readLocalProject').mockReturnValue(new Promise(() => {}));
  const again = await come();
  // Checked without polling, as both must be right in the first frame.
  expect([isWhole(again), again.scrollTop]).toEqual([true, 600]);

  await screen.rerender(<p>Редактор</p>);
  // An edit now makes number 30 the newest. The page's place is kept for a tab and its newest
  // project, so the old place no longer holds and the page starts at its top.
  const edited = { ...projects[30], updatedAt: new Date().toISOString() };
  studio.store.setState({ projects: [edited, ...projects.filter(({ id }) => id !== edited.id)].map(listed) });
  expect((await come()).scrollTop).toBe(0);
});

test('whoever leaves the editor finds what they have just made in the first frame', async () => {
  const { studio } = createTestStudio();
  const empty = createProject('Кот');
  // Nobody puts this project into `projects` by hand. Its card has to come from opening and
  // closing it.
  await studio.projects.openProject({ ...empty, layers: [createLayer('star', empty)] });
  studio.store.setState({ areProjectsListed: true });
  // With reads that never end, only what the studio still holds can supply the picture.
  vi.spyOn(studio.services.device, 'readLocalProject').mockReturnValue(new Promise(() => {}));
  studio.editor.onClose();
  // What the test before has drawn counts until the page has shown it.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  const { container } = await render(
    <StudioProvider value={studio}>
      <Home />
    </StudioProvider>,
  );
  expect(container.querySelector('article > button .project-preview g')).toBeTruthy();
});

/** The page scrolls within the window. */
function Home() {
  // The fixed height makes the page's own element scroll instead of the document; the tests of
  // `scrollTop` depend on that.
  return (
    <div style={{ display: 'flex', flexDirection: 'column', height: '100vh' }}>
      <HomePage />
    </div>
  );
}

test('the options open one menu at a time, and their button closes it again', async () => {
  const { screen } = await openHome();
  const options = (title: string) => screen.getByRole('button', { name: `Действия: ${title}` });
  await options('Кот').click();
  // The first menu is still open at this point, so opening the second has to close it.
  await options('Кит').click();
  expect(screen.getByRole('menu').elements()).toHaveLength(1);
  await options('Кит').click();
  expect(screen.getByRole('menu').elements()).toHaveLength(0);
});

test('saved works ask a guest to sign in', async () => {
  // The default state has no account, which makes the visitor a guest.
  const { studio, screen } = await openHome();
  await userEvent.click(screen.getByRole('tab', { name: 'Сохранённые' }));
  await screen.getByRole('button', { name: 'Войти в аккаунт' }).click();
  expect(studio.state.overlays.welcome).toBe(true);
});

test('however many projects there are, each has its card', async () => {
  // More than the 60 cards of the first render, so the rest arrives in a later one and the count
  // has to be polled.
  const projects = Array.from({ length: 200 }, (_, k) => listed(createProject(`Проект ${k}`)));
  const { screen } = await openHome({ projects });
  await expect.poll(() => screen.getByRole('article').elements().length).toBe(200);
});
