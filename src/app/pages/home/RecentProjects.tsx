/*
 * Decides what stands in the place of the user's projects: cards, a loading text, a failure or an
 * empty state that says why it is empty. The device's list and the cloud's answer arrive
 * separately, so the checks run in a fixed order and the first that fits wins. Nothing may claim
 * that there are no projects while either could still bring some. Once there are projects, the
 * page also loads in advance the code of the places people go to next.
 */
import { FilmSlateIcon } from '@phosphor-icons/react/dist/csr/FilmSlate';
import { useDeferredValue, useEffect, useState } from 'react';
import { textMatches } from '#basics';
import { mayHaveDesigns, newestFirst, translate } from '#platform';
import { Button, CardGrid, EmptyState, isPlaceKept } from '#platform/ui';
import { shownCloudDesigns } from '../../studio/designs/shownCloudDesigns';
import type { StudioState } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { ProjectCard } from '../cards/ProjectCard';
import { GuestWork } from '../GuestWork';
import { loadAhead } from '../Loaded';
import { Loading } from '../Loading';
import { pageTable } from '../pageTable';
import styles from './HomePage.module.css';

/** The user's own projects, newest first. */
export function RecentProjects() {
  const { projects: actions, imports, library, rooms, services } = useStudio();
  const projects = useStudio((state) => state.projects);
  const searchText = useStudio((state) => state.searchText);
  const areProjectsListed = useStudio((state) => state.areProjectsListed);
  // `cloudAnswer` returns a plain string, so the many changes of the state that don't alter the
  // answer cause no render here.
  const cloud = useStudio(cloudAnswer);
  // Only matters beside cards that are already there: it adds a line below them instead of hiding
  // them.
  const isRestAwaited = useStudio((state) => state.awaitedProjects > 0 && !state.isCloudSilent);
  const isDeviceFull = useStudio((state) => state.isDeviceFull);
  const hasGuestProjects = useStudio((state) => state.hasGuestProjects);
  const hasDamaged = useStudio((state) => state.damagedProjects.length > 0);
  const hasShared = useStudio((state) => state.sharedProjects.length > 0);
  const scope = useStudio((state) => state.account.scope);
  const storageFailure = useStudio((state) => state.storageFailure);
  const hasProjects = projects.length > 0;
  // The question may load the library of designs, so it waits until the device's list is known to
  // be empty.
  const hasDesigns = useHasDesigns(areProjectsListed && !hasProjects);
  useEffect(() => {
    // Without projects nothing is loaded ahead; the effect runs again when the first one appears.
    if (!hasProjects) return;
    const pages = Object.values(pageTable).map(({ load }) => load);
    const loadDesigns = rooms.loaderOf('designScreens');
    const ofCommunity = (['extensionScreens', 'packageScreens', 'kitScreens'] as const).map(rooms.loaderOf);
    // The editor comes first, being where a click on a card leads.
    const next = [rooms.loaderOf('editor'), ...pages, loadDesigns, ...ofCommunity];
    const timer = setTimeout(() => {
      next.forEach(loadAhead);
      // Beyond the code, this also reads the designs of the current account ahead.
      loadDesigns()
        .then(({ readDesignsAhead }) => readDesignsAhead(scope))
        .catch(() => {}); // the page of designs reads them again
    }, restMs);
    // Leaving the page or changing the account within the delay cancels the whole plan.
    return () => clearTimeout(timer);
  }, [rooms, hasProjects, scope]);
  // Nobody has checked the titles of projects from elsewhere. The one that was open stands first in the studio's list until that is read anew.
  const found = projects.filter(({ title }) => textMatches(String(title), searchText)).sort(newestFirst);
  // Cards that are already known may show before the device has been read completely. Only when
  // there is nothing to show does the page wait.
  if (!found.length && !areProjectsListed) return <Loading />;
  // Stands before the question to the cloud: otherwise a signed-in user would see a loading text
  // instead of the reason.
  if (!projects.length && storageFailure)
    return (
      <EmptyState icon={<FilmSlateIcon />} title={translate('Проекты недоступны')} text={translate(storageFailure)}>
        <Button onClick={services.surroundings.reload}>{translate('Загрузить заново')}</Button>
      </EmptyState>
    );
  if (!projects.length && cloud === 'awaited') return <Loading text={translate('Загружаем проекты…')} />;
  // From here on the list is either shown or truly without a match, so what follows needs no more
  // loading states.
  if (found.length)
    return (
      <div className={styles.recent}>
        {hasGuestProjects && <GuestWork text={guestProjectsWait} />}
        {isDeviceFull && <p className={styles.rest}>{translate(othersLackRoom)}</p>}
        <ProjectCards projects={found} />
        {isRestAwaited && <Loading text={translate('Загружаем остальные проекты…')} />}
      </div>
    );
  const [title, text] = emptyTexts();

  // The first match wins. Each special text requires an empty list, so a search without a match
  // gets the general one at the end. The texts about shared projects and designs also give way to
  // guest projects, which need a note of their own.
  function emptyTexts(): [title: string, text: string] {
    if (!projects.length && cloud === 'missing')
      return ['Облако недоступно', 'Ваши проекты появятся здесь, как только оно ответит.'];
    if (!projects.length && isDeviceFull) return ['Нет места для проектов', othersLackRoom];
    if (!projects.length && hasDamaged)
      return ['Других проектов нет', 'Начните с чистого листа или откройте готовый файл.'];
    if (!projects.length && !hasGuestProjects && hasShared)
      return ['Своих проектов пока нет', 'Общие открывает кнопка «Совместные проекты».'];
    if (!projects.length && !hasGuestProjects && hasDesigns)
      return ['Анимаций пока нет', 'Здесь будут анимации. Ваши дизайны лежат в разделе «Дизайн».'];
    return [
      'No projects yet',
      hasGuestProjects ? guestProjectsWait : 'Начните с чистого листа или откройте готовый файл.',
    ];
  }
  return (
    <EmptyState icon={<FilmSlateIcon />} title={translate(title)} text={translate(text)}>
      <div className={styles.actions}>
        {hasGuestProjects && <Button onClick={library.askForGuestWork}>{translate('Перенести в аккаунт')}</Button>}
        <Button onClick={actions.startNewProject}>{translate('Create animation')}</Button>
        <Button onClick={() => imports.chooseFile('project')}>{translate('Import SVG or project')}</Button>
      </div>
    </EmptyState>
  );
}

/** Whether the account has designs, here or in the cloud. Only asked where nothing else is there to show. */
function useHasDesigns(isAsked: boolean): boolean {
  const { rooms } = useStudio();
  const scope = useStudio((state) => state.account.scope);
  const isInCloud = useStudio((state) => shownCloudDesigns(state).length > 0);
  const [scopeWithDesigns, setScopeWithDesigns] = useState('');
  useEffect(() => {
    if (!isAsked) return;
    // The cheap question comes first, so that the library is loaded only where there may be
    // designs.
    const look = async () => {
      const designs = (await mayHaveDesigns()) ? await (await rooms.load('designLibrary')).listDesigns(scope) : [];
      setScopeWithDesigns(designs.length ? scope : '');
    };
    look().catch(() => {}); // the page of designs says why
  }, [isAsked, rooms, scope]);
  return isInCloud || scopeWithDesigns === scope;
}

/** The cards that a window can show come first, and all others once these have their pictures. */
function ProjectCards({ projects }: Pick<StudioState, 'projects'>) {
  const all = Number.POSITIVE_INFINITY;
  // The first render takes the second argument, and a deferred one follows with `all`: of 200
  // projects 60 get their cards at once and the other 140 right after. If people come back to a
  // place further down, all cards are there from the start, since the page couldn't scroll to it
  // otherwise.
  const most = useDeferredValue(all, isPlaceKept('home') ? all : 60);
  return (
    <CardGrid small>
      {projects.slice(0, most).map((project) => (
        <ProjectCard key={project.id} project={project} />
      ))}
    </CardGrid>
  );
}

/** After so long the page has its pictures, and gets ready for where people go from here. */
const restMs = 2000;

/**
 * Shown above the cards or, if there are none, as the text of the empty state.
 */
const othersLackRoom =
  'На устройстве закончилось место, поэтому часть ваших проектов осталась в облаке. Освободите его и откройте студию снова.';
const guestProjectsWait = 'На этом устройстве есть проекты, созданные без входа в аккаунт.';

/** What the cloud has said about a user's projects, so that nobody is told that there are none before it says so. */
function cloudAnswer(state: StudioState): 'listed' | 'awaited' | 'missing' {
  // A guest has no cloud to wait for and counts as answered. For a user the list must be complete:
  // with two projects still awaited the answer is not yet `listed`.
  if (!state.account.user || (state.isCloudListed && !state.awaitedProjects)) return 'listed';
  // Differing generations mean that a refresh is still under way, so even a cloud that isn't known
  // to be reachable may yet answer. With 3 and 2 the page waits, with 3 and 3 it reports the cloud
  // as missing.
  const isAsked = state.isCloudReachable || state.refreshGeneration !== state.completedGeneration;
  return isAsked && !state.isCloudSilent ? 'awaited' : 'missing';
}
