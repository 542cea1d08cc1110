import { z } from 'zod';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';

/** Notes where somebody is asked to sign in, and for which work or project, since the sign-in page takes the studio away. */
export function rememberPlace(
  { state, services }: Studio,
  workId = state.overlays.workDetail?.id,
  project?: ProjectWish,
): void {
  const { page, communitySection, overlays } = state;
  const place: Place = {
    page,
    communitySection,
    workId,
    project,
    invitation: overlays.roomLibrary?.invitation,
  };
  try {
    services.windowStorage.setItem(placeKey, JSON.stringify(place));
  } catch {
    // The sign-in then leads to the home page.
  }
}

/** The first visit's welcome opens by itself, perhaps above an invitation: nobody has noted the place yet. */
export function rememberFirstPlace(studio: Studio): void {
  if (!readPlace(studio.services.windowStorage)) rememberPlace(studio);
}

/** Leads back there, once, and to the work or the shared projects that were open. */
export async function returnToPlace(studio: Studio): Promise<void> {
  const { services, pages, store } = studio;
  const place = readPlace(services.windowStorage);
  forgetPlace(studio);
  if (!place) return;
  const { page, communitySection, workId, project, invitation } = place;
  store.setState({ communitySection });
  await pages.showPage(page);
  if (invitation !== undefined) pages.openOverlay('roomLibrary', { invitation });
  if (project) await attempt(studio, () => fulfil(studio, project));
  if (!workId) return;
  await attempt(studio, async () => {
    const { work } = await services.server.getCommunityWork(workId);
    pages.openOverlay('workDetail', work);
  });
}

async function fulfil({ library, projects }: Studio, { id, purpose }: ProjectWish): Promise<void> {
  const project = await library.takeGuestProject(id);
  if (!project) return;
  if (purpose === 'publish') projects.publishTemplate(project);
  else await projects.makeProjectCollaborative(project);
}

export function forgetPlace({ services }: Studio): void {
  try {
    services.windowStorage.removeItem(placeKey);
  } catch {
    // Then nothing was stored either.
  }
}

function readPlace(storage: Studio['services']['windowStorage']): Place | null {
  try {
    return placeForm.parse(JSON.parse(storage.getItem(placeKey) ?? 'null'));
  } catch {
    return null;
  }
}

const placeKey = 'vux-sign-in-place:v1';

type Place = z.infer<typeof placeForm>;

/** What a guest wanted to do with a project. */
export type ProjectWish = z.infer<typeof projectWish>;

const projectWish = z.object({ id: z.string(), purpose: z.enum(['publish', 'share']) });

const placeForm = z.object({
  page: z.enum(['home', 'design', 'feed', 'community', 'settings']),
  communitySection: z.enum(['works', 'plugins', 'addons', 'kits']),
  workId: z.string().optional(),
  project: projectWish.optional(),
  /** Of the shared projects; "" when they were open without one. */
  invitation: z.string().optional(),
});
