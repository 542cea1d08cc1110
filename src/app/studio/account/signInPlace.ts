import { z } from 'zod';
import { attempt } from '../attempt';
import { screenForm, screenOf, showScreen } from '../pages/Screen';
import type { Studio } from '../Studio';
import type { Overlays } from '../StudioState';

/** Notes where somebody is asked to sign in, and for what, since the sign-in page takes the studio away. */
export function rememberPlace({ state, services }: Pick<Studio, 'state' | 'services'>, wish: SignInWish = {}): void {
  const { account, communitySection, overlays } = state;
  const place: Place = {
    userId: account.user?.id,
    screen: screenOf(state),
    communitySection,
    workId: overlays.workDetail?.id,
    invitation: overlays.roomLibrary?.invitation,
    notedAt: Date.now(),
    ...wish,
  };
  try {
    services.windowStorage.setItem(placeKey, JSON.stringify(place));
  } catch {
    // The sign-in then leads to the home page.
  }
}

/** The first visit's welcome opens by itself, perhaps above an invitation: nobody has noted the place yet. */
export function rememberFirstPlace(studio: Studio): void {
  if (!isPlaceNoted(studio)) rememberPlace(studio);
}

export function isPlaceNoted({ services }: Pick<Studio, 'services'>): boolean {
  return readPlace(services.windowStorage) !== null;
}

/**
 * Leads back there, once, and to what was wanted. What was open opens again for the same user, and also for a guest who didn't sign in after all.
 * Several events may tell of one sign-in; each of them waits until the user is there.
 */
export function returnToPlace(studio: Studio): Promise<void> {
  const earlier = lastReturns.get(studio.store) ?? Promise.resolve();
  const next = earlier.then(() => leadBack(studio));
  lastReturns.set(studio.store, next);
  return next;
}

const lastReturns = new WeakMap<Studio['store'], Promise<void>>();

async function leadBack(studio: Studio): Promise<void> {
  const { library, services, pages, store } = studio;
  const { user } = studio.state.account;
  const place = readPlace(services.windowStorage);
  if (!place || (place.userId && !user)) return;
  forgetPlace(studio);
  const { userId, screen, communitySection, workId, work, project, savedPackageId, packagePublish, invitation } = place;
  store.setState({ communitySection });
  await attempt(studio, () => showScreen(studio, userId === user?.id ? screen : { page: screen.page }));
  if (invitation !== undefined) pages.openOverlay('roomLibrary', { invitation });
  if (packagePublish && user) pages.openOverlay('packagePublish', packagePublish);
  if (workId)
    await attempt(studio, async () => {
      const shown = await services.server.getCommunityWork(workId);
      pages.openOverlay('workDetail', shown.work);
    });
  if (!user) return;
  if (project) await attempt(studio, () => library.askForGuestProject(project.id, project.purpose));
  if (work) await attempt(studio, () => goOnWithWork(studio, work));
  if (savedPackageId) await attempt(studio, () => savePackage(studio, savedPackageId));
}

async function goOnWithWork({ community, services }: Studio, { id, purpose }: WorkWish): Promise<void> {
  if (purpose === 'use') return community.forkWork({ id });
  const { work } = await services.server.getCommunityWork(id);
  // The account may have it from another time.
  if (!work.saved) await community.toggleWorkSaved(work);
}

async function savePackage({ services, store, pages }: Studio, id: string): Promise<void> {
  await services.server.togglePackageSaved(id, true);
  store.setState(({ packageRevision }) => ({ packageRevision: packageRevision + 1 }));
  pages.notify('Работа добавлена в сохранённые');
}

export function forgetPlace({ services }: Studio): void {
  try {
    services.windowStorage.removeItem(placeKey);
  } catch {
    // A window that refuses to forget has stored nothing either.
  }
}

function readPlace(storage: Studio['services']['windowStorage']): Place | null {
  try {
    const place = placeForm.parse(JSON.parse(storage.getItem(placeKey) ?? 'null'));
    // A guest may have left the sign-in page to whoever comes next.
    const isLeft = !place.userId && Date.now() - place.notedAt > longestSignInMs;
    return isLeft ? null : place;
  } catch {
    return null;
  }
}

const placeKey = 'vux-sign-in-place:v1';

const longestSignInMs = 30 * 60_000;

/** What the user signs in for. */
export interface SignInWish {
  /** What a guest wants to do with a work of the community. */
  work?: WorkWish;
  /** What a guest wants to do with a project of theirs. */
  project?: ProjectWish;
  /** A published plugin or pack that a guest wants to save. */
  savedPackageId?: string;
  /** A plugin or a pack that a guest wants to publish. */
  packagePublish?: Overlays['packagePublish'];
}

type WorkWish = z.infer<typeof workWish>;

const workWish = z.object({ id: z.string(), purpose: z.enum(['save', 'use']) });

type ProjectWish = z.infer<typeof projectWish>;

const projectPurpose = z.enum(['publish', 'share']);

export type ProjectPurpose = z.infer<typeof projectPurpose>;

const projectWish = z.object({ id: z.string(), purpose: projectPurpose });

type Place = z.infer<typeof placeForm>;

const placeForm = z.object({
  /** The user whose session had ended; absent for a guest. */
  userId: z.string().optional(),
  notedAt: z.number(),
  screen: screenForm,
  communitySection: z.enum(['works', 'plugins', 'addons', 'kits']),
  /** The work that was open. */
  workId: z.string().optional(),
  work: workWish.optional(),
  project: projectWish.optional(),
  savedPackageId: z.string().optional(),
  packagePublish: z.custom<Overlays['packagePublish']>().optional(), // the studio alone writes there
  /** The invitation with which the list of shared projects was open; "" when there was none. */
  invitation: z.string().optional(),
});
